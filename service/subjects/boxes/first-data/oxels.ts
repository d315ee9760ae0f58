/**
 * An Oxel of the seed data. `contexts` has a line for each context: id, theme, name and description, indented below the
 * context that it belongs to.
 */
export interface OxelRow {
  /**
   * Shares one number range with the ids of contexts, since both become rows of `boxes`, so it
   * must differ from all of them. Invitation ids are built from it as well: Oxel 16 with two
   * invited people yields 1600 and 1601. More than 100 invitations would run into the range of the
   * next Oxel, which starts at 1700.
   */
  id: number;
  name: string;
  /**
   * Selects the icon and, together with the id, the cover. Contexts name their own theme in the
   * outline, where it must be a single word because the parser ends it at the first space.
   */
  theme: string;
  descr: string;
  /**
   * Copied to the Oxel and to each of its contexts, so a whole tree lies in one cluster.
   */
  cluster: number;
  /**
   * Passed on to the contexts like the cluster. The seed rows set it exactly where `cluster` is 3;
   * in the others it stays undefined.
   */
  organization?: number;
  /**
   * Person who owns the Oxel and, through the copied `owner_id`, all of its contexts. `groupsOf`
   * adds this id to the administrators of every box, so it needn't be repeated in the lists below.
   * It is also the sender of the invitations.
   */
  owner: number;
  /**
   * Further administrators besides the owner. They administer every context too, even a closed one
   * that doesn't list them: context 104 of the first row names only 5 and 27 as members, yet 1 and
   * 11 administer it.
   */
  administrators?: number[];
  /**
   * Members of the Oxel and of every context that `closed` doesn't mention. For a closed context
   * this list is ignored, so anyone who should be in it must be named there again.
   */
  members: number[];
  /**
   * Guests of the Oxel and of its contexts, except closed ones, which get no guests at all. There
   * is no way in a row to invite a guest to a single context.
   */
  guests?: number[];
  /** First names of people whom the owner has invited as members. */
  invited?: string[];
  /**
   * Space used from the start, in units of 1024 × 1024 bytes: 5120 becomes 5,368,709,120 bytes.
   * The whole amount is stored on the Oxel, and its contexts start at 0, so adding up the boxes of
   * a tree counts it once.
   */
  megabytes: number;
  /** How many people the Oxel may have. Absent: as many as the standard plan allows. */
  seats?: number;
  /**
   * Blank lines are skipped, so the text may begin with a line break. Only spaces count as
   * indentation, and only in comparison with the lines above, so the margin that follows the
   * layout of the code does no harm. The ids used as keys or list entries in the fields below must
   * match ids here; an unknown one is ignored without an error. `closed` and `deactivated` would
   * also work with the Oxel's own id, while `apps` and `courseAdmins` are read for contexts only.
   */
  contexts: string;
  /** Contexts that only some of the members belong to. */
  closed?: { contexts: number[]; members: number[] }[];
  /** Contexts whose groups are all deactivated. */
  deactivated?: number[];
  /** Ids of the customer apps that are switched on in a context. */
  apps?: Record<number, string[]>;
  /** Ids of people who manage the courses of a context, by context id. */
  courseAdmins?: Record<number, number[]>;
}

/**
 * The 18 ids from 13 to 30. They don't overlap with the ids written out in the first row, so
 * nobody is listed there twice. Must stand above `oxels`, which spreads the list as soon as the
 * module loads.
 */
const colleagues = Array.from({ length: 18 }, (_, index) => 13 + index);

/**
 * The order of the rows matters: it becomes the order of the Oxels in `boxes`, ahead of
 * `furtherOxels`, and it differs from the order of ids, as 15 stands between 9 and 10. Settings of
 * a context aren't inherited, so closing 102 also takes 130, 131 and 132, and the course
 * administrator of 501 is repeated for 510 and 511. Some rows sit at a limit on purpose of their
 * descriptions: 12 has its space full and 11 exceeds it, while 14 fills its 5 seats with the owner
 * and four members, and 13 has four people for 3 seats.
 */
