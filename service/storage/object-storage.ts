/*
 * Stores and serves objects in memory through an S3-like HTTP interface. The middleware comes
 * first and admits a request only if its key lies in a folder of the signer. A small file takes
 * one PUT; a large one takes a POST that opens an upload, a PUT for each part and a POST that
 * joins them. Until then the parts wait in `partedUploads`, and GET finds nothing new under the
 * key.
 */
import { createHash, randomUUID } from 'node:crypto';

import { Context, Hono } from 'hono';

import { bases } from '../requests/bases';
import { fileResponse } from '../requests/file-response';
import { StoredObject, storage } from './data';
import { foldersOf } from './identity-pool';
import { decodedPath, signerOf } from './signature';

/** Name of the only bucket. */
export const BUCKET = 'vontrel-temp';

/** Simulated object storage. Large files are uploaded in parts, which are joined once all have arrived. */
export const objectStorage = new Hono();

objectStorage.use(async (c, next) => {
  const signer = signerOf(c.req.raw);
  // `signerOf` yields either a fault or an identity. An expired token gets status 400, other
  // faults 403.
  if ('fault' in signer) {
    return failure(c, signer.fault === 'ExpiredToken' ? 400 : 403, signer.fault);
  }
  const isTheirs = foldersOf(signer.identity).some((folder) => keyOf(c).startsWith(folder));
  return isTheirs ? next() : failure(c, 403, 'AccessDenied');
});

// Hono routes HEAD requests here too, and drops the body.
objectStorage.get('*', (c) => {
  const key = keyOf(c);
  const stored = storage().objects.get(key);
  if (!stored) {
    return failure(c, 404, 'NoSuchKey');
  }
  const { content, tag, encoding } = stored;
  // The name is the last segment of the key: "a/b/plan.pdf" gives "plan.pdf". Without a slash,
  // `lastIndexOf` returns -1 and the whole key is used.
  const file = new File([content], key.slice(key.lastIndexOf('/') + 1), { type: content.type });
  const response = fileResponse(file, c.req.header('Range'));
  response.headers.set('ETag', tag);
  if (encoding) {
    response.headers.set('Content-Encoding', encoding);
  }
  return response;
});

objectStorage.put('*', async (c) => {
  const uploadId = c.req.query('uploadId');
  const stored = await received(c);
  if (uploadId === undefined) {
    storage().objects.set(keyOf(c), stored);
  } else {
    const upload = uploadFor(c);
    // A completed upload takes no more parts, since its object is already joined and its parts are
    // cleared. Sending a part number again before that replaces the earlier part.
    if (!upload || upload.completed) {
      return failure(c, 404, 'NoSuchUpload');
    }
    upload.parts.set(Number(c.req.query('partNumber')), stored);
  }
  return c.body(null, 200, { ETag: stored.tag });
});

objectStorage.post('*', async (c) => {
  if (c.req.query('uploads') === undefined) {
    return complete(c);
  }
  const id = randomUUID();
  storage().partedUploads.set(id, { key: keyOf(c), ...kindOf(c), parts: new Map() });
  return xml(c, `<InitiateMultipartUploadResult><UploadId>${id}</UploadId></InitiateMultipartUploadResult>`);
});

objectStorage.delete('*', (c) => {
  const ended = uploadFor(c) && storage().partedUploads.delete(c.req.query('uploadId')!);
  return ended ? c.body(null, 204) : failure(c, 404, 'NoSuchUpload');
});

/** Joins the parts that the client lists, each with the ETag from the response to its upload. */
async function complete(c: Context) {
  const upload = uploadFor(c);
  if (!upload) {
    return failure(c, 404, 'NoSuchUpload');
  }
  // Completing twice is allowed: a client whose answer got lost repeats the request.
  if (!upload.completed) {
    // The order of this list, not the part numbers, decides the order of the bytes.
    const listed = [...(await c.req.text()).matchAll(/<Part>.*?<\/Part>/gs)].map(([part]) => {
      const stored = upload.parts.get(Number(/<PartNumber>(\d+)</.exec(part)?.[1]));
      // The tag is compared without its quotes, so it matches whether the client's XML has them
      // plain or escaped.
      return stored && part.includes(stored.tag.slice(1, -1)) ? stored : undefined;
    });
    const parts = listed.filter((part) => part !== undefined);
    // One unknown part or wrong tag fails the whole request, as does an empty list. The upload
    // stays open, so the client can try again.
    if (parts.length === 0 || parts.length < listed.length) {
      return failure(c, 400, 'InvalidPart');
    }
    const content = new Blob(
      parts.map((part) => part.content),
      { type: upload.type },
    );
    // Three parts give a tag ending in "-3". Setting it also marks the upload as completed, and
    // the record stays in the map so that a repeated request gets the same tag.
    upload.completed = `"${md5(parts.map(({ tag }) => tag).join())}-${parts.length}"`;
    upload.parts.clear();
    storage().objects.set(upload.key, { content, tag: upload.completed, encoding: upload.encoding });
  }
  const tag = `<ETag>${upload.completed}</ETag>`;
  return xml(c, `<CompleteMultipartUploadResult>${tag}</CompleteMultipartUploadResult>`);
}

async function received(c: Context): Promise<StoredObject> {
  const bytes = new Uint8Array(await c.req.arrayBuffer());
  const { type, encoding } = kindOf(c);
  return { content: new Blob([bytes], { type }), tag: `"${md5(bytes)}"`, encoding };
}

/** Finds the upload that the request names, if it was started for the same key. */
function uploadFor(c: Context) {
  // A wrong key counts as an unknown upload. The access check looks only at the key, so without
  // this comparison an id could reach an upload in another user's folder.
  const upload = storage().partedUploads.get(c.req.query('uploadId') ?? '');
  return upload?.key === keyOf(c) ? upload : undefined;
}

const keyOf = (c: Context): string =>
  decodedPath(new URL(c.req.url)).slice(`${bases.storage}${BUCKET}/`.length);

const kindOf = (c: Context) => ({
  type: c.req.header('Content-Type') ?? 'application/octet-stream',
  encoding: c.req.header('Content-Encoding'),
});

const md5 = (content: string | Uint8Array): string => createHash('md5').update(content).digest('hex');

const failure = (c: Context, status: 400 | 403 | 404, code: string): Response =>
  xml(c, `<Error><Code>${code}</Code></Error>`, status);

const xml = (c: Context, body: string, status: 200 | 400 | 403 | 404 = 200): Response =>
  c.body(body, status, { 'Content-Type': 'application/xml' });
