import { CameraView, scanFromURLAsync } from 'expo-camera';
import { StyleSheet } from 'react-native';

/** Fills its parent with the back camera's picture and reports each QR code that it sees. */
export function QrCamera({ onCode }: { onCode: (text: string) => void }) {
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onCode(data)}
    />
  );
}

/** The texts of the QR codes in a picture. */
export async function readQrCodes(imageUri: string): Promise<string[]> {
  const codes = await scanFromURLAsync(imageUri, ['qr']);
  return codes.map(({ data }) => data);
}
