import { memo, type ReactNode } from 'react';
import type { CatalogKey } from '../../../../i18n/translate';
import { colorScheme } from '../../../../shared/pet/colors';
import { HATS_PER_LEVEL } from '../../../../shared/pet/hats';
import {
  ACCESSORIES,
  EYES,
  isCosmeticLocked,
  MOUTHS,
  type PetCosmetics,
  unlockLevelFor,
} from '../../../../shared/pet/look';
import { type AccessoryDef, GLASSES, HATS } from '../../../../shared/pet/premiumAccessories';
import { ACCESSORY_COLORS, BLOB_COLORS_SORTED } from '../../../../shared/pet/swatches';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { ChoiceGrid } from '../kit/ChoiceGrid';
import { Icon } from '../kit/Icon';
import { TaskColorPicker } from '../kit/TaskColorPicker';
import type { FreeLook } from '../pet/FreeFigure';
import { type ItemPlace, placeOfGlasses, placeOfHat } from '../pet/placement';
import { MiniFace } from './MiniFace';
import { ThingPicture } from './ThingPicture';

/** A look that is only tried on. */
export type TriedLook = Omit<PetCosmetics, 'blobSkin'>;

interface WardrobeProps {
  draft: TriedLook;
  onChange: (changed: Partial<TriedLook>) => void;
}

/** The things that the pet can wear in its free skin. Every face in there has the coat that it is to have. */
export const FreeWardrobe = memo(({ draft, onChange }: WardrobeProps) => {
  const t = useT();
  const founder = useTovrin((state) => state.account?.founder === true);
  const scheme = colorScheme(draft.blobColor);
  const parts = (field: 'eyes' | 'mouth' | 'accessory', ids: readonly string[], className: string) => (
    <Parts
      kind={field}
      value={draft[field]}
      className={className}
      items={ids.map((id) => {
        const wears: FreeLook = { [field]: id };
        return { id, picture: <MiniFace {...wears} scheme={scheme} frame={field === 'accessory' ? 'full' : 'face'} /> };
      })}
      onPick={(id) => onChange({ [field]: id })}
    />
  );
  return (
    <>
      <Coats value={draft.blobColor} onPick={(blobColor) => onChange({ blobColor })} round />
      {parts('eyes', EYES, 'cells of-faces')}
      {parts('mouth', MOUTHS, 'cells of-faces')}
      {parts('accessory', ACCESSORIES, 'cells')}
      <Section label={t('customize.founder')}>
        <ChoiceGrid
          label={t('customize.founder')}
          className="cells"
          columns={8}
          value={draft.accessory}
          choices={[
            {
              id: 'founder',
              name: t('accessory.founder'),
              locked: founder ? undefined : t('customize.founderLocked'),
              picture: <MiniFace accessory="founder" scheme={scheme} frame="full" />,
            },
          ]}
          onPick={(accessory) => onChange({ accessory })}
        />
      </Section>
    </>
  );
});

export const PlusWardrobe = memo(({ draft, onChange }: WardrobeProps) => (
  <>
    <Coats value={draft.plusColor} onPick={(plusColor) => onChange({ plusColor })} />
    <Things
      kind="head"
      items={HATS}
      placeOf={placeOfHat}
      value={draft.plusHat}
      tint={draft.plusHatColor}
      onPick={(plusHat) => onChange({ plusHat })}
      onTint={(plusHatColor) => onChange({ plusHatColor })}
    />
    <Things
      kind="others"
      items={GLASSES}
      placeOf={placeOfGlasses}
      value={draft.plusGlasses}
      tint={draft.plusOthersColor}
      onPick={(plusGlasses) => onChange({ plusGlasses })}
      onTint={(plusOthersColor) => onChange({ plusOthersColor })}
    />
  </>
));

interface SectionProps {
  label: string;
  /** Beside the label. */
  more?: ReactNode;
  children: ReactNode;
}

const Section = ({ label, more, children }: SectionProps) => (
  <section className="wear">
    <header>
      <h2>{label}</h2>
      {more}
    </header>
    {children}
  </section>
);

/** The names of items. One of a later version may have no name here. */
function useNames() {
  const t = useT();
  return (kind: 'color' | 'eyes' | 'mouth' | 'accessory', id: string) =>
    t(`${kind}.${id}` as CatalogKey & 'accessory.none');
}

interface CoatsProps {
  value: string;
  onPick: (color: string) => void;
  /** The skin has light and shade. */
  round?: boolean;
}

function Coats({ value, onPick, round }: CoatsProps) {
  const label = useT()('customize.color');
  const nameOf = useNames();
  const choices = BLOB_COLORS_SORTED.map(({ id, scheme: { top, bottom, glow } }) => ({
    id,
    name: nameOf('color', id),
    style: { background: round ? `linear-gradient(160deg, ${top}, ${bottom})` : glow },
  }));
  return (
    <Section label={label}>
      <ChoiceGrid className="coats" columns={12} {...{ label, choices, value, onPick }} />
    </Section>
  );
}

/** The level that opens the item at `index`, while it is locked. A thing that the pet wears stays open. */
function useLocks(perLevel: number) {
  const level = useTovrin((state) => state.progression?.overallLevel ?? 1);
  return (index: number, worn: boolean) =>
    !worn && isCosmeticLocked(index, level, perLevel) ? unlockLevelFor(index, perLevel) : undefined;
}

interface PartsProps {
  kind: 'eyes' | 'mouth' | 'accessory';
  className: string;
  items: readonly { id: string; picture: ReactNode }[];
  value: string;
  onPick: (id: string) => void;
}

function Parts({ kind, className, items, value, onPick }: PartsProps) {
  const label = useT()(`customize.${kind}`);
  const nameOf = useNames();
  const opensAt = useLocks(1);
  const choices = items.map(({ id, picture }, index) => ({
    id,
    name: nameOf(kind, id),
    opensAt: opensAt(index, id === value),
    picture,
  }));
  return (
    <Section label={label}>
      <ChoiceGrid columns={8} {...{ label, className, choices, value, onPick }} />
    </Section>
  );
}

interface ThingsProps {
  kind: 'head' | 'others';
  items: readonly AccessoryDef[];
  placeOf: (id: string) => ItemPlace;
  value: string;
  /** Empty for each thing's own colour. */
  tint: string;
  onPick: (id: string) => void;
  onTint: (color: string) => void;
}

function Things({ kind, items, placeOf, value, tint, onPick, onTint }: ThingsProps) {
  const t = useT();
  const label = t(`customize.${kind}`);
  const nameOf = useNames();
  const opensAt = useLocks(HATS_PER_LEVEL);
  const none = { id: 'none', name: nameOf('accessory', 'none'), picture: <Icon name="close" size={14} /> };
  const things = items.map((item, index) => ({
    id: item.id,
    name: nameOf('accessory', item.id),
    opensAt: opensAt(index + 1, item.id === value),
    picture: <ThingPicture path={item.path} fill={tint || item.fill} place={placeOf(item.id)} />,
  }));
  return (
    <Section
      label={label}
      more={
        <TaskColorPicker
          label={`${label}: ${t('customize.color')}`}
          color={tint || undefined}
          onChange={(color = '') => onTint(color)}
          swatches={ACCESSORY_COLORS}
        />
      }
    >
      <ChoiceGrid className="cells of-things" columns={8} choices={[none, ...things]} {...{ label, value, onPick }} />
    </Section>
  );
}
