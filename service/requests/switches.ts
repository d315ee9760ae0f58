import type { Base } from './bases';

/** What a switch changes about the response to a request. `delay` can be combined with the other effects. */
export interface Effects {
  refuse?: { error: string; error_code?: number };
  status?: number;
  body?: unknown;
  delay?: number;
  /** Breaks the connection: `true` before the request is handled, "answer" afterwards. */
  drop?: boolean | 'answer';
  empty?: boolean;
  /** Sends `body` as a file of this media type, without telling browsers to save it. */
  type?: string;
  /** Sends the real response, but in other formats that the client has to accept as well: see `loosely`. */
  loose?: boolean;
}

export interface Switch extends Effects {
  base?: Base;
  method?: string;
  /** Path without the URL prefix of the API. "*" matches any single segment. */
  path?: string;
  action?: string;
  /** How many more requests the switch applies to. Absent: all of them, until the service is reset. */
  times?: number;
}

interface SwitchableRequest {
  /** Id of the newest switch when the request arrived. Switches added later don't apply to it. */
  newest: number;
  base: Base;
  method: string;
  path: string;
  action: unknown;
}

const switches = new Map<number, Switch>();
let lastId = 0;

export const newestSwitch = () => lastId;

export function addSwitch(added: Switch): number {
  lastId += 1;
  switches.set(lastId, { ...added });
  return lastId;
}

export function endSwitch(id: number): boolean {
  return switches.delete(id);
}

export function endAllSwitches(): void {
  switches.clear();
}

/** Returns the newest switch that matches the request, and uses up one of its `times`. */
export function takeSwitch(request: SwitchableRequest): Effects | undefined {
  const [id, newest] =
    [...switches].findLast(([id, candidate]) => id <= request.newest && fits(candidate, request)) ?? [];
  if (id === undefined || newest === undefined) {
    return undefined;
  }
  if (newest.times !== undefined) {
    newest.times -= 1;
    if (newest.times <= 0) {
      switches.delete(id);
    }
  }
  return newest;
}

/** Whether a switch for all requests to the main API has the effect `loose`. Live events then have other formats, too. */
export const isLoose = (): boolean =>
  [...switches.values()].some(
    ({ base = 'main', path, loose }) => base === 'main' && path === undefined && loose,
  );

function fits({ base = 'main', method, path, action }: Switch, request: SwitchableRequest): boolean {
  return (
    base === request.base &&
    (method === undefined || method.toUpperCase() === request.method) &&
    (path === undefined || samePath(path, request.path)) &&
    (action === undefined || action === request.action)
  );
}

function samePath(pattern: string, path: string): boolean {
  const wanted = pattern.split('/');
  const segments = path.split('/');
  return (
    wanted.length === segments.length && wanted.every((word, at) => word === '*' || word === segments[at])
  );
}
