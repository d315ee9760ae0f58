import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, filter } from 'rxjs';

import type { MachineParam } from '../../../../contract/machines';
import { AppPlace, AppScope } from '../../../core/app-scope';
import { sameId } from '../../../core/ids';
import { Create, CreateOnce, deleteOnce } from '../../../core/once';
import type { PagedList } from '../../../core/paged-list';
import { isRefusal } from '../../../session/failure-styles';
import { holdSession } from '../../../session/hold-session';
import type { MachineParameters } from '../machine-data-app';
import { MachineParamsService } from './machine-params-service';

export type ParamWords = Pick<MachineParam, 'key' | 'value'>;

/** What people know it by. */
export const paramName = ({ label, key }: MachineParam): string => label || key;

/** A machine, where it was when its dialog opened: by the time that all is done, another box may be open. */
export interface HeldMachine {
  readonly of: MachineParameters;
  readonly place: AppPlace;
  /** Tells it from all others. */
  readonly name: string;
}

/** Creates, changes and deletes parameters. */
@Injectable({ providedIn: 'root' })
export class MachineParamWriting {
  private readonly machineParamsService = inject(MachineParamsService);
  private readonly scope = inject(AppScope);

  /** At which machine, and how its list shows it. */
  private readonly done = new Subject<{ name: string; show: (list: PagedList<MachineParam>) => unknown }>();

  hold(of: MachineParameters): HeldMachine {
    const place = this.scope.hold();
    return { of, place, name: [place.context_id, place.app_uid, of.line, of.type].join(' ') };
  }

  /** For a page with a list of them: as long as it lives, the list is as the user has left it. */
  keepInStep(list: PagedList<MachineParam>, of: MachineParameters): void {
    const shown = this.hold(of).name;
    this.done
      .pipe(
        filter(({ name }) => name === shown),
        takeUntilDestroyed(),
      )
      .subscribe(({ show }) => void show(list));
  }

  /** As it is now. */
  async find({ id }: MachineParam, machine: HeldMachine): Promise<MachineParam | undefined> {
    return (await this.list(machine)).find((param) => sameId(param.id, id));
  }

  /** For a form that opens. What it hands back creates a parameter. */
  creation(machine: HeldMachine): Create<ParamWords, ParamWords & Partial<MachineParam>> {
    const { of, place, name } = machine;
    const once = new CreateOnce(() => this.list(machine));
    const reload = () => this.done.next({ name, show: (list) => list.refresh() });
    return async (words, arrived) => {
      try {
        const made = await once.run(
          words,
          async () => void (await this.machineParamsService.createParams(of, words, place)),
          ({ key, value }) => key.trim() === words.key.trim() && value.trim() === words.value.trim(),
          arrived,
        );
        reload();
        return { ...words, ...made };
      } catch (failure) {
        if (isRefusal(failure) && !failure.unanswered) {
          // What is in its way may be new as well.
          reload();
        }
        throw failure;
      }
    };
  }

  /** `words` are those that were written anew. Whatever others have set meanwhile stays. */
  async change(param: MachineParam, words: Partial<ParamWords>, machine: HeldMachine): Promise<void> {
    const { of, place, name } = machine;
    const checkSession = holdSession();
    // Of those with a name nobody else changes more than the value.
    const now = of.type ? await this.find(param, machine) : param;
    checkSession();
    const sent = { ...param, ...now, ...words };
    const { key, value } = await this.machineParamsService.updateParams(of, sent, place);
    // Not every line tells what it has stored.
    const stored = { ...sent, key: key ?? sent.key, value: value ?? sent.value };
    this.done.next({ name, show: (list) => list.change(stored) });
  }

  async delete(param: MachineParam, machine: HeldMachine): Promise<void> {
    const { of, place, name } = machine;
    await deleteOnce(
      () => this.machineParamsService.deleteParams(of, param.id, place),
      async () => !(await this.find(param, machine)),
    );
    const show = (list: PagedList<MachineParam>) => {
      // At once, and also when no answer comes.
      list.remove(param.id);
      return list.refresh();
    };
    this.done.next({ name, show });
  }

  private list({ of, place }: HeldMachine): Promise<readonly MachineParam[]> {
    return this.machineParamsService.getParams(of, { by: 'id', order: 'asc' }, place);
  }
}
