import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { actAfter } from '@/lib/time-limit';

import { saveBase64Png } from '../meme-files';
import type { SlotValues } from '../schema';
import {
  buildDispatchScript,
  buildHydrationScript,
  type CanvasSlot,
  ExportAssembler,
  type ImageSize,
  parseInboundMessage,
  slotsSchema,
  SUPPORTED_PROTOCOL_VERSION,
} from './canvas-messages';

export type CanvasStatus = 'loading' | 'ready' | 'exporting' | 'error';

export type CanvasState = {
  status: CanvasStatus;
  /** The page has spoken since it was last loaded. */
  runtimeReady: boolean;
  slots: CanvasSlot[];
  /** The address that is shown. */
  url: string;
  /** Each load needs a web view of its own. */
  reloadKey: number;
};

export type CanvasEvents = {
  onSlotTapped?: (key: string, value: string) => void;
  onExported?: (uri: string, size: ImageSize) => void;
  onError?: (message: string) => void;
  onProtocolTooNew?: () => void;
};

/** As large as a good print needs it, in pixels. */
const EXPORT_SIZE = 2400;
/** A page that has said nothing about an export for so long will not finish it. */
const EXPORT_SILENCE_MS = 30_000;

const logger = getLogger('UI');

/**
 * Talks with the page of one template. It stands outside the components because messages arrive
 * between two renders. Counters and ids tell late answers from those that somebody still waits for.
 */
