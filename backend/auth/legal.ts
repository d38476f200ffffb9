import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { languageOf, type Language } from '../core/wording';

/** The documents, each with the days from which it holds and on which it last changed. */
const DOCUMENTS = {
  'user-agreement': ['2026-06-01', '2026-05-18'],
  'privacy-policy': ['2026-06-01', '2026-05-18'],
  'minors-protection': ['2026-06-01', '2026-05-18'],
  'third-party-sharing': ['2026-09-15', '2026-09-08'],
  contact: ['2026-06-01', '2026-08-03'],
} as const;
type Slug = keyof typeof DOCUMENTS;

const isSlug = (text: string): text is Slug => Object.hasOwn(DOCUMENTS, text);

/** The texts stand in legal/<language>/<slug>.md, below a title and a subtitle. */
export const legal: Feature = ({ api }) => {
  api.get('/metadata/legal', (call) => {
    const slugs = Object.keys(DOCUMENTS).filter(isSlug);
    return ok(slugs.map((slug) => ({ slug, title: read(slug, languageOf(call)).title })));
  });
  api.get('/metadata/legal/:slug', (call) => {
    const slug = call.req.param('slug');
    if (!isSlug(slug)) throw new Refusal('NOT_FOUND');
    return ok(read(slug, languageOf(call)));
  });
};

function read(slug: Slug, language: Language) {
  const text = readFileSync(join(__dirname, 'legal', language, `${slug}.md`), 'utf8');
  const [, title = '', subtitle = '', content = ''] =
    /^title: (.*)\nsubtitle: (.*)\n+([^]*)$/.exec(text) ?? [];
  const [effectiveDate, lastUpdated] = DOCUMENTS[slug];
  return { title, subtitle, effectiveDate, lastUpdated, content };
}
