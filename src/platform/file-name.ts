/** A name that stays one file in its folder, whatever text it was made of. */
export function safeFileName(name: string): string {
  return name.replace(/[^A-Za-z0-9._-]/g, '_').replace(/^\.+$/, '_');
}

let count = 0;

/**
 * A name that no other file gets while the app runs. Pictures are kept in memory under their file's
 * address, so a name used again would show the old one.
 */
export function newFileName(prefix: string, extension: string): string {
  count += 1;
  return safeFileName(`${prefix}_${Date.now()}_${count}.${extension}`);
}
