/** Where the user was going when something else came first. */
export interface TargetState {
  state: { name: string };
  toParams: Record<string, string | number>;
}

const TARGET = 'targetState';

export function keepTargetState(target: TargetState): void {
  localStorage.setItem(TARGET, JSON.stringify(target));
}

/** Hands the target out once. */
export function takeTargetState(): TargetState | undefined {
  const text = localStorage.getItem(TARGET);
  localStorage.removeItem(TARGET);
  return text ? (JSON.parse(text) as TargetState) : undefined;
}
