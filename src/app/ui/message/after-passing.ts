/**
 * For what a card asks of the service by itself: nothing is asked for cards that merely scroll by, nor while
 * others are being drawn. Hands back how to give it up.
 */
export function afterPassing(ask: () => void): () => void {
  const timer = setTimeout(ask, 100);
  return () => clearTimeout(timer);
}
