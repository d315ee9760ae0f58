/** A long note with headings, lists and a table. */
const handover = `
  <h1>Il giorno della consegna</h1>
  <p>Vale per <strong>tutte</strong> le case, anche per quelle dei parenti. Chi ha un’idea migliore la scrive qui sotto, non sul muro del furgone.</p>
  <h2>La sera prima</h2>
  <ul>
    <li>Chiamare il cliente e chiedere del parcheggio, dell’ascensore e del cane.</li>
    <li>Caricare al contrario: quello che serve per primo entra per ultimo.</li>
    <li>Controllare che nel furgone ci siano <em>tutte</em> le maniglie. Contarle. Ricontarle.</li>
  </ul>
  <h2>In casa</h2>
  <ol>
    <li>Copriscarpe, cartone, sorriso.</li>
    <li>Foto delle pareti prima di aprire la prima scatola.</li>
    <li>Basi, poi pensili, poi piano. Mai il piano per primo, vero Matteo?</li>
    <li>Regolare le ante con il cliente accanto: si diverte, e poi non telefona.</li>
  </ol>
  <h2>Quanto ci vuole davvero</h2>
  <table>
    <thead><tr><th>Lavoro</th><th>In due</th><th>In tre</th></tr></thead>
    <tbody>
      <tr><td>Cucina fino a 4 metri</td><td>2 giorni</td><td>1 giorno e mezzo</td></tr>
      <tr><td>Libreria a parete</td><td>1 giorno</td><td>1 giorno, e uno guarda</td></tr>
      <tr><td>Cabina armadio</td><td>1 giorno e mezzo</td><td>1 giorno</td></tr>
      <tr><td>Mansarda</td><td colspan="2">Non fatevi illusioni</td></tr>
    </tbody>
  </table>
  <h2>Prima di andare via</h2>
  <p>Aspirapolvere, foto da ogni angolo, firma sul verbale. Le foto vanno qui la sera stessa: <a href="https://consegne.example/lista">la lista completa</a> è sempre aggiornata.</p>
  <blockquote>Una casa pulita vale più di uno sconto. (Laura, 2016)</blockquote>`.replaceAll(/\n */g, '');

/**
 * A year of messages about building sites, offices and plans in "Ferri Arredi" and "Casa Marchetti". All of them are
 * older than the messages at the top of today's list, even those with events of this month.
 */
