/*
 * Sends requests about the courses and contracts of teachers through `HttpHandler`, with addresses
 * built by the `path` tag. Reading, generating and updating a contract share one address and
 * differ only in the HTTP method and body. Answers are typed `unknown`, so callers have to narrow
 * them before use.
 */
import { Injectable, inject } from '@angular/core';

import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

/** Requests for the teachers of a seller and their contracts. */
@Injectable({ providedIn: 'root' })
export class TeacherContractService {
  private readonly httpHandler = inject(HttpHandler);

  /** Courses that a teacher gives for a seller. */
  getSimpleProducts(providerId: number, teacherId: number): Promise<unknown> {
    return this.httpHandler.get(path`settings/service-provider/${providerId}/kestrano/teachers/${teacherId}`);
  }

  getTeacherContract(teacherId: number, contractId: number): Promise<unknown> {
    return this.httpHandler.get(path`settings/teacher/${teacherId}/contract/${contractId}`);
  }

  /**
   * The body is empty because the address already holds both ids.
   */
  generateTeacherContract(teacherId: number, contractId: number): Promise<unknown> {
    return this.httpHandler.post(path`settings/teacher/${teacherId}/contract/${contractId}`, {});
  }

  updateTeacherContract(teacherId: number, contractId: number, contract: unknown): Promise<unknown> {
    return this.httpHandler.put(path`settings/teacher/${teacherId}/contract/${contractId}`, contract);
  }
}
