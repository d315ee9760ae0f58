import type { Message } from '../../contract/messages';
import { MESSAGES_PER_PAGE, MessageListQuery } from './message-service';

/**
 * Loads the newest messages, and older ones as far down as `rows` go: with a single request, unless many messages are new
 * or the service sends shorter pages.
 */
export async function readAgain(
  rows: readonly Message[],
  ask: (query: MessageListQuery) => Promise<readonly Message[]>,
  abortSignal: AbortSignal,
): Promise<ReadonlyMap<string, Message>> {
  const oldest = Number(rows.at(-1)?.id);
  const found = new Map<string, Message>();
  let last: Message | undefined;
  // Reads on even if a page has no `nextpage`, since its absence would mean that all older rows are gone.
  for (let before = -1; found.size > before && !(Number(last?.id) <= oldest) && !abortSignal.aborted;) {
    before = found.size;
    const per_page = rows.length + before + MESSAGES_PER_PAGE;
    const page = await ask({ per_page, ...(last && { last_id: last.id }) });
    page.forEach((row) => found.set(row.id, row));
    last = page.at(-1) ?? last;
  }
  return found;
}
