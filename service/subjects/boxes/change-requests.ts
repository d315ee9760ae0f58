/*
 * Handles the requests that create, edit, move and delete boxes, and lists the templates of a
 * cluster. Control passes from checks on the sender, the user's rights and the input to writes in
 * shared stores such as `boxes` and `groups`. A failed check leaves through `refuse`, which never
 * returns, so the code after it can rely on the condition. Creating and editing answer with
 * `valuesOf`, while deleting and moving confirm briefly. Both kinds of deletion end in `remove`,
 * which clears the dependent rows as well.
 */
import type { Cluster } from '../../../src/contract/tenant';
import { cover, icon } from '../../pictures/addresses';
import { withReferences } from '../../plain-text';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { groups, ungrouped } from '../groups/data';
import { newGroups } from '../groups/new-groups';
import { invitations } from '../invitations/data';
import { announceInvitations } from '../messages/announcements';
import { removeMessages } from '../messages/removing';
import { Person, bios } from '../people/data';
import { offers } from '../store/data';
import { clusters, organizationFor } from '../tenant/data';
import { arrangeableBoxFor } from './asked-box';
import { StoredBox, boxes } from './data';
import { addContext, checkSpace, createBox, described } from './new-boxes';
import { ownerHasSpace } from './quota';
import { Template, templates } from './templates';
import { depthOf, idsFrom, oxelOf, pathTo } from './tree';

/** Maximum depth of contexts below an Oxel. */
const MOST_LEVELS = 7;

type Fields = Record<string, unknown>;

/** Creating, editing, moving and deleting Oxels and contexts. */
export const boxChangeRequests: Requests = {
  signedIn: {
    'POST place/create': ({ user, fields }) => {
      checkSender(user, fields);
      // The new Oxel counts against the user who asks for it, since `owner_id` is set to the same
      // id below.
      checkSpace(ownerHasSpace(user.id));
      const cluster =
        clusters.find(({ id }) => id === Number(fields.cluster_id)) ??
        refuse('Questo cluster non esiste.', "This cluster doesn't exist.");
      // Only this cluster insists on an organization. In the others, a missing one leaves
      // `organization_id` undefined.
      if (cluster.shortname === 'pallido' && !fields.organization_id) {
        refuse(
          "Scegli l'organizzazione a cui appartiene l'Oxel.",
          'Choose the organization that the Oxel belongs to.',
        );
      }
      // Resolved before any row is stored, so that a wrong template id refuses the whole request
      // instead of leaving an Oxel without its contexts.
      const template = fields.template_id ? templateFor(cluster, fields.template_id) : undefined;
      const oxel = createBox(fields, {
        parentid: 0,
        cluster_id: cluster.id,
        organization_id: fields.organization_id
          ? organizationFor(user, fields.organization_id).id
          : undefined,
        owner_id: user.id,
      });
      const contexts = template ? readyContexts(template, oxel) : [];
      // Goes to the front so that lists in `savedorder` show the newest Oxel first.
      boxes.addFirst(oxel);
      boxes.add(...contexts);
      // Groups are made for each box separately. A template with 3 contexts leads to 4 calls of
      // `newGroups`, each with the creator as the sole administrator.
      groups.add(...[oxel, ...contexts].flatMap(({ id }) => newGroups(id, { administrators: [user.id] })));
      return [valuesOf(oxel)];
    },

    'POST context/create': ({ user, fields }) => {
      checkSender(user, fields);
      const parent = arrangeableBoxFor(user, fields.parentid);
      return [valuesOf(addContext(parent, fields, user))];
    },

    'PUT context/update/:objid': ({ user, params, fields }) => {
      checkSender(user, fields);
      const before = arrangeableBoxFor(user, params.objid);
      const image = String(fields.image ?? before.image);
      // The client sends an icon for Oxels only. The new picture of a context also becomes its icon.
      const icon = fields.cell_image ?? (image === before.image ? before.icon : image);
      // The later keys win over whatever `described` returns. If the stored image is A and the
      // icon B, a request with image C and no `cell_image` stores C for both, while one that
      // repeats A or sends no image keeps B.
      const box = boxes.change(before, { ...described(fields), image, icon: String(icon) });
      return [valuesOf(box)];
    },

    'DELETE place/delete/:id': ({ user, params }) => {
      const oxel = arrangeableBoxFor(user, params.id);
      // The rights checked above aren't enough here, because administrators who don't own the Oxel
      // must be refused too. A nonzero `parentid` marks a context, which this route refuses even
      // to its owner.
      if (oxel.parentid || oxel.owner_id !== user.id) {
        refuse('Solo il proprietario può eliminare un Oxel.', 'Only the owner can delete an Oxel.');
      }
      remove(oxel);
      return { id: oxel.id };
    },

    'DELETE context/delete/:id': ({ user, params }) => {
      const context = arrangeableBoxFor(user, params.id);
      // Keeps Oxels out of this route, which has no owner test of its own.
      if (!context.parentid) {
        refuse('Questo non è un contesto.', 'This is not a context.');
      }
      remove(context);
      return { id: context.id };
    },

    'GET admin/movecontext/:destination/:origin': ({ user, params }) => {
      const origin = arrangeableBoxFor(user, params.origin);
      const destination = arrangeableBoxFor(user, params.destination);
      if (!origin.parentid) {
        refuse(
          'Gli Oxel non si possono spostare. Puoi spostare solo i contesti.',
          "Oxels can't be moved. You can only move contexts.",
        );
      }
      // The set includes the context itself. Without this test, the chain of `parentid` could form
      // a loop that never reaches 0.
      if (idsFrom(origin).has(destination.id)) {
        refuse(
          "Non puoi spostare un contesto in sé stesso o in un suo sottocontesto. Scegli un'altra destinazione.",
          "You can't move a context into itself or into one of its own subcontexts. Choose another destination.",
        );
      }
      if (oxelOf(origin) !== oxelOf(destination)) {
        refuse(
          "Puoi spostare un contesto solo all'interno del suo Oxel. Scegli un'altra destinazione.",
          'You can only move a context within its Oxel. Choose another destination.',
        );
      }
      // Adds the levels down to the destination, not counting the Oxel, to those that the moved
      // context brings along. A path of 6 boxes gives 5, so a depth of 2 makes 7 and passes, while
      // a depth of 3 makes 8 and is refused.
      if (pathTo(destination).length - 1 + depthOf(origin) > MOST_LEVELS) {
        refuse(
          'Il contesto ha troppi sottocontesti per questa destinazione. Scegline una più in alto.',
          'The context has too many levels of subcontexts for this destination. Choose one higher up.',
        );
      }
      // Subcontexts point to the moved context by id, so they move along without being changed.
      boxes.change(origin, { parentid: destination.id });
      return { sucess: true };
    },

    'GET place/templates/:shortname': ({ params }) =>
      templates
        .filter(({ cluster }) => cluster === params.shortname)
        .map(({ id, name, description }) => ({ id, name, description })),
  },
};

