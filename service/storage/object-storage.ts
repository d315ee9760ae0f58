import { createHash, randomUUID } from 'node:crypto';

import { Context, Hono } from 'hono';

import { bases } from '../bases';
import { data } from '../data/current';
import { decodedPath, signatureFault } from './signature';

/** The one bucket that there is. */
export const BUCKET = 'vontrel-temp';

/** Objects by key. A large one comes in parts, which become an object once all have arrived. */
export const objectStorage = new Hono();

objectStorage.use(async (c, next) => {
  const fault = signatureFault(c.req.raw);
  return fault ? failure(c, 403, fault) : next();
});

objectStorage.get('*', (c) => {
  const stored = data.storedFiles.get(keyOf(c));
  return stored
    ? c.body(new Uint8Array(stored.bytes), 200, { 'Content-Type': stored.type, ...tagged(stored.bytes) })
    : failure(c, 404, 'NoSuchKey');
});

objectStorage.put('*', async (c) => {
  const bytes = Buffer.from(await c.req.arrayBuffer());
  const uploadId = c.req.query('uploadId');
  if (uploadId === undefined) {
    data.storedFiles.set(keyOf(c), { type: typeOf(c), bytes });
  } else {
    const upload = data.openUploads.get(uploadId);
    if (!upload) {
      return failure(c, 404, 'NoSuchUpload');
    }
    upload.parts.set(Number(c.req.query('partNumber')), bytes);
  }
  return c.body(null, 200, tagged(bytes));
});

objectStorage.post('*', async (c) => {
  const key = keyOf(c);
  if (c.req.query('uploads') !== undefined) {
    const id = randomUUID();
    data.openUploads.set(id, { type: typeOf(c), parts: new Map() });
    return xml(
      c,
      `<InitiateMultipartUploadResult><UploadId>${id}</UploadId></InitiateMultipartUploadResult>`,
    );
  }
  return complete(c, key, c.req.query('uploadId') ?? '');
});

objectStorage.delete('*', (c) => {
  const ended = data.openUploads.delete(c.req.query('uploadId') ?? '');
  return ended ? c.body(null, 204) : failure(c, 404, 'NoSuchUpload');
});

/** Joins the parts that the client lists, each with the tag that it got for it. */
async function complete(c: Context, key: string, uploadId: string) {
  const upload = data.openUploads.get(uploadId);
  if (!upload) {
    return failure(c, 404, 'NoSuchUpload');
  }
  const listed = [...(await c.req.text()).matchAll(/<Part>.*?<\/Part>/gs)].map(([part]) => {
    const bytes = upload.parts.get(Number(/<PartNumber>(\d+)</.exec(part)?.[1]));
    return bytes && part.includes(digest(bytes)) ? bytes : undefined;
  });
  const parts = listed.filter((bytes) => bytes !== undefined);
  if (parts.length === 0 || parts.length < listed.length) {
    return failure(c, 400, 'InvalidPart');
  }
  const bytes = Buffer.concat(parts);
  data.storedFiles.set(key, { type: upload.type, bytes });
  data.openUploads.delete(uploadId);
  const tag = `<ETag>"${digest(bytes)}"</ETag>`;
  return xml(c, `<CompleteMultipartUploadResult>${tag}</CompleteMultipartUploadResult>`);
}

const keyOf = (c: Context): string =>
  decodedPath(new URL(c.req.url)).slice(`${bases.storage}${BUCKET}/`.length);

const typeOf = (c: Context): string => c.req.header('Content-Type') ?? 'application/octet-stream';

const digest = (bytes: Buffer): string => createHash('md5').update(bytes).digest('hex');

const tagged = (bytes: Buffer) => ({ ETag: `"${digest(bytes)}"` });

const failure = (c: Context, status: 400 | 403 | 404, code: string): Response =>
  xml(c, `<Error><Code>${code}</Code></Error>`, status);

const xml = (c: Context, body: string, status: 200 | 400 | 403 | 404 = 200): Response =>
  c.body(body, status, { 'Content-Type': 'application/xml' });
