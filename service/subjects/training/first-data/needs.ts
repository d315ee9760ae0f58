/*
 * Turns the two text tables into needs, attributes and the set of doc types that each item
 * requires. `rowsOf` parses both tables; `attributes` then assigns items to its rows, and
 * `firstNeeds` swaps role titles for ids and appends the needs of attributes. `requiredByItem`
 * joins these with the roles of the items, and `requiredOf` reads one item from it. Titles are the
 * only link between the tables, the doc types and the registries, so they must match exactly
 * within a box.
 */
import { groupedBy } from '../../../data/grouped-by';
import { once } from '../../../data/once';
import type { StoredAttribute, StoredNeed } from '../data';
import { firstDocTypes } from './categories';
import { firstRegistries, firstRegistryItems } from './registries';

/**
 * Doc types that roles require, by box id. Format: `role; role: required; required | exempted; exempted`. Continuation
 * lines are indented by two more spaces. Roles that aren't listed neither require nor exempt from anything.
 */
const needsOfRoles: Record<number, string> = {
  501: `
    Formatore: Formazione generale dei lavoratori; Formazione specifica, rischio basso; Videoterminali e postura
    Tutor d’aula; Progettista di corsi: Formazione generale dei lavoratori; Videoterminali e postura
    Magazziniere; Addetto alle spedizioni; Addetto al ricevimento merci; Preparatore di ordini: Formazione
      generale dei lavoratori; Movimentazione manuale dei carichi; Transpallet elettrico | Videoterminali e
      postura
    Carrellista: Formazione generale dei lavoratori; Carrello elevatore industriale; Idoneità alla guida dei
      carrelli; Test per alcol e sostanze
    Addetto alle vendite; Cassiere; Scaffalista; Vetrinista: Formazione generale dei lavoratori; Formazione
      specifica, rischio basso; Uso degli estintori
    Banconiere; Macellaio: Formazione generale dei lavoratori; Affettatrice; Cella frigorifera; Esame della vista
    Responsabile di negozio: Preposto; Gestione dell’emergenza; Antincendio, livello 1
    Manutentore: Formazione specifica, rischio alto; Lavori in quota; Lavori elettrici; Trapano a colonna |
      Formazione specifica, rischio basso; Formazione specifica, rischio medio
    Elettricista; Ascensorista: Formazione specifica, rischio alto; Lavori elettrici; Lavori elettrici sotto
      tensione; Piattaforma elevabile
    Idraulico; Frigorista: Formazione specifica, rischio medio; Saldatura ad arco; Spazi confinati
    Impiegato; Contabile; Centralinista; Addetto agli acquisti; Programmatore; Grafico; Segretario di
      direzione: Formazione specifica, rischio basso; Videoterminali e postura; Visita per chi lavora al
      videoterminale | Movimentazione manuale dei carichi
    Cuoco; Aiuto cuoco; Pasticciere; Panettiere: Formazione specifica, rischio medio; Impastatrice;
      Affettatrice; Uso degli estintori
    Lavapiatti; Cameriere: Formazione generale dei lavoratori; Formazione specifica, rischio basso
    Autista; Autista di autobus; Corriere; Camionista: Formazione specifica, rischio medio; Test per alcol e
      sostanze; Movimentazione manuale dei carichi
    Gruista: Formazione specifica, rischio alto; Gru a torre; Gru mobile, corso base; Imbracatura dei carichi;
      Test per alcol e sostanze
    Escavatorista: Formazione specifica, rischio alto; Escavatore idraulico; Terna; Pala caricatrice frontale
    Muratore; Carpentiere; Imbianchino; Piastrellista: Formazione specifica, rischio alto; Lavori in quota;
      Vaccinazione antitetanica | Formazione specifica, rischio basso
    Ponteggiatore: Formazione specifica, rischio alto; Ponteggi; Lavori in quota; Visita ortopedica
    Capocantiere: Preposto; Primo soccorso, gruppo A; Antincendio, livello 2
    Saldatore; Fabbro: Formazione specifica, rischio alto; Saldatura ad arco; Saldatura a filo; Spirometria
    Tornitore: Formazione specifica, rischio alto; Tornio parallelo; Rumore e vibrazioni
    Fresatore: Formazione specifica, rischio alto; Fresatrice; Rumore e vibrazioni
    Pressista: Formazione specifica, rischio alto; Pressa piegatrice; Audiometria
    Verniciatore; Restauratore: Rischio chimico; Visita dermatologica; Spirometria
    Falegname: Sezionatrice e bordatrice; Rumore e vibrazioni; Audiometria
    Giardiniere; Vivaista: Trattore agricolo; Decespugliatore; Vaccinazione antitetanica
    Boscaiolo: Motosega; Cippatrice; Spaccalegna; Trattore forestale; Lavori su fune, alberi
    Trattorista: Trattore agricolo; Trattore forestale
    Addetto alle pulizie; Lavandaio: Rischio chimico; Lavapavimenti con uomo a bordo; Idropulitrice
    Guardia giurata; Custode: Stress e lavoro di notte; Idoneità al lavoro di notte; Uso del defibrillatore
    Infermiere; Fisioterapista; Farmacista: Rischio biologico; Vaccinazione contro l’epatite B; Visita medica
      preventiva | Primo soccorso, gruppo A; Primo soccorso, gruppi B e C
    Responsabile del servizio di prevenzione: Responsabile del servizio di prevenzione | Formazione specifica,
      rischio basso; Formazione specifica, rischio medio; Formazione specifica, rischio alto
    Dirigente: Dirigente per la sicurezza | Formazione generale dei lavoratori; Formazione specifica, rischio
      basso
    Capoturno: Preposto; Gestione dell’emergenza
    Squadra antincendio: Antincendio, livello 2; Prova di evacuazione; Uso degli estintori
    Squadra di primo soccorso: Primo soccorso, gruppi B e C; Uso del defibrillatore
    Squadra di evacuazione: Prova di evacuazione; Gestione dell’emergenza
    Rischio basso: Formazione specifica, rischio basso
    Rischio medio: Formazione specifica, rischio medio | Formazione specifica, rischio basso
    Rischio alto: Formazione specifica, rischio alto | Formazione specifica, rischio basso; Formazione
      specifica, rischio medio
    Turno di notte: Stress e lavoro di notte; Idoneità al lavoro di notte`,

  103: `
    Officina: Scarpe antinfortunistiche; Guanti da taglio; Occhiali; Formazione specifica, rischio alto;
      Audiometria
    Ufficio: Formazione specifica, rischio basso; Videoterminali e postura; Esame della vista | Scarpe
      antinfortunistiche; Cuffie
    Cantiere: Scarpe antinfortunistiche; Casco; Imbracatura; Formazione specifica, rischio alto; Vaccinazione
      antitetanica`,

  2802: `
    Carrellista: Carrello elevatore industriale; Idoneità alla guida dei carrelli
    Capo magazzino: Carrello elevatore industriale; Imbracatura dei carichi; Visita medica preventiva |
      Transpallet elettrico
    Gruista: Gru a torre; Test per alcol e sostanze`,

  2602: `
    Da restaurare: Scheda di catalogo; Rilievo fotografico; Stato di conservazione; Progetto di restauro
    In restauro: Autorizzazione ai lavori; Prova di pulitura; Assicurazione; Relazione finale
    Esposta: Scheda di catalogo; Controllo del clima; Assicurazione; Manutenzione ordinaria | Progetto di
      restauro`,

  702: `
    Da fare: Rilievo fotografico; Disegno in scala; Nuvola di punti
    In corso: Disegno in scala; Prove sui materiali; Assicurazione
    Finito: Scheda di catalogo; Rilievo 3D | Nuvola di punti; Assicurazione`,
};

