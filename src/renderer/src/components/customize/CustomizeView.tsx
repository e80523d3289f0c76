import { useCallback, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { COSMETIC_FIELDS } from '../../../../shared/pet/look';
import { type Tovrin, useTovrin } from '../../store/index';
import type { CustomizeTarget } from '../../store/places';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { IconButton } from '../kit/IconButton';
import { FullPage } from '../kit/ModalShell';
import { Segment } from '../kit/Segment';
import { Switch } from '../kit/Switch';
import { TabSwitch } from '../kit/TabSwitch';
import { useKeptFocus } from '../kit/useKeptFocus';
import { useModalGuard } from '../kit/useModalGuard';
import { PageSky } from '../panel/PageSky';
import type { PageProps } from '../panel/ways';
import { Blob } from '../pet/Blob';
import { Birthday } from './Birthday';
import { PetName } from './PetName';
import { useNaming } from './useNaming';
import { FreeWardrobe, PlusWardrobe, type TriedLook } from './Wardrobe';

type Skin = CustomizeTarget['skin'];
const SKINS: readonly Skin[] = ['free', 'plus'];
const HABITS = ['adaptFaceFocus', 'adaptFaceBreak', 'eyeTracking'] as const;

const FIELDS = COSMETIC_FIELDS.filter((field) => field !== 'blobSkin');
const wornNow = (state: Tovrin): TriedLook =>
  Object.fromEntries(FIELDS.map((field) => [field, state[field]])) as unknown as TriedLook;

/** The page on which the pet is dressed and named. A thing that it tries on is its own only when the user says so. */
export function CustomizeView({ onClose, scrollTo }: PageProps<CustomizeTarget>) {
  useModalGuard();
  const t = useT();
  const worn = useTovrin(useShallow(wornNow));
  const own = useTovrin((state): Skin => (state.blobSkin === 'plus' ? 'plus' : 'free'));
  const [skin, setSkin] = useState(scrollTo?.skin ?? own);
  const [followed, setFollowed] = useState(scrollTo);
  if (scrollTo !== followed) {
    setFollowed(scrollTo);
    if (scrollTo) setSkin(scrollTo.skin);
  }
  const [draft, setDraft] = useState(worn);
  const tryOn = useCallback((changed: Partial<TriedLook>) => setDraft((draft) => ({ ...draft, ...changed })), []);
  const dirty = FIELDS.some((field) => draft[field] !== worn[field]);
  const naming = useNaming();

  const [saving, setSaving] = useState<'save' | 'choose' | null>(null);
  const commit = async (by: 'save' | 'choose') => {
    if (!naming.keep() || (by === 'save' && !dirty)) return;
    setSaving(by);
    const look = by === 'choose' ? { ...draft, blobSkin: skin } : draft;
    // The pet wears it from now on, also where it could not be kept.
    await useTovrin
      .getState()
      .commitCosmetics(look)
      .catch(() => undefined);
    setSaving(null);
  };
  const undo = () => {
    setDraft(worn);
    naming.end();
  };
  const { ref: below, ...kept } = useKeptFocus(dirty);

  const chosen = skin === own;
  const Wardrobe = skin === 'plus' ? PlusWardrobe : FreeWardrobe;
  return (
    <FullPage stickyHeader="always" onBack={onClose}>
      <header className="page-head">
        <h1>{t('customize.title')}</h1>
        <div className="dress-keep" {...naming.near}>
          <Button
            look={chosen ? 'bare' : 'main'}
            className={chosen ? 'is-worn' : ''}
            busy={saving === 'choose'}
            disabled={chosen || saving !== null}
            onClick={() => commit('choose')}
          >
            {chosen && <Icon name="check" size={14} />}
            {t(chosen ? 'customize.currentlyChosen' : 'customize.chooseAsPet')}
          </Button>
          <Button
            look={chosen ? 'main' : undefined}
            busy={saving === 'save'}
            // A name that is being typed is something to save too.
            disabled={(!dirty && naming.first === null) || saving !== null}
            onClick={() => commit('save')}
          >
            {t('customize.save')}
          </Button>
        </div>
      </header>
      <div className="dress">
        <div className="who">
          <PageSky />
          <span className="dress-pet">
            <Blob mood="idle" size={148} skinOverride={skin} cosmetics={draft} />
          </span>
          <dl>
            <dt>{t('customize.petName')}</dt>
            <dd>
              <PetName naming={naming} />
            </dd>
            <dt>{t('customize.birthday')}</dt>
            <dd>
              <Birthday />
            </dd>
          </dl>
          <div ref={below} className="contents" {...kept}>
            <div className="draft" role="status">
              {dirty && (
                <>
                  <span className="chip">{t('customize.unsaved')}</span>
                  <IconButton label={t('customize.undoChanges')} className="round" onClick={undo}>
                    <Icon name="undo" size={12} strokeWidth={2.4} />
                  </IconButton>
                </>
              )}
            </div>
            <div className="habits">
              {HABITS.map((habit) => (
                <Habit key={habit} habit={habit} />
              ))}
            </div>
          </div>
        </div>
        <div className="skins">
          <Segment
            value={skin}
            options={SKINS.map((value) => ({ value, label: t(`customize.skin.${value}`) }))}
            onChange={setSkin}
            label={t('customize.title')}
          />
        </div>
        <TabSwitch activeKey={skin} order={SKINS}>
          <Wardrobe draft={draft} onChange={tryOn} />
        </TabSwitch>
      </div>
    </FullPage>
  );
}

/** How the pet behaves. It holds at once. */
function Habit({ habit }: { habit: (typeof HABITS)[number] }) {
  const t = useT();
  const on = useTovrin((state) => state[habit]);
  return (
    <div>
      <span className="cut">{t(`customize.${habit}`)}</span>
      <Switch
        checked={on}
        ariaLabel={t(`customize.${habit}`)}
        onChange={(on) => useTovrin.getState().setPreferences({ [habit]: on })}
        data-next={true}
      />
    </div>
  );
}
