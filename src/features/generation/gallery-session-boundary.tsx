/** Will tell the record of followed generations whose they are; nothing is followed yet. */
export function GallerySessionBoundary() {
  return null;
}
