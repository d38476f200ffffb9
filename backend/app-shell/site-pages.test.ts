import { messages as en } from '../../src/lib/i18n/catalogues/en';
import { messages as zhHans } from '../../src/lib/i18n/catalogues/zh-hans';
import { messages as zhHant } from '../../src/lib/i18n/catalogues/zh-hant';
import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test.each(Object.entries({ en, 'zh-hans': zhHans, 'zh-hant': zhHant }))(
  'help names the button for a refund as the app does (%s)',
  async (language, messages) => {
    const page = await fetch(`${backend.origin}/help/returns?language=${language}`);
    expect(await page.text()).toContain(messages.TkwGQM);
  },
);
