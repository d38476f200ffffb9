/** Makes the drawing library ready. On a phone it is part of the app. */
export async function loadSkia(): Promise<void> {}
