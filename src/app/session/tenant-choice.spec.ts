/*
 * Runs `TenantChoice` against a fake HTTP backend and checks which brand and organization it
 * stores, displays and writes into the URL. `follow` starts loading without returning a promise,
 * so the tests answer its requests by hand and then wait until the result has been applied. By
 * answering late or in another order, they check that a change which has been replaced leaves no
 * trace. The nested group starts from the loaded default brand and adds selections by the user,
 * where `choose` returns a promise to wait for.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router, convertToParamMap } from '@angular/router';

import { LocalStorageSrv } from './local-storage-srv';
import { SessionEvents } from './session-events';
import { TenantChoice } from './tenant-choice';

const ids = { vontrel: 1, kestrano: 2, pallido: 3 };

describe('the current brand', () => {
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

  /** Answers the pending request for a brand, with an error if there is no such brand. */
  async function answer(shortname: string): Promise<void> {
    const id = ids[shortname as keyof typeof ids];
    // `turnTo` waits for the first frame before it requests anything, so the request isn't there
    // yet when `follow` returns. The timeout lets the pending promises run first. The one after
    // the response does the same for the code that applies it.
    await new Promise((done) => setTimeout(done));
    // A brand without an id in `ids` gets a body with the field `error`. `flush` sends it with
    // status 200, so it is the body that makes the request fail, not the HTTP status.
    service
      .expectOne((request) => request.url.endsWith(`/cluster/${shortname}`))
      .flush(id ? { id, shortname, title: shortname, image: '' } : { error: 'No such cluster' });
    await new Promise((done) => setTimeout(done));
  }

  it('is the default one until a URL names another, which then stays', async () => {
    follow({});
    // The first call has already made the default brand the pending one, so this call has nothing
    // to do. A second request would make `expectOne` fail in `answer`.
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
    // After the refusal, `requestCluster` asks for the default brand, which is a second request to
    // answer.
    await answer('vontrel');
    expect(current()).toBe('vontrel');
  });

  it('ignores a late response for an earlier URL', async () => {
    follow({ cluster: 'pallido' });
    follow({ cluster: 'kestrano' });
    await answer('kestrano');
    await answer('pallido');
    expect(current()).toBe('kestrano');

    // `kestrano` is the current brand by now, so returning to it sends no request and only clears
    // the pending change. The response for `pallido` then no longer belongs to the latest change
    // and is dropped.
    follow({ cluster: 'pallido' });
    follow({ cluster: 'kestrano' });
    await answer('pallido');
    expect(current()).toBe('kestrano');
  });

  it('comes with the organization of the URL, but not with a late one of another brand', async () => {
    const organization = () => TestBed.inject(LocalStorageSrv).organization()?.id;
    follow({ cluster: 'pallido', org: '7' });
    // This applies nothing yet: brand and organization are stored together, once both have been
    // answered.
    await answer('pallido');
    const late = service.expectOne((request) => request.url.endsWith('/organization/7'));
    follow({ cluster: 'kestrano' });
    late.flush({ id: 7 });
    await answer('kestrano');
    expect(organization()).toBeUndefined();

    // The brand is already the current one, so only the organization is requested.
    follow({ cluster: 'kestrano', org: '8' });
    await new Promise((done) => setTimeout(done));
    service.expectOne((request) => request.url.endsWith('/organization/8')).flush({ id: 8 });
    await new Promise((done) => setTimeout(done));
    expect(organization()).toBe(8);
  });

  it('leaves nothing to the next user if the service answers after the session has ended', async () => {
    follow({ cluster: 'pallido', org: '7' });
    await answer('pallido');
    // The end of the session clears the pending change. The response below then no longer matches
    // it, so neither the organization nor the brand that was waiting for it is stored.
    TestBed.inject(SessionEvents).broadcast('ended');
    service.expectOne((request) => request.url.endsWith('/organization/7')).flush({ id: 7 });
    await new Promise((done) => setTimeout(done));
    expect(localStorage).toHaveLength(0);
  });

  describe('selected by the user', () => {
    const settled = () => new Promise((done) => setTimeout(done));
    const cluster = (shortname: keyof typeof ids) => ({
      id: ids[shortname],
      shortname,
      title: '',
      image: '',
    });
    const choose = (shortname: keyof typeof ids, organization?: number, left = new AbortController()) =>
      TestBed.inject(TenantChoice).choose(cluster(shortname), organization, left.signal);
    // Can be used right after `choose`, which sends this request before it first waits, unlike
    // `follow`.
    const organization = (id: number) => service.expectOne(({ url }) => url.endsWith(`/organization/${id}`));
    /**
     * Returns the displayed brand, the stored brand and the id of the stored organization. Also checks that a reload
     * would restore that organization.
     */
    const tenant = () => {
      const { cluster, organization } = TestBed.inject(LocalStorageSrv);
      const stored = JSON.parse(localStorage.getItem('organizationInfo') ?? '{}').id;
      expect(stored).toBe(organization()?.id);
      return [TestBed.inject(TenantChoice).brand(), cluster()?.shortname, organization()?.id];
    };
    const address = () => TestBed.inject(Router).url;

    // Every test below starts with `vontrel` and no organization, so finding these again means
    // that nothing has changed.
    beforeEach(async () => {
      follow({});
      await answer('vontrel');
    });

    it('changes together with organization and URL, once the service has answered', async () => {
      const chosen = choose('pallido', 7);
      await settled();
      // `choose` sets no pending change while it waits, so even the displayed brand is still the
      // old one.
      expect(tenant()).toEqual(['vontrel', 'vontrel', undefined]);
      organization(7).flush({ id: 7 });
      await chosen;
      expect(tenant()).toEqual(['pallido', 'pallido', 7]);
      expect(address()).toBe('/?cluster=pallido&org=7');

      // Without an organization there is nothing to request, so this completes without a response.
      await choose('pallido');
      expect(tenant()).toEqual(['pallido', 'pallido', undefined]);
      expect(address()).toBe('/?cluster=pallido');
    });

    it('stays the same if the service refuses or the user navigates elsewhere', async () => {
      const refused = choose('pallido', 7);
      organization(7).flush({ error: 'No longer yours' });
      await expect(refused).rejects.toEqual({ error: 'No longer yours' });

      const left = new AbortController();
      const late = choose('pallido', 7, left);
      // The response still arrives, but `choose` looks at the signal after waiting and stops
      // before it stores or navigates.
      left.abort();
      organization(7).flush({ id: 7 });
      await late;

      const former = choose('pallido', 7);
      // The brand is the current one, so this loads nothing, but `turnTo` still discards the
      // user's selection. The response for organization 7 then comes too late.
      follow({ cluster: 'vontrel' });
      organization(7).flush({ id: 7 });
      await former;
      expect(tenant()).toEqual(['vontrel', 'vontrel', undefined]);
      expect(address()).toBe('/');

      follow({ cluster: 'kestrano' });
      // The selection leaves the pending switch to `kestrano` alone. When it is refused, that
      // switch can still complete.
      const refusedOnTheWay = choose('pallido', 7);
      organization(7).flush({ error: 'No longer yours' });
      await expect(refusedOnTheWay).rejects.toEqual({ error: 'No longer yours' });
      await answer('kestrano');
      expect(tenant()).toEqual(['kestrano', 'kestrano', undefined]);
    });

    it('is restored by its URL after visiting a box, and if another window has stored a different one', async () => {
      const chosen = choose('pallido', 7);
      organization(7).flush({ id: 7 });
      await chosen;
      // The box supplies its brand as a promise, so no request for a brand has to be answered
      // here.
      TestBed.inject(TenantChoice).enter('kestrano', undefined, Promise.resolve(cluster('kestrano')));
      await settled();
      expect(tenant()).toEqual(['kestrano', 'kestrano', undefined]);

      follow({ cluster: 'pallido', org: '7' });
      // Does nothing, because the URL has just named organization 7. Otherwise it would replace
      // the pending change by one without an organization.
      TestBed.inject(TenantChoice).leaveBoxes();
      await answer('pallido');
      organization(7).flush({ id: 7 });
      await settled();
      expect(tenant()).toEqual(['pallido', 'pallido', 7]);

      follow({ cluster: 'vontrel' });
      await answer('vontrel');
      // Acts as the other window. Following the same URL again has to replace this entry, or
      // `tenant` would find the stored id 8 while this window has no organization.
      localStorage.setItem('organizationInfo', '{"id": 8}');
      follow({ cluster: 'vontrel' });
      expect(tenant()).toEqual(['vontrel', 'vontrel', undefined]);
    });
  });
});
