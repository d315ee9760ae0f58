/*
 * Turns the text in `settings` into stored parameters, one for each line, placed in the box where
 * the machine stands. A machine's `fid` selects its text, and whether it has a `type` decides how
 * the cells are read. All values stay text, including the numbers.
 */
import { lines } from '../../../data/many';
import type { StoredParam } from '../data';
import { machines } from '../machines';

/**
 * Parameters by the id of the machine's app. Format: `key | value`, or `label | key | value | unit` for machines that
 * label their parameters.
 */
const settings: Record<string, string> = {
  25: `
    velocita_avanzamento | 18
    pressione_ventose | 0.62
    programma_predefinito | ANTA_600
    tolleranza_spessore | 0.2
    lama_mm | 4.4
    zona_di_scarico | B`,
  31: `
    velocita_avanzamento | 16
    pressione_ventose | 0.58
    programma_predefinito | FIANCO_720
    tolleranza_spessore | 0.2
    zona_di_scarico | C`,
  32: `
    velocita_avanzamento | 20
    programma_predefinito | CASSETTO_H140
    zona_di_scarico | A`,
  27: `
    obiettivo_turno | 270
    soglia_fermo_minuti | 5
    aspirazione_minima | 28
    temperatura_colla | 195
    operatore_predefinito | Elia Longhi
    nota_turno | Controllare la spazzola di sinistra a ogni cambio di essenza, anche quando il sensore non segnala niente`,
  30: `
    capienza_magazzino | 24
    set_di_lavoro | SET-0412-A
    soglia_fermo_minuti | 8
    pezzi_per_ciclo | 2`,
  29: `
    Velocità del mandrino | R_u1_101 | 18000 | giri/min
    Avanzamento in lavorazione | R_u1_102 | 12 | m/min
    Quota di sicurezza | R_u1_110 | 45 | mm
    Temperatura della colla | DB94_DBD40 | 190 | °C
    Pezzi per cesta | DB94_DBD44 | 40 | pz
    Aspirazione accesa prima del taglio, perché i trucioli non restino sotto la battuta | DB11_DBX7_0 | 3 | s`,
  37: `
    Pezzi del lotto | State_reqParts | 120 | pz
    Velocità del nastro | R_u1_201 | 22 | m/min
    Ritardo allo scarico | R_u1_210 | 1.5 | s
    Diametro della punta | R_u1_220 | 8 | mm
    Avviso sul pannello | State_message | | testo`,
};

export const firstParams = (): StoredParam[] =>
  machines.flatMap(({ fid, boxId, type }) =>
    lines(settings[fid]).map((line, index) => {
      // The third line of app 25 gets 25 * 100 + 2 + 1 = 2503. Ids of different machines can't
      // meet while each has fewer than 100 lines.
      const id = Number(fid) * 100 + index + 1;
      const cells = line.split('|').map((cell) => cell.trim());
      // Machines with a `type` have two cells in a line. A `|` inside a value would cut it short,
      // as further cells are ignored.
      if (type !== undefined) {
        const [key, value] = cells;
        return { boxId, fid, param: { id, key, value } };
      }
      // An empty value still needs its separators: `State_message | | testo` gives an empty
      // `value` and keeps "testo" as the `unit`.
      const [label, key, value, unit] = cells;
      return { boxId, fid, param: { id, label, key, value, unit, writable: 1 } };
    }),
  );
