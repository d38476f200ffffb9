/** The part of the package that we use; it brings no types of its own. */
declare module 'opentype.js' {
  type Command = { type: string } & Partial<Record<'x1' | 'y1' | 'x2' | 'y2' | 'x' | 'y', number>>;
  type Glyph = {
    /** 0 is the sign for letters that the font lacks. */
    index: number;
    unicode?: number;
    advanceWidth?: number;
    getPath: (x: number, y: number, size: number) => { commands: Command[] };
  };
  export type Font = { unitsPerEm: number; charToGlyph: (letter: string) => Glyph };
  export function parse(file: Buffer, options?: { lowMemory?: boolean }): Font;
}
