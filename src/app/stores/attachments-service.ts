import { Injectable, inject } from '@angular/core';

import type { CheckedAnswer, TaskAnswer, TaskAttachments, TaskDetail } from '../../contract/tasks';
import { cleanedName } from '../core/uploads/object-names';
import type { Upload } from '../core/uploads/upload';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { withDefaults } from '../session/with-defaults';
import { taskDetailDefaults } from './task-fields';

interface Answers {
  items: TaskAnswer[];
  total?: number;
}

const FIRST_PAGE_SIZE = 200;

/** Requests for tasks with their files, and for the answers to homework. */
@Injectable({ providedIn: 'root' })
export class AttachmentsService {
  private readonly httpHandler = inject(HttpHandler);

  getTaskAttachments(taskId: number): Promise<TaskAttachments> {
    return withDefaults(this.httpHandler.get(path`tasks/homework/${taskId}/attachments`), {
      attachments: { task: taskDetailDefaults, files: [{ filename: '' }] },
    });
  }

  /** Returns the answers of one student. Without `student_id`, returns the latest answer of each student. */
  getTaskAnswers(
    taskId: number,
    context_id: number,
    student_id: number | 'current_user' | '' = '',
  ): Promise<Answers> {
    const ask = async (per_page: number): Promise<Answers> => {
      const answers = await withDefaults(
        this.httpHandler.get<Answers>(path`tasks/homework/${taskId}/answer`, {
          context_id,
          per_page,
          student_id,
        }),
        {
          items: [{ comment: '', submitted_by: '', submitted_by_image: '', total_answers: 0 }],
          total: Number,
        },
      );
      // Without a total, there may be more answers if the page is full.
      const { items, total = items.length < per_page ? 0 : 2 * per_page } = answers;
      return total > per_page ? ask(total) : answers;
    };
    return ask(FIRST_PAGE_SIZE);
  }

  /** Submits an uploaded file as the user's answer to their homework. */
  async sumbitNewTaskAnswer(task: TaskDetail, { file, fileKey }: Upload, context_id: number): Promise<void> {
    await this.httpHandler.post(path`tasks/homework/${task.id}/answer?env=production`, {
      file_path: fileKey(),
      file_name: cleanedName(file.name),
      context_id,
      attachment: task,
    });
  }

  /** `comment` is limited to 150 characters. */
  updateTaskAnswer(answerId: number, change: CheckedAnswer): Promise<Partial<CheckedAnswer>> {
    return this.httpHandler.put(path`tasks/homework/answer/${answerId}`, change);
  }
}
