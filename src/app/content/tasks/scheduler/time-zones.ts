/** UTC offsets with their places, each as `place = time zone`, in the order in which they are offered. */
const table = `
-11:00 Midway Island = Pacific/Midway; Samoa = Pacific/Samoa
-10:00 Hawaii = Pacific/Honolulu
-09:00 Alaska = US/Alaska
-08:00 Pacific Time (US & Canada) = America/Los_Angeles; Tijuana = America/Tijuana
-07:00 Arizona = US/Arizona; Chihuahua = America/Chihuahua; La Paz = America/Chihuahua;
  Mazatlan = America/Mazatlan; Mountain Time (US & Canada) = US/Mountain
-06:00 Central America = America/Managua; Central Time (US & Canada) = US/Central;
  Guadalajara = America/Mexico_City; Mexico City = America/Mexico_City; Monterrey = America/Monterrey;
  Saskatchewan = Canada/Saskatchewan
-05:00 Bogota = America/Bogota; Eastern Time (US & Canada) = US/Eastern; Indiana (East) = US/East-Indiana;
  Lima = America/Lima; Quito = America/Bogota
-04:00 Atlantic Time (Canada) = Canada/Atlantic
-04:30 Caracas = America/Caracas
-04:00 La Paz = America/La_Paz; Santiago = America/Santiago
-03:30 Newfoundland = Canada/Newfoundland
-03:00 Brasilia = America/Sao_Paulo; Buenos Aires = America/Argentina/Buenos_Aires;
  Georgetown = America/Argentina/Buenos_Aires; Greenland = America/Godthab
-02:00 Mid-Atlantic = America/Noronha
-01:00 Azores = Atlantic/Azores; Cape Verde Is. = Atlantic/Cape_Verde
+00:00 Casablanca = Africa/Casablanca; Edinburgh = Europe/London;
  Greenwich Mean Time : Dublin = Etc/Greenwich; Lisbon = Europe/Lisbon; London = Europe/London;
  Monrovia = Africa/Monrovia; UTC = UTC
+01:00 Amsterdam = Europe/Amsterdam; Belgrade = Europe/Belgrade; Berlin = Europe/Berlin;
  Bern = Europe/Berlin; Bratislava = Europe/Bratislava; Brussels = Europe/Brussels;
  Budapest = Europe/Budapest; Copenhagen = Europe/Copenhagen; Ljubljana = Europe/Ljubljana;
  Madrid = Europe/Madrid; Paris = Europe/Paris; Prague = Europe/Prague; Rome = Europe/Rome;
  Sarajevo = Europe/Sarajevo; Skopje = Europe/Skopje; Stockholm = Europe/Stockholm; Vienna = Europe/Vienna;
  Warsaw = Europe/Warsaw; West Central Africa = Africa/Lagos; Zagreb = Europe/Zagreb
+02:00 Athens = Europe/Athens; Bucharest = Europe/Bucharest; Cairo = Africa/Cairo; Harare = Africa/Harare;
  Helsinki = Europe/Helsinki; Istanbul = Europe/Istanbul; Jerusalem = Asia/Jerusalem;
  Kyiv = Europe/Helsinki; Pretoria = Africa/Johannesburg; Riga = Europe/Riga; Sofia = Europe/Sofia;
  Tallinn = Europe/Tallinn; Vilnius = Europe/Vilnius
+03:00 Baghdad = Asia/Baghdad; Kuwait = Asia/Kuwait; Minsk = Europe/Minsk; Nairobi = Africa/Nairobi;
  Riyadh = Asia/Riyadh; Volgograd = Europe/Volgograd
+03:30 Tehran = Asia/Tehran
+04:00 Abu Dhabi = Asia/Muscat; Baku = Asia/Baku; Moscow = Europe/Moscow; Muscat = Asia/Muscat;
  St. Petersburg = Europe/Moscow; Tbilisi = Asia/Tbilisi; Yerevan = Asia/Yerevan
+04:30 Kabul = Asia/Kabul
+05:00 Islamabad = Asia/Karachi; Karachi = Asia/Karachi; Tashkent = Asia/Tashkent
+05:30 Chennai = Asia/Calcutta; Kolkata = Asia/Kolkata; Mumbai = Asia/Calcutta; New Delhi = Asia/Calcutta;
  Sri Jayawardenepura = Asia/Calcutta
+05:45 Kathmandu = Asia/Katmandu
+06:00 Almaty = Asia/Almaty; Astana = Asia/Dhaka; Dhaka = Asia/Dhaka; Ekaterinburg = Asia/Yekaterinburg
+06:30 Rangoon = Asia/Rangoon
+07:00 Bangkok = Asia/Bangkok; Hanoi = Asia/Bangkok; Jakarta = Asia/Jakarta; Novosibirsk = Asia/Novosibirsk
+08:00 Beijing = Asia/Hong_Kong; Chongqing = Asia/Chongqing; Hong Kong = Asia/Hong_Kong;
  Krasnoyarsk = Asia/Krasnoyarsk; Kuala Lumpur = Asia/Kuala_Lumpur; Perth = Australia/Perth;
  Singapore = Asia/Singapore; Taipei = Asia/Taipei; Ulaan Bataar = Asia/Ulan_Bator; Urumqi = Asia/Urumqi
+09:00 Irkutsk = Asia/Irkutsk; Osaka = Asia/Tokyo; Sapporo = Asia/Tokyo; Seoul = Asia/Seoul;
  Tokyo = Asia/Tokyo
+09:30 Adelaide = Australia/Adelaide; Darwin = Australia/Darwin
+10:00 Brisbane = Australia/Brisbane; Canberra = Australia/Canberra; Guam = Pacific/Guam;
  Hobart = Australia/Hobart; Melbourne = Australia/Melbourne; Port Moresby = Pacific/Port_Moresby;
  Sydney = Australia/Sydney; Yakutsk = Asia/Yakutsk
+11:00 Vladivostok = Asia/Vladivostok
+12:00 Auckland = Pacific/Auckland; Fiji = Pacific/Fiji; International Date Line West = Pacific/Kwajalein;
  Kamchatka = Asia/Kamchatka; Magadan = Asia/Magadan; Marshall Is. = Pacific/Fiji;
  New Caledonia = Asia/Magadan; Solomon Is. = Asia/Magadan; Wellington = Pacific/Auckland
+13:00 Nukualofa = Pacific/Tongatapu
`;

