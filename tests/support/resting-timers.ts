/**
 * Runs in the page. When a "rest" ends, its time has passed, and once the page is in front again, all
 * timers that have run out fire at once.
 */
export function letTimersRest(): void {
  let rested = 0;
  for (const clock of [Date, performance]) {
    const now = clock.now.bind(clock);
    clock.now = () => now() + rested;
  }
  const waiting = new Map<number, { end: number; act: () => void }>();
  const { setTimeout, clearTimeout } = window;
  window.setTimeout = ((call: (...parts: unknown[]) => void, time = 0, ...parts: unknown[]) => {
    const act = () => {
      waiting.delete(id);
      call(...parts);
    };
    const id = setTimeout(act, time);
    waiting.set(id, { end: Date.now() + time, act });
    return id;
  }) as typeof window.setTimeout;
  window.clearTimeout = ((id: number) => {
    waiting.delete(id);
    clearTimeout(id);
  }) as typeof window.clearTimeout;
  // The browser's own does not rest.
  AbortSignal.timeout = (time) => {
    const controller = new AbortController();
    window.setTimeout(() => controller.abort(new DOMException('Late', 'TimeoutError')), time);
    return controller.signal;
  };
  addEventListener('rest', (event) => {
    rested += (event as CustomEvent<number>).detail;
    const due = [...waiting].filter(([, { end }]) => end <= Date.now());
    const fire = () =>
      due.forEach(([id, { act }]) => {
        if (!waiting.has(id)) return;
        clearTimeout(id);
        act();
      });
    document.addEventListener('visibilitychange', () => requestAnimationFrame(fire), {
      once: true,
    });
  });
}
