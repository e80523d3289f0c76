import { TAG_COLORS } from '../../../../shared/tags';
import { useT } from '../../useT';
import { Swatch } from './ColorField';
import { Icon } from './Icon';
import { Menu } from './Menu';
import { NoColor } from './NoColor';

interface TaskColorPickerProps {
  /** `#rrggbb`; none while it is empty. */
  color: string | undefined;
  onChange: (color: string | undefined) => void;
  swatches?: readonly string[];
  /** Names the thing that gets the colour, where that is no task. */
  label?: string;
}

/** The small way to a colour that may be none: a few that are offered, and the system's own field for any other. */
export function TaskColorPicker({ color, onChange, swatches = TAG_COLORS, label }: TaskColorPickerProps) {
  const t = useT();
  return (
    <Menu
      label={label ?? t('taskColor.set')}
      trigger={
        <Icon
          name="customize"
          size={14}
          style={{ color }}
          className={color ? 'drop-shadow-[0_0_1px_var(--color-white)]' : 'opacity-40'}
        />
      }
      width={168}
      estHeight={180}
    >
      {({ close }) => {
        const choose = (chosen: string | undefined) => {
          onChange(chosen);
          close();
        };
        return (
          <div className="grid gap-2 p-1.5">
            <div className="grid grid-cols-5 gap-1.5">
              <NoColor chosen={!color} onChoose={() => choose(undefined)} />
              {swatches.map((swatch) => (
                <Swatch key={swatch} color={swatch} value={color} onChoose={choose} />
              ))}
            </div>
            <label className="flex items-center gap-2 text-muted text-xs">
              <input
                type="color"
                className="size-6 rounded-sm [&::-webkit-color-swatch-wrapper]:p-0 [&::-webkit-color-swatch]:rounded-sm [&::-webkit-color-swatch]:border-0"
                value={color || TAG_COLORS[0]}
                onChange={({ target }) => onChange(target.value)}
              />
              {t('taskColor.custom')}
            </label>
          </div>
        );
      }}
    </Menu>
  );
}
