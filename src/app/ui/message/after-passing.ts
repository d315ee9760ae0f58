/**
 * Delays a request that a card sends when it appears: cards that merely scroll past send none, and rendering comes
 * first. Returns a function that cancels the request.
 */
export function afterPassing(ask: () => void): () => void {
  const timer = setTimeout(ask, 100);
  return () => clearTimeout(timer);
}
