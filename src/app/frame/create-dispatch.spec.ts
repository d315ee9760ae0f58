import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { ApplicationEvents } from '../session/session-events';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { AppOpening } from './app-opening';
import { CreateDispatch } from './create-dispatch';

describe('what is created', () => {
  const showEditor = vi.fn();

  beforeEach(() => {
    showEditor.mockReset();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), { provide: DialogBoxService, useValue: { showEditor } }],
    });
    TestBed.inject(CreateDispatch);
  });

  it.each([
    { appId: 0, editor: 'message', tab: undefined },
    { appId: 4, editor: 'message', tab: 'image' },
    { appId: 7, editor: 'message', tab: 'internal' },
    { appId: 1, editor: 'place', tab: undefined },
    { appId: 3, editor: 'invitation', tab: undefined },
    { appId: 16, editor: 'product-item', tab: undefined },
    { appId: 36, editor: undefined, tab: undefined },
  ])('for app $appId: $editor with $tab', ({ appId, editor, tab }) => {
    TestBed.inject(ApplicationEvents).broadcast('APP_CREATE', { appId, isForced: true });
    expect(showEditor).toHaveBeenCalledExactlyOnceWith(editor, { tab, isForced: true });
  });

  it('never lands in a box that is being left', () => {
    void TestBed.inject(AppOpening).page.ask(() => new Promise(() => undefined));
    TestBed.inject(CreateDispatch).statusCreate(0);
    expect(showEditor).not.toHaveBeenCalled();
  });
});
