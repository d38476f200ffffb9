/** The browser decodes beside the page, and would have to fetch the drawing library for this. */
export const readSizeFromHead: typeof import('./picture-size').readSizeFromHead = async () => null;
