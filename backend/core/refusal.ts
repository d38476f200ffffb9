import { bilingual } from './wording';

/** Code to status and text. The app shows the text, so it is written for the people who use it. */
const INCOMPLETE = bilingual(
  '提交的内容不完整，请检查后再试',
  'Something is missing. Please check and try again.',
);
const REFUSALS = {
  INVALID_INPUT: [400, INCOMPLETE],
  INVALID_PARAMS: [400, INCOMPLETE],
  UNAUTHORIZED: [401, bilingual('请先登录', 'Please sign in first')],
  FORBIDDEN: [403, bilingual('你没有权限进行这项操作', "You can't do this")],
  NOT_FOUND: [404, bilingual('内容不存在或已被删除', 'This is gone or never existed')],
  PAYLOAD_TOO_LARGE: [413, bilingual('文件太大，换一个小一点的', 'Too large. Try a smaller file.')],
  CONTENT_REJECTED: [
    422,
    bilingual(
      '内容没有通过审核，请修改后再试',
      "This didn't pass review. Change it and try again.",
    ),
  ],
  RATE_LIMITED: [
    429,
    bilingual('操作太频繁，请稍后再试', 'Too many requests. Please try again later.'),
  ],
  INTERNAL_ERROR: [
    500,
    bilingual('服务暂时不可用，请稍后再试', 'Out of service. Please try again later.'),
  ],
  CONTENT_MODERATION_UNAVAILABLE: [
    503,
    bilingual('审核服务繁忙，请稍后再试', 'Reviews are busy. Please try again later.'),
  ],
} as const;
const NOT_NOW = bilingual(
  '现在无法操作，请刷新后再试',
  "This can't be done now. Refresh and try again.",
);

type RefusalOptions = { status?: number; message?: string; retryAfter?: number };

/** Thrown by a route to refuse a call: `throw new Refusal('NOT_FOUND')`. */
export class Refusal extends Error {
  readonly status: number;
  readonly headers: Record<string, string>;

  constructor(
    readonly code: keyof typeof REFUSALS | (string & {}),
    { status, message, retryAfter }: RefusalOptions = {},
  ) {
    const [usualStatus, usualMessage] = REFUSALS[code as keyof typeof REFUSALS] ?? [409, NOT_NOW];
    super(message ?? usualMessage);
    this.status = status ?? usualStatus;
    this.headers = retryAfter === undefined ? {} : { 'Retry-After': String(retryAfter) };
  }

  toResponse(): Response {
    const { status, code, message } = this;
    // Browsers keep a missing picture by themselves, and a second try would get it again.
    const headers = { 'Cache-Control': 'no-store', ...this.headers };
    return Response.json({ success: false, error: { code, message } }, { status, headers });
  }
}

/** The usual code of a status, for calls that a test makes fail by their status alone. */
export function usualCode(status: number): string {
  const entry = Object.entries(REFUSALS).find(([, [usual]]) => usual === status);
  return entry?.[0] ?? (status >= 500 ? 'INTERNAL_ERROR' : 'INVALID_INPUT');
}
