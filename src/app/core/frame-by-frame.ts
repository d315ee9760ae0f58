import { nextFrame } from './next-frame';

/** Adds many items to the page, a few in each frame, so that it stays responsive. */
export async function frameByFrame<Item>(
  items: readonly Item[],
  atOnce: number,
  add: (some: readonly Item[]) => void,
  stopped?: AbortSignal,
): Promise<void> {
  for (let start = 0; start < items.length; start += atOnce) {
    await nextFrame();
    if (stopped?.aborted) {
      return;
    }
    add(items.slice(start, start + atOnce));
  }
}
