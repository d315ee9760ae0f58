import type { CDPSession, Page } from '@playwright/test';

import { expect } from './fixtures';

/** Roles whose name is read when the focus enters them. */
const SURROUNDINGS = ['dialog', 'alertdialog', 'group', 'radiogroup', 'region', 'list', 'table', 'toolbar'];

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
 * modal dialog, and for `status` not the text that a new region already has when it appears.
 */
function listen(): void {
  const heard: Sentence[] = [];
  Object.assign(window, { heard });
  const regions = '[role=status], [role=alert], [role=log], [aria-live=polite], [aria-live=assertive]';
  const last = new WeakMap<Element, string>();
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
  new MutationObserver((changes) => {
    const changed = new Set<Element>();
    const fresh = new Set<Element>();
    for (const { target, addedNodes } of changes) {
      const region = (target instanceof Element ? target : target.parentElement)?.closest(regions);
      if (region) {
        changed.add(region);
      } else {
        for (const added of addedNodes) {
          if (added instanceof Element) {
            const inside = [...(added.matches(regions) ? [added] : []), ...added.querySelectorAll(regions)];
            inside.forEach((region) => fresh.add(region));
          }
        }
      }
    }
    for (const region of new Set([...fresh, ...changed])) {
      const text = words(region);
      const interrupts = region.matches('[role=alert], [aria-live=assertive]');
      const isHeard = !fresh.has(region) || interrupts;
      if (isHeard && text && text !== last.get(region) && isReachable(region)) {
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
    await page.addInitScript(listen);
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

  /** Waits until a live region says exactly this, and fails if anything is said twice. */
  async hears(text: string | RegExp): Promise<void> {
    const texts = async () => (await this.said()).map((sentence) => sentence.text);
    await expect.poll(texts).toContainEqual(text instanceof RegExp ? expect.stringMatching(text) : text);
    expect(new Set(await texts()).size, String(await texts())).toBe((await texts()).length);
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
