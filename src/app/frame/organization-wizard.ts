import type { Routes } from '@angular/router';

import { VnUserCreateWizard } from '../public/organization/vn-user-create-wizard';
import { VnWizardFrame } from './vn-wizard-frame';

/** In a file of its own: the login page has to know its way to this one alone. */
export const organizationWizard: Routes = [
  {
    path: '',
    component: VnWizardFrame,
    children: [
      {
        path: '',
        title: 'INSIDE_PAGE.ORGANIZATIONS.REGISTER_ORGANIZATION_PANEL.TITLE',
        component: VnUserCreateWizard,
      },
    ],
  },
];
