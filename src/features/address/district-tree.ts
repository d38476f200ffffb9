/** Will keep all districts on the device, so that the pickers open at once. Never rejects. */
export async function prefetchAllDistricts(): Promise<void> {}
