import { File, Paths } from 'expo-file-system';

/** Appends to a text file of the app's document directory and makes it when it is missing. */
export function appendToLogFile(name: string, text: string): void {
  const file = new File(Paths.document, name);
  if (!file.exists) file.create();
  const handle = file.open();
  try {
    handle.offset = handle.size;
    handle.writeBytes(new TextEncoder().encode(text));
  } finally {
    handle.close();
  }
}
