import { own } from '../read';
import { countries } from './dialling';

export interface Continent {
  code: (typeof ROWS)[number][0];
  name: string;
  countries: readonly { code: string; name: string }[];
}

/** Where groups are at home. */
const ROWS = [
  [
    'africa',
    'Africa',
    'DZ AO BJ BW BF BI CV CM CF TD KM CG CD CI DJ EG GQ ER SZ ET GA GM GH GN GW KE LS LR LY MG MW ML MR MU MA MZ NA NE NG RW ST SN SC SL SO ZA SS SD TZ TG TN UG ZM ZW',
  ],
  [
    'asia',
    'Asia',
    'AF AM AZ BH BD BT BN KH CN CY GE IN ID IR IQ IL JP JO KZ KW KG LA LB MY MV MN MM NP KP OM PK PS PH QA SA SG KR LK SY TW TJ TH TL TR TM AE UZ VN YE',
  ],
  [
    'europe',
    'Europe',
    'AL AD AT BY BE BA BG HR CZ DK EE FI FR DE GR HU IS IE IT XK LV LI LT LU MT MD MC ME NL MK NO PL PT RO RU SM RS SK SI ES SE CH UA GB VA',
  ],
  ['north_america', 'North America', 'AG BS BB BZ CA CR CU DM DO SV GD GT HT HN JM MX NI PA KN LC VC TT US'],
  ['south_america', 'South America', 'AR BO BR CL CO EC GY PY PE SR UY VE'],
  ['oceania', 'Oceania', 'AU FJ KI MH FM NR NZ PW PG WS SB TO TV VU'],
] as const;

/** Where they read otherwise than in the list of telephone codes. */
const OTHER_NAMES: Record<string, string> = {
  CD: 'Congo (DRC)',
  CG: 'Congo',
  CV: 'Cabo Verde',
  MM: 'Myanmar',
  PS: 'Palestine',
  XK: 'Kosovo',
};

const nameOf = (code: string): string =>
  own(OTHER_NAMES, code) ?? countries.find(({ iso }) => iso === code)?.name ?? code;

export const CONTINENTS: readonly Continent[] = ROWS.map(([code, name, members]) => ({
  code,
  name,
  countries: members.split(' ').map((code) => ({ code, name: nameOf(code) })),
}));
