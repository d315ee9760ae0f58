import type { HttpHandler } from '../../session/http-handler';

/** A request that no view sends, with values that fit the open box. */
export interface UnsentRequest {
  readonly name: string;
  readonly send: (httpHandler: HttpHandler, objid: number | '') => Promise<unknown>;
}

export const requests: readonly UnsentRequest[] = [
  { name: 'getMyMessageCount', send: (httpHandler) => httpHandler.get('summary/oxel-message-count') },
];
