import { ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { type Division, PROVINCES } from './district-tree';

const TREE_DEPTH = 3;

/** The tree leaves out streets, and `children` where there are none. */
const branch = ({ adcode, name, children }: Division, depth = TREE_DEPTH): object => ({
  adcode,
  name,
  ...(depth > 1 &&
    children.length > 0 && {
      children: children.map((child) => branch(child, depth - 1)),
    }),
});

const find = (divisions: Division[], code: string): Division | undefined => {
  for (const division of divisions) {
    const found = division.adcode === code ? division : find(division.children, code);
    if (found) return found;
  }
  return undefined;
};

export const districts: Feature = ({ api }) => {
  api.get('/districts', (call) => {
    const { tree, parentAdcode } = call.req.query();
    if (tree === 'true') return ok(PROVINCES.map((province) => branch(province)));
    const level = parentAdcode ? find(PROVINCES, parentAdcode)?.children : PROVINCES;
    return ok((level ?? []).map((division) => branch(division, 1)));
  });
};
