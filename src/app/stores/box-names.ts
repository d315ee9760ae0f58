import { Injectable, inject } from '@angular/core';

import { decoded } from '../session/decoded';
import { BoxRow, BoxesSynchronizer } from './boxes-synchronizer';

type Named = Pick<BoxRow, 'id' | 'name'>;

/** Makes all views show the latest name of each box, whichever response has told it. */
@Injectable({ providedIn: 'root' })
export class BoxNames {
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  /** The latest name of each box, and the number of the request that told it. */
  private readonly latest = new Map<number, { name: string; request: number }>();
  private requests = 0;

  constructor() {
    // A name that the user has just saved is newer than the responses to all earlier requests.
    this.boxesSynchronizer.on('boxChanged').subscribe(({ id, name }) => {
      if (name) {
        this.latest.set(id, { name, request: ++this.requests });
      }
    });
  }

  /**
   * Call this before requesting boxes, and pass each received box to the returned function. It tells all views a new
   * name, and corrects an outdated one, since responses may overtake each other.
   */
  request(): <Box extends Named>(box: Box) => Box {
    const request = ++this.requests;
    return (row) => {
      // Some responses write "&" as "&#38;". That is no new name.
      const box = { ...row, name: decoded(row.name) };
      const known = this.latest.get(box.id);
      if (known && (!box.name || known.request > request)) {
        return { ...box, name: known.name };
      }
      if (known && known.name !== box.name) {
        this.boxesSynchronizer.broadcast('boxChanged', { id: box.id, name: box.name });
      }
      this.latest.set(box.id, { name: box.name, request });
      return box;
    };
  }
}
