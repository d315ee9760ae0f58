/*
 * Writes notes in the message dialog and checks the editor from outside: its keyboard handling,
 * the HTML it creates, drafts, searching, copying and pasting. The helpers at the top find the
 * title, text, tools and menu items, and the tests start with beginNote, which leaves the focus in
 * the title. The HTML code field, opened from a menu, serves both to read the exact markup and to
 * put in content that would be tedious to type.
 */
import { Locator, Page } from '@playwright/test';

import { composer, startWriting } from './composing';
import { enter, expect, press, reach, test } from './fixtures';

const title = (page: Page) => composer(page).getByLabel('Aggiungi titolo');
const text = (page: Page) => composer(page).getByRole('textbox', { name: 'Nota' });
/**
 * Some tools have a label that goes on after a colon, so the name may be followed by a colon or by
 * nothing. "Link" finds "Link" or "Link: ...", but no longer word that starts the same. The name
 * becomes part of a pattern, so special characters in it would need escaping.
 */
const tool = (page: Page, name: string) =>
  page
    .getByRole('toolbar', { name: 'Formattazione' })
    .getByRole('button', { name: new RegExp(`^${name}(:|$)`) });
/**
 * Compares the whole text apart from surrounding spaces, so an item that merely contains the name
 * doesn't match.
 */
const item = (page: Page, name: string): Locator =>
  page
    .getByRole('menu')
    .locator('[mat-menu-item]')
    .filter({ hasText: new RegExp(`^\\s*${name}\\s*$`) });

/**
 * Expects a page on which a message can be started. The final check matters to tests that go on
 * typing without clicking anywhere.
 */
async function beginNote(page: Page): Promise<void> {
  await startWriting(page);
  await press(composer(page).getByRole('button', { name: 'Allega' }));
  await press(composer(page).getByRole('button', { name: 'Nota' }));
  await expect(title(page)).toBeFocused();
}

async function choose(page: Page, menu: string, name: string): Promise<void> {
  await tool(page, menu).click();
  await item(page, name).click();
  // Waits until the menu has gone, or the next call could look for its item in the one that is
  // still closing.
  await expect(page.getByRole('menu')).toBeHidden();
}

test('a note can be written and formatted by keyboard, and others read it with its formatting', async ({
  page,
  elsewhere: bruno,
}) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  const { keyboard } = page;
  await keyboard.type('Sabato');
  await reach(tool(page, 'Grassetto'));
  // The toolbar is a single stop for Tab, so one press leads from any tool to the text.
  await keyboard.press('Tab');
  // "## " at the start of a line turns it into a heading, and Enter after it goes on with a normal
  // paragraph.
  await keyboard.type('## Programma\nPrima il noce');

  // Turns the last word into a link, reaching the tool by Tab and arrow keys.
  await keyboard.press('Control+Shift+ArrowLeft');
  // Goes back to the tool that had the focus last, not to the first or nearest one.
  await keyboard.press('Shift+Tab');
  await expect(tool(page, 'Grassetto')).toBeFocused();
  // Arrow keys move between the tools. The loop ends only when Link has the focus, so it must stay
  // reachable from Grassetto with the right arrow.
  while (!(await tool(page, 'Link').evaluate((button) => button === document.activeElement))) {
    await keyboard.press('ArrowRight');
  }
  await keyboard.press('Enter');
  await expect(composer(page).getByLabel('Indirizzo')).toBeFocused();
  // The line break is typed as Enter, which confirms the address and returns to the text.
  await keyboard.type('www.noce.it\n');
  await expect(text(page)).toBeFocused();
  await keyboard.press('End');
  // "- " starts a list and Enter adds its next item, which gives the two items that the reader
  // checks below.
  await keyboard.type('\n- pane\nvino');

  // Escape returns from the tools to the text, without closing the dialog.
  await keyboard.press('Shift+Tab');
  // Within the toolbar, End moves to the last tool, and Enter opens its menu.
  await keyboard.press('End');
  await keyboard.press('Enter');
  await expect(page.getByRole('menu')).toBeVisible();
  await keyboard.press('Escape');
  await expect(text(page)).toBeFocused();
  // Tab must leave the text instead of adding to it, or keyboard users couldn't get out of the
  // note.
  await keyboard.press('Tab');
  await expect(text(page)).not.toBeFocused();

  // The message and the choice of groups come before the note, so they are reached backwards.
  await press(composer(page).getByLabel('Scrivi un messaggio in questo Contesto'), 'Shift+Tab');
  await keyboard.type('Ecco');
  await press(composer(page).getByRole('button', { name: 'Ai gruppi' }), 'Shift+Tab');
  await press(page.getByRole('button', { name: 'Membri', exact: true }));
  await press(page.getByRole('button', { name: 'Fatto' }));
  await press(composer(page).getByRole('button', { name: 'INVIA' }));
  await expect(composer(page)).toBeHidden();

  await enter(bruno, 'bruno', 'context/110');
  const note = bruno.getByRole('listitem').filter({ hasText: 'Ecco' }).locator('vn-attachment-blog');
  await expect(note.getByRole('button', { name: 'Sabato' })).toBeVisible();
  await expect(note.getByRole('heading', { name: 'Programma' })).toBeVisible();
  // Only the selected word may have become a link, not the words before it or the text typed after
  // it.
  await expect(note.locator('a')).toHaveText('noce');
  await expect(note.getByRole('listitem')).toHaveText(['pane', 'vino']);
});

