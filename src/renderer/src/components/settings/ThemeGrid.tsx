import { THEMES, type ThemeId } from '../../start/theme';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Press } from '../kit/Press';

/** A theme in three colours: its two accents, and their ground. */
const SWATCHES: Readonly<Record<ThemeId, readonly [string, string, string]>> = {
  tovrin: ['#7c83ff', '#a5a9ff', '#1e2040'],
  indigo: ['#2dd4bf', '#818cf8', '#1b1e36'],
  dracula: ['#bd93f9', '#ff79c6', '#343746'],
  nord: ['#88c0d0', '#81a1c1', '#3b4252'],
  catppuccin: ['#cba6f7', '#f5c2e7', '#313244'],
  gruvbox: ['#b8bb26', '#fe8019', '#3c3836'],
  'tovrin-light': ['#5a61e0', '#7c83ff', '#f6f5ff'],
  solarized: ['#2aa198', '#6c71c4', '#fdf6e3'],
  github: ['#0969da', '#8250df', '#ffffff'],
  latte: ['#8839ef', '#ea76cb', '#eff1f5'],
};

const IDS = Object.keys(THEMES) as ThemeId[];

export function ThemeGrid() {
  const t = useT();
  const theme = useTovrin((state) => state.theme);
  const offer = (id: ThemeId) => {
    const [left, right, ground] = SWATCHES[id];
    return (
      <Press
        key={id}
        tip={t(`theme.${id}`)}
        aria-pressed={id === theme}
        onClick={() => useTovrin.getState().setTheme(id)}
      >
        <i style={{ borderColor: ground, background: `linear-gradient(90deg, ${left} 50%, ${right} 50%)` }} />
        <span>{t(`theme.${id}`)}</span>
      </Press>
    );
  };
  return (
    <div className="themes">
      {IDS.filter((id) => !THEMES[id].light).map(offer)}
      <hr />
      {IDS.filter((id) => THEMES[id].light).map(offer)}
    </div>
  );
}
