import { nextFrame } from '../../core/next-frame';

/** Number of blocks, such as paragraphs, that are laid out at once. They are more than fit on the screen. */
const AT_ONCE = 50;

/**
 * Lets the browser lay out a long text in steps, since that takes a second on a slow device. `text` contains the blocks,
 * and `editor` everything that the user can use to change them. On the first key or click there, the rest is laid out at
 * once: the cursor can't move correctly through blocks without a layout.
 */
export async function layOutInSteps(text: HTMLElement, editor: HTMLElement): Promise<void> {
  if (text.childElementCount <= AT_ONCE) {
    return;
  }
  const styles = new CSSStyleSheet();
  document.adoptedStyleSheets.push(styles);
  const done = new AbortController();
  const finish = () => {
    done.abort();
    document.adoptedStyleSheets = document.adoptedStyleSheets.filter((other) => other !== styles);
  };
  for (const type of ['keydown', 'pointerdown']) {
    editor.addEventListener(type, finish, { capture: true, signal: done.signal });
  }
  const blocks = `#${text.parentElement!.id} > * > *`;
  styles.insertRule(`${blocks} { content-visibility: auto; contain-intrinsic-block-size: auto 3lh; }`);
  for (let count = AT_ONCE; count < text.childElementCount && !done.signal.aborted; count += AT_ONCE) {
    styles.insertRule(
      `${blocks}:nth-child(-n + ${count}) { content-visibility: visible; contain-intrinsic-block-size: none; }`,
      styles.cssRules.length,
    );
    await nextFrame();
  }
  finish();
}
