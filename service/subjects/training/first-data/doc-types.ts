/**
 * The doc types of each category, one per line: years of validity (0: unlimited), title, and optionally a note and a
 * reference after "|". "+" before the title marks an update of the type above, "++" one of the two types above, and "-"
 * a type that new documents can't have any more.
 */
export const docTypesByCategory = {
  'Formazione obbligatoria': `
    0 Formazione generale dei lavoratori | Si fa una volta sola | D.Lgs. 81/2008, art. 37
    5 Formazione specifica, rischio basso
    5 + Aggiornamento lavoratori, rischio basso
    5 Formazione specifica, rischio medio
    5 + Aggiornamento lavoratori, rischio medio
    5 Formazione specifica, rischio alto
    5 + Aggiornamento lavoratori, rischio alto
    2 Preposto | Anche per chi lo è solo di fatto | D.Lgs. 81/2008, art. 19
    2 + Aggiornamento preposto
    5 Dirigente per la sicurezza
    5 + Aggiornamento dirigente per la sicurezza
    5 Responsabile del servizio di prevenzione
    5 + Aggiornamento responsabile del servizio di prevenzione
    1 Rappresentante dei lavoratori
    1 + Aggiornamento rappresentante dei lavoratori
    0 Videoterminali e postura
    3 Movimentazione manuale dei carichi
    0 Stress e lavoro di notte
    5 Rischio chimico
    5 Rischio biologico
    4 Rumore e vibrazioni`,

  'Antincendio ed emergenze': `
    5 Antincendio, livello 1
    5 + Aggiornamento antincendio, livello 1
    5 Antincendio, livello 2
    5 + Aggiornamento antincendio, livello 2
    5 Antincendio, livello 3
    5 + Aggiornamento antincendio, livello 3
    0 Idoneità tecnica dei vigili del fuoco
    3 Primo soccorso, gruppo A
    3 + Aggiornamento primo soccorso, gruppo A
    3 Primo soccorso, gruppi B e C
    3 + Aggiornamento primo soccorso, gruppi B e C
    2 Uso del defibrillatore
    2 + Aggiornamento defibrillatore
    1 Prova di evacuazione
    1 Spazi confinati
    0 Uso degli estintori
    3 Gestione dell’emergenza`,

  'Macchine e attrezzature': `
    5 Carrello elevatore industriale
    5 + Aggiornamento carrello elevatore industriale
    5 Carrello a braccio telescopico
    5 + Aggiornamento carrello a braccio telescopico
    5 Piattaforma elevabile
    5 + Aggiornamento piattaforma elevabile
    5 Gru su autocarro
    5 + Aggiornamento gru su autocarro
    5 Gru a torre
    5 + Aggiornamento gru a torre
    5 Escavatore idraulico
    5 Trattore agricolo
    5 Carroponte
    4 Lavori in quota
    4 Ponteggi
    2 Lavori elettrici | PES e PAV | CEI 11-27
    0 Motosega
    0 Transpallet elettrico
    3 Sezionatrice e bordatrice`,

  'Sorveglianza sanitaria': `
    0 Visita medica preventiva
    1 + Visita medica periodica
    2 Visita per chi lavora al videoterminale
    1 Audiometria
    1 Spirometria
    2 Esame della vista
    1 Esami del sangue
    1 Elettrocardiogramma
    1 Idoneità alla guida dei carrelli
    1 Idoneità al lavoro di notte
    10 Vaccinazione antitetanica
    0 Vaccinazione contro l’epatite B
    1 Test per alcol e sostanze
    0 Visita al rientro da una malattia
    0 Visita alla fine del rapporto
    3 Visita ortopedica
    2 Visita dermatologica`,

  'Dispositivi di protezione': `
    2 Scarpe antinfortunistiche
    1 Guanti da taglio
    1 Guanti per solventi
    3 Occhiali
    1 Tappi per le orecchie
    3 Cuffie
    5 Casco
    1 Maschera per le polveri
    1 + Filtri nuovi per la maschera
    4 Imbracatura
    0 Gilet ad alta visibilità
    0 Grembiule di cuoio
    2 Ginocchiere
    0 Tuta da verniciatura
    3 Visiera
    0 Chiave dell’armadietto
    1 Crema per le mani`,

  'Schede e rilievi': `
    0 Scheda di catalogo
    0 Rilievo fotografico
    0 Rilievo 3D
    0 Nuvola di punti
    0 Disegno in scala
    5 Perizia di valore
    1 Assicurazione
    3 Stato di conservazione
    0 Provenienza
    0 Autentica
    0 Analisi dei pigmenti
    0 Prove sui materiali
    2 Controllo del clima
    0 Bibliografia
    10 Diritti d’immagine
    1 Autorizzazione al prestito
    0 Vincolo della soprintendenza`,

  Restauri: `
    0 Progetto di restauro
    5 Autorizzazione ai lavori
    0 Prova di pulitura
    0 Pulitura
    0 Consolidamento
    0 Integrazione delle lacune
    0 Piombi nuovi
    10 Protezione esterna
    1 Manutenzione ordinaria
    5 Manutenzione straordinaria
    0 Imballaggio
    0 Trasporto
    0 Montaggio
    0 Collaudo
    2 Garanzia del restauratore
    0 Verbale di consegna
    0 Relazione finale`,
};

