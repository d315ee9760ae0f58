import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { MESSAGES, MY_OXELS } from '../core/apps';
import { Broadcaster } from '../core/broadcaster';
import { creations } from '../core/creations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { AppOpening } from './app-opening';
import { CreateDispatch } from './create-dispatch';
import { editors } from './editors';

describe('what is created', () => {
  const open = vi.fn(async () => undefined);

  beforeEach(() => {
    open.mockReset();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), { provide: DialogBoxService, useValue: { open } }],
    });
    TestBed.inject(CreateDispatch);
  });

  it.each([
    { appId: 0, editor: MESSAGES, tab: undefined },
    { appId: 4, editor: MESSAGES, tab: 'image' },
    { appId: 7, editor: MESSAGES, tab: 'internal' },
    { appId: 1, editor: MY_OXELS, tab: undefined },
    { appId: 10, editor: MY_OXELS, tab: undefined },
  ])('for app $appId: as app $editor, with $tab', ({ appId, editor, tab }) => {
    TestBed.inject(Broadcaster).broadcast('APP_CREATE', { appId, isForced: true });
    expect(open).toHaveBeenCalledExactlyOnceWith(editors[editor], { data: { tab, isForced: true } });
  });

  it('has a dialog, whatever "+" offers', () => {
    expect(creations.filter(({ id }) => !editors[id])).toEqual([]);
  });

  it('never lands in a box that is being left', () => {
    vi.spyOn(TestBed.inject(AppOpening), 'isLeavingBox').mockReturnValue(true);
    void TestBed.inject(CreateDispatch).statusCreate(0);
    expect(open).not.toHaveBeenCalled();
  });
});
