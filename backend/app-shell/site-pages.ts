import { html, raw } from 'hono/html';
import { z } from 'zod';

import { ok, readForm, type Call } from '../core/answers';
import type { Feature } from '../core/feature';
import { toFen } from '../core/money';
import { toTraditional } from '../core/traditional';
import { webPage } from '../core/web-page';
import { languageOf } from '../core/wording';
import { FIRST_SALE } from '../creator/creators';
import { moneyText } from '../earnings/money-text';
import { usualWholesale } from '../product/shop';
import { PRODUCTS } from '../quick-design/products';

/**
 * Pages of the website that the app shows inside itself. They use the app as the real ones do, and
 * also work in a browser without it.
 */
export const sitePages: Feature = ({ api, site, uploads }) => {
  site.get('/help', (call) => call.html(helpPage(call)));
  site.get('/help/:topic', (call) => call.html(helpPage(call)));
  site.get('/activity/first-creation', (call) => call.html(firstCreationPage(call)));
  site.get('/activity/creator-incentive', (call) => call.html(creatorIncentivePage(call)));

  api.post('/activity/photos', async (call) => {
    const { photo } = await readForm(call, z.object({ photo: z.instanceof(File) }));
    return ok({ url: uploads.keep(photo) });
  });
};

type Words = [english: string, chinese: string];
type Wording = (...words: Words) => string;

function wordingFor(call: Call): Wording {
  const language = languageOf(call);
  if (language === 'en') return (english) => english;
  return (_english, chinese) => (language === 'zh-hant' ? toTraditional(chinese) : chinese);
}

type Page = {
  call: Call;
  title: string;
  theme: 'light' | 'dark';
  body: unknown;
  script: string;
};

const document = ({ call, title, theme, body, script }: Page) =>
  webPage({
    language: languageOf(call),
    title,
    theme,
    viewport: 'viewport-fit=cover',
    style: STYLE,
    body: html`${body}
      <script>
        ${raw(BRIDGE)};
        ${raw(script)};
      </script>`,
  });

const STYLE = `
  .light { --page: #fff; --card: #f7f8f8; --text: #18181b; --quiet: #5e777b; --line: #d3e1e3;
    --brand: #08788e; --on-brand: #fff; }
  .dark { --page: #0b0e0e; --card: #181d1f; --text: #fcfcfc; --quiet: #8ba6aa; --line: #202b2d;
    --brand: #00cae0; --on-brand: #0b0b0e; color-scheme: dark; }
  * { box-sizing: border-box; }
  body { margin: 0; padding: 16px 16px 40px; min-height: 100vh; background: var(--page);
    color: var(--text); font: 16px/24px Roboto, sans-serif; }
  /* These pages fill the screen. Not every system tells how high its status bar is. */
  .dark body { padding-top: 40px; padding-top: max(40px, calc(16px + env(safe-area-inset-top))); }
  h1 { margin: 8px 0; font-size: 24px; line-height: 32px; }
  h2 { margin: 24px 0 8px; font-size: 18px; line-height: 26px; }
  p { margin: 0 0 12px; color: var(--quiet); }
  a { color: var(--brand); }
  button, .row { display: flex; align-items: center; width: 100%; min-height: 56px; margin: 0 0 8px;
    padding: 12px 16px; border: 1px solid var(--line); border-radius: 16px; background: var(--card);
    color: var(--text); font: inherit; text-align: start; text-decoration: none; cursor: pointer; }
  button.main { justify-content: center; background: var(--brand); color: var(--on-brand);
    border: 0; font-weight: 600; }
  button.back { display: grid; place-items: center; width: 48px; min-height: 48px; padding: 0;
    border: 0; border-radius: 50%; font-size: 24px; }
  img { display: block; width: 100%; margin: 12px 0; border-radius: 16px; }
  [hidden] { display: none !important; }`;

/**
 * The app's side of it is described by `__pvBridgeInfo`; outside the app there is none. The scripts
 * reach every web view as they stand here, so they do without what an old one cannot read.
 */
const BRIDGE = `
  const byId = (id) => document.getElementById(id);
  const tell = (message) => {
    const app = window.ReactNativeWebView;
    if (app) app.postMessage(JSON.stringify({ version: 1, ...message }));
  };
  for (const button of document.querySelectorAll('[data-tell]')) {
    button.addEventListener('click', () => tell(JSON.parse(button.dataset.tell)));
  }
  const showAbilities = () => {
    const app = window.__pvBridgeInfo;
    for (const element of document.querySelectorAll('[data-needs]')) {
      element.hidden = !app || !app.capabilities.includes(element.dataset.needs);
    }
  };
  showAbilities();
  // The app tells when its user comes back to the page, and when it could not speak before it.
  addEventListener('parvelo:app-resume', showAbilities);`;

