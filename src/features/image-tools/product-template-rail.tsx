/** Will offer the products that a design can go onto. */
export function ProductTemplateRail() {
  return null;
}
