const arrivals = new Map<string, Promise<void>>();

/** Loads a script once for the whole page. After a failure, the next call tries again. */
export function loadScript(address: string, attributes: Record<string, string> = {}): Promise<void> {
  return load('script', address, { ...attributes, src: address });
}

/** Loads a style sheet once for the whole page, as `loadScript` does. */
export function loadStyles(address: string): Promise<void> {
  return load('link', address, { rel: 'stylesheet', href: address });
}

function load(tag: 'script' | 'link', address: string, attributes: Record<string, string>): Promise<void> {
  const known = arrivals.get(address);
  if (known) {
    return known;
  }
  const element = document.createElement(tag);
  Object.entries(attributes).forEach(([name, value]) => element.setAttribute(name, value));
  const arrived = new Promise<void>((resolve, reject) => {
    element.onload = () => resolve();
    element.onerror = () => {
      element.remove();
      arrivals.delete(address);
      reject(new Error(`Nothing came from ${address}`));
    };
  });
  arrivals.set(address, arrived);
  document.head.append(element);
  return arrived;
}