export const oxels: OxelRow[] = [
  {
    id: 1,
    name: 'Ferri Arredi',
    theme: 'wood',
    descr: 'La nostra falegnameria: commesse, produzione e tutto quello che serve il lunedì mattina.',
    cluster: 1,
    owner: 1,
    administrators: [11],
    members: [2, 5, 6, 8, 12, ...colleagues],
    guests: [3, 7],
    megabytes: 1840,
    contexts: `
      101 plan Commesse: Un contesto per ogni cliente, dal rilievo alla consegna.
        110 kitchen Cucina famiglia Rossi: Rovere spazzolato, isola con piano in pietra. Consegna entro fine mese.
          150 ruler Rilievi e misure: Piante, foto delle pareti e posizione degli attacchi.
          151 wood Materiali: Campioni approvati e ordini ai fornitori.
          152 tools Montaggio: Squadra, orari e cose da non dimenticare nel furgone.
        111 book Libreria Teatro Comunale: Dodici moduli in noce per il foyer.
        112 shop Negozio di via Garibaldi: Banco, espositori e camerino.
        113 office Studio dentistico Bianchi: Reception e arredi delle tre sale.
        114 home Camera di Emma e Pietro: Letto a castello con scala contenitore.
        115 key Hotel Belvedere: Testiere e scrittoi per 24 camere.
        116 glass Enoteca Al Ponte: Scaffali per 900 bottiglie.
        117 home Mansarda Gentili: Armadi su misura sotto la falda.
        118 food Panificio Sant’Anna: Nuovo banco vendita, senza chiudere un giorno.
        119 people Sala consiliare di Alzano: Restauro degli scranni del 1932.
        120 leaf Casa di riposo Le Betulle: Corrimano e arredi delle sale comuni.
        121 office Ufficio Notaio Arrigoni: Archivio a tutta altezza.
        122 kitchen Cucina prova per la fiera: Il pezzo che portiamo a Milano ad aprile.
        123 ruler Scale interne Villa Olmi: Due rampe in frassino.
        124 glass Bar della stazione: Preventivo inviato, in attesa di risposta.
        125 home Cabina armadio Sartori: Ante in tessuto, luci integrate.
      102 machine Produzione: Turni, macchine e qualità.
        130 tools Taglio: Programmi e manutenzione della sezionatrice.
        131 paint Verniciatura: Cicli, tinte e tempi di asciugatura.
        132 check Controllo qualità: Cosa guardare prima che un mobile esca.
      103 safety Sicurezza sul lavoro: Corsi, scadenze e dispositivi di protezione.
      104 money Amministrazione: Fatture, banche e commercialista.
      105 idea Bacheca: Avvisi, compleanni e il menù del venerdì.
      106 school Raccontare il lavoro: Un corso tra noi: foto, filmati e testi che fanno capire un mobile.`,
    closed: [
      { contexts: [102, 130, 131, 132], members: [2, 8, 18, 20, 22, 26, 28, 30] },
      { contexts: [104], members: [5, 27] },
    ],
    apps: {
      102: ['17', '26', '27', '28', '30', '37'],
      103: ['24', '23'],
      104: ['39', '40', '43'],
      105: ['41'],
      130: ['25', '29', '31', '32', '45'],
    },
  },
  {
    id: 2,
    name: 'Casa sul lago',
    theme: 'lake',
    descr: 'Ristrutturazione della casa di Iseo, stanza per stanza.',
    cluster: 1,
    owner: 1,
    members: [2, 7, 11],
    guests: [3],
    megabytes: 620,
    contexts: `
      201 ruler Progetto: Disegni, permessi e varianti.
        210 check Permessi: Comune, soprintendenza e vicini.
        211 paint Interni: Colori, luci e tessuti.
      202 tools Cantiere: Diario dei lavori con le foto della settimana.
      203 leaf Giardino: Muretti a secco, ulivi e la pergola.`,
  },
  {
    id: 3,
    name: 'Condominio via Verdi 12',
    theme: 'home',
    descr: 'Assemblee, lavori e chi ha le chiavi della cantina.',
    cluster: 1,
    owner: 2,
    members: [1, 10, 12],
    guests: [3],
    megabytes: 95,
    contexts: `
      301 people Assemblee: Convocazioni e verbali.
      302 tools Lavori al tetto: Tre preventivi a confronto.`,
  },
  {
    id: 4,
    name: 'Coro San Lorenzo',
    theme: 'music',
    descr: 'Prove il giovedì alle 20.45. Chi arriva tardi porta i biscotti.',
    cluster: 1,
    owner: 11,
    members: [1, 9, 13, 17, 25],
    guests: [2],
    megabytes: 410,
    contexts: `
      401 calendar Concerto di primavera: Programma, locandina e prove generali.
      402 book Spartiti: Per voce, in ordine alfabetico.`,
  },
  {
    id: 5,
    name: 'Formazione Kestrano',
    theme: 'school',
    descr: 'Corsi obbligatori e facoltativi, con le scadenze di tutti.',
    cluster: 2,
    owner: 4,
    administrators: [1],
    members: [2, 5, 23],
    guests: [3, 8],
    megabytes: 730,
    contexts: `
      501 safety Corso antincendio: Due mezze giornate, prova pratica inclusa.
        510 book Materiale del corso: Dispense e video.
        511 people Iscritti di marzo: Presenze e attestati.
      502 heart Primo soccorso: Aggiornamento ogni tre anni.`,
    apps: { 501: ['22', '23', '33', '44'] },
    courseAdmins: { 501: [2], 510: [2], 511: [2] },
  },
  {
    id: 6,
    name: 'Scuola Il Girasole',
    theme: 'sun',
    descr: 'Genitori e maestre della scuola dell’infanzia.',
    cluster: 2,
    owner: 9,
    members: [1, 11, 21],
    guests: [6],
    megabytes: 260,
    contexts: `
      601 leaf Sezione Coccinelle: Avvisi e attività della settimana.
      602 calendar Festa di fine anno: Chi porta cosa.`,
    apps: { 601: ['46'] },
  },
  {
    id: 7,
    name: 'Studio Moretti',
    theme: 'office',
    descr: 'Progetti di restauro in corso.',
    cluster: 3,
    organization: 22,
    owner: 7,
    administrators: [1],
    members: [2, 11],
    guests: [3],
    megabytes: 980,
    contexts: `
      701 key Palazzo Canossa: Rilievo delle facciate e tavole per il comune.
      702 home Cascina Rosa: Da fienile a biblioteca.`,
    apps: { 702: ['23', '22', '33', '44'] },
  },
  {
    id: 8,
    name: 'Ferri Legno',
    theme: 'tree',
    descr: 'Acquisto e stagionatura del legname.',
    cluster: 3,
    organization: 21,
    owner: 1,
    members: [2, 7, 8, 14],
    megabytes: 150,
    contexts: `
      801 truck Fornitori: Listini, certificati e tempi di consegna.
      802 wood Magazzino legname: Giacenze e umidità.`,
  },
  {
    id: 9,
    name: 'Orto Frandoli',
    theme: 'food',
    descr: 'Cassette di stagione dal produttore a casa.',
    cluster: 4,
    owner: 9,
    administrators: [1],
    members: [2, 10, 15],
    guests: [3],
    megabytes: 340,
    contexts: `
      901 leaf Cassette della settimana: Cosa raccogliamo martedì.
      902 truck Consegne: Giri e orari, quartiere per quartiere.`,
    apps: { 901: ['38'] },
  },
  {
    id: 15,
    name: 'Vigna Colle Alto',
    theme: 'glass',
    descr: 'Dalla potatura all’imbottigliamento. Gli amici leggono come ospiti.',
    cluster: 1,
    owner: 14,
    members: [8, 10],
    guests: [1, 2],
    megabytes: 130,
    contexts: `
      1501 calendar Vendemmia: Chi viene, con che cosa e a che ora si mangia.
      1502 glass Cantina: Travasi, etichette e assaggi.`,
  },
  {
    id: 10,
    name: 'Ciclisti del sabato',
    theme: 'bike',
    descr: 'Ritrovo alle 8 davanti al bar. Ritmo da chiacchiera.',
    cluster: 1,
    owner: 10,
    members: [1, 2, 6, 24],
    megabytes: 210,
    contexts: `
      1001 map Percorsi: Tracce, salite e fontanelle.
      1002 lake Giro del lago d’Iseo: Domenica 60 chilometri, pranzo a Monte Isola.`,
  },
  {
    id: 11,
    name: 'Viaggio in Sardegna',
    theme: 'beach',
    descr: 'Dieci giorni, due famiglie e troppi video: lo spazio del piano è superato.',
    cluster: 1,
    owner: 1,
    members: [5, 11],
    megabytes: 5400,
    contexts: `
      1101 calendar Prenotazioni: Traghetto, case e noleggi.
      1102 map Spiagge da vedere: Con parcheggio e senza.`,
  },
  {
    id: 12,
    name: 'Archivio fotografico',
    theme: 'photo',
    descr: 'Quarant’anni di diapositive, finalmente in ordine. Lo spazio del piano è pieno.',
    cluster: 1,
    owner: 10,
    administrators: [1],
    members: [2],
    megabytes: 5120,
    contexts: `
      1201 map Montagna: Dal 1979 in poi.
      1202 heart Famiglia: Matrimoni, battesimi e vacanze.`,
  },
  {
    id: 13,
    name: 'Biblioteca di quartiere',
    theme: 'book',
    descr: 'Turni dei volontari e gruppo di lettura. Siamo in quattro, il piano ne prevede tre.',
    cluster: 1,
    owner: 9,
    administrators: [1],
    members: [17, 23],
    megabytes: 75,
    seats: 3,
    contexts: `
      1301 people Gruppo di lettura: Questo mese un giallo svedese.
      1302 calendar Turni: Chi apre e chi chiude.`,
  },
  {
    id: 14,
    name: 'Trasloco ufficio',
    theme: 'truck',
    descr: 'Dalla vecchia sede alla nuova in tre fine settimana. Tutti i cinque posti del piano sono presi.',
    cluster: 1,
    owner: 1,
    members: [2, 5, 16, 27],
    megabytes: 12,
    seats: 5,
    contexts: `
      1401 check Scatole: Numero, contenuto e stanza di arrivo.
      1402 office Nuova sede: Piante, postazioni e rete.`,
  },
  {
    id: 16,
    name: 'Mercatino dell’usato',
    theme: 'shop',
    descr: 'La prima domenica del mese in piazza Pontida.',
    cluster: 1,
    owner: 9,
    members: [10, 23],
    invited: ['anna', 'bruno'],
    megabytes: 35,
    contexts: `
      1601 map Banchi: Posti assegnati e prese di corrente.
      1602 truck Ritiri a domicilio: Chi svuota una cantina scrive qui.`,
  },
  {
    id: 17,
    name: 'Corso di ceramica',
    theme: 'paint',
    descr: 'Otto lezioni al tornio, il mercoledì sera.',
    cluster: 1,
    owner: 17,
    members: [13, 25],
    invited: ['anna'],
    megabytes: 60,
    contexts: `
      1701 calendar Lezioni: Che cosa portare ogni volta.
      1702 photo Fornate: Le foto dei pezzi appena usciti dal forno.`,
  },
  {
    id: 18,
    name: 'Calcetto del martedì',
    theme: 'people',
    descr: 'Serve sempre il decimo.',
    cluster: 1,
    owner: 6,
    members: [16, 24, 26],
    invited: ['anna'],
    megabytes: 8,
    contexts: `
      1801 check Presenze: Rispondere entro lunedì sera.
      1802 money Cassa: Campo, pettorine e pizza.`,
  },
];