export function createCanvasExchange(url: string) {
  let state: CanvasState = { status: 'loading', runtimeReady: false, slots: [], url, reloadKey: 0 };
  let events: CanvasEvents = {};
  const listeners = new Set<() => void>();
  let page: { runScript: (script: string) => void } | null = null;

  let exportCount = 0;
  let hydrationCount = 0;
  let pendingHydration: string | null = null;
  /** Raised when the page is loaded anew or left: a file still being written then reports to nobody. */
  let generation = 0;
  let assembler: ExportAssembler | null = null;
  let stopWaiting = () => {};

  function change(part: Partial<CanvasState>): void {
    state = { ...state, ...part };
    listeners.forEach((listener) => listener());
  }
  const endExporting = () => {
    stopWaiting();
    if (state.status === 'exporting') change({ status: 'ready' });
  };
  const currentExport = () => `exp-${exportCount}`;

  function failExport(): void {
    endExporting();
    events.onError?.(i18n._('AvAXrP' /* Export data is incomplete, please try again */));
  }
  function waitForExport(): void {
    stopWaiting();
    if (state.status !== 'exporting') return;
    stopWaiting = actAfter(EXPORT_SILENCE_MS, () => {
      forgetExports();
      failExport();
    });
  }
  /** Whatever still arrives for an earlier export is late. */
  function forgetExports(): void {
    exportCount += 1;
    assembler = null;
    stopWaiting();
  }

  async function finishExport(base64: string, size: ImageSize): Promise<void> {
    stopWaiting();
    const own = generation;
    try {
      const uri = await saveBase64Png(base64);
      if (own !== generation) return;
      endExporting();
      events.onExported?.(uri, size);
    } catch (error) {
      if (own !== generation) return;
      logger.error('导出图片落盘失败', error);
      change({ status: 'ready' });
      events.onError?.(i18n._('CduAIA' /* Failed to save image, please try again */));
    }
  }

  function endChunkedExport(requestId: string): Promise<void> | void {
    const whole = assembler;
    assembler = null;
    if (whole?.requestId !== requestId) {
      logger.warn('exportedEnd 无匹配的分块装配器', { requestId });
      return failExport();
    }
    const base64 = whole.finish();
    if (base64 !== null) return finishExport(base64, whole.size);
    logger.warn('分块导出缺块', { requestId });
    failExport();
  }

  const send = (message: Parameters<typeof buildDispatchScript>[0]) =>
    page?.runScript(buildDispatchScript(message));

  return {
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    getState: () => state,
    setEvents(newest: CanvasEvents): void {
      events = newest;
    },
    setPage(webView: typeof page): void {
      page = webView;
    },

    setSlotValues: (values: SlotValues) => send({ type: 'setSlots', values }),

    /** Fills a page that has just loaded. Only the last filling makes it ready. */
    hydrate(values: SlotValues): string | null {
      if (!state.runtimeReady || state.status !== 'loading') return null;
      hydrationCount += 1;
      pendingHydration = `hydration-${hydrationCount}`;
      page?.runScript(buildHydrationScript(values, pendingHydration));
      return pendingHydration;
    },

    /** Asks for the finished picture, which arrives through `onExported`. */
    exportImage(targetSize = EXPORT_SIZE): string | null {
      if (state.status !== 'ready') {
        logger.warn('exportImage 仅在 ready 态可用，忽略本次调用', { status: state.status });
        return null;
      }
      exportCount += 1;
      change({ status: 'exporting' });
      waitForExport();
      const requestId = currentExport();
      send({ type: 'export', requestId, targetSize });
      return requestId;
    },

    /** Loads the page anew, or another one. */
    retry(nextUrl = state.url): void {
      generation += 1;
      forgetExports();
      pendingHydration = null;
      change({
        status: 'loading',
        runtimeReady: false,
        slots: [],
        url: nextUrl,
        reloadKey: state.reloadKey + 1,
      });
    },
    /** The page cannot be loaded, or can no longer be used. */
    giveUp(reloadKey: number): void {
      if (reloadKey !== state.reloadKey) return;
      generation += 1;
      forgetExports();
      change({ status: 'error' });
    },
    /** Nobody looks at it any more. */
    leave(): void {
      generation += 1;
      forgetExports();
    },

    /** `reloadKey` is that of the web view from which the text comes. */
    handleMessage(text: string, reloadKey: number): void {
      // The page of the last template may still be speaking while the next one loads.
      if (reloadKey !== state.reloadKey) return;
      const message = parseInboundMessage(text);
      if (!message) return;
      const isCurrent = 'requestId' in message && message.requestId === currentExport();
      if (isCurrent) waitForExport();
      switch (message.type) {
        case 'ready': {
          if (Number(message.protocolVersion) > SUPPORTED_PROTOCOL_VERSION) {
            events.onProtocolTooNew?.();
          }
          change({ slots: slotsSchema.parse(message.slots), runtimeReady: true });
          return;
        }
        case 'hydrated': {
          if (message.hydrationId !== pendingHydration) return;
          pendingHydration = null;
          if (state.status === 'loading') change({ status: 'ready' });
          return;
        }
        case 'slotTapped':
          events.onSlotTapped?.(message.key, message.value);
          return;
        case 'exported': {
          const { base64, width, height } = message;
          if (isCurrent) void finishExport(base64, { width, height });
          return;
        }
        case 'exportedBegin': {
          const { requestId, total, width, height } = message;
          if (isCurrent) assembler = new ExportAssembler(requestId, total, { width, height });
          return;
        }
        case 'exportedChunk':
          if (assembler?.requestId === message.requestId) {
            assembler.addChunk(message.index, message.data);
          }
          return;
        case 'exportedEnd':
          if (isCurrent) void endChunkedExport(message.requestId);
          return;
        case 'error': {
          const { requestId, code } = message;
          if (requestId && !isCurrent) {
            logger.warn('忽略陈旧导出请求的错误消息', { requestId, code });
            return;
          }
          logger.warn('画布上报错误', { code, message: message.message });
          stopWaiting();
          if (state.status === 'exporting') change({ status: 'ready' });
          else if (state.status === 'loading') change({ status: 'error' });
          events.onError?.(message.message);
        }
      }
    },
  };
}

export type CanvasExchange = ReturnType<typeof createCanvasExchange>;
