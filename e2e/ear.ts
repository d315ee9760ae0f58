import type { CDPSession, Page } from '@playwright/test';

import { expect } from './fixtures';

/** Roles whose name is read when the focus enters them. */
const SURROUNDINGS = ['dialog', 'alertdialog', 'group', 'radiogroup', 'region', 'list', 'table', 'toolbar'];

/**
 * Milliseconds after which a screen reader knows a new live region, and reads what changes there. Real ones need up to 100.
 * Here it is less, since on a busy machine a region is reported late, and its text must still count.
 */
const UNTIL_NOTICED = 25;

/** Milliseconds after which the client has said all that follows from what the user has done. */
const UNTIL_SAID = 1500;

interface Sentence {
  text: string;
  /** Whether it interrupts what is being read. */
  interrupts: boolean;
}

interface AxNode {
  nodeId: string;
  parentId?: string;
  ignored: boolean;
  role?: { value: string };
  name?: { value: string };
  description?: { value: string };
}

/**
 * Records the changes of live regions as screen readers hear them: not in hidden or inert elements, not beside an open
 * modal dialog, and, except for alerts, not in a region that has only just appeared or moved.
 */
function listen(untilNoticed: number): void {
  const heard: Sentence[] = [];
  Object.assign(window, { heard });
  const regions = '[role=status], [role=alert], [role=log], [aria-live=polite], [aria-live=assertive]';
  const last = new WeakMap<Element, string>();
  const unnoticed = new Set<Element>();
  const isReachable = (region: Element) => {
    const dialog = [...document.querySelectorAll('dialog:modal')].at(-1);
    return (
      !region.closest('[inert], [aria-hidden=true]') &&
      region.checkVisibility() &&
      !(dialog && !dialog.contains(region))
    );
  };
  const words = (node: Node) =>
    (node instanceof HTMLElement ? node.innerText : (node.textContent ?? '')).replace(/\s+/g, ' ').trim();
  // Added elements include their own content, which may be reported as added too.
  const isNews = (node: Node, _: number, all: readonly Node[]) =>
    node.isConnected &&
    node.nodeType !== Node.COMMENT_NODE &&
    !all.some((other) => other !== node && other.contains(node));
  new MutationObserver((changes) => {
    const changed = new Map<Element, Node[]>();
    for (const { type, target, addedNodes } of changes) {
      const region = (target instanceof Element ? target : target.parentElement)?.closest(regions);
      const news = type === 'characterData' ? [target] : [...addedNodes];
      if (region) {
        changed.set(region, [...(changed.get(region) ?? []), ...news]);
      } else {
        for (const added of news) {
          if (added instanceof Element) {
            const inside = [...(added.matches(regions) ? [added] : []), ...added.querySelectorAll(regions)];
            for (const region of inside) {
              changed.set(region, [region]);
              unnoticed.add(region);
              setTimeout(() => unnoticed.delete(region), untilNoticed);
            }
          }
        }
      }
    }
    for (const [region, news] of changed) {
      // A status and an alert are read as a whole, other regions only where they have changed.
      const isWhole = region.matches('[role=status], [role=alert]');
      const text = isWhole ? words(region) : [...new Set(news)].filter(isNews).map(words).join(' ');
      const interrupts = region.matches('[role=alert], [aria-live=assertive]');
      const isHeard = interrupts || !unnoticed.has(region);
      const isRepeated = isWhole && text === last.get(region);
      if (isHeard && text && !isRepeated && isReachable(region)) {
        heard.push({ text, interrupts });
      }
      last.set(region, text);
    }
  }).observe(document, { subtree: true, childList: true, characterData: true });
}

/** Hears what a screen reader would say about a page: live regions, and the names around the focus. */
export class Ear {
  private surroundings: string[] = [];

  private constructor(
    private readonly page: Page,
    private readonly session: CDPSession,
  ) {}

  /** Call this before the page is opened. */
  static async at(page: Page): Promise<Ear> {
    await page.clock.install();
    await page.addInitScript(listen, UNTIL_NOTICED);
    const session = await page.context().newCDPSession(page);
    await session.send('Accessibility.enable');
    return new Ear(page, session);
  }

  /** All that was said since the page was loaded or `forget` was called. */
  said(): Promise<Sentence[]> {
    return this.page.evaluate(() => (window as unknown as { heard: Sentence[] }).heard);
  }

  async forget(): Promise<void> {
    await this.page.evaluate(() => ((window as unknown as { heard: Sentence[] }).heard.length = 0));
  }

  /**
   * Waits until live regions have said these sentences in this order. Fails if anything else is said before, between or
   * soon after them.
   */
  async hears(...expected: readonly (string | RegExp)[]): Promise<void> {
    const texts = async () => (await this.said()).map((sentence) => sentence.text);
    const wanted = expected.map((text) => (text instanceof RegExp ? expect.stringMatching(text) : text));
    await expect.poll(texts).toEqual(wanted);
    await this.page.clock.runFor(UNTIL_SAID);
    expect(await texts()).toEqual(wanted);
    await this.forget();
  }

  /**
   * Waits until the focus is where a screen reader reads this: the names of the surroundings that it has entered, then
   * its own name, role and description.
   */
  async reads(text: string | RegExp): Promise<void> {
    const inside = this.surroundings;
    const words = async () => {
      const [element, ...around] = await this.focused();
      this.surroundings = around;
      return [...around.filter((name) => !inside.includes(name)).reverse(), element].join(', ');
    };
    await expect.poll(words).toMatch(text);
    // Reading this takes longer than noticing the live regions that have appeared with it.
    await this.page.clock.runFor(UNTIL_NOTICED);
  }

  /** What is read about the focused element, and about the elements around it, from the inside. */
  private async focused(): Promise<string[]> {
    const { result } = await this.session.send('Runtime.evaluate', { expression: 'document.activeElement' });
    const tree = await this.session.send('Accessibility.getPartialAXTree', {
      objectId: result.objectId!,
      fetchRelatives: true,
    });
    const nodes = new Map((tree.nodes as AxNode[]).map((node) => [node.nodeId, node]));
    const words = ({ name, role, description }: AxNode) =>
      [name?.value, role?.value, description?.value].filter(Boolean).join(', ');
    const [first] = tree.nodes as AxNode[];
    const read = [words(first)];
    for (let node = nodes.get(first.parentId!); node; node = nodes.get(node.parentId!)) {
      if (!node.ignored && node.name?.value && SURROUNDINGS.includes(String(node.role?.value))) {
        read.push(words(node));
      }
    }
    return read;
  }
}