/** Attributes in the same format, after the number of items that have each. */
const attributeRows: Record<number, string> = {
  501: `
    40 Già formati altrove: Aggiornamento lavoratori, rischio basso | Formazione generale dei lavoratori;
      Formazione specifica, rischio basso
    9 Preposti di fatto: Preposto
    5 Rappresentanti dei lavoratori: Rappresentante dei lavoratori
    0 In arrivo dall’estero: Formazione generale dei lavoratori; Rischio biologico
    6 Vigili del fuoco volontari: Idoneità tecnica dei vigili del fuoco | Antincendio, livello 1; Antincendio,
      livello 2; Uso degli estintori
    14 Lavorano da soli: Uso del defibrillatore
    11 Prestati ad altri cantieri: Piattaforma elevabile; Imbracatura dei carichi
    3 Non guidano per un anno: | Carrello elevatore industriale; Terna
    60 Oltre i cinquant’anni: Elettrocardiogramma; Esame della vista`,

  103: `
    2 Allergici al lattice: Guanti per solventi | Guanti da taglio
    0 Ospiti in officina: Gilet ad alta visibilità; Visiera
    3 Apprendisti: Formazione generale dei lavoratori`,

  2802: `
    900 Stagionali: Carrello elevatore industriale | Imbracatura dei carichi
    25 Istruttori: Carrello a braccio rotativo; Piattaforma elevabile
    320 Guidano di notte: Idoneità al lavoro di notte; Esame della vista`,

  2602: `
    4 Chieste in prestito: Autorizzazione al prestito; Perizia di valore; Diritti d’immagine
    7 Con piombi originali: Protezione esterna | Piombi nuovi`,

  702: `
    3 Sotto tutela: Vincolo della soprintendenza; Rilievo 3D`,
};

