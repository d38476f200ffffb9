import { cacheFolder, downloadFile } from '@/platform/files';

let count = 0;

/** Keeps the result of a generation on the device, and gives its file. */
export async function saveImageGenerationResult(url: string): Promise<string> {
  count += 1;
  const extension = /\.\w+$/.exec(url.split(/[?#]/)[0] ?? '')?.[0] ?? '.jpg';
  const uri = `${cacheFolder}creation-images/generation-${Date.now()}-${count}${extension}`;
  await downloadFile(url, uri);
  return uri;
}