/**
 * One option stands for a place, not for a zone: Edinburgh and London are separate options that
 * both carry `Europe/London`. A saved zone therefore doesn't tell which of its places the user
 * picked, and a search by `zone` can match several options.
 */
interface TimeZone {
  /**
   * Offset and place, such as `(UTC+01:00) Rome`. The place alone would be ambiguous: La Paz
   * occurs at -07:00 and at -04:00, with different zones.
   */
  readonly label: string;
  /** IANA name, such as `Europe/Rome`. Several places may share a zone. */
  readonly zone: string;
}

/**
 * The options of the field for a time zone. Only `zone` is saved. The offset in the label just helps to find a place,
 * since it ignores daylight saving time and is out of date for some countries.
 */
export const timeZones: readonly TimeZone[] = table
  .trim()
  .split(/\n(?=[+-])/)
  .flatMap((row) => {
    // A row begins where a line break is directly followed by a plus or minus sign, so indented
    // lines stay with the offset above them. A new offset must therefore start in the first
    // column. The `trim` before the split removes the leading line break, which would otherwise
    // produce an empty first row. The offset is the text up to the first space, such as `+05:45`.
    const [offset] = row.split(' ', 1);
    // Cuts off the offset, then separates the places. A semicolon belongs between two places, also
    // at the end of a line that continues on the next one. At the end of a row it would add an
    // option without a name or zone. `flatMap` joins the places of all rows into one list in the
    // order of the table, so an offset may have more than one row, as -04:00 does.
    return row
      .slice(offset.length)
      .split(';')
      .map((place) => {
        // `trim` also removes the line break and indentation before a place that starts a
        // continued line. The separator includes its spaces, so names may contain colons, brackets
        // or ampersands. An entry without ` = ` would end up with an undefined `zone`.
        const [name, zone] = place.trim().split(' = ');
        // `+05:45 Kathmandu = Asia/Katmandu` becomes the label `(UTC+05:45) Kathmandu` with the
        // zone `Asia/Katmandu`.
        return { label: `(UTC${offset}) ${name}`, zone };
      });
  });
