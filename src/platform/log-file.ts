import { File, Paths } from 'expo-file-system';

/** Appends to a text file of the app's document directory and makes it when it is missing. */
export function appendToLogFile(name: string, text: string): void {
  new File(Paths.document, name).write(text, { append: true });
}
