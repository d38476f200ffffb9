export type ProductImageTool = 'cutout' | 'template' | 'pattern' | 'style';

type ProductImageToolsProps = {
  activeTool: ProductImageTool | null;
  /** Asks for another tool, as after a generation has begun. */
  onToolChange: (tool: ProductImageTool) => void;
};

/** Will change the selected picture: cut it out, or make it anew from a template or a style. */
export function ProductImageTools(_props: ProductImageToolsProps) {
  return null;
}
