import { entries, pickAt } from '../../../data/many';
import type { StoredRegistryItem, StoredRole } from '../data';

/** Role that exactly twelve people have, some of them besides another one. */
export const ROLE_OF_TWELVE = 'Capoturno';

/** Jobs of the people who attend a school for safety at work. */
export const jobs = entries(`
  Formatore, Tutor d’aula, Progettista di corsi,
  Magazziniere, Carrellista, Addetto alle spedizioni, Addetto al ricevimento merci, Preparatore di ordini,
  Addetto alle vendite, Cassiere, Banconiere, Scaffalista, Responsabile di negozio, Vetrinista,
  Manutentore, Elettricista, Idraulico, Frigorista, Ascensorista,
  Impiegato, Contabile, Centralinista, Addetto agli acquisti, Programmatore, Grafico, Segretario di direzione,
  Cuoco, Aiuto cuoco, Pasticciere, Panettiere, Lavapiatti, Cameriere, Macellaio,
  Autista, Autista di autobus, Corriere, Camionista,
  Gruista, Escavatorista, Muratore, Carpentiere, Ponteggiatore, Imbianchino, Piastrellista, Capocantiere,
  Saldatore, Tornitore, Fresatore, Fabbro, Verniciatore, Pressista,
  Falegname, Tappezziere, Restauratore, Vetraio,
  Giardiniere, Boscaiolo, Trattorista, Vivaista,
  Addetto alle pulizie, Lavandaio, Guardia giurata, Custode,
  Infermiere, Fisioterapista, Farmacista,
  Responsabile del servizio di prevenzione, Dirigente, Tirocinante, ${ROLE_OF_TWELVE}`);

/** Adds a team, a shift or a risk level to every third item, and `ROLE_OF_TWELVE` to twelve of them. */
export function withFurtherRoles<Item extends Omit<StoredRegistryItem, 'id'>>(
  items: readonly Item[],
  roles: readonly StoredRole[],
): Item[] {
  const groups = roles.filter(({ type }) => type === 'GROUP');
  const twelve = items.filter(({ hasLeft }, index) => !hasLeft && index % 31 === 4).slice(0, 12);
  return items.map((item, index) => {
    const further = [
      ...(groups.length > 0 && index % 3 === 0 ? [pickAt(index)(groups)] : []),
      ...roles.filter(({ title }) => title === ROLE_OF_TWELVE && twelve.includes(item)),
    ];
    return { ...item, roleIds: [...item.roleIds, ...further.map(({ id }) => id)] };
  });
}