test('a key pressed right after adding a link moves the cursor, and the linked word stays', async ({
  page,
}) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  const { keyboard } = page;
  await text(page).focus();
  await keyboard.type('Prima il noce');
  await keyboard.press('Control+Shift+ArrowLeft');
  await tool(page, 'Link').click();
  await composer(page).getByLabel('Indirizzo').fill('www.noce.it');
  // The user presses End and the space bar before the next frame, and before the browser reports the moved cursor.
  await page.evaluate(() => {
    // Collects the frames instead of running them. The push returns the new length, which serves
    // as the number that requestAnimationFrame has to return.
    const frames: FrameRequestCallback[] = [];
    const { requestAnimationFrame } = window;
    window.requestAnimationFrame = (callback) => frames.push(callback);
    // Listening on the window in the capture phase comes before any listener on the document, so
    // the editor doesn't hear of the moved cursor yet.
    const hold = (event: Event) => event.stopImmediatePropagation();
    window.addEventListener('selectionchange', hold, true);
    // Runs when the space bar goes down, before the editor handles that key. Both originals are
    // restored before the held frames run, so that anything these trigger works normally again.
    const draw = ({ key }: KeyboardEvent) => {
      if (key === ' ') {
        window.removeEventListener('selectionchange', hold, true);
        window.removeEventListener('keydown', draw, true);
        window.requestAnimationFrame = requestAnimationFrame;
        frames.forEach((callback) => callback(performance.now()));
      }
    };
    window.addEventListener('keydown', draw, true);
  });
  await keyboard.press('Enter');
  await expect(text(page)).toBeFocused();
  await keyboard.press('End');
  // The leading space is what releases the held frames. If one of them selected the linked word
  // again, the typing would replace "noce".
  await keyboard.type(' e poi');
  await expect(text(page)).toHaveText('Prima il noce e poi');
  await expect(text(page).locator('a')).toHaveText('noce');
});

