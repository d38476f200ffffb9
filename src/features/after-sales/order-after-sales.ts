type OrderAfterSales = {
  refetch: () => Promise<unknown>;
  /** What an order's page offers; null where nothing can be asked for. */
  action: { label: string; onPress: () => void } | null;
};

/** Will offer to return what was bought; nobody can ask for that in the app yet. */
export const useOrderAfterSales = (_orderId: string, _isPaid: boolean): OrderAfterSales => ({
  refetch: async () => {},
  action: null,
});
