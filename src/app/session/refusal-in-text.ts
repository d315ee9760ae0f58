import { RequestFailure, isRefusal } from './failure-styles';

/**
 * Returns the error response that the service sent instead of the requested text or file, if any. JSON with fields
 * other than `error` and `error_code` is the requested file itself.
 */
export function refusalIn(responseText: string): RequestFailure | undefined {
  const body = parsed(responseText);
  const isErrorResponse =
    isRefusal(body) && Object.keys(body).every((key) => ['error', 'error_code'].includes(key));
  return isErrorResponse ? body : undefined;
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
