import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, filter } from 'rxjs';

import type { MachineParam } from '../../../../contract/machines';
import { AppPlace, AppScope } from '../../../core/app-scope';
import { Normalizers, besideOthers, isAsWritten } from '../../../core/beside-others';
import type { FieldLabels } from '../../../core/field-labels';
import { Create, CreateOnce } from '../../../core/once';
import type { PagedList } from '../../../core/paged-list';
import { Seen } from '../../../core/seen';
import { plainNumber } from '../../../core/typed-values';
import { updated } from '../../../session/filled';
import type { MachineParameters } from '../machine-data-app';
import { MachineParamsService } from './machine-params-service';

export type ParamWords = Pick<MachineParam, 'key' | 'value'>;

/** Most values are numbers, which some machines write in their own way: "13" becomes "13.00". */
const paramNormalizers: Normalizers<ParamWords> = { value: plainNumber };

export const paramLabels: FieldLabels<ParamWords> = {
  key: 'PARAMETERS.KEY',
  value: 'PHRASE.LABEL_8053',
};

/** The name under which users see a parameter. */
export const paramName = ({ label, key }: MachineParam): string => label || key;

/**
 * A machine with the box and the app in which its dialog was opened. By the time a change is saved, another box may be
 * open.
 */
export interface HeldMachine {
  readonly of: MachineParameters;
  readonly place: AppPlace;
  /** Unique for each machine in each box. */
  readonly name: string;
}

/** Creates, changes and deletes parameters of machines. */
@Injectable({ providedIn: 'root' })
export class MachineParamWriting {
  private readonly machineParamsService = inject(MachineParamsService);
  private readonly scope = inject(AppScope);
  private readonly seen = inject(Seen);

  /** Emits after each change: the machine, and a function that updates a list of its parameters. */
  private readonly done = new Subject<{ name: string; show: (list: PagedList<MachineParam>) => unknown }>();

  hold(of: MachineParameters): HeldMachine {
    const place = this.scope.hold();
    return { of, place, name: [place.context_id, place.app_uid, of.line, of.type].join(' ') };
  }

  /** Shows all changes made through this service in `list`, until the calling page is destroyed. */
  keepInStep(list: PagedList<MachineParam>, of: MachineParameters): void {
    const machineName = this.hold(of).name;
    this.done
      .pipe(
        filter(({ name }) => name === machineName),
        takeUntilDestroyed(),
      )
      .subscribe(({ show }) => void show(list));
  }

  /** Loads the current state of a parameter. */
  async find({ id }: MachineParam, machine: HeldMachine): Promise<MachineParam | undefined> {
    return (await this.list(machine)).find((param) => param.id === id);
  }

  /**
   * Call this when a form opens. The returned function creates a parameter. After a lost response it can be called
   * again without creating a second one.
   */
  creation(machine: HeldMachine): Create<ParamWords, ParamWords & Partial<MachineParam>> {
    const { of, place, name } = machine;
    const once = new CreateOnce<ParamWords, MachineParam>(
      () => this.list(machine),
      (param, words) => isAsWritten(param, words, paramNormalizers),
    );
    return async (words) => {
      const created = await once.run(
        words,
        async () => void (await this.machineParamsService.createParams(of, words, place)),
      );
      this.done.next({ name, show: (list) => list.refresh() });
      return { ...created, thing: { ...created.words, ...created.thing } };
    };
  }

  /** Saves what differs between `before` and `after`. Changes by other users are kept. */
  async change(
    param: MachineParam,
    before: ParamWords,
    after: ParamWords,
    machine: HeldMachine,
  ): Promise<void> {
    const { of, place, name } = machine;
    const now = (await this.find(param, machine)) ?? param;
    const sent = { ...param, ...now, ...besideOthers(before, after, now, [], paramNormalizers) };
    const { key, value } = await this.machineParamsService.updateParams(of, sent, place);
    // Some machines leave fields out of the response.
    const stored = updated(sent, { key, value });
    this.done.next({ name, show: (list) => list.change(stored) });
  }

  async delete(param: MachineParam, machine: HeldMachine): Promise<void> {
    const { of, place, name } = machine;
    const words = ({ key, value }: MachineParam) => ({ key, value });
    const find = () => this.find(param, machine);
    const showLatest = (latest: MachineParam) =>
      this.done.next({ name, show: (list) => list.change(latest) });
    const show = (list: PagedList<MachineParam>) => {
      // Remove the row at once: the reload takes a while, and may fail.
      list.remove(param.id);
      return list.refresh();
    };
    await this.seen.delete(
      { item: param, find, words, labels: paramLabels, show: showLatest },
      {
        remove: () => this.machineParamsService.deleteParams(of, param.id, place),
        drop: () => this.done.next({ name, show }),
      },
    );
  }

  private list({ of, place }: HeldMachine): Promise<readonly MachineParam[]> {
    return this.machineParamsService.getParams(of, { by: 'id', order: 'asc' }, place);
  }
}