test('each formatting tool creates the expected HTML', async ({ page }) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  const source = composer(page).getByRole('textbox', { name: 'Codice HTML' });
  // Each row lists tools to use in turn and the resulting markup. "Formato: Apice" means the item
  // Apice in the menu Formato, while "Elenco numerato" has no second part and is a button of its
  // own. Indenting twice and back once leaves one step, 40px; a quotation that is undone leaves
  // the plain paragraph.
  for (const [tools, markup] of [
    [['Formato: Sottolineato', 'Formato: Apice'], '<p><u><sup>noce</sup></u></p>'],
    [['Formato: Barrato', 'Formato: Rimuovi la formattazione'], '<p>noce</p>'],
    [['Formato: Allinea al centro'], '<p style="text-align: center;">noce</p>'],
    [
      ['Formato: Aumenta il rientro', 'Formato: Aumenta il rientro', 'Formato: Riduci il rientro'],
      '<p style="padding-left: 40px;">noce</p>',
    ],
    [['Formato: Da destra a sinistra'], '<p dir="rtl">noce</p>'],
    [['Elenco numerato'], '<ol><li>noce</li>\n</ol>'],
    [['Stile: Titolo 4'], '<h4>noce</h4>'],
    [['Stile: Citazione', "Annulla l'ultima modifica"], '<p>noce</p>'],
  ] as const) {
    // Replaces what the previous row left behind, and the selection below makes the tools apply to
    // the whole word.
    await text(page).fill('noce');
    await page.keyboard.press('Control+a');
    for (const name of tools) {
      const [menu, entry] = name.split(': ');
      await (entry ? choose(page, menu, entry) : tool(page, menu).click());
    }
    await choose(page, 'Altri strumenti', 'Codice HTML');
    await expect(source).toHaveValue(markup);
    // Changes to the HTML code are applied while typing, and the code isn't reformatted.
    await source.fill('<p>a');
    // The paragraph is left open on purpose: the field must keep it that way, although the note
    // already shows it as a complete paragraph.
    await expect(source).toHaveValue('<p>a');
    // Returns from the code to the text, which has to contain the change without any further
    // confirmation.
    await page.keyboard.press('Escape');
    await expect(text(page).locator('p')).toHaveText('a');
  }
});

test("keeps the line being written and the tools visible above a phone's keyboard", async ({ page }) => {
  // Leaves about as much height as a phone does while its keyboard is open.
  await page.setViewportSize({ width: 390, height: 380 });
  await enter(page, 'anna', 'context/110?message=true');
  await beginNote(page);
  await title(page).fill('Lista');
  await text(page).click();
  // Twenty lines are more than fit, so the text must scroll along. The space at the end separates
  // the bold word that follows.
  await page.keyboard.type('riga\n'.repeat(20) + 'ultima ');
  // A trial does the checks that precede a click without clicking, so bold is still off when the
  // next line turns it on.
  await tool(page, 'Grassetto').click({ trial: true });
  await tool(page, 'Grassetto').click();
  await page.keyboard.type('riga');
  // A ratio of 1 asks for the whole element to be visible, here the word just written and, below,
  // the tool.
  await expect(text(page).getByText('riga').last()).toBeInViewport({ ratio: 1 });
  await expect(tool(page, 'Grassetto')).toBeInViewport({ ratio: 1 });
  await expect(tool(page, 'Grassetto')).toHaveAttribute('aria-pressed', 'true');

  // Closing the dialog keeps the draft.
  await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await expect(title(page)).toHaveValue('Lista');
  await expect(text(page).locator('strong')).toHaveText('riga');
});

test('opening a note without editing it leaves its HTML unchanged', async ({ page }) => {
  // Has details that an editor could lose when it writes its own HTML: a class, a non-breaking
  // space as an entity, a line break between blocks and a plain cell in a table head.
  const old = '<p class="x">Ciao&nbsp;</p>\n<table><thead><tr><td>1</td></tr></thead></table>';
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  // Some text is needed so that closing stores a draft with a note, whose content can then be
  // exchanged.
  await text(page).fill('x');
  const close = () => composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
  await close();
  // Exchanges the content in the stored draft, because entering it in the editor would already be
  // an edit.
  await page.evaluate((content) => {
    const draft = JSON.parse(sessionStorage['newdraft']);
    sessionStorage['newdraft'] = JSON.stringify({ ...draft, extradata: { ...draft.extradata, content } });
  }, old);

  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await text(page).getByText('Ciao').click();
  // Typing and undoing brings the note back to its initial state. The stored string must then be
  // the old one again, not a newly written equivalent.
  await page.keyboard.type('Z');
  await expect(text(page)).toContainText('Z');
  await tool(page, "Annulla l'ultima modifica").click();
  await expect(text(page)).not.toContainText('Z');
  await close();
  await expect(composer(page)).toBeHidden();
  expect(await page.evaluate(() => JSON.parse(sessionStorage['newdraft']).extradata.content)).toBe(old);
});

