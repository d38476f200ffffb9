/** Will show the design on its product, and ask for colours and a title. */
export function ConfirmStep() {
  return null;
}
