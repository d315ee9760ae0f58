/** Gives the browser a chance to paint between two long steps of work. Doesn't wait until it has painted. */
export function letDraw(): Promise<void> {
  return new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });
}
