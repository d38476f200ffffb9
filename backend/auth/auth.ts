import { randomBytes, randomInt } from 'node:crypto';

import { expo } from '@better-auth/expo';
import type { BetterAuthPlugin } from 'better-auth';
import { memoryAdapter } from 'better-auth/adapters/memory';
import {
  APIError,
  createAuthEndpoint,
  createAuthMiddleware,
  getSessionFromCtx,
  sessionMiddleware,
} from 'better-auth/api';
import { setSessionCookie } from 'better-auth/cookies';
import { betterAuth } from 'better-auth/minimal';
import { phoneNumber } from 'better-auth/plugins/phone-number';
import { username } from 'better-auth/plugins/username';
import { z } from 'zod';

import { hashPassword, isPassword } from '../core/password';
import type { People, Person, Tables } from '../core/people';
import { bilingual } from '../core/wording';

/** The app shows these as they come. */
const MESSAGES: Record<string, string> = {
  INVALID_OTP: bilingual('验证码不对，请检查后再试', "That code isn't right. Please check it."),
  OTP_NOT_FOUND: bilingual('请先获取验证码', 'Get a code first'),
  OTP_EXPIRED: bilingual('验证码已过期，请重新获取', 'This code has expired. Get a new one.'),
  TOO_MANY_ATTEMPTS: bilingual('输错次数太多，请重新获取验证码', 'Too many tries. Get a new code.'),
  INVALID_PHONE_NUMBER: bilingual(
    '手机号不对，请检查后再试',
    "That number isn't right. Please check it.",
  ),
  PHONE_NUMBER_EXIST: bilingual(
    '这个手机号已绑定其他账号',
    'This number belongs to another account',
  ),
  INVALID_PHONE_NUMBER_OR_PASSWORD: bilingual('手机号或密码不对', "Number or password isn't right"),
  INVALID_EMAIL: bilingual(
    '邮箱地址不对，请检查后再试',
    "That address isn't right. Please check it.",
  ),
  INVALID_EMAIL_OR_PASSWORD: bilingual('邮箱或密码不对', "Email or password isn't right"),
  INVALID_USERNAME_OR_PASSWORD: bilingual('用户名或密码不对', "Username or password isn't right"),
  PASSWORD_TOO_SHORT: bilingual('密码至少 8 位', 'Passwords have at least 8 characters'),
  PASSWORD_TOO_LONG: bilingual('密码最多 20 位', 'Passwords have at most 20 characters'),
  INVALID_INPUT: '提交的内容不完整，请检查后再试',
  UNAUTHORIZED: '请先登录',
};
/** What the library says of a call that its client would not send. */
const MALFORMED = ['BAD_REQUEST', 'VALIDATION_ERROR'];
const TOO_MANY_REQUESTS = '操作太频繁，请稍后再试';

type SignInCall = Parameters<typeof setSessionCookie>[0];

async function signIn(call: SignInCall, userId: string) {
  const { internalAdapter } = call.context;
  const user = await internalAdapter.findUserById(userId);
  if (!user) throw new APIError('UNAUTHORIZED', { code: 'UNAUTHORIZED' });
  await setSessionCookie(call, { session: await internalAdapter.createSession(userId), user });
  return call.json({ user });
}

/** Whoever signs up gets a handle, and may change it later. */
const newHandle = () => `pv${randomInt(1e8, 1e9)}`;

/** Stands in for the carrier and for WeChat, whose servers tell whom a token belongs to. */
function ownRoutes(people: People) {
  return {
    id: 'own-routes',
    endpoints: {
      /** The token of a SIM card names its number: "sim:13800138000". */
      signInPnvs: createAuthEndpoint(
        '/sign-in/pnvs',
        { method: 'POST', body: z.object({ accessToken: z.string() }) },
        async (call) => {
          const digits = /^sim:(1[3-9]\d{9})$/.exec(call.body.accessToken)?.[1];
          if (!digits) {
            return call.json({
              success: false,
              message: bilingual(
                '无法获取本机号码，请换一种方式登录',
                "We couldn't read your number. Sign in another way.",
              ),
            });
          }
          const number = `+86${digits}`;
          const person =
            people.all().find((known) => known.phoneNumber === number) ??
            people.add({
              username: newHandle(),
              name: people.newName(call.headers),
              phoneNumber: number,
              password: null,
              newcomer: people.signUps.areNewcomers,
            });
          return signIn(call, person.id);
        },
      ),
      /** The code of a WeChat account names its id: "wechat:moss". */
      signInWechatApp: createAuthEndpoint(
        '/sign-in/wechat-app',
        { method: 'POST', body: z.object({ code: z.string() }) },
        async (call) => {
          const wechatId = /^wechat:(\w+)$/.exec(call.body.code)?.[1];
          if (!wechatId) {
            return call.json({
              success: false,
              message: bilingual(
                '微信授权已失效，请重新登录',
                'WeChat let go of this sign-in. Please try again.',
              ),
            });
          }
          const person =
            people.byWechat(wechatId) ??
            people.add({
              username: newHandle(),
              name: people.newName(call.headers),
              wechatId,
              password: null,
              newcomer: people.signUps.areNewcomers,
            });
          return signIn(call, person.id);
        },
      ),
      hasPassword: createAuthEndpoint(
        '/set-password',
        { method: 'GET', use: [sessionMiddleware] },
        async (call) => {
          const { user } = call.context.session;
          const account = await call.context.internalAdapter.findCredentialAccount(user.id);
          return call.json({ hasPassword: Boolean(account?.password) });
        },
      ),
      /** Without a path it has no address; only tests get in this way. */
      signInAs: createAuthEndpoint(
        { method: 'POST', body: z.object({ userId: z.string() }) },
        (call) => signIn(call, call.body.userId),
      ),
    },
  } satisfies BetterAuthPlugin;
}

