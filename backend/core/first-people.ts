import { HERE } from './answers';
import type { NewPerson } from './people';
import { bilingual } from './wording';

/** Who can sign in from the start. All but the last are settled users of the app. */
export const FIRST_PEOPLE: NewPerson[] = [
  {
    username: 'linxi',
    name: '林溪',
    image: `${HERE}/pictures/person/linxi.jpg`,
    phoneNumber: '+8613800138000',
    email: 'linxi@parvelo.test',
    description: bilingual('把山里的植物画到布上', 'I put mountain plants on cloth'),
  },
  {
    username: 'shuyao',
    name: '舒遥',
    phoneNumber: '+8613800138001',
    password: null,
    description: bilingual(
      '只收短信验证码，没有设过密码',
      'Codes by text message, never a password',
    ),
  },
  { username: 'akin', name: 'Akin', wechatId: 'akin', password: null },
  {
    username: 'laozhou',
    name: '老周',
    phoneNumber: '+8613800138003',
    email: 'laozhou@parvelo.test',
  },
  { username: 'newcomer', name: '小满', phoneNumber: '+8613800138004', newcomer: true },
];
