/** Contexts of the recipe collection, enough for more than two pages: `id picture name: description`. */
export const recipes = `
  1901 food Casoncelli: Uvetta e amaretto, e non si discute.
  1902 kitchen Polenta taragna: Quaranta minuti di braccio.
  1903 glass Brasato al vino rosso: Una bottiglia nella pentola, una in tavola.
  1904 leaf Minestrone d’inverno: Undici verdure, la dodicesima è un segreto.
  1905 sun Insalata di arance: Con finocchi e olive nere.
  1906 heart Torta di compleanno: Tre strati, due creme, nessuna fretta.
  1907 lake Coregone al forno: Con patate sottili e limone.
  1908 tree Castagnaccio: Senza zucchero, come una volta.
  1909 food Gnocchi di patate: Patate vecchie, mani fredde.
  1910 kitchen Ragù della domenica: Comincia il sabato.
  1911 leaf Risotto alle ortiche: I guanti sono nel secondo cassetto.
  1912 glass Zabaione: Per chi ha la tosse e per chi dice di averla.
  1913 sun Peperoni ripieni: Più buoni il giorno dopo.
  1914 home Pane di casa: Il lievito si chiama Arturo.
  1915 food Scarpinocc: La forma viene alla decima prova.
  1916 tree Risotto ai porcini: Il posto dei funghi non è scritto qui.
  1917 kitchen Coniglio con le olive: Coperchio chiuso, finestra aperta.
  1918 lake Sardine essiccate: Con polenta abbrustolita.
  1919 heart Biscotti di Natale: Doppia dose, spariscono.
  1920 leaf Frittata di erbette: Si gira con il piatto blu.
  1921 food Foiade ai funghi: Larghe due dita.
  1922 sun Marmellata di albicocche: Venti vasetti a luglio.
  1923 glass Nocino: Noci raccolte a San Giovanni.
  1924 kitchen Trippa: Solo per chi la chiede.
  1925 home Zuppa di cipolle: Per le sere con poca spesa.
  1926 leaf Zucca in agrodolce: Da preparare due giorni prima.
  1927 food Lasagne verdi: Teglia grande, quella con il manico storto.
  1928 heart Crostata della zia Rina: La zia aggiunge scorza di limone.
  1929 tree Torta di noci: Senza farina.
  1930 kitchen Vitello tonnato: Salsa frullata due volte.
  1931 sun Caponata: Ricetta portata da Palermo nel 1971.
  1932 lake Risotto con il persico: Burro e salvia, altro non serve.
  1933 food Ravioli di magro: Un tovagliolo umido sopra, sempre.
  1934 leaf Pesto di aglio orsino: Due settimane ad aprile.
  1935 glass Pere al vino: Cannella intera, mai in polvere.
  1936 home Pancotto: Il pane del giorno prima torna utile.
  1937 kitchen Ossobuco: Con il cucchiaino per il midollo.
  1938 heart Frittelle di carnevale: Si mangiano in piedi.
  1939 sun Pomodori sotto vetro: Un sabato di agosto, tutti in cortile.
  1940 food Crespelle: La prima è del cuoco.
  1941 tree Funghi sott’olio: Bolliti nell’aceto, asciugati una notte.
  1942 leaf Verze ripiene: Legate con il filo bianco.
  1943 kitchen Arrosto della vigilia: Esce dal forno quando suonano le campane.
  1944 glass Sciroppo di sambuco: Trenta fiori, due limoni.
  1945 home Gnocchetti di pane: Con burro e semi di papavero.
  1946 heart Polenta e osei: Quella dolce, con il marzapane.`;
