import { RequestFailure, isRefusal } from './failure-styles';

/** Where a text or a file was asked for, a refusal comes in its place. It holds nothing but its own words. */
export function refusalIn(answer: string): RequestFailure | undefined {
  const body = parsed(answer);
  const isOne = isRefusal(body) && Object.keys(body).every((key) => ['error', 'error_code'].includes(key));
  return isOne ? body : undefined;
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
