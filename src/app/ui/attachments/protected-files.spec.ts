import { TestBed } from '@angular/core/testing';

import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { ProtectedFiles } from './protected-files';

it.each([
  { IS_PHONE_BUILD: false, file: 'file/id/7', query: '?', target: '_blank' },
  { IS_PHONE_BUILD: true, file: 'file/id/7?env=a', query: '?env=a&', target: '_system' },
])('opens $file in $target, with the session and without the page', ({ file, query, target, ...phone }) => {
  const settings = { ...readSettings(), ...phone, VN_API_URL: 'https://service.example/server/web/' };
  TestBed.configureTestingModule({ providers: [{ provide: ENVIRONMENT_GLOBALS, useValue: settings }] });
  localStorage.setItem('authToken', 'a+b&c,d');
  const open = vi.spyOn(window, 'open').mockReturnValue(null);

  TestBed.inject(ProtectedFiles).onFileDownload(file);

  expect(open).toHaveBeenCalledExactlyOnceWith(
    `https://service.example/server/web/file/id/7${query}Authentication=a%2Bb%26c%2Cd`,
    target,
    expect.stringContaining('noopener'),
  );
  open.mockRestore();
  localStorage.clear();
});

it('opens the window before its URL is known, and closes it if the request fails', async () => {
  const opened = { document: {}, location: { replace: vi.fn() }, close: vi.fn() };
  const open = vi.spyOn(window, 'open').mockReturnValue(opened as unknown as Window);
  const files = TestBed.inject(ProtectedFiles);

  const done = files.openRequested(Promise.resolve('https://storage.example/scan'));
  expect(open).toHaveBeenCalledOnce();
  await done;
  expect(opened.location.replace).toHaveBeenCalledExactlyOnceWith('https://storage.example/scan');
  expect(opened).toMatchObject({ opener: null });

  await expect(files.openRequested(Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  expect(opened.close).toHaveBeenCalledOnce();
  open.mockRestore();
});
