/**
 * Delays a request that a card makes by itself, so that cards which merely scroll past make none, and rendering comes
 * first. Returns a function that cancels the request.
 */
export function afterPassing(ask: () => void): () => void {
  const timer = setTimeout(ask, 100);
  return () => clearTimeout(timer);
}
