import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useSource } from "../../core/screens/useSource";
import { InSight, type Said, StatusLine } from "../../ui/kit";
import { SP } from "../../ui/theme";
import { mustSignIn } from "../me";
import { SignInBtn } from "./SignInBtn";

interface SendSaidProps {
  said: Said | null;
  /** They have signed in: what told them to is over. */
  onSignedIn: () => void;
  center?: boolean;
  testID?: string;
}

/**
 * What came of sending something that only somebody signed in may send, and the way on for who has to sign in first,
 * also because their sign-in ran out. Their text waits where they typed it.
 */
export function SendSaid({ said, onSignedIn, ...rest }: SendSaidProps) {
  const isOut = useSource(mustSignIn);
  // Another button of the same screen may have led there.
  useEffect(() => mustSignIn.onChange((isStillOut) => !isStillOut && onSignedIn()), [onSignedIn]);
  if (!said) return null;
  return (
    <View style={styles.lines}>
      <InSight when>
        <StatusLine {...said} {...rest} />
      </InSight>
      {isOut && (
        // Only after a moment is it known that the sign-in ran out.
        <InSight when>
          <SignInBtn onSignedIn={onSignedIn} />
        </InSight>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ lines: { gap: SP.s2 } });
