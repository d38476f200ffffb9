import { File } from 'expo-file-system';

/** The file as a part of a form, with its own name and type. It is read when the form is sent. */
export async function fileForUpload(uri: string): Promise<Blob> {
  return new File(uri);
}