/**
 * The sign-in library's own server over tables in memory, so the app speaks the real protocol.
 * `generous` lifts the limits on repeated tries, which journeys would run into.
 */
export function createAuth(tables: Tables, people: People, { generous }: { generous: boolean }) {
  /** The last code sent to each number. */
  const codes = new Map<string, string>();
  const sendCode = ({ phoneNumber, code }: { phoneNumber: string; code: string }) => {
    codes.set(phoneNumber, code);
    console.log(`Code for ${phoneNumber}: ${code}`);
  };
  const hidden = { required: false, input: false, returned: false } as const;

  const auth = betterAuth({
    database: memoryAdapter(tables),
    secret: randomBytes(32).toString('hex'),
    // Beside the origin that a call came to.
    trustedOrigins: ['parvelo://'],
    advanced: { disableOriginCheck: false },
    logger: { level: 'error' },
    onAPIError: {
      // A refusal, such as of a mistyped code, is an answer like others. Faults have to be seen.
      onError: (error) => {
        if (!(error instanceof APIError && error.statusCode < 500)) console.error(error);
      },
    },
    rateLimit: { enabled: !generous },
    emailAndPassword: {
      enabled: true,
      disableSignUp: true,
      minPasswordLength: 8,
      maxPasswordLength: 20,
      password: {
        hash: async (password) => hashPassword(password),
        verify: async ({ password, hash }) => isPassword(password, hash),
      },
    },
    user: {
      additionalFields: {
        description: { type: 'string', ...hidden },
        banner: { type: 'string', ...hidden },
        followersListVisible: { type: 'boolean', defaultValue: true, ...hidden },
        followingListVisible: { type: 'boolean', defaultValue: true, ...hidden },
        newcomer: { type: 'boolean', defaultValue: false, ...hidden },
      },
    },
    databaseHooks: {
      user: {
        create: {
          before: async (user, call) => {
            const handle = newHandle();
            const newcomer = people.signUps.areNewcomers;
            return {
              data: {
                ...user,
                name: people.newName(call?.headers),
                image: user.image ?? null,
                description: null,
                banner: null,
                username: handle,
                displayUsername: handle,
                newcomer,
              },
            };
          },
        },
      },
    },
    hooks: {
      // The library uses the code up before it notices that nobody is signed in.
      before: createAuthMiddleware(async (call) => {
        if (call.path !== '/phone-number/verify' || !call.body?.updatePhoneNumber) return;
        if (!(await getSessionFromCtx(call))) {
          throw new APIError('UNAUTHORIZED', { code: 'UNAUTHORIZED', message: 'Not signed in' });
        }
      }),
    },
    plugins: [
      expo(),
      username(),
      phoneNumber({
        sendOTP: sendCode,
        sendPasswordResetOTP: sendCode,
        phoneNumberValidator: (number) => /^\+861[3-9]\d{9}$/.test(number),
        signUpOnVerification: {
          getTempEmail: (number) => `${number.slice(3)}@phone.invalid`,
        },
      }),
      ownRoutes(people),
    ],
  });

  return {
    codes,

    async answer(request: Request): Promise<Response> {
      const response = await auth.handler(request);
      if (response.ok) return response;
      const body = await response.json().catch(() => ({}));
      const code = MALFORMED.includes(body.code) ? 'INVALID_INPUT' : body.code;
      const message = response.status === 429 ? TOO_MANY_REQUESTS : MESSAGES[code];
      return Response.json({ ...body, code, message: message ?? body.message }, response);
    },

    async viewerId(headers: Headers): Promise<string | undefined> {
      const session = await auth.api.getSession({ headers, query: { disableRefresh: true } });
      return session?.user.id;
    },

    /** The cookies of a new session, as a browser would get them. */
    async signInAs(person: Person): Promise<string[]> {
      const body = { userId: person.id };
      const { headers } = await auth.api.signInAs({ body, returnHeaders: true });
      return headers.getSetCookie();
    },
  };
}
