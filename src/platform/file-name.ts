/** A name that stays one file in its folder, whatever text it was made of. */
export function safeFileName(name: string): string {
  return name.replace(/[^A-Za-z0-9._-]/g, '_').replace(/^\.+$/, '_');
}