/**
 * All that the service tells about a box that it has just created or changed. Only here it escapes texts for HTML, such as
 * "&#39;" for an apostrophe.
 */
const valuesOf = ({ id, name, descr, image, icon }: StoredBox) => ({
  id,
  name: withReferences(name),
  descr: withReferences(descr),
  image,
  icon,
});

const templateFor = ({ shortname }: Cluster, wanted: unknown): Template =>
  templates.find(({ id, cluster }) => id === Number(wanted) && cluster === shortname) ??
  refuse(
    'Questo template non è disponibile. Scegline un altro.',
    "This template isn't available. Choose another one.",
  );

/**
 * Ready contexts all sit directly below the Oxel, from which they take cluster, organization and
 * owner. The Oxel must already have its id.
 */
const readyContexts = (template: Template, oxel: StoredBox): StoredBox[] =>
  template.contexts.map(([theme, name, descr], index) => {
    const pictures = { image: cover(theme, index), cell_image: icon(theme) };
    return createBox({ name, descr, ...pictures }, { ...oxel, parentid: oxel.id });
  });

/**
 * Refuses requests of a page that was loaded for another user. They would act in the name of the user who signed in
 * since.
 */
function checkSender(user: Person, { sesscheck }: Fields): void {
  // A missing `sesscheck` becomes NaN, which equals no id, and is refused as well.
  if (Number(sesscheck) !== user.id) {
    refuse(
      "Nel frattempo, in questo browser, è stato effettuato l'accesso con un altro account. Accedi di nuovo per usare il tuo.",
      'Another account was logged in on this browser in the meantime. Log in again to use yours.',
    );
  }
}

/** Deletes a box with all contexts below it, and everything that refers to them. */
function remove(box: StoredBox): void {
  // Collected before any deletion, because the contexts below can't be found once their rows are
  // gone.
  const removedIds = idsFrom(box);
  // Must run before the groups are deleted, since they determine who is notified.
  announceInvitations(invitations.all.filter(({ boxId }) => removedIds.has(boxId)));
  boxes.remove(({ id }) => removedIds.has(id));
  groups.remove(({ boxId }) => removedIds.has(boxId));
  ungrouped.remove(({ boxId }) => removedIds.has(boxId));
  bios.remove(({ oxelId }) => removedIds.has(oxelId));
  invitations.remove(({ boxId }) => removedIds.has(boxId));
  offers.remove(({ context_id }) => removedIds.has(context_id));
  removeMessages(({ boxId }) => removedIds.has(boxId));
}
