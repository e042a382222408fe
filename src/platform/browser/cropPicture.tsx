// What a phone's gallery asks after a single picture was chosen: which part of it to take. It stands in the
// page itself, above the app's own screens.
import { useState } from "react";
import { createRoot } from "react-dom/client";
import Cropper, { type Area } from "react-easy-crop";
import { Text } from "react-native";

const BAR = { position: "absolute", right: 16, bottom: 24, left: 16, display: "flex", gap: 12 } as const;
const BUTTON = { flex: 1, padding: 14, border: 0, borderRadius: 14, font: "600 16px system-ui" } as const;

interface FrameProps {
  address: string;
  aspect: number;
  onDone(part: Area | null): void;
}

function Frame({ address, aspect, onDone }: FrameProps) {
  const [crop, setCrop] = useState({ x: 0, y: 0 });
  const [zoom, setZoom] = useState(1);
  const [part, setPart] = useState<Area | null>(null);
  return (
    <div style={{ position: "fixed", inset: 0, zIndex: 2147483646, background: "#000" }}>
      <Cropper
        image={address}
        aspect={aspect}
        crop={crop}
        zoom={zoom}
        onCropChange={setCrop}
        onZoomChange={setZoom}
        onCropComplete={(_, pixels) => setPart(pixels)}
      />
      <div style={BAR}>
        <button type="button" style={BUTTON} data-testid="crop-cancel" onClick={() => onDone(null)}>
          <Text>✕</Text>
        </button>
        <button
          type="button"
          style={BUTTON}
          data-testid="crop-done"
          disabled={!part}
          onClick={() => onDone(part)}
        >
          <Text>✓</Text>
        </button>
      </div>
    </div>
  );
}

/** The chosen part as a picture of its own; null when the person changed their mind. */
export async function cropPicture(
  picture: Blob,
  shape: { w: number; h: number } | "free",
): Promise<Blob | null> {
  // Without a page nobody can be asked, and the whole picture is taken.
  if (typeof document === "undefined") return picture;
  const whole = await createImageBitmap(picture);
  const aspect = shape === "free" ? whole.width / whole.height : shape.w / shape.h;
  const address = URL.createObjectURL(picture);
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  const part = await new Promise<Area | null>((resolve) =>
    root.render(<Frame address={address} aspect={aspect} onDone={resolve} />),
  );
  root.unmount();
  place.remove();
  URL.revokeObjectURL(address);
  if (!part) return null;
  const canvas = new OffscreenCanvas(part.width, part.height);
  canvas.getContext("2d")?.drawImage(whole, -part.x, -part.y);
  return canvas.convertToBlob({ type: "image/png" });
}
