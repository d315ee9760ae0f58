import type { PublicationStatus } from '../../../src/contract/store';
import type { Requests, SignedInAsk } from '../../requests/serve';

type Publish = (ask: SignedInAsk, status: PublicationStatus) => void;

/** Returns the two requests that publish and unpublish a product or an item. */
export function publication(path: string, publish: Publish): Requests['signedIn'] {
  const publishAs = (status: PublicationStatus) => (ask: SignedInAsk) => {
    publish(ask, status);
    return { id: Number(ask.params.id) };
  };
  return {
    [`PUT ${path}/:id/publish`]: publishAs('PUBLISHED'),
    [`PUT ${path}/:id/unpublish`]: publishAs('UNPUBLISHED'),
  };
}
