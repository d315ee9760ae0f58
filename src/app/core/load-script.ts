const scripts = new Map<string, Promise<void>>();

/** Once for the whole page. One that did not come is asked for again by whoever needs it next. */
export function loadScript(address: string, attributes: Record<string, string> = {}): Promise<void> {
  const known = scripts.get(address);
  if (known) {
    return known;
  }
  const script = document.createElement('script');
  Object.entries(attributes).forEach(([name, value]) => script.setAttribute(name, value));
  const loaded = new Promise<void>((resolve, reject) => {
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      scripts.delete(address);
      reject(new Error(`No script came from ${address}`));
    };
  });
  scripts.set(address, loaded);
  script.src = address;
  document.head.append(script);
  return loaded;
}
