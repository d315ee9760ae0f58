/*
 * Tests what a report attachment sends for various URLs and drafts. The helper `report` builds one
 * with a stub in place of `HttpHandler` and waits for the list of apps, because a report can't be
 * complete before that is loaded.
 */
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../../../session/http-handler';
import { Report } from './report';

/**
 * With two apps, none is selected by default, so a test has to name one to get a complete report.
 */
const apps = [
  { id: '7', title: 'Vendite', value: 'client-7' },
  { id: '8', title: 'Officina', value: 'client-8' },
];

async function report(kept: object, reply: object = { apps }): Promise<Report> {
  TestBed.configureTestingModule({
    providers: [{ provide: HttpHandler, useValue: { get: () => Promise.resolve(reply) } }],
  });
  // `Report` calls `inject` in a field, which works only in an injection context.
  const attachment = TestBed.runInInjectionContext(() => new Report({ type: 'power-bi', ...kept }));
  await vi.waitFor(() => expect(attachment.apps.answer()).toBeDefined());
  return attachment;
}

// The second link has no protocol and is accepted because of its report id. The last one has no
// ids, but it is a web address, so the report is complete and both ids are sent as `false`.
it.each([
  { link: 'https://bi.example/groups/G-1/reports/R-1/ReportSection', group: 'G-1', id: 'R-1' },
  { link: 'bi.example/groups/me/reports/R-1?ctid=C', group: 'me', id: 'R-1' },
  { link: 'https://bi.example/it/groups/G-1/reports/R-1#page', group: 'G-1', id: 'R-1' },
  { link: 'https://bi.example/reportEmbed?reportId=R-1&groupId=G-1&autoAuth=true', group: 'G-1', id: 'R-1' },
  { link: 'https://bi.example/reportEmbed?reportId=R-1', group: false, id: 'R-1' },
  { link: 'https://bi.example/a/b/c/d/e', group: false, id: false },
])('finds the report in $link', async ({ link, group, id }) => {
  const attachment = await report({ link, filename: 'Ore', pbi_client_local_id: '7' });
  expect(attachment.isComplete()).toBe(true);
  expect(attachment.extradata()).toMatchObject({ link, pbi_group_id: group, pbi_report_id: id });
});

it('sends only the URL, without text that was copied along with it', async () => {
  const attachment = await report({
    link: 'Ore: https://bi.example/groups/G-1/reports/R-1.',
    filename: 'Ore',
  });
  expect(attachment.extradata()).toMatchObject({
    link: 'https://bi.example/groups/G-1/reports/R-1',
    pbi_report_id: 'R-1',
  });
});

it('restores the app of a draft only if that is still offered', async () => {
  const kept = { link: 'https://bi.example/reports/R-1', filename: 'Ore', pbi_client_local_id: '8' };
  const attachment = await report(kept);
  expect(attachment.isComplete()).toBe(true);
  expect(attachment.extradata()).toEqual({
    type: 'power-bi',
    content: 'files',
    link: 'https://bi.example/reports/R-1',
    title: 'Ore',
    filename: 'Ore',
    pbi_client_local_id: '8',
    pbi_client_id: 'client-8',
    pbi_group_id: false,
    pbi_report_id: 'R-1',
  });
  // `TestBed` can't be configured again once it has created something. App 9 isn't among the
  // offered apps 7 and 8, so the report stays incomplete.
  TestBed.resetTestingModule();
  expect((await report({ ...kept, pbi_client_local_id: '9' })).isComplete()).toBe(false);
});
