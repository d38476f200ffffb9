import { i18n } from '@lingui/core';

import { messages as en } from './catalogues/en';
import { messages as zhHans } from './catalogues/zh-hans';
import { messages as zhHant } from './catalogues/zh-hant';

const CATALOGUES = { 'zh-Hans': zhHans, 'zh-Hant': zhHant, en };

export function initI18n(): void {
  i18n.loadAndActivate({ locale: 'zh-Hans', messages: CATALOGUES['zh-Hans'] });
}

export { i18n };
