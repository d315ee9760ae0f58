import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, filter } from 'rxjs';

import type { MachineParam } from '../../../../contract/machines';
import type { FieldLabels } from '../../../core/field-labels';
import { Normalizers, isAsWritten, mergeChanges } from '../../../core/merge-changes';
import { Create, CreateOnce } from '../../../core/once';
import { AppIds, OpenAppIds } from '../../../core/open-app-ids';
import type { PagedList } from '../../../core/paged-list';
import { StaleCheck } from '../../../core/stale-check';
import { plainNumber } from '../../../core/typed-values';
import { updated } from '../../../session/with-defaults';
import type { MachineParameters } from '../machine-data-app';
import { MachineParamsService } from './machine-params-service';

export type ParamValues = Pick<MachineParam, 'key' | 'value'>;

/** Most values are numbers, which some machines write in their own way: "13" becomes "13.00". */
const paramNormalizers: Normalizers<ParamValues> = { value: plainNumber };

export const paramLabels: FieldLabels<ParamValues> = {
  key: 'PARAMETERS.KEY',
  value: 'PHRASE.LABEL_8053',
};

/** The name under which users see a parameter. */
export const paramName = ({ label, key }: MachineParam): string => label || key;

/**
 * A machine with the box and the app in which its dialog was opened. By the time a change is saved, another box may be
 * open.
 */
export interface OpenMachine {
  readonly of: MachineParameters;
  readonly appIds: AppIds;
  /** Unique for each machine in each box. */
  readonly name: string;
}

/** Creates, changes and deletes parameters of machines. */
@Injectable({ providedIn: 'root' })
export class MachineParamWriting {
  private readonly machineParamsService = inject(MachineParamsService);
  private readonly appIds = inject(OpenAppIds);
  private readonly staleCheck = inject(StaleCheck);

  /** Emits after each change: the machine, and a function that updates a list of its parameters. */
  private readonly done = new Subject<{ name: string; show: (list: PagedList<MachineParam>) => unknown }>();

  openMachine(of: MachineParameters): OpenMachine {
    const appIds = this.appIds.copy();
    return { of, appIds, name: [appIds.context_id, appIds.app_uid, of.line, of.type].join(' ') };
  }

  /** Shows all changes made through this service in `list`, until the calling page is destroyed. */
  keepInStep(list: PagedList<MachineParam>, of: MachineParameters): void {
    const machineName = this.openMachine(of).name;
    this.done
      .pipe(
        filter(({ name }) => name === machineName),
        takeUntilDestroyed(),
      )
      .subscribe(({ show }) => void show(list));
  }

  /** Loads the current state of a parameter. */
  async find({ id }: MachineParam, machine: OpenMachine): Promise<MachineParam | undefined> {
    return (await this.list(machine)).find((param) => param.id === id);
  }

  creation(machine: OpenMachine): Create<ParamValues, ParamValues & Partial<MachineParam>> {
    const { of, appIds, name } = machine;
    const once = new CreateOnce<ParamValues, MachineParam>(
      () => this.list(machine),
      (param, values) => isAsWritten(param, values, paramNormalizers),
    );
    return async (values) => {
      const created = await once.run(
        values,
        async () => void (await this.machineParamsService.createParams(of, values, appIds)),
      );
      this.done.next({ name, show: (list) => list.refresh() });
      return { ...created, record: { ...created.values, ...created.record } };
    };
  }

  /** Saves what differs between `before` and `after`. Changes by other users are kept. */
  async change(
    param: MachineParam,
    before: ParamValues,
    after: ParamValues,
    machine: OpenMachine,
  ): Promise<void> {
    const { of, appIds, name } = machine;
    const now = (await this.find(param, machine)) ?? param;
    const sent = { ...param, ...now, ...mergeChanges(before, after, now, [], paramNormalizers) };
    const { key, value } = await this.machineParamsService.updateParams(of, sent, appIds);
    // Some machines leave fields out of the response.
    const stored = updated(sent, { key, value });
    this.done.next({ name, show: (list) => list.change(stored) });
  }

  async delete(param: MachineParam, machine: OpenMachine): Promise<void> {
    const { of, appIds, name } = machine;
    const values = ({ key, value }: MachineParam) => ({ key, value });
    const find = () => this.find(param, machine);
    const showLatest = (latest: MachineParam) =>
      this.done.next({ name, show: (list) => list.change(latest) });
    const show = (list: PagedList<MachineParam>) => {
      // Remove the row at once: the reload takes a while, and may fail.
      list.remove(param.id);
      return list.refresh();
    };
    await this.staleCheck.delete(
      {
        item: param,
        find,
        values,
        normalizers: paramNormalizers,
        labels: paramLabels,
        show: showLatest,
      },
      {
        remove: () => this.machineParamsService.deleteParams(of, param.id, appIds),
        drop: () => this.done.next({ name, show }),
      },
    );
  }

  private list({ of, appIds }: OpenMachine): Promise<readonly MachineParam[]> {
    return this.machineParamsService.getParams(of, { by: 'id', order: 'asc' }, appIds);
  }
}
