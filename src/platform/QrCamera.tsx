/*
 * Shows the back camera and hands on the text of what it scans, with the scanner limited to QR
 * codes.
 */
import { CameraView } from "expo-camera";
import type { QrCameraProps } from "./QrCamera.types";

const ONLY_QR = { barcodeTypes: ["qr" as const] };

export const QrCamera = ({ onCode, style }: QrCameraProps) => (
  <CameraView
    facing="back"
    barcodeScannerSettings={ONLY_QR}
    onBarcodeScanned={({ data }) => onCode(data)}
    style={style}
  />
);
