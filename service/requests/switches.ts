import type { Base } from './bases';

/** What a switch does in place of the real answer. A delay joins any other effect, or the real answer. */
export interface Effects {
  refuse?: { error: string; error_code?: number };
  status?: number;
  body?: unknown;
  delay?: number;
  /** The connection breaks: before anything is done, or when only the answer is still to come. */
  drop?: boolean | 'answer';
  empty?: boolean;
  /** The real answer comes, in the other forms that are allowed as well. */
  loose?: boolean;
}

export interface Switch extends Effects {
  base?: Base;
  method?: string;
  /** "*" stands for one segment. */
  path?: string;
  action?: string;
  /** How often it still acts. Absent: until the reset. */
  times?: number;
}

interface SwitchableRequest {
  /** The newest switch when it came: later ones are not meant for it. */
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

/** The newest switch that fits. Asking uses up one of its times. */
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
