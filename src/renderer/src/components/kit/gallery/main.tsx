/**
 * Every piece of the kit in every state, for people who build screens: `npm run kit`. It is no part of the program.
 * `?theme=nord` chooses a theme, `?long` makes every text a third longer, `?part=Lists` shows one part alone.
 */
import '../../../styles/index.css';
import '../../../styles/screens.css';
import './gallery.css';
import { createRoot } from 'react-dom/client';
import { catalog } from '../../../../../i18n/en/index';
import { translator } from '../../../../../i18n/translate';
import { useTovrin } from '../../../store/index';
import { fakeCore } from '../../../testing/fakeCore';
import { others } from '../../../testing/others';
import { Gallery } from './Gallery';
import { say, slow } from './parts';
import { pictures } from './pictures';
import { showStates } from './states';

fakeCore({ app: { getVersion: () => '2.4.1' }, backgrounds: pictures, bugReports: { submit: slow }, ...others });
const texts = Object.entries(catalog).map(([key, text]) => [key, say(text)]);
useTovrin.setState({ t: translator('en', Object.fromEntries(texts)) });
document.documentElement.dataset.theme = new URLSearchParams(location.search).get('theme') ?? 'tovrin-light';
showStates();
const root = document.getElementById('root');
if (root) createRoot(root).render(<Gallery />);