export const talkOnSite = `
101 marta 26d2h a tutti: Ho provato a montare la cucina Rossi sullo schermo. Nove secondi. Se ci riuscite anche voi, offro io.
  + time-lapse La cucina Rossi in nove secondi | Senza scale, senza cane e senza telefonate.
  fabio 26d1h: Accetto, se il cronometro lo tengo io.
101 fabio 26d5h a tutti: I montaggi delle prossime settimane. Chi vuole ferie guardi qui prima di chiedere.
  + event lun-3 07:30-gio-3 17:00 Montaggio Le Betulle, primo piano: Corrimano del corridoio lungo.
  + event mar-2 08:00-mer-2 17:00 Montaggio Le Betulle, secondo piano: Si sale con l’ascensore grande.
  + event ven-1 08:00-13:00 Ritocchi da Caffè Rosso: Due ante e un ripiano, poi il caffè lo offrono loro.
  + event mar+0 07:30-12:00 Carico dei due furgoni: Prima la pietra, poi tutto il resto.
  + event gio+0 08:00-17:30 Montaggio Panificio Sant’Anna: Si lavora solo tra una sfornata e l’altra.
  + event lun+1 07:30-mer+1 17:30 Montaggio casa Rossi: Tre giorni, due furgoni, un paranco.
  + event lun+2 08:00-mar+2 17:00 Testiere Hotel Belvedere, camere 1–12: Chiavi alla reception.
  + event gio+2 08:00-ven+2 17:00 Testiere Hotel Belvedere, camere 13–24: Le camere a sud sono già libere.
  + event mar+4 08:00-gio+4 17:00 Scaffali Enoteca Al Ponte: Prima si spostano novecento bottiglie.
101 alessia 26d8h: I clienti che vengono a vedere, a toccare e a cambiare idea.
  + event lun-2 15:00-16:00 Signora Sartori: Sceglie le luci della cabina armadio.
  + event gio-1 11:00-12:00 Notaio Arrigoni: Viene anche il gatto.
  + event mar+0 08:30-10:00 Architetta dell’Hotel Belvedere: Due camere campione, niente tinta.
  + event mar+0 14:30-15:30 Signora Sartori: Terzo incontro sui tessuti. Sono quasi sicura che sia l’ultimo.
  + event mer+0 17:00-18:00 Famiglia Rossi: Ultimo sguardo ai campioni.
  + event gio+1 09:30-10:30 Dottor Bianchi: Reception, maniglie e altezza del banco.
  + event gio+1 10:00-11:00 Enoteca Al Ponte: Passano a vedere le staffe nere.
  + event ven+1 16:00-17:00 Emma e Pietro: Provano la scala del letto, con la mamma.
  + event mar+3 14:30-15:30 Villa Olmi, seconda rampa: Con l’architetto e il suo metro.
101 andrea 26d9h a tutti: Arrivi di materiale. Al cancello serve qualcuno che sappia contare fino a quaranta.
  + event gio-3 09:00-10:00 Arrivo pannelli: Due bancali, scarico a mano.
  + event mar-2 10:00-11:00 Arrivo ferramenta
  + event ven-2 09:00-10:00 Arrivo pannelli: Due bancali, scarico a mano.
  + event mar-1 11:00-12:00 Arrivo vernici: Firmare solo a barattoli chiusi.
  + event gio-1 09:00-10:00 Arrivo vetri: Guanti, coperte e silenzio.
  + event mer+0 09:00-10:00 Arrivo rovere spazzolato: Controllare il certificato.
  + event ven+0 10:00-11:00 Arrivo ferramenta
  + event mer+1 09:00-10:00 Arrivo pannelli: Due bancali, scarico a mano.
  + event mar+2 11:00-12:00 Arrivo noce: Il più bello dell’anno, dice lui.
  + event ven+3 09:00-10:00 Arrivo pannelli: Due bancali, scarico a mano.
110 marta 26d9h30m: Le date della cucina Rossi, tutte insieme.
  + event mer-3 14:00-18:00 Rossi, disegni esecutivi
  + event lun-1 14:00-16:00 Rossi, ordine della pietra: Lastra da vedere di persona, portare la dima.
  + event gio-1 14:00-17:00 Rossi, prova di colore
  + event gio+0 14:00-16:00 Rossi, premontaggio: In officina, con tutte le ante.
  + event ven+0 08:00-12:00 Rossi, imballo
  + event gio+1 15:00-16:00 Rossi, consegna delle chiavi: E una pianta, per scusarci della polvere.
1 anna 26d10h a tutti: Le riunioni del lunedì restano alle 8 e restano in piedi, così finiscono.
  + event lun-3 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun-2 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun-1 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun+0 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun+1 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun+2 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun+3 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  + event lun+4 08:00-08:45 Riunione del lunedì: In piedi, vicino alla stufa.
  bruno 26d9h: Tre quarti d’ora in piedi non li fa nemmeno il muletto.
103 laura 27d3h a tutti: Visite mediche e controlli del mese. Chi salta la visita la fa da solo, a Bergamo, di sabato.
  + event mer-2 08:00-12:00 Visite mediche, cognomi A–L: In sala riunioni, a digiuno.
  + event mer-1 08:00-12:00 Visite mediche, cognomi M–Z: In sala riunioni, a digiuno.
  + event mar+0 09:00-12:30 Collaudo dell’aspirazione: Macchine ferme a turno, una alla volta.
  + event gio+1 14:00-16:00 Prova di evacuazione: Non dovevo dirvelo.
  + event lun+3 10:00-11:00 Controllo degli estintori
102 bruno 27d6h: Macchine ferme e magazzino. Lo scrivo adesso, così nessuno dice che non lo sapeva.
  + event sab-1 00:00-06:00 Aggiornamento della sezionatrice: Lo fanno da remoto, di notte. Non spegnete l’interruttore generale.
  + event ven+1 00:00-sab+1 00:00 Bordatrice ferma: Cambio dei rulli, tutto il giorno.
  + event sab+2 00:00-dom+2 23:59 Inventario: Si conta tutto, anche le viti. Pizza compresa.
  + event gio+1 00:00-04:30 Trasporto eccezionale: Le travi arrivano a traffico fermo. Basta uno di noi con la torcia.
104 elena 27d9h: Scadenze, perché le scadenze scadono.
  + event mer-1 00:00-00:00 Versamento delle ritenute
  + event ven+0 00:00-00:00 Stipendi: Bonifici da firmare entro le 11.
  + event mar+3 00:00-00:00 Rinnovo dell’assicurazione dei furgoni: Il Ducato ha due ammaccature nuove, raccontiamole bene.
105 sofia 28d2h a tutti: Compleanni e altre cose serie.
  + event mar+0 13:00-13:30 Torta di Hamid: Al pistacchio. Lui non sa niente.
  + event ven+0 17:30-19:00 Aperitivo in officina: Ognuno porta un pezzo di formaggio.
  + event gio+2 12:30-13:30 Torta di Noemi: Senza uvetta!
103 noemi 28d7h: Colloqui per l’apprendista della verniciatura.
  + event mar+0 10:30-11:30 Colloquio con Samuele: Porta uno sgabello fatto da lui.
  + event mar+0 16:00-17:00 Colloquio con Aurora: Viene da un liceo artistico, ha le mani giuste.
  + event gio+1 11:30-12:30 Colloquio con Ivan
101 laura 29d4h a tutti: La pagina sulle consegne, finalmente scritta. Stampatela, piegatela, tenetela nel furgone.
  + note Il giorno della consegna: ${handover}
  claudio 29d3h: Perché «anche per quelle dei parenti»?
  laura 29d3h: Perché mi ricordo di casa di tuo cognato.
101 anna 30d a tutti: Le date lontane, da segnare adesso.
  + event lun+25 09:00-ven+25 18:30 Fiera di Verona: Lo stand è nostro dalla domenica sera.
  + event mar+27 14:30-15:30 Revisione del muletto grande: Portare il libretto.
  + event lun+30 00:00-ven+31 23:59 Ferie collettive: Due settimane. Otto va da Marta.
  + event mer+22 10:00-12:00 Visita della scuola media: Ventidue ragazzi, ventidue cuffie.
122 marta 31d5h a tutti: La cucina prova è finita. Non toccatela, o almeno lavatevi le mani.
  + site fiera 5 0 La cucina prova, finita | Ante verde bosco, noce e una teiera che non è nostra.
  + site fiera 5 1 Maniglie e piano
  + site fiera 5 2 Angolo della frutta
  + site fiera 5 3 Per il manifesto
  noemi 31d4h: L’ultima va benissimo per la fiera.
110 marta 33d6h: Colori della cucina Rossi, in ordine di litigio.
  + note Colori: Pietra grigia sì, bianco no, beige mai più.
150 ilaria 34d3h a tutti: Casa Rossi senza la vecchia cucina. Dietro i pensili c’era un muro di mattoni che non era su nessun disegno.
  + site rossi 0 0 Il muro che non c’era
  + site rossi 0 1 Mattoni da vicino
  + site rossi 0 2 Lato finestra
  + site rossi 1 0 Due giorni dopo, intonacato
  + site rossi 1 3 Pronti per il rilievo | Da qui in poi si misura sul serio.
  anna 34d2h: Peccato coprirlo. Chiedo alla signora se lo vuole a vista.
101 alessia 36d2h: Dropbox, Drive e compagnia: i clienti mandano i file dove vogliono loro. Li metto qui.
  + dropbox Casa Pezzotta, foto del cliente.zip
101 alessia 36d3h: E questo è dello studio che segue l’hotel.
  + googledrive Capitolato Hotel Belvedere, versione definitiva (3).docx
101 alessia 36d4h: L’ultimo, promesso.
  + onedrive Elenco camere.xlsx
101 beatrice 38d7h a tutti: Le vendite dell’anno, senza dover aspettare la riunione.
  + report vendite-arredi Ferri Arredi, vendite per mese | Si aggiorna ogni notte.
101 andrea 40d6h a tutti: Il nuovo catalogo delle ferramenta. La pagina 212 cambia la vita.
  + link https://ferramenta.example/catalogo/cerniere?pagina=212 Catalogo cerniere, pagina 212
101 tommaso 42d5h a tutti: Ho svuotato il vecchio server prima che lo portino via. C’era di tutto. Se qualcosa è vostro, adottatelo.
  + file Listino porte interne.pdf = Listino porte interne | Prezzi di tre anni fa, buoni per piangere.
  + file Lettera al Comune per il passo carraio.doc
  + file Contratto di manutenzione compressore.docx
  + file Discorso per i trent’anni della falegnameria.pages
  + file Garanzia delle cerniere.rtf
  + file Regolamento interno.odt
  + file Ore di lavoro per commessa.xls
  + file Distinta base cucina tipo, con tutte le varianti chieste e mai più volute da nessuno, revisione 14 definitiva.xlsx
  + file Macro che nessuno osa aprire.xslm
  + file Turni estivi.ods
  + file Rubrica fornitori.csv
  + file Presentazione per la banca.ppt
  + file Come si sceglie il legno.pptx
  + file Corso di primo soccorso.odp
  + file from officina.jpg L’officina prima del trasloco.jpg
  + file from sedia.jpg Sedia per il concorso.jpeg
  + file without preview Marchio a fuoco.png
  + file without preview Otto che gira su sé stesso.gif
  + file without preview Pianta del capannone.svg
  + file without preview Insegna stradale.ai
  + file without preview Annuncio in radio.mp3
  + file without preview Rumore sospetto della toupie.wav
  + file without preview Coro di Natale in verniciatura.ogg
  + file from cassetto.mp4 Prova del cassetto.mp4
  + file without preview Collaudo della pressa.avi
  + file without preview Gita sociale.mkv
  + file without preview Password del wi-fi (vecchie).txt
  + file without preview Backup posta.zip
  + file without preview Archivio disegni.tar
  + file without preview Archivio disegni, copia.tgz
  + file without preview Registro macchine.gzip
  + file without preview App del marcatempo.apk
  + file without preview Fatture di prova.xml
  + file without preview Rete dell’ufficio.conf
  + file without preview Certificato del vecchio sito.pem
  + file without preview Pagina iniziale del 2004.html
  + file without preview Contatti.htm
  + file without preview Magazzino.sql
  + file without preview Scala a chiocciola.dwg
  + file without preview LEGGIMI
  bruno 42d4h: Il rumore sospetto della toupie lo riconosco. È Jacopo.
  noemi 42d3h: «Otto che gira su sé stesso» lo adotto io.
122 marta 47d4h a tutti: Ante montate alla cucina prova.
  + site fiera 4 0 Tutte le ante
  + site fiera 4 1 Fughe da due millimetri
  + site fiera 3 0 Il giorno prima
105 nicola 51d a tutti: Una cosa sola.
  + note Magazzino: Chi prende l’ultima scatola di viti, lo dice.
101 beatrice 55d6h a tutti: Consegnata la parete dello Studio Valsecchi. L’avvocato ha messo i codici in ordine di colore, e noi zitti.
  + site valsecchi 5 0 Studio Valsecchi, consegnato | Frassino tinto, quattro campate.
  + site valsecchi 5 1 Codici per colore
  + site valsecchi 5 2 Verso la finestra
  + site valsecchi 5 3 La foto per il sito
  + site valsecchi 4 0 A metà dei libri
131 giorgio 58d4h: La ricetta della tinta noce, visto che me la chiedete tutti i giorni.
  + note Tinta noce, un litro: <ul><li>700 ml di fondo neutro</li><li>180 ml di noce scuro</li><li>90 ml di miele, <strong>quello nuovo</strong></li><li>Il resto è mescolare</li></ul><p>Si prova sempre su un pezzo dello <em>stesso</em> legno.</p>
101 fabio 64d3h a tutti: Studio Valsecchi, primo e secondo giorno. L’ascensore è largo 79 centimetri, le campate 80.
  + site valsecchi 1 0 Parete pronta
  + site valsecchi 2 0 Prime spalle
  + site valsecchi 3 0 Ripiani
  + site valsecchi 3 2 Accanto alla finestra passa un dito
  matteo 64d2h: Scale. Quattro piani di scale.
120 daniela 72d5h a tutti: Che cosa ci ha chiesto la direttrice delle Betulle, parola per parola.
  + note Le Betulle, richieste: <h2>Sicurezza</h2><p>Nessuno spigolo, nessun cassetto che scappa, niente che si possa smontare con un cucchiaino.</p><h2>Allegria</h2><p>Un colore diverso per ogni piano. Il giallo lo vogliono tutti.</p>
122 marta 79d2h: Cucina prova, prime scocche. Sembra già una cucina, se si guarda da lontano.
  + site fiera 2 0 Prime scocche
  + site fiera 2 2 Quattro su sette
  + site fiera 0 0 La parete in fondo al capannone
104 paola 84d5h a Amministratori: Documenti del trimestre per il commercialista.
  + file Fatture emesse.pdf
  + file Fatture ricevute.pdf
  + file Estratto conto.pdf
  + file Registro dei beni.xlsx
  + file Note spese.csv
101 beatrice 97d4h a tutti: Casa Pezzotta, finita ieri sera alle nove. I signori hanno già cucinato: risotto per otto, montatori compresi.
  + site pezzotta 5 0 Casa Pezzotta, finita | Ante azzurro lago, piano in pietra.
  + site pezzotta 5 3 Sotto la lampada
  + site pezzotta 5 1 Il rubinetto che ha fatto tribolare
  + site pezzotta 5 2 Frutta compresa nel prezzo
  fabio 97d3h: Il miglior collaudo della mia vita.
101 fabio 103d6h a tutti: Casa Pezzotta, in fotografia e in ordine.
  + site pezzotta 0 0 Lunedì
  + site pezzotta 1 0 Martedì
  + site pezzotta 2 0 Mercoledì
  + site pezzotta 3 0 Giovedì
  + site pezzotta 3 2 Giovedì, più vicino
  + site pezzotta 4 0 Venerdì
103 laura 118d a tutti: Numeri utili. Attaccateli vicino al telefono, quello vero.
  + note Numeri utili: <table><tbody><tr><th>Emergenze</th><td>112</td></tr><tr><th>Laura</th><td>interno 14</td></tr><tr><th>Elettricista</th><td>interno 31, se risponde</td></tr><tr><th>Pizzeria</th><td>lo sapete a memoria</td></tr></tbody></table>
101 sofia 126d3h a tutti: Due minuti in officina con i ragazzi delle medie.
  + film Ragazzi, cassetti e Otto | Nessun dito è stato ferito, solo un panino.
  + film Lo stesso, ma senza le mie dita davanti
101 noemi 139d2h a tutti: Come si monta una libreria senza viti in vista. Da vedere prima di dire che non si può.
  + youtube https://www.youtube.com/watch?v=incastri-01 wood 101 = Incastri senza viti | Dura venti minuti, ma i primi cinque bastano.
101 beatrice 152d5h a tutti: Biblioteca di Nembro: ecco la sala lettura. I bambini hanno provato tutti i ripiani, anche quelli alti.
  + site nembro 5 0 Sala lettura, inaugurazione
  + site nembro 5 1 Scaffale dei grandi
  + site nembro 5 2 Scaffale dei piccoli
  + site nembro 4 0 La sera prima
  + site nembro 4 3 Ultimi libri
  + site nembro 3 0 Due giorni prima
101 fabio 161d2h: Nembro, arrivati. Il muro è dritto. Ripeto: il muro è dritto.
  + site nembro 0 0 Prima
  + site nembro 1 0 Imbiancato
  + site nembro 2 0 Le spalle
115 alessia 176d4h a tutti: Primo sopralluogo all’Hotel Belvedere. Ventiquattro camere, ventiquattro carte da parati.
  + picture key 24 Camera 7
  + picture heart 25 Camera 11, quella con i cigni
  + picture lake 26 La vista che pagheranno
123 hamid 188d6h a tutti: Il frassino per Villa Olmi è arrivato. Annusatelo adesso, che poi si vernicia.
  + picture tree 123 Frassino, primo pacco
  + picture wood 124 Frassino, secondo pacco
101 beatrice 214d5h a tutti: Caffè Rosso ha aperto! La libreria regge i libri, i gatti e la macchina del caffè.
  + site rosso 5 0 Caffè Rosso, apertura | Noce scuro su parete rossa.
  + site rosso 5 2 Scaffale dei gialli
  + site rosso 5 3 Prima del primo cappuccino
  + site rosso 4 0 Mancano i libri
101 claudio 222d3h: Caffè Rosso, dal vuoto al quasi pieno.
  + site rosso 0 0 Muri
  + site rosso 1 0 Rosso
  + site rosso 2 0 Spalle
  + site rosso 3 0 Ripiani
  + site rosso 3 1 Ripiani, da vicino
119 hamid 247d5h a tutti: Gli scranni di Alzano come li abbiamo trovati.
  + picture people 32 Fila del sindaco
  + picture wood 33 Fila dell’opposizione
  + picture tools 34 Quello che scricchiola
105 anna 289d a tutti: Foto di gruppo, senza gruppo: erano tutti a montare.
  + photo officina L’officina alle sette
  + photo sedia Il posto di chi arriva tardi
  + photo cassetto L’unico rimasto
101 marta 318d4h a tutti: Regole per i nomi dei file, così l’anno prossimo troviamo qualcosa.
  + note Nomi dei file: <p>Cliente, che cos’è, revisione. Niente «nuovo», niente «definitivo», <strong>mai</strong> «definitivo2».</p>

2501 bruno 29d3h a tutti: Soggiorno, seconda mano di bianco. Mia moglie dice che è la prima.
  + site marchetti 1 0 Bianco, tonalità tre
  + site marchetti 1 3 Bianco, tonalità tre, di sera
2502 bruno 50d3h a tutti: Aperte le tracce per l’elettricista. Sembra formaggio.
  + site marchetti 0 0 Formaggio
  + site marchetti 0 2 Angolo dei mattoni
  + picture home 228 La vasca, in corridoio
  hamid 50d2h: Bella vasca. Passa dalla porta?
  bruno 50d1h: Adesso me lo dici.
25 bruno 71d3h a tutti: Il tetto vecchio è giù, la cicogna ha protestato.
  + picture sun 225 Travi
  + picture home 226 Colmo
  + picture tree 227 La cicogna, se guardate bene
25 emanuele 120d4h a tutti: Trovata una porta dietro un armadio. Dietro la porta, un altro armadio.
  + picture key 218 La porta
  + picture wood 219 L’armadio dietro la porta
25 bruno 190d2h a tutti: Si demolisce con metodo: prima si chiede a mia moglie.
  + picture tools 208 Prima parete
  + picture tools 209 Prima parete, dopo
  + picture leaf 210 Il giardino, che non c’entra ma è bello
25 bruno 245d a tutti: Le chiavi! Entrate piano, il pavimento ha delle opinioni.
  + picture home 201 Ingresso
  + picture lake 202 Vista dal bagno
`;