/** Further types in the same format. Only those that a role or an attribute requires have documents. */
export const furtherDocTypes: Partial<Record<CategoryTitle, string>> = {
  'Macchine e attrezzature': `
    5 Carrello a braccio rotativo | Anche con cestello | D.Lgs. 81/2008, art. 73
    5 + Aggiornamento carrello a braccio rotativo
    5 Gru mobile, corso base | | D.Lgs. 81/2008, art. 73
    5 Gru mobile con falcone | Prima serve il corso base | D.Lgs. 81/2008, art. 73
    5 ++ Aggiornamento gru mobile
    5 Pompa per calcestruzzo
    5 + Aggiornamento pompa per calcestruzzo
    5 Pala caricatrice frontale
    5 Terna
    5 Autoribaltabile a cingoli
    5 +++ Aggiornamento macchine per movimento terra | Uno solo per le tre macchine
    5 Escavatore a fune
    5 + Aggiornamento escavatore a fune
    5 Trattore forestale
    5 + Aggiornamento trattore forestale
    5 Piattaforma di lavoro mobile elevabile su autocarro, con e senza stabilizzatori, oltre i venti metri
    5 + Aggiornamento piattaforma su autocarro
    4 Lavori su fune, siti naturali | Con visita medica | D.Lgs. 81/2008, allegato XXI
    4 Lavori su fune, alberi | Con visita medica | D.Lgs. 81/2008, allegato XXI
    4 ++ Aggiornamento lavori su fune
    5 Lavori elettrici sotto tensione | Solo per chi ha già “Lavori elettrici” | CEI 11-27
    5 + Aggiornamento lavori elettrici sotto tensione
    5 Decespugliatore
    5 Cippatrice
    5 Spaccalegna
    0 Trapano a colonna
    0 Tornio parallelo
    0 Fresatrice
    0 Pressa piegatrice
    3 Saldatura ad arco | Patentino nominativo | UNI EN ISO 9606-1
    3 Saldatura a filo | Patentino nominativo | UNI EN ISO 9606-1
    3 ++ Rinnovo dei patentini di saldatura
    0 Idropulitrice
    0 Lavapavimenti con uomo a bordo
    2 Cella frigorifera
    1 - Autoclave
    1 Generatore di vapore | Verifica ogni anno
    5 Imbracatura dei carichi
    0 Affettatrice
    0 Impastatrice
    2 Ponte sollevatore per veicoli`,
};

/**
 * The union of the literal keys above, which works only while `docTypesByCategory` has no wider
 * annotation: as a `Record<string, string>` it would make this plain `string`, and a misspelt key
 * in `furtherDocTypes` would go unnoticed. Titles of stored categories are ordinary strings, so
 * `certificates.ts` has to cast them, and the compiler can't check that they match. Renaming a key
 * therefore also means renaming the category in the registry rows. The titles within the texts are
 * keys as well: `needs.ts` finds types by them, letter by letter.
 */
export type CategoryTitle = keyof typeof docTypesByCategory;
