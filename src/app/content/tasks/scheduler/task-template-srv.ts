import { Injectable, inject } from '@angular/core';

import type { SavedTemplate, TaskTemplate } from '../../../../contract/tasks';
import { fullName } from '../../../core/full-name';
import { isAsWritten } from '../../../core/merge-changes';
import { Create, CreateOnce } from '../../../core/once';
import { FIRST_CHOICE } from '../../../core/paged-list';
import { StaleCheck } from '../../../core/stale-check';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { applyDefaults, withDefaults } from '../../../session/with-defaults';
import { Translations } from '../../../startup/translations';
import { TaskSrv } from '../../../stores/task-srv';
import { formatStep } from './rhythm';
import { TaskTemplates, templateDefaults } from './task-templates';
import { TemplateValues, mergeTemplateChanges, templateLabels, valuesOf } from './template-values';

const ADDRESS = 'tasktemplates';

/** Creates, changes and deletes the templates from which the service creates recurring tasks. */
@Injectable({ providedIn: 'root' })
export class TaskTemplateSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly lang = inject(Translations).lang;
  private readonly staleCheck = inject(StaleCheck);
  private readonly taskSrv = inject(TaskSrv);
  private readonly taskTemplates = inject(TaskTemplates);

  creation(box_id: number): Create<TemplateValues, SavedTemplate> {
    const once = new CreateOnce<TemplateValues, SavedTemplate>(
      async () => (await this.list(box_id)) ?? [],
      // The service may write the start in another form.
      (template, values) => isAsWritten({ ...template, start_on: undefined }, values),
    );
    return async (values) => {
      const created = await once.run(values, async () => {
        const plan = { box_id, ...fieldsOf(values) };
        return (
          await withDefaults(this.httpHandler.post<SavedTemplate[]>(ADDRESS, plan), [templateDefaults])
        )[0];
      });
      this.taskTemplates.add(created.record);
      return created;
    };
  }

  async change(template: SavedTemplate, before: TemplateValues, after: TemplateValues): Promise<void> {
    const { id, box_id } = template;
    const found = await this.find(template);
    if (!found) {
      // Another user has deleted the template, so remove it from the list. Send the change all the same: the service
      // refuses it, and its error tells the user why.
      this.taskTemplates.remove(id);
    }
    const values = mergeTemplateChanges(before, after, found ? valuesOf(found) : before);
    const plan = { id, box_id, ...fieldsOf(values) };
    const reply = this.httpHandler.put<SavedTemplate[]>(path`${ADDRESS}/${id}`, plan);
    // The response may leave out the start, so it is taken from the request.
    const [saved] = await withDefaults(reply, [{ ...templateDefaults, start_on: plan.start_on }]);
    this.taskTemplates.change(saved);
  }

  async delete(template: TaskTemplate): Promise<void> {
    const { id } = template;
    const find = () => this.find(template);
    const show = (latest: TaskTemplate) => this.taskTemplates.change(latest);
    const values = (one: TaskTemplate) => ({
      ...valuesOf(one),
      repeat_every: formatStep(one.repeats, one.repeat_every, this.lang()),
      assigned_to: fullName(one.assigned_to_detail),
      responsible: fullName(one.responsible_detail),
    });
    await this.staleCheck.delete(
      { item: template, find, values, labels: templateLabels, show },
      {
        remove: () => this.httpHandler.deleteItem(path`${ADDRESS}/${id}`),
        drop: () => this.taskTemplates.remove(id),
      },
    );
  }

  /**
   * Reads the current state of a template, since the service doesn't announce changes by other users. `undefined` if it was
   * deleted. A response without any templates doesn't mean that.
   */
  async find<Template extends SavedTemplate>(
    template: Template,
  ): Promise<Template | TaskTemplate | undefined> {
    const templates = await this.list(template.box_id);
    return templates ? templates.find(({ id }) => id === template.id) : template;
  }

  /** Loads the templates of a box, which the service sends only with the first page of its tasks. */
  private async list(objid: number): Promise<TaskTemplate[] | undefined> {
    const { templates } = await this.taskSrv.listTasks(objid, { ...FIRST_CHOICE, perPage: 10, page: 1 });
    return templates && applyDefaults(templates, [templateDefaults]);
  }
}

function fieldsOf({ repeats, repeat_every, ...values }: TemplateValues) {
  return {
    ...values,
    repeats,
    repeat_every: repeats === 'WEEKDAYS' ? repeat_every : Number(repeat_every),
    task_start_day: Number(values.task_start_day),
    task_start_hour: Number(values.task_start_hour),
    task_end_day: Number(values.task_end_day),
    task_end_hour: Number(values.task_end_hour),
    assigned_to: Number(values.assigned_to),
    responsible: Number(values.responsible),
  };
}
