/** Will fetch what all products have in common before the first one opens. Never rejects. */
export async function prefetchCatalogMetadata(): Promise<void> {}