/** A button that asks the app for something. */
function ask(label: string, message: object, needs = 'open-native') {
  return html`<button data-needs="${needs}" data-tell="${JSON.stringify(message)}">
    ${label}
  </button>`;
}

const TOPICS: { path: string; title: Words; text: Words }[] = [
  {
    path: 'shipping',
    title: ['How long does delivery take?', '多久能收到货？'],
    text: [
      'Each piece is made after you order it. That takes about a week, and delivery one to three days more.',
      '每件商品都在下单后制作，大约需要一周；发货后 1 到 3 天送到。',
    ],
  },
  {
    path: 'sizes',
    title: ['Which size fits me?', '怎么选尺码？'],
    text: [
      'Compare the size chart of the product with a shirt that you like to wear.',
      '把商品的尺码表和你常穿的衣服比一比。',
    ],
  },
  {
    path: 'returns',
    title: ['Can I send something back?', '可以退货吗？'],
    text: [
      'If something is wrong with it, yes. Open the order and tap “Refund this order”.',
      '有质量问题可以退。打开订单，点“整单申请售后”。',
    ],
  },
];

/** One document; its topics are steps in the page's own history. */
function helpPage(call: Call) {
  const t = wordingFor(call);
  return document({
    call,
    title: t('Help', '帮助'),
    theme: 'light',
    body: html`
      <main id="topics">
        <h1>${t('How can we help?', '需要什么帮助？')}</h1>
        ${TOPICS.map(
          ({ path, title }) => html`<a class="row" href="/help/${path}">${t(...title)}</a>`,
        )}
        <h2>${t('More', '更多')}</h2>
        <a class="row" href="/product/koi-tee">${t('See a finished piece', '看看成品')}</a>
        <a class="row" href="https://www.example.com/sizes">
          ${t('Size guide of our supplier', '供应商的尺码指南')}
        </a>
      </main>
      ${TOPICS.map(
        ({ path, title, text }) => html`
          <main id="${path}" hidden>
            <h1>${t(...title)}</h1>
            <p>${t(...text)}</p>
          </main>
        `,
      )}
    `,
    script: `
      function show() {
        const topic = location.pathname.split('/')[2] || 'topics';
        for (const main of document.querySelectorAll('main')) main.hidden = main.id !== topic;
        const shown = byId(topic);
        if (shown) document.title = shown.querySelector('h1').textContent;
      }
      for (const link of document.querySelectorAll('a[href^="/help/"]')) {
        link.addEventListener('click', (event) => {
          event.preventDefault();
          history.pushState(null, '', link.href);
          show();
        });
      }
      addEventListener('popstate', show);
      show();`,
  });
}

function firstCreationPage(call: Call) {
  const t = wordingFor(call);
  const { pieces, percentOff, days } = FIRST_SALE;
  return document({
    call,
    title: t('Your first creation', '第一件作品'),
    theme: 'dark',
    body: html`
      <button class="back" data-tell='{"type":"navigate-back"}' aria-label="${t('Back', '返回')}">
        ‹
      </button>
      <h1>${t('Make your first piece', '做出你的第一件作品')}</h1>
      <p>
        ${t(
          `The first ${pieces} pieces of the first product that you design cost ${percentOff}% less, for ${days} days from when it is made. Buy them yourself, or leave them to friends.`,
          `你设计的第一件商品，做好后 ${days} 天内，前 ${pieces} 件打 ${(100 - percentOff) / 10} 折。自己买，或者留给朋友。`,
        )}
      </p>
      <p>
        ${t(
          'No picture at hand? Open one that you like on Home, and let AI draw your own.',
          '手边没有图？在首页点开喜欢的图，让 AI 画一张你自己的。',
        )}
      </p>
      <p>
        ${t(
          'For everything else, the code INK10 takes 10% off at checkout.',
          '其他商品，结算时输入 INK10 打九折。',
        )}
      </p>
      ${ask(t('Design a T-shirt', '设计一件 T 恤'), {
        type: 'open-native',
        action: 'pod-create',
        params: { categorySlug: 'tshirt' },
      })}
      <h2>${t('Printed for free', '免费印出来')}</h2>
      <p>
        ${t(
          'Show us a photo that means something to you. We print the best ones for free.',
          '给我们看一张对你有意义的照片，最好的几张免费印出来。',
        )}
      </p>
      <p id="guest">${t('Sign in to take part.', '登录后参加。')}</p>
      <p id="member" hidden>${t('Taking part as', '参加者：')} <b></b></p>
      <button
        id="sign-in"
        class="main"
        data-tell='{"type":"request-login","returnUrl":"/activity/first-creation"}'
      >
        ${t('Sign in', '登录')}
      </button>
      <button id="photo" class="main" hidden>${t('Send a photo', '发送照片')}</button>
      <p
        id="note"
        role="status"
        data-thanks="${t('We have your photo. Thank you for taking part!', '照片收到了，谢谢参加！')}"
      ></p>
      <img id="shown" alt="${t('Your photo', '你的照片')}" hidden />
    `,
    script: `
      async function showPerson() {
        const session = await (await fetch('/api/auth/get-session')).json();
        for (const id of ['guest', 'sign-in']) byId(id).hidden = Boolean(session);
        for (const id of ['member', 'photo']) byId(id).hidden = !session;
        byId('member').querySelector('b').textContent = session ? session.user.name : '';
      }
      showPerson();
      addEventListener('parvelo:app-resume', showPerson);

      byId('photo').addEventListener('click', () => {
        const requestId = String(Date.now());
        const uploadEndpoint = '/activity/photos';
        window.__pvUploadResult = (result) => {
          if (result.requestId !== requestId) return;
          const note = byId('note');
          note.textContent = result.url ? note.dataset.thanks : result.error || '';
          if (!result.url) return;
          byId('shown').src = result.url;
          byId('shown').hidden = false;
        };
        tell({ type: 'pick-image', requestId, uploadEndpoint, fieldName: 'photo' });
      });`,
  });
}