/**
 * A parsed row of either table, before its heads are resolved to ids.
 */
interface NeedsRow {
  boxId: number;
  /**
   * Titles of roles, all of which share the needs of the row. For attributes it is a single text
   * that still has the count in front, such as "9 Preposti di fatto".
   */
  heads: string[];
  /**
   * `roleId` is missing because one row can serve several roles; `firstNeeds` adds it.
   */
  needs: Omit<StoredNeed, 'roleId'>[];
}

/**
 * Rows come out by ascending box id, not in the order of the source, because JavaScript enumerates
 * integer keys that way: 103 comes before 501. The ids of attributes depend on this order.
 */
const rowsOf = (texts: Record<number, string>): NeedsRow[] =>
  Object.entries(texts).flatMap(([box, text]) => {
    // Object keys are strings, so without the conversion the strict comparison below would match
    // no type.
    const boxId = Number(box);
    // The same title can exist in several boxes with a different id in each, for example “Carrello
    // elevatore industriale” in 501 and 2802. Restricting the types to the box picks the right
    // one.
    const types = firstDocTypes().filter(({ context_id }) => context_id === boxId);
    // If two types of a box had the same title, the later one would win.
    const idsByTitle = new Map(types.map(({ id, title }) => [title, id]));
    // Resolves one list of titles. Splitting an empty text gives one empty title, which
    // `filter(Boolean)` drops, so an empty list produces no needs. The `!` only quiets the
    // compiler: a title that matches no type would end up as an `undefined` id.
    const named = (titles: string, isExempt: boolean) =>
      titles
        .split('; ')
        .filter(Boolean)
        .map((title) => ({ docTypeId: idsByTitle.get(title)!, isExempt }));
    // A new row starts at a line break followed by exactly four spaces. Continuation lines have
    // six, so the lookahead rejects them and they stay with their row. Indenting the tables
    // differently would break this.
    return text
      .trim()
      .split(/\n {4}(?! )/)
      .map((row) => {
        // Joins continuation lines with single spaces, then splits at ":" and "|", which titles
        // therefore can't contain. "3 Non guidano per un anno: | Carrello elevatore industriale;
        // Terna" gives the head, an empty `required` and two exempted titles. Without a "|",
        // `exempted` is empty.
        const [heads, required, exempted = ''] = row.replace(/\s+/g, ' ').split(/: ?| ?\| ?/);
        // Required types come before exempted ones, so the first need is an exemption only if the
        // row requires nothing.
        return {
          boxId,
          heads: heads.split('; '),
          needs: [...named(required, false), ...named(exempted, true)],
        };
      });
  });

/**
 * Keeps the needs together with each attribute, since `firstNeeds` and `requiredByItem` use the
 * same ids. `firstAttributes` leaves the needs out.
 */
