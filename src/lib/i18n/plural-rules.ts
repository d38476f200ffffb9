type Options = { type?: 'cardinal' | 'ordinal' };

/** The plural rules of English and Chinese, for script engines that have none. */
export class PluralRules {
  private readonly isEnglish: boolean;
  private readonly isOrdinal: boolean;

  constructor(locales: string | string[] = 'en', { type }: Options = {}) {
    this.isEnglish = String(Array.isArray(locales) ? locales[0] : locales).startsWith('en');
    this.isOrdinal = type === 'ordinal';
  }

  select(count: number): 'one' | 'two' | 'few' | 'other' {
    if (!this.isEnglish) return 'other';
    if (!this.isOrdinal) return count === 1 ? 'one' : 'other';
    if (Math.floor((count % 100) / 10) === 1) return 'other';
    return ({ 1: 'one', 2: 'two', 3: 'few' } as const)[count % 10] ?? 'other';
  }
}

if (!Intl.PluralRules) Object.assign(Intl, { PluralRules });
