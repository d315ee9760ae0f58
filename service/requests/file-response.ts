/** Media types that browsers can display without running scripts. All other files are downloaded instead. */
const SHOWN = /^(image\/(?!svg)|audio\/|video\/|application\/pdf$|text\/plain\b)/;

/** Response with a file under its name. Supports range requests, which video players need. */
export function fileResponse(file: File, range = ''): Response {
  const { name, size, type } = file;
  const way = SHOWN.test(type) ? 'inline' : 'attachment';
  const headers = {
    'Content-Type': type || 'application/octet-stream',
    'Content-Disposition': `${way}; filename*=UTF-8''${encodeURIComponent(name).replace(/['()*]/g, percent)}`,
    'X-Content-Type-Options': 'nosniff',
    'Accept-Ranges': 'bytes',
  };
  const [, first, last] = /^bytes=(?!-$)(\d*)-(\d*)$/.exec(range) ?? [];
  if (first === undefined) {
    return new Response(file.stream(), { headers: { ...headers, 'Content-Length': String(size) } });
  }
  // "bytes=-500" requests the last 500 bytes.
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last) + 1, size) : size;
  if (start >= end) {
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${size}` } });
  }
  return new Response(file.slice(start, end).stream(), {
    status: 206,
    headers: {
      ...headers,
      'Content-Length': String(end - start),
      'Content-Range': `bytes ${start}-${end - 1}/${size}`,
    },
  });
}

const percent = (sign: string): string => `%${sign.charCodeAt(0).toString(16)}`;