test('find and replace scrolls to the match, and inserts the replacement literally', async ({ page }) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  await choose(page, 'Altri strumenti', 'Codice HTML');
  const source = composer(page).getByRole('textbox', { name: 'Codice HTML' });
  // A hundred lines on either side keep the match out of view at both the top and the bottom, so
  // it is visible only if the page scrolls to it.
  await source.fill('<p>riga</p>'.repeat(100) + '<p>5 euro</p>' + '<p>riga</p>'.repeat(100));
  await page.keyboard.press('Escape');
  await choose(page, 'Altri strumenti', 'Trova e sostituisci');
  // Sends text and Enter at once, as a fast typist does, before the page has marked any matches.
  await composer(page)
    .getByLabel('Trova', { exact: true })
    .evaluate((field: HTMLInputElement) => {
      // All three statements run in one go, so no frame can be drawn between the input and the
      // Enter key.
      field.value = '5 euro';
      field.dispatchEvent(new Event('input', { bubbles: true }));
      field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
    });
  await expect(text(page).getByText('5 euro')).toBeInViewport({ ratio: 1 });
  // JavaScript's replace gives "$" followed by digits a special meaning, so this text would reveal
  // a replacement that isn't taken literally.
  await composer(page).getByLabel('Sostituisci con').fill('$100');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await expect(text(page).getByText('$100', { exact: true })).toBeInViewport({ ratio: 1 });
});

test('turns a completely selected list into one of the other kind', async ({ page }) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  await text(page).click();
  await page.keyboard.type('- pane\nvino');
  // Selects the list as a whole, not just the text of one item.
  await page.keyboard.press('Control+a');
  await tool(page, 'Elenco numerato').click();
  await expect(text(page).locator('ol > li')).toHaveText(['pane', 'vino']);
  // Without this check, a numbered list nested in the old one would pass.
  await expect(text(page).locator('ul')).toHaveCount(0);
});

test('copies a line for each block as plain text, and a blank one for each empty paragraph', async ({
  page,
}) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  await choose(page, 'Altri strumenti', 'Codice HTML');
  await composer(page)
    .getByRole('textbox', { name: 'Codice HTML' })
    .fill(
      '<h2>Spesa</h2><p>Per<br>sabato</p><p></p><ul><li>pane<ul><li>nero</li></ul></li><li>vino</li></ul>' +
        '<table><tr><td>noci</td><td>3</td></tr><tr><td>miele</td><td>1</td></tr></table><p>Fine</p>',
    );
  await page.keyboard.press('Escape');
  await text(page).click();
  await page.keyboard.press('Control+a');
  // Not awaited here, as the promise is fulfilled only by the copying below. The listener on the
  // document runs after those on the editor's own elements, so it reads what they have put on the
  // clipboard.
  const copied = page.evaluate(
    () =>
      new Promise((resolve) =>
        document.addEventListener('copy', (event) => resolve(event.clipboardData!.getData('text/plain'))),
      ),
  );
  await page.keyboard.press('Control+c');
  // The line break in "Per sabato" and each list item, nested or not, start a new line. The empty
  // paragraph gives the blank line, and a tab separates the cells of a row.
  expect(await copied).toBe('Spesa\nPer\nsabato\n\npane\nnero\nvino\nnoci\t3\nmiele\t1\nFine');
});

test("keeps the formatting of pasted text, and tells if pictures couldn't be pasted", async ({ page }) => {
  await enter(page, 'anna', 'context/110');
  await beginNote(page);
  await text(page).click();
  // Gives the first paragraph some content, which must stay a paragraph of its own when the list
  // is pasted after it.
  await page.keyboard.type('Da comprare:');
  await text(page).evaluate((field) => {
    const clipboardData = new DataTransfer();
    const list = '<ul><li>pane</li><li>vino<img src="file:///C:/vino.png"></li></ul>';
    // Offers the same content in two forms. The list items checked below show that the HTML is
    // used, not the plain text.
    clipboardData.setData('text/html', list);
    clipboardData.setData('text/plain', 'pane vino');
    // The browser inserts nothing for an event made by a script, so whatever appears comes from
    // the editor's own handling.
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  // The cursor has to be at the end of the pasted text, so this continues the last item: "vino"
  // becomes "vino rosso".
  await page.keyboard.type(' rosso');
  await expect(text(page).locator('p').first()).toHaveText('Da comprare:');
  await expect(text(page).getByRole('listitem')).toHaveText(['pane', 'vino rosso']);
  await expect(page.getByText('Non è stato possibile incollare alcune immagini.')).toBeVisible();
});