function creatorIncentivePage(call: Call) {
  const t = wordingFor(call);
  const price = toFen(PRODUCTS.find(({ slug }) => slug === 'tshirt')!.price);
  const cost = usualWholesale(price);
  const [sold, made, earned] = [price, cost, price - cost].map(moneyText);
  return document({
    call,
    title: t('Creator rewards', '创作者激励'),
    theme: 'dark',
    body: html`
      <button class="back" data-tell='{"type":"navigate-back"}' aria-label="${t('Back', '返回')}">
        ‹
      </button>
      <h1>${t('Earn with what you make', '用作品赚钱')}</h1>
      <p>
        ${t(
          `Open a shop, and earn with each piece that someone buys from it. A T-shirt for ¥${sold} costs ¥${made} to make, so ¥${earned} are yours.`,
          `开一家小店，别人每买一件，你都有收入。一件 T 恤卖 ¥${sold}，制作成本 ¥${made}，¥${earned} 归你。`,
        )}
      </p>
      <div data-steps="tasks">
        ${ask(t('See how to become a creator', '看看怎么成为创作者'), {
          type: 'open-native',
          // The app shows the tasks to those who are no creators yet.
          action: 'product-manage',
        })}
      </div>
      <div data-steps="upgrade" hidden>
        ${ask(t('Become a creator', '成为创作者'), {
          type: 'open-native',
          action: 'creator-apply',
        })}
      </div>
      <p data-steps="creator" hidden>${t('You are a creator.', '你已经是创作者了。')}</p>
      <div data-steps="upgrade creator" hidden>
        ${ask(t('Manage my products', '管理我的商品'), {
          type: 'open-native',
          action: 'product-manage',
        })}
      </div>
      ${ask(
        t('See my profile', '看看我的主页'),
        { type: 'open-native', action: 'profile-products' },
        'profile-products',
      )}
      ${ask(t('See what sells well', '看看热卖商品'), {
        type: 'open-native',
        action: 'product-detail',
        params: { id: 'koi-tee' },
      })}
      <h2>${t('Follow us', '关注我们')}</h2>
      ${ask(
        t('Xiaohongshu', '小红书'),
        { type: 'open-social-profile', platform: 'xiaohongshu' },
        'open-social-profile',
      )}
      ${ask(
        t('Douyin', '抖音'),
        { type: 'open-social-profile', platform: 'douyin' },
        'open-social-profile',
      )}
    `,
    script: `
      async function readStep() {
        if (!(await (await fetch('/api/auth/get-session')).json())) return 'tasks';
        const { data } = await (await fetch('/api/creator-verifications')).json();
        return data.verified ? 'creator' : data.taskCompleted ? 'upgrade' : 'tasks';
      }
      async function showStatus() {
        const step = await readStep().catch(() => 'tasks');
        for (const part of document.querySelectorAll('[data-steps]')) {
          part.hidden = !part.dataset.steps.split(' ').includes(step);
        }
      }
      showStatus();
      addEventListener('parvelo:app-resume', showStatus);`,
  });
}