const attributes = once(() =>
  rowsOf(attributeRows).map(({ boxId, heads: [head], needs }, index) => {
    // "40 Già formati altrove" gives the count "40" and the title "Già formati altrove".
    const [, count, title] = /^(\d+) (.+)$/.exec(head)!;
    // An attribute belongs to the category of its first need, so each row must name at least one
    // doc type, required or exempted.
    const { categoryId } = firstDocTypes().find(({ id }) => id === needs[0].docTypeId)!;
    // Numbering runs across boxes: the three attributes of box 103 get 42001 to 42003, and those
    // of 501 start at 42004.
    return { id: 42_001 + index, categoryId, title, itemIds: someOf(boxId, Number(count)), needs };
  }),
);

/** Picks items at equal distances from the whole registry. */
function someOf(boxId: number, count: number): number[] {
  // Items that have left are skipped. With 100 present and a count of 40, the step is 2.5, so the
  // positions are 0, 2, 5, 7 and so on. The count must not exceed the number present, or items
  // would be repeated; a count of 0 gives an empty list.
  const present = firstRegistryItems().filter((item) => item.boxId === boxId && !item.hasLeft);
  return Array.from(
    { length: count },
    (_, index) => present[Math.floor((index * present.length) / count)].id,
  );
}

/**
 * Builds new objects on each call, but their `itemIds` are the same arrays that `attributes`
 * holds.
 */
export const firstAttributes = (): StoredAttribute[] =>
  attributes().map(({ id, categoryId, title, itemIds }) => ({ id, categoryId, title, itemIds }));

/**
 * Puts the needs of roles and attributes into one list. For an attribute, `roleId` holds the id of
 * the attribute, so the ids of roles must stay clear of those from 42001 on.
 */
export const firstNeeds = once((): StoredNeed[] => {
  const roles = rowsOf(needsOfRoles).flatMap(({ boxId, heads, needs }) => {
    // Roles are looked up in the registry of the same box. A head that isn't among its
    // `listMansione` throws when its `id` is read, so a misspelt role shows up at once.
    const { listMansione } = firstRegistries().find((registry) => registry.boxId === boxId)!;
    return heads.map((head) => ({ id: listMansione.find(({ title }) => title === head)!.id, needs }));
  });
  // Makes one entry for each pair of role and doc type: "Banconiere; Macellaio" with four required
  // types gives eight. The spread copies each need, as roles of one row share the same objects.
  return [...roles, ...attributes()].flatMap(({ id, needs }) =>
    needs.map((need) => ({ roleId: id, ...need })),
  );
});

/**
 * Groups by item once, so that `requiredOf` needn't go through all needs for each item.
 */
const requiredByItem = once(() => {
  // Exemptions are dropped here, not subtracted: a type that one role requires stays required even
  // if another role of the item exempts from it.
  const byRole = groupedBy(
    firstNeeds().filter(({ isExempt }) => !isExempt),
    ({ roleId }) => roleId,
  );
  // Brings both sources into the same pairs of item and role. Roles are listed on the items,
  // whereas attributes list their items, so the second part reads the relation the other way
  // round.
  const rolesOfItems = [
    ...firstRegistryItems().flatMap(({ id, roleIds }) => roleIds.map((roleId) => ({ id, roleId }))),
    ...attributes().flatMap(({ id: roleId, itemIds }) => itemIds.map((id) => ({ id, roleId }))),
  ];
  // A role without needs isn't in `byRole` and adds nothing. `id` is the item's here. A type that
  // two roles of an item require appears twice in its group, until the `Set` in `requiredOf`
  // merges the two.
  return groupedBy(
    rolesOfItems.flatMap(({ id, roleId }) => (byRole.get(roleId) ?? []).map((need) => ({ ...need, id }))),
    ({ id }) => id,
  );
});

/** Returns the ids of the doc types that the roles and attributes of an item require. */
export const requiredOf = (itemId: number): Set<number> =>
  new Set((requiredByItem().get(itemId) ?? []).map(({ docTypeId }) => docTypeId));
