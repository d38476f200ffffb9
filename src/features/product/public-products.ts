type WithStatus = { status?: string | null };

/** What everybody may see of a creator's products. An unknown status hides nothing. */
export const filterPublicProducts = <Product extends WithStatus>(
  products: readonly Product[],
): Product[] => products.filter(({ status }) => status !== 'UNLISTED' && status !== 'DELISTED');

export const isPublicProductPurchasable = (status: WithStatus['status']): boolean =>
  !status || status === 'LISTED';
