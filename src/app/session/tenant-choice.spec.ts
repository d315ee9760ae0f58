import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { convertToParamMap } from '@angular/router';

import { LocalStorageSrv } from './local-storage-srv';
import { TenantChoice } from './tenant-choice';

const ids = { vontrel: 1, kestrano: 2, pallido: 3 };

describe('the tenant that an address names', () => {
  let service: HttpTestingController;
  let current: () => string | undefined;

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    service = TestBed.inject(HttpTestingController);
    current = () => TestBed.inject(LocalStorageSrv).cluster()?.shortname;
  });

  const follow = (query: Record<string, string>) =>
    TestBed.inject(TenantChoice).follow(convertToParamMap(query));

  /** Answers the open request for a cluster, the unknown ones as the service does. */
  async function answer(shortname: string): Promise<void> {
    const id = ids[shortname as keyof typeof ids];
    await new Promise((done) => setTimeout(done));
    service
      .expectOne((request) => request.url.endsWith(`/cluster/${shortname}`))
      .flush(id ? { id, shortname, title: shortname, image: '' } : { error: 'No such cluster' });
    await new Promise((done) => setTimeout(done));
  }

  it('is the default one until something else is told, and then stays', async () => {
    follow({});
    follow({});
    await answer('vontrel');
    expect(current()).toBe('vontrel');

    follow({ cluster: 'pallido' });
    await answer('pallido');
    follow({});
    follow({ cluster: 'pallido' });
    service.verify();
    expect(current()).toBe('pallido');
  });

  it('falls back to the default one when the service does not know it', async () => {
    follow({ cluster: 'nobody' });
    await answer('nobody');
    await answer('vontrel');
    expect(current()).toBe('vontrel');
  });

  it('is not changed by a late answer to an earlier address', async () => {
    follow({ cluster: 'pallido' });
    follow({ cluster: 'kestrano' });
    await answer('kestrano');
    await answer('pallido');
    expect(current()).toBe('kestrano');

    follow({ cluster: 'pallido' });
    follow({ cluster: 'kestrano' });
    await answer('pallido');
    expect(current()).toBe('kestrano');
  });

  it('takes the organization from the address, but not a late one of another brand', async () => {
    const organization = () => TestBed.inject(LocalStorageSrv).organization()?.id;
    follow({ cluster: 'pallido', org: '7' });
    await answer('pallido');
    const late = service.expectOne((request) => request.url.endsWith('/organization/7'));
    follow({ cluster: 'kestrano' });
    late.flush({ id: 7 });
    await answer('kestrano');
    expect(organization()).toBeUndefined();

    follow({ cluster: 'kestrano', org: '8' });
    await new Promise((done) => setTimeout(done));
    service.expectOne((request) => request.url.endsWith('/organization/8')).flush({ id: 8 });
    await new Promise((done) => setTimeout(done));
    expect(organization()).toBe(8);
  });
});
