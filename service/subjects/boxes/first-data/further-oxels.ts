import { guests, helpers } from '../../groups/first-data/festival';
import { students } from '../../people/first-data/crowd';
import { customers } from './customers';
import type { OxelRow } from './oxels';
import { recipes } from './recipes';

/** Each of these Oxels has used up its own space, and the four together that of their owner's plan. */
const weddings: OxelRow[] = [
  { id: 45, year: 2022, descr: 'Ventuno coppie, una torta caduta.' },
  { id: 46, year: 2023, descr: 'Ventisei coppie, tre sotto la pioggia.' },
  { id: 47, year: 2024, descr: 'Trenta coppie, due in barca.' },
  { id: 48, year: 2025, descr: 'Lo spazio è finito a settembre, le coppie no.' },
].map(({ id, year, descr }) => ({
  id,
  name: `Matrimoni ${year}`,
  theme: 'heart',
  descr,
  cluster: 1,
  owner: 31,
  members: [],
  megabytes: 5120,
  contexts: `
    ${id}01 photo Da scegliere: Tutti gli scatti, anche quelli mossi.
    ${id}02 check Consegnati: Album stampati e spediti.`,
}));

/** With these additional Oxels, the lists of the demo user Anna have three pages. */
export const furtherOxels: OxelRow[] = [
  {
    id: 19,
    name: 'Ricettario di nonna Pina',
    theme: 'kitchen',
    descr: 'Un contesto per ogni ricetta, con le dosi vere e non quelle che diceva lei.',
    cluster: 1,
    owner: 1,
    members: [5, 11, 21],
    guests: [3, 7],
    megabytes: 180,
    contexts: recipes,
  },
  {
    id: 20,
    name: 'Colombo Bevande',
    theme: 'truck',
    descr: 'Ingrosso di famiglia: un contesto per ogni cliente, e sono tanti.',
    cluster: 1,
    owner: 14,
    administrators: [1],
    members: [12, 13, 16, 27],
    guests: [10],
    megabytes: 890,
    contexts: customers(2000),
  },
  {
    id: 21,
    name: 'Banda civica di Alzano',
    theme: 'music',
    descr: 'Quaranta fiati, tre tamburi e un solo furgone.',
    cluster: 1,
    owner: 17,
    members: [20, 22, 28],
    guests: [1, 11],
    megabytes: 230,
    contexts: `
      2101 calendar Sfilate: Percorsi, orari e piano in caso di pioggia.
      2102 check Divise: Taglie, bottoni e chi ha ancora il cappello di Nino.`,
  },
  {
    id: 22,
    name: 'Rifugio Tre Faggi',
    theme: 'tree',
    descr: 'Turni di apertura, legna e provviste. Si sale a piedi.',
    cluster: 1,
    owner: 6,
    members: [1, 10, 24, 26],
    megabytes: 145,
    contexts: `
      2201 calendar Turni: Due persone per ogni fine settimana.
      2202 food Dispensa: Che cosa c’è e che cosa va portato su.
      2203 tools Manutenzione: Tetto, stufa e pannelli solari.`,
  },
  {
    id: 23,
    name: 'Officina delle biciclette',
    theme: 'bike',
    descr: 'Le rimettiamo in strada e le regaliamo a chi ne ha bisogno.',
    cluster: 1,
    owner: 6,
    members: [1, 10, 22],
    megabytes: 64,
    contexts: `
      2301 tools Da riparare: Con la foto e il pezzo che manca.
      2302 heart Da consegnare: Pronte, gonfie e con il campanello.`,
  },
  {
    id: 24,
    name: 'Vetrina di Milano',
    theme: 'shop',
    descr: 'I nostri campioni in via Tortona, e chi tiene aperto.',
    cluster: 3,
    organization: 21,
    owner: 1,
    members: [13, 15, 25],
    guests: [3],
    megabytes: 310,
    contexts: `
      2401 wood Campioni esposti: Essenze, finiture e cartellini.
      2402 people Visite: Chi è passato e che cosa ha toccato.`,
    apps: { 2402: ['38', '42'] },
  },
  {
    id: 25,
    name: 'Casa Marchetti',
    theme: 'home',
    descr: 'Il cantiere infinito di Bruno. Gli amici possono guardare, non ridere.',
    cluster: 1,
    owner: 2,
    members: [8, 18],
    guests: [1, 7],
    megabytes: 420,
    contexts: `
      2501 paint Soggiorno: Terza mano di bianco, quarta tonalità.
      2502 tools Bagno: Piastrelle ordinate, vasca in corridoio.`,
  },
  {
    id: 26,
    name: 'Villa Olmi',
    theme: 'key',
    descr: 'Restauro con la soprintendenza: tavole, campioni e verbali.',
    cluster: 3,
    organization: 22,
    owner: 7,
    administrators: [1],
    members: [11, 19],
    megabytes: 760,
    contexts: `
      2601 ruler Tavole: Sempre l’ultima revisione.
      2602 glass Vetrate: Quali si salvano e quali si rifanno.
      2603 leaf Parco: Olmi nuovi al posto di quelli malati.`,
    apps: { 2602: ['22', '23', '33', '44'] },
  },
  {
    id: 27,
    name: 'Accademia del legno',
    theme: 'wood',
    descr: 'Maestri, apprendisti e le prove di bottega.',
    cluster: 2,
    owner: 1,
    members: [2, 8, 18, 22, 29],
    guests: [3, 4],
    megabytes: 540,
    contexts: `
      2701 book Dispense: Incastri, colle e finiture.
      2702 check Prove di bottega: Uno sgabello, una scatola, una sedia.`,
    apps: { 2702: ['17', '25', '26', '27', '28'] },
  },
  {
    id: 28,
    name: 'Patentino del muletto',
    theme: 'machine',
    descr: 'Lezioni, esame e rinnovi per chi lavora in magazzino.',
    cluster: 2,
    owner: 4,
    members: [1, 12, 16, 28],
    megabytes: 88,
    contexts: `
      2801 school Lezioni: Otto ore in aula, quattro tra i birilli.
      2802 calendar Rinnovi: Chi scade e quando.`,
    apps: { 2802: ['22', '23', '33', '44'] },
  },
  {
    id: 29,
    name: 'Donatori Valle Seriana',
    theme: 'heart',
    descr: 'Date dei prelievi, passaggi in macchina e colazione per tutti.',
    cluster: 1,
    owner: 23,
    members: [1, 5, 20, 27],
    megabytes: 22,
    contexts: `
      2901 calendar Prelievi: Ogni primo sabato, dalle 7.30.
      2902 truck Passaggi: Chi ha posto in macchina.
      2903 heart Prelievi 2024: Centododici sacche. Anno chiuso, gruppi spenti.`,
    deactivated: [2903],
  },
  {
    id: 30,
    name: 'Gruppo d’acquisto Santa Lucia',
    theme: 'food',
    descr: 'Arance a gennaio, olio a novembre, farina sempre.',
    cluster: 4,
    owner: 9,
    administrators: [1],
    members: [17, 23, 30],
    megabytes: 40,
    contexts: `
      3001 sun Arance: Casse da dieci chili, da dividere in due.
      3002 leaf Olio: Assaggio e ordine entro ottobre.`,
  },
  {
    id: 31,
    name: 'Frutteto di Sorisole',
    theme: 'leaf',
    descr: 'Sessanta meli antichi. Chi pota raccoglie, chi guarda assaggia.',
    cluster: 4,
    owner: 9,
    administrators: [1],
    members: [10, 15],
    megabytes: 115,
    contexts: `
      3101 tree Varietà: Nomi, fioritura e sapore.
      3102 calendar Raccolto: Da settembre in poi, scala inclusa.`,
  },
  {
    id: 32,
    name: 'Vela sul Sebino',
    theme: 'lake',
    descr: 'Una barca in sei, un calendario solo.',
    cluster: 1,
    owner: 10,
    members: [1, 14, 19, 24],
    megabytes: 275,
    contexts: `
      3201 calendar Uscite: Chi prenota lava il ponte.
      3202 tools Rimessaggio: Vernice, cime e il motore che tossisce.`,
  },
  {
    id: 33,
    name: 'Festa a sorpresa per papà',
    theme: 'idea',
    descr: 'Settant’anni il 14. Lui crede che andiamo a pesca.',
    cluster: 1,
    owner: 1,
    members: [2, 5, 11],
    megabytes: 3,
    contexts: '',
  },
  {
    id: 34,
    name: 'Comitato Parco Suardi',
    theme: 'sun',
    descr: 'Panchine, alberi e la fontana che non parte.',
    cluster: 1,
    owner: 13,
    members: [1, 21, 25],
    megabytes: 5,
    contexts: '',
  },
  {
    id: 35,
    name: 'Otto, cane da officina',
    theme: 'people',
    descr: 'Chi lo porta fuori, che cosa mangia, che cosa ha mangiato.',
    cluster: 1,
    owner: 11,
    administrators: [1],
    members: [2, 6, 8, 29],
    megabytes: 190,
    contexts: `
      3501 heart Veterinario: Vaccini, peso e la storia del calzino.`,
  },
  {
    id: 36,
    name: 'Astrofili della Maresana',
    theme: 'photo',
    descr: 'Se è sereno si osserva, se è nuvoloso si cena.',
    cluster: 1,
    owner: 28,
    members: [10, 30],
    guests: [1, 8],
    megabytes: 330,
    contexts: `
      3601 calendar Serate: Luna, meteo e chi porta il telescopio.
      3602 photo Cielo profondo: Pose lunghe e caffè lungo.`,
  },
  {
    id: 37,
    name: 'Storia del mobile',
    theme: 'school',
    descr: 'Il corso di Ilaria all’università: duecento iscritti, centottanta sedie.',
    cluster: 2,
    owner: 21,
    administrators: [1],
    members: students.map(({ id }) => id),
    megabytes: 45,
    seats: 250,
    contexts: `
      3701 book Lezione 4, la sedia: Ospite Anna Ferri. Portare una sedia, o almeno un’opinione.`,
  },
  {
    id: 38,
    name: 'Festa del Legno',
    theme: 'wood',
    descr: 'Tre giorni a giugno, trecento persone, trenta gruppi e una sega a nastro che arriva da Cremona.',
    cluster: 1,
    owner: 1,
    administrators: [8, 11],
    members: helpers,
    guests,
    megabytes: 64,
    seats: 320,
    contexts: `
      3801 calendar Programma: Dal taglio del nastro al taglio del tronco.
      3802 check Turni: Chi c’è, dove e fino a quando.
      3803 map Stand: Chi espone dove, e chi ha bisogno della corrente.`,
  },
  {
    id: 39,
    name: 'Polisportiva Serio',
    theme: 'people',
    descr: 'Pallavolo, atletica e bocce. Cento posti nel piano, cento persone in lista.',
    cluster: 1,
    owner: 32,
    members: [33, ...students.slice(0, 98).map(({ id }) => id)],
    megabytes: 310,
    seats: 100,
    contexts: `
      3901 calendar Allenamenti: Palestra grande fino alle 19, poi quella fredda.
      3902 truck Trasferte: Due pulmini, e chi li guida.
      3903 check Certificati medici: Senza, si resta in panchina.`,
  },
  ...weddings,
];
