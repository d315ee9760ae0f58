/*
 * Configures the general form state in `Editing` for sellers, with one path for changing a stored
 * seller and another for creating one. A change reads the seller again, merges the user's edits
 * into it and sends the result. Both paths end by setting `saved`, which tells the wizard the id
 * and whether the seller is new.
 */
import { Signal, inject, signal } from '@angular/core';

import type { ListedProvider, ProviderSaved, ServiceProvider } from '../../../contract/store';
import { fullName } from '../../core/full-name';
import { isAsWritten, mergeChanges } from '../../core/merge-changes';
import { CreateOnce } from '../../core/once';
import { plainDay } from '../../core/typed-values';
import { Auth } from '../../session/auth';
import { Editing } from '../../ui/forms/editing';
import { sellerLabels, sellerUnits } from './seller-labels';
import { newSeller, readSeller, withoutUnknown, writeSeller } from './seller-record';
import type { SellerValues } from './seller-values';
import { ServiceProviderService } from './service-provider-service';

const days = { birth_date: plainDay, rep_birth_date: plainDay };

export interface SavedSeller {
  id: number;
  isNew: boolean;
  /** Message from the service about the saved seller. */
  info: string;
}

/**
 * Form state of all steps of the seller wizard. Saving an existing seller keeps changes that others have made
 * meanwhile.
 */
export class SellerEditing extends Editing<
  SellerValues,
  (ServiceProvider & Partial<ProviderSaved>) | undefined
> {
  /** Result of the last successful save. */
  readonly saved: Signal<SavedSeller | undefined>;

  constructor(seller: () => ServiceProvider | undefined, isBusy: () => boolean) {
    const service = inject(ServiceProviderService);
    const user = inject(Auth).user;
    // A local signal, because `this` can't be used before `super()` has returned. The callbacks
    // close over it, and the field is assigned afterwards.
    const saved = signal<SavedSeller | undefined>(undefined);
    super({
      // Gives "seller 51" for the seller with id 51, and "seller " for a new one.
      key: (seller) => `seller ${seller?.id ?? ''}`,
      record: seller,
      values: (seller) => (seller ? readSeller(seller) : newSeller(fullName(user()!))),
      name: ({ title }) => title,
      labels: sellerLabels,
      isBusy,
      outcome: { underWay: 'MISC.SAVING', done: 'MISC.SAVED' },
      change: async (before, after, { id }) => {
        const seller = await service.getProvider(id);
        const stored = readSeller(seller);
        const { id_url, filekey, filename } = stored;
        // The URL of the saved scan may differ in each response. Nobody else has changed it for that reason alone.
        const isReplaced = after.id_url !== before.id_url && before.id_url && id_url;
        // With the stored scan as the starting point, the merge sees no change by others in these
        // three fields, only the user's replacement.
        const seen = isReplaced ? { ...before, id_url, filekey, filename } : before;
        const data = writeSeller(mergeChanges(seen, after, stored, sellerUnits, days));
        // The seller as read just now decides which empty fields are left out. `data` has no id,
        // so it is added here.
        const { info } = await service.update(id, { ...withoutUnknown(data, seller), id });
        saved.set({ id, info, isNew: false });
      },
      create: () => {
        // Made outside the returned function, so that repeated calls of that function share it.
        const once = new CreateOnce<SellerValues, Pick<ListedProvider, 'id' | 'title'>>(
          () => service.list(),
          ({ title }, values) => isAsWritten({ title }, writeSeller(values)),
        );
        return async (written) => {
          const { record, values } = await once.run(written, () => service.create(writeSeller(written)));
          // The record may lack `info`, and then the '' in front of the spread remains.
          const { id, info } = { info: '', ...record };
          return { record: { ...writeSeller(values), id, info }, values };
        };
      },
      show: ({ id, info = '' }) => saved.set({ id, info, isNew: true }),
    });
    this.saved = saved;
  }
}
