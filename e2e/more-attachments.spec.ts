/*
 * Sends messages with attachments and compares the fields that the service received. A round opens
 * the composer, enters or picks the attachment, sends, waits for the composer to close, and then
 * reads the last sent message. Videos and reports are entered by keyboard, while files from cloud
 * drives come from small scripts served in place of the drives' own. Another test goes through
 * failures in loading the PowerBI apps and checks that the draft outlasts a visit to the settings.
 */
import { button, compose, composer, sentMessages, startWriting, messageText } from './composing';
import { Service, enter, expect, press, test } from './fixtures';

/** Fields of the last sent message that describe its attachment. */
async function sentWith(service: Service) {
  // Call this after the composer has closed. With no message sent yet, `at(-1)` is undefined and
  // taking its fields throws; with an earlier one, the result would describe the wrong message.
  const { extracontent, extradata } = (await sentMessages(service)).at(-1)!;
  return { extracontent, extradata };
}

test('attaches YouTube and Vimeo videos and PowerBI reports by keyboard', async ({ page, service }) => {
  await enter(page, 'anna', 'context/110');
  await compose(page, 'Guardate qui', 'Progetto');
  await press(button(page, 'Allega'));
  await expect(button(page, 'Immagini')).toBeFocused();
  await press(button(page, 'Altro'));
  await expect(button(page, 'YouTube')).toBeFocused();
  await press(button(page, 'Indietro'), 'Shift+Tab');
  await expect(button(page, 'Altro')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Allega')).toBeFocused();

  for (const { kind, fields, ...sent } of [
    {
      kind: 'YouTube',
      fields: { 'YouTube Link': 'youtu.be/aqz-KE-bpKQ' },
      extracontent: 'media',
      extradata: { type: 'youtube', content: 'media', link: 'https://youtu.be/aqz-KE-bpKQ' },
    },
    {
      kind: 'Vimeo',
      fields: { 'Vimeo Link': 'https://vimeo.com/76979871' },
      extracontent: 'media',
      extradata: { type: 'vimeo', content: 'media', link: 'https://vimeo.com/76979871' },
    },
    {
      kind: 'PowerBI',
      fields: {
        'PowerBI App': 'Ferri Arredi, officina',
        'PowerBI URL': 'https://bi.example/groups/G-1/reports/R-1',
        'Titolo o nome': 'Ore di maggio',
      },
      extracontent: 'files',
      extradata: {
        type: 'power-bi',
        content: 'files',
        link: 'https://bi.example/groups/G-1/reports/R-1',
        title: 'Ore di maggio',
        filename: 'Ore di maggio',
        pbi_client_local_id: '2',
        pbi_client_id: '5b1c0a52-0000-4000-8000-000000000002',
        pbi_group_id: 'G-1',
        pbi_report_id: 'R-1',
      },
    },
  ]) {
    // The first round uses the composer opened for the menu checks above; the later ones start
    // after a sending has closed it.
    if (!(await composer(page).isVisible())) {
      await compose(page, 'Guardate qui', 'Progetto');
    }
    await press(button(page, 'Allega'));
    await press(button(page, 'Altro'));
    await press(button(page, kind));
    await expect(button(page, 'INVIA')).toBeDisabled();
    for (const [label, typed] of Object.entries(fields)) {
      // `type` writes to whatever has the focus, so the field must be reached first. For the
      // PowerBI app, too, the typed name has to select the entry, whose ids are expected in the
      // sent message.
      await press(composer(page).getByLabel(label));
      await page.keyboard.type(typed);
    }
    await press(button(page, 'INVIA'));
    await expect(composer(page)).toBeHidden();
    expect(await sentWith(service)).toEqual(sent);
  }
});

test('leads users without a PowerBI app to the settings, and keeps the draft', async ({ page, service }) => {
  const apps = { path: 'message/my/pbi-apps', times: 1 };
  await enter(page, 'anna', 'context/110');
  await compose(page, 'Guardate qui', 'Progetto');
  // The answers are used in reverse order, the latest first, and each one once: opening the form
  // meets status 500, the first retry the refusal, the second retry the empty body. Reordering
  // these lines changes which state each step below sees.
  await service.answer({ ...apps, status: 200, body: {} });
  await service.answer({ ...apps, refuse: { error: 'Nessuna app' } });
  await service.answer({ ...apps, status: 500 });
  await press(button(page, 'Allega'));
  await press(button(page, 'Altro'));
  await press(button(page, 'PowerBI'));
  const settings = button(page, 'vai alla pagina dei connettori alle app.');
  await expect(button(page, 'Riprova')).toBeVisible();
  // Checked after the retry button is visible, because the link could also be absent while the
  // apps are still loading. A plain failure doesn't lead to the settings; a refusal or an empty
  // answer does.
  await expect(settings).toBeHidden();
  await press(button(page, 'Riprova'));
  await expect(composer(page).getByText('Nessuna app')).toBeVisible();
  await expect(settings).toBeVisible();
  await press(button(page, 'Riprova'));
  await expect(composer(page).getByText('Nessuna app')).toBeHidden();
  await press(settings);
  await expect(page).toHaveURL(/\/app\/settings\/my-apps/);
  await page.goBack();
  await startWriting(page);
  await expect(messageText(page)).toHaveValue('Guardate qui');
});

/** Replacements for the scripts of the cloud drives' file pickers. Each one returns a fixed file. */
const pickers = {
  // These functions are turned into source text and run in the page, so they can use only what
  // they declare themselves and what the browser offers. A constant of this module wouldn't exist
  // there.
  dropbox: () => {
    const entry = { name: 'Misure.pdf', link: 'https://box.example/1', icon: 'https://box.example/pdf.png' };
    Object.assign(window, {
      Dropbox: { choose: (on: { success: (entries: object[]) => void }) => on.success([entry]) },
    });
  },
  googledrive: () => {
    const entry = { name: 'Noce.jpg', fileExtension: 'jpg', webViewLink: 'https://drive.example/1' };
    class PickerBuilder {
      private tell?: (choice: object) => void;
      addView = () => this;
      setOAuthToken = () => this;
      setDeveloperKey = () => this;
      setCallback = (tell: (choice: object) => void) => Object.assign(this, { tell });
      build = () => this;
      /** Added at the end of the page, like the real picker. */
      setVisible = () => {
        const picker = document.createElement('button');
        picker.className = 'picker-dialog';
        picker.textContent = entry.name;
        // Reports only an id. The name and link come from the answer of `gapi.client.request`
        // below, so the lookup by the client is covered as well.
        picker.onclick = () => this.tell!({ action: 'picked', docs: [{ id: '1' }] });
        document.body.append(picker);
      };
    }
    class DocsView {
      setIncludeFolders = () => this;
      setSelectFolderEnabled = () => this;
    }
    Object.assign(window, {
      google: { picker: { DocsView, PickerBuilder } },
      gapi: {
        load: (_: string, on: { callback: () => void }) => on.callback(),
        auth: { authorize: (_: object, tell: (grant: object) => void) => tell({ access_token: 'token' }) },
        client: { request: () => Promise.resolve({ result: entry }) },
      },
    });
  },
  onedrive: () => {
    const answer = { value: [{ name: 'Preventivo.docx', webUrl: 'https://one.example/1' }] };
    Object.assign(window, {
      OneDrive: { open: (on: { success: (answer: object) => void }) => on.success(answer) },
    });
  },
};

test.describe('with the scripts of the drives', () => {
  // The policy of the local service allows only its own scripts.
  test.use({ bypassCSP: true });

  test('sends files picked from Dropbox, Google Drive and OneDrive', async ({ page, service }) => {
    await enter(page, 'anna', 'context/110');
    for (const { drive, script, name, ...sent } of [
      {
        drive: 'dropbox',
        script: 'https://www.dropbox.com/**',
        name: 'Misure.pdf',
        extracontent: 'files',
        extradata: { type: 'dropbox', content: 'files', link: 'https://box.example/1' },
      },
      {
        drive: 'googledrive',
        script: 'https://apis.google.com/**',
        name: 'Noce.jpg',
        extracontent: 'media',
        extradata: {
          type: 'googledrive-image',
          content: 'media',
          link: 'https://drive.example/1',
          res_link: 'https://drive.example/1',
          preview_link: 'https://drive.example/1',
        },
      },
      {
        drive: 'onedrive',
        script: 'https://js.live.net/**',
        name: 'Preventivo.docx',
        extracontent: 'files',
        extradata: { type: 'onedrive', content: 'files', link: 'https://one.example/1' },
      },
    ] as const) {
      // The template inserts the function's source, and the added parentheses call it as soon as
      // the script loads, which puts the drive's global object in place.
      await page.route(script, (route) =>
        route.fulfill({ contentType: 'text/javascript', body: `(${pickers[drive]})()` }),
      );
      // The attachment menu doesn't offer these drives yet, but a stored draft may contain such a file.
      await page.evaluate((activeTab) => {
        // This callback runs in the page and can't see the loop's variables, which is why `drive`
        // is passed in as `activeTab`.
        const recipients = { from: '', destination: {}, groups: [] };
        const draft = { sendEmail: '', activeTab, extradata: { type: activeTab }, recipients };
        sessionStorage.setItem('newdraft', JSON.stringify(draft));
      }, drive);
      await compose(page, 'Guardate qui', 'Progetto');
      await button(page, 'Scegli').click();
      // The Dropbox and OneDrive replacements report a file as soon as they are opened; Google's
      // waits for a click on the button it adds.
      if (drive === 'googledrive') {
        await page.getByRole('button', { name }).click();
      }
      await expect(composer(page).getByRole('figure', { name })).toBeVisible();
      await button(page, 'INVIA').click();
      await expect(composer(page)).toBeHidden();
      expect(await sentWith(service)).toEqual({
        extracontent: sent.extracontent,
        extradata: { ...sent.extradata, title: name, filename: name },
      });
    }
  });
});
