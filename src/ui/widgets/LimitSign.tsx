import { memo } from "react";
import { View } from "react-native";
import { Circle, Svg, Text } from "react-native-svg";

interface LimitSignProps {
  value: number | string;
  size?: number;
}

/** A speed limit as it stands at the road: the same by day and night. */
export const LimitSign = memo(function LimitSign({ value, size = 46 }: LimitSignProps) {
  const text = String(value);
  const ring = 0.13 * size;
  const fontSize = (text.length > 2 ? 0.4 : 0.46) * size;
  const middle = size / 2;
  return (
    // On a phone the drawing itself says nothing to a screen reader.
    <View accessible role="img" aria-label={text} style={{ width: size, height: size }}>
      <Svg width={size} height={size} aria-hidden>
        <Circle
          cx={middle}
          cy={middle}
          r={middle - ring / 2}
          fill="#ffffff"
          stroke="#d32f2f"
          strokeWidth={ring}
        />
        <Text
          x={middle}
          y={middle + 0.35 * fontSize}
          fill="#101418"
          fontSize={fontSize}
          fontWeight="bold"
          textAnchor="middle"
        >
          {text}
        </Text>
      </Svg>
    </View>
  );
});
