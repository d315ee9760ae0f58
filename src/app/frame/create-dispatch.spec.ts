/*
 * Checks which dialog `CreateDispatch` opens and with which inputs. The dialog service is replaced
 * by a mock that records the loader without running it, so the test calls the loader itself.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { MESSAGES, MY_OXELS } from '../core/apps';
import { Broadcaster } from '../core/broadcaster';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { AppOpening } from './app-opening';
import { CreateDispatch } from './create-dispatch';
import { editors } from './editors';

describe('CreateDispatch', () => {
  const open = vi.fn<(load: () => Promise<unknown>, inputs: object) => Promise<void>>();

  beforeEach(() => {
    // The mock is shared by all cases, so its calls must be cleared for `toHaveBeenCalledOnce` to
    // hold.
    open.mockReset();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), { provide: DialogBoxService, useValue: { open } }],
    });
    // Creates the service, whose constructor subscribes to `APP_CREATE`; otherwise the broadcast
    // below would have no listener.
    TestBed.inject(CreateDispatch);
  });

  it.each([
    { appId: 0, editor: MESSAGES, tab: undefined },
    { appId: 4, editor: MESSAGES, tab: 'image' },
    { appId: 7, editor: MESSAGES, tab: 'internal' },
    { appId: 1, editor: MY_OXELS, tab: undefined },
    { appId: 10, editor: MY_OXELS, tab: undefined },
  ] as const)(
    'opens the dialog of app $editor for app $appId, with the composer tab $tab',
    async ({ appId, editor, tab }) => {
      TestBed.inject(Broadcaster).broadcast('APP_CREATE', { appId, isForced: true });
      expect(open).toHaveBeenCalledOnce();
      const [load, inputs] = open.mock.lastCall!;
      // Has to precede the check of the inputs: the loader adds `tab` to `inputs.data`, which
      // holds just `isForced` until then.
      expect(await load()).toBe(await editors[editor]());
      expect(inputs).toEqual({ data: { tab, isForced: true } });
    },
  );

  it('opens no dialog while another box is opening', () => {
    vi.spyOn(TestBed.inject(AppOpening), 'isLeavingBox').mockReturnValue(true);
    // Needs no `await`, since `statusCreate` checks `isLeavingBox` before its first asynchronous
    // step.
    void TestBed.inject(CreateDispatch).statusCreate(0);
    expect(open).not.toHaveBeenCalled();
  });
});
