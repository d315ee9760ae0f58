/*
 * Serves the product tests recorded in a box, as a list for one day and as a CSV file for a day or
 * a month. The list needs a signed-in app, while the download finds its box through the token in
 * its query. Both pick jobs with `isTest` and shape them with `testRecord`.
 */
import type { MorvikQualityTest } from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { AskingApp, morvikAppWith } from '../boxes/apps';
import { csv } from '../training/csv';
import { StoredJob, jobs, jobsOn } from './data';
import { operationWith, operatorWith } from './workshop';

/** Leak tests of products. */
export const qualityRequests: Requests<AskingApp> = {
  open: {
    'GET list/jobs/quality-test/:day/report-download': ({ params: { day }, query }) => {
      const { box } =
        morvikAppWith(query['get_access_token'] ?? '') ??
        refuse(
          'Questo link non è valido. Torna in Morvik e scarica di nuovo il file.',
          'This link is not valid. Go back to Morvik and download the file again.',
        );
      // With `monthly=YES`, a day such as 2026-03-14 becomes 2026-03, and `startsWith` then
      // matches the whole month. Otherwise the full day matches only itself.
      const period = query['monthly'] === 'YES' ? day.slice(0, 7) : day;
      const tests = jobs.all.filter(
        (job) => job.boxId === box.id && isTest(job) && job.day.startsWith(period),
      );
      const rows = tests
        .toSorted((one, other) => one.start - other.start)
        .map((job) => {
          const { id, user_name, qrcode, operation_name } = testRecord(job);
          return [id, wallClock(job.start), user_name, qrcode, operation_name];
        });
      return new File([csv([HEADS, ...rows])], `Prove di tenuta ${period}.csv`, {
        type: 'text/csv; charset=utf-8',
      });
    },
  },

  signedIn: {
    'GET list/jobs/quality-test/:day': ({ box, params }) =>
      jobsOn(box.id, params.day).filter(isTest).map(testRecord),
  },
};

/**
 * Must keep the order of the cells in the rows above.
 */
const HEADS = ['Id', 'Ora', 'Operatore', 'QR code del prodotto', 'Zona'];

const isTest = ({ operationId }: StoredJob): boolean => !!operationWith.get(operationId)?.isTest;

/**
 * The operator must be a known one, because the name is read without a fallback. Key 5 is the
 * detail that test operations ask for.
 */
const testRecord = ({ id, userId, operationId, extra = {} }: StoredJob): MorvikQualityTest => ({
  id: String(id),
  user_name: operatorWith.get(userId)!.name,
  qrcode: String(extra[5]),
  operation_name: operationWith.get(operationId)!.name,
});
