/*
 * Checks the messages that web pages send to the app and gives them a type. Text is parsed as JSON
 * and matched against one schema, which picks the shape by `type` and, for "open-native", by
 * `action` as well. Callers get either a complete message or null, never a partly valid one.
 * Addresses, paths and ids have their own tests inside the schema, so a single bad field refuses
 * the whole message.
 */
import { z } from 'zod';

import { isSafeRelativePath } from '@/navigation/safe-path';

const MAX_IMAGE_URL_LENGTH = 4096;
/**
 * One letter or digit and then up to 99 further characters make 100 at most. "-a" and "_a" fail on
 * the first character.
 */
const CATEGORY_SLUG = /^[A-Za-z0-9][A-Za-z0-9_-]{0,99}$/;

/** Not blank, and without half characters, which cannot stand in an address. */
const PRODUCT_ID = /^(?=[^]*\S)[^\ud800-\udfff]*$/u;

/**
 * Meant for paths on the same site: "/a?b=c" passes, while "//a.test" is refused because it would
 * name another host.
 */
const safePath = z.string().refine(isSafeRelativePath);
/**
 * Exactly the number 1. The text "1", the number 2 and a missing version all refuse the message.
 */
const version = z.literal(1);
/**
 * The shared base of the "open-native" shapes. Each adds its action, and `params` only where the
 * app needs it; elsewhere it passes unchecked as a further field.
 */
const openNative = z.looseObject({ type: z.literal('open-native'), version });

/** What pages may ask of the app. Further fields stay, so that pages can be newer than the app. */
const messageSchema = z.discriminatedUnion('type', [
  z.looseObject({
    type: z.literal('url'),
    url: z.string(),
    canGoBack: z.boolean().optional(),
    title: z.string().optional().catch(undefined),
    reason: z.string().optional().catch(undefined),
  }),
  z.looseObject({ type: z.literal('link-click'), url: z.string() }),
  z.looseObject({
    type: z.literal('pick-image'),
    requestId: z.string(),
    uploadEndpoint: safePath,
    fieldName: z.string().optional(),
  }),
  z.object({
    type: z.literal('navigate-back'),
    version: z
      .unknown()
      .transform((value) => Number(value) || undefined)
      .optional(),
  }),
  z.looseObject({ type: z.literal('request-login'), version, returnUrl: safePath }),
  z.looseObject({
    type: z.literal('save-qr-and-open-wechat'),
    version,
    imageUrl: z.string().refine(isSafeRemoteImageUrl),
  }),
  z.looseObject({
    type: z.literal('open-social-profile'),
    version,
    platform: z.enum(['xiaohongshu', 'douyin']),
  }),
  z.discriminatedUnion('action', [
    openNative.extend({
      action: z.literal('pod-create'),
      params: z
        .looseObject({ categorySlug: z.string().regex(CATEGORY_SLUG).optional() })
        .optional(),
    }),
    openNative.extend({
      action: z.literal('product-detail'),
      params: z.looseObject({ id: z.string().regex(PRODUCT_ID) }),
    }),
    openNative.extend({ action: z.enum(['product-manage', 'profile-products', 'creator-apply']) }),
  ]),
]);

/**
 * Taken from the schema's output, so the version of "navigate-back" is a number or undefined here,
 * although a page may send anything.
 */
export type AppWebViewBridgeMessage = z.infer<typeof messageSchema>;

export function parseAppWebViewBridgeMessage(text: string): AppWebViewBridgeMessage | null {
  try {
    // Both calls throw, one on broken JSON and the other on a message that does not fit, so the
    // two cases look the same to the caller.
    return messageSchema.parse(JSON.parse(text));
  } catch {
    return null;
  }
}

function isSafeRemoteImageUrl(text: string): boolean {
  // Counted before parsing: 4096 characters still pass, 4097 do not.
  if (text.length > MAX_IMAGE_URL_LENGTH) return false;
  try {
    const { protocol, username, password } = new URL(text);
    return /^https?:$/.test(protocol) && !username && !password;
  } catch {
    return false;
  }
}

/** What the page gets back for "pick-image". */
export type UploadResult = { requestId: string } & (
  | { url: string; mime?: string; size?: number; width?: number; height?: number }
  | { canceled: true }
  | { error: string }
);
