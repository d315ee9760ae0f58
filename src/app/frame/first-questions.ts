/*
 * Picks requests by the first two segments of the URL to which the router is still navigating, and
 * starts them through the shared services. It has to be asked while that navigation is running,
 * since it reads the target from there. Nothing waits for the answers here.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';

import { FIRST_CHOICE } from '../core/paged-list';
import { FIRST_PEOPLE } from '../dashboard/people/first-people';
import { SummaryService } from '../dashboard/summary-service';
import { HttpHandler } from '../session/http-handler';
import { OrganizationSrv } from '../session/organization-srv';
import { BoxesService } from '../stores/boxes-service';
import { MESSAGES_PER_PAGE, MessageService } from '../stores/message-service';
import { PeopleSrv } from '../stores/people-srv';
import { PlcsExplSrv } from '../stores/plcs-expl-srv';

/** Sends the first requests of the client while the code of its first page is still loading. */
@Injectable({ providedIn: 'root' })
export class FirstQuestions {
  private readonly boxesService = inject(BoxesService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly messageService = inject(MessageService);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly peopleSrv = inject(PeopleSrv);
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly router = inject(Router);
  private readonly summaryService = inject(SummaryService);

  ask(): void {
    const address = this.router.currentNavigation()?.finalUrl;
    if (!address) {
      // The first page has loaded already, and sends its own requests.
      return;
    }
    const [app, uid] = (address.root.children['primary']?.segments ?? []).map(({ path }) => path);
    // For context/42 this is "42", and the messages are requested with the number 42. For another
    // app, such as tasks/7, it stays empty and only the messages are requested. The lists further
    // down are for a URL without segments.
    const box = app === 'context' ? uid : '';
    this.httpHandler.prefetch(() => {
      void this.messageService.get({ id: box && Number(box), per_page: MESSAGES_PER_PAGE });
      if (box) {
        void this.plcsExplSrv.getBox(box);
      } else if (!app) {
        void this.boxesService.getFirstPlaces();
        void this.summaryService.getPlaceCount();
        // Later entries win: FIRST_PEOPLE overrides FIRST_CHOICE, and the page is 1 whatever both
        // contain.
        void this.peopleSrv.getPeopleList('', { ...FIRST_CHOICE, ...FIRST_PEOPLE, page: 1 });
        void this.organizationSrv.requestMyOrganizations();
      }
    });
  }
}
