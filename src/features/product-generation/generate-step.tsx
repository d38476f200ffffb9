type GenerateStepProps = {
  /** Back to the confirm step. */
  onBack: () => void;
};

/** Will make the product, and show how far it is. */
export function GenerateStep(_props: GenerateStepProps) {
  return null;
}
