/**
 * Holds the texts of some documents and turns them into pages with a title and paragraphs. The
 * texts are written as indented blocks, one per file name, and are split once when the module
 * loads, so `papers` is a finished lookup table. A name without an entry gives `undefined`, and
 * whoever asks must have an answer for that.
 */
export interface Page {
  title: string;
  /** Paragraphs. */
  text: readonly string[];
}

/** Texts of documents by file name. A line with "#" is the title of a new page, each other line a paragraph. */
const written: Record<string, string> = {
  '1 Le parole del legno.pdf': `
    # Le parole del legno
    Chi lavora il legno ha cento parole per dirlo. Chi compra un tavolo ne conosce quattro. Qui ci sono quelle che vale la pena di insegnargli.
    Venatura: il disegno che si vede. Si può dire sempre, la capiscono tutti.
    Fibra: la direzione in cui il legno è cresciuto. Serve solo se spiegate perché un cassetto non si incastra.
    Nodo: dove c’era un ramo. Non è un difetto, è un ricordo. Scrivetelo così.
    # Le parole da lasciare in officina
    Essenza: per noi è il tipo di legno, per gli altri è un profumo. Dite «legno».
    Listellare, tamburato, nobilitato: tre parole giuste che fanno chiudere la pagina. Dite che cosa fanno: «leggero», «resta dritto», «si pulisce con uno straccio».
    Massello: questa la conoscono tutti. Usatela solo quando è vero.
    # Prova subito
    Prendete la scheda di un mobile che avete fatto voi. Cancellate ogni aggettivo. Se resta qualcosa, è un buon testo.
    Leggetelo a voce alta a chi non lavora con noi. Dove si ferma, riscrivete.
    Portatelo giovedì.`,
  '5 Errori da non rifare, con le scuse e le spiegazioni di chi li ha fatti la prima volta.pdf': `
    # Errori da non rifare
    Raccolti in quarant’anni di cataloghi. Chi li ha fatti ha letto questa dispensa prima di voi, e ha detto di sì.
    # Il tavolo volante
    Catalogo del 2011, copertina. Il grafico ha tolto lo sfondo e anche le gambe. Ne abbiamo venduti due.
    La scusa di Marta: «Sembrava moderno».
    # La tinta «miele»
    Giorgio ha fotografato il campione sotto la lampada del banco. In catalogo era miele, a casa dei clienti era castagna.
    La spiegazione di Giorgio: «La lampada era gialla. Il barattolo anche».
    Da allora si fotografa alla finestra, senza lampade.
    # Il numero di telefono
    Quello della pizzeria. Per un mese hanno preso ordini di cucine, e ne hanno quasi venduta una.`,
  'Dispensa estintori.pdf': `
    # Estintori
    Dodici pagine, da leggere prima della prova in cortile. Scarpe chiuse.
    # Che cosa brucia
    Legno, carta e stoffa: classe A. Vernici e solventi: classe B. Gas: classe C. In officina le abbiamo tutte.
    # Figura 1
    Un estintore a polvere: maniglia, spina di sicurezza, manometro, tubo.
    # Prima di tutto
    Date l’allarme. Poi guardate dov’è l’uscita, e tenetela alle spalle.
    # Figura 2
    Dove stare: a tre metri dal fuoco, con il vento dietro.
    # Come si usa
    Si toglie la spina, si punta alla base delle fiamme, si preme. Dura dodici secondi.
    # Figura 3
    Alla base delle fiamme, non in alto.
    # Figura 4
    Da destra a sinistra, come una scopa.
    # Quando smettere
    Se dopo un estintore brucia ancora, si esce. I mobili si rifanno.
    # Figura 5
    Le uscite dell’officina: cortile, magazzino, scala di ferro.
    # Figura 6
    Il punto di ritrovo: sotto il tiglio, anche se piove.
    # Domande della prova
    Dov’è l’estintore più vicino al vostro banco? Chi chiama il 112? Che cosa non si spegne mai con l’acqua?`,
};

/**
 * What precedes the first `# ` is only a line break and indentation, so `slice(1)` drops it. The
 * split finds `# ` anywhere, not just at the start of a line, so a paragraph must not contain
 * these two characters. The first text has three such marks and becomes three pages.
 */
export const papers: ReadonlyMap<string, readonly Page[]> = new Map(
  Object.entries(written).map(([filename, text]) => [filename, text.split('# ').slice(1).map(readPage)]),
);

/**
 * Without `trim`, the line break and indentation before the next mark would leave an empty
 * paragraph at the end of the page. The expression takes the spaces after each line break with it,
 * so paragraphs carry no indentation. A page with nothing but a title gets an empty `text`.
 */
function readPage(page: string): Page {
  const [title, ...text] = page.trim().split(/\n */);
  return { title, text };
}
