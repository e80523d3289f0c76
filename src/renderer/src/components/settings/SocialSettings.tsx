/*
 * Draws the privacy matrix as checkboxes, facts downwards and kinds of people across.
 * SocialSettings takes the matrix from the store and asks for it to be loaded when it mounts;
 * until it is there, NotRead offers another try. A click passes the current matrix through a
 * helper from shared/privacy and hands the result to setPrivacy, and the store's new matrix then
 * redraws the boxes, the bands and the faces at the top. Nothing is kept locally.
 */
import { Fragment, useEffect } from 'react';
import {
  needsOnline,
  PRIVACY_ATTRS,
  PRIVACY_CONTEXTS,
  type PrivacyAttr,
  type PrivacyContext,
  type PrivacyMatrix,
  seesAll,
  toggleAllPrivacy,
  togglePrivacy,
} from '../../../../shared/privacy';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { InfoButton } from '../kit/InfoButton';
import { NotRead } from '../kit/NotRead';
import { SettingsGroup } from '../kit/SettingsGroup';
import { Tip } from '../kit/Tip';
import { Blob } from '../pet/Blob';

/** Facts of a kind stand together. */
const GROUPS: readonly (readonly PrivacyAttr[])[] = [
  ['onlineStatus'],
  ['petName', 'petCustomization'],
  ['level', 'streak', 'growth', 'achievements', 'charts'],
  ['skiesSolo', 'skiesDuo', 'skiesGroup'],
  ['working'],
];

/** Decides which people see which facts of the user: a row for each fact, a column for each kind of people. */
export function SocialSettings() {
  const t = useT();
  const matrix = useTovrin((state) => state.privacy);
  // Serves both the first load and the retry button. A failure is swallowed because the missing
  // matrix already shows it: NotRead simply stays.
  const load = () =>
    useTovrin
      .getState()
      .loadPrivacy()
      .catch(() => undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, for a user who comes before it is read.
  useEffect(() => void load(), []);
  // The help is built from PRIVACY_ATTRS, so each fact needs a name and a tip among the texts. The
  // same tips appear on the names of the rows.
  return (
    <SettingsGroup
      title={t('privacy.title')}
      meta={
        <InfoButton
          label={t('privacy.help')}
          title={t('privacy.help.title')}
          paragraphs={[t('privacy.intro'), t('privacy.help.contexts')]}
          sections={[
            ...PRIVACY_ATTRS.map((attr) => ({
              title: t(`privacy.attr.${attr}`),
              paragraphs: [t(`privacy.tip.${attr}`)],
            })),
            { paragraphs: [t('settings.social.footer')] },
          ]}
        />
      }
    >
      {matrix ? <Matrix matrix={matrix} /> : <NotRead onRetry={load} />}
    </SettingsGroup>
  );
}

/**
 * Mounted only once there is a matrix, so the lookups below need no check for a missing one.
 */
function Matrix({ matrix }: { matrix: PrivacyMatrix }) {
  const t = useT();
  const { setPrivacy } = useTovrin.getState();
  const name = (attr: PrivacyAttr) => (
    <Tip text={t(`privacy.tip.${attr}`)} className="see-name">
      {t(`privacy.attr.${attr}`)}
    </Tip>
  );
  // The label joins the fact and the people, as the box has no text of its own. A box that
  // needsOnline reports is disabled, whatever its tick.
  const box = (attr: PrivacyAttr, context: PrivacyContext) => (
    <input
      type="checkbox"
      className="check"
      aria-label={`${t(`privacy.attr.${attr}`)}, ${t(`privacy.ctx.${context}`)}`}
      checked={matrix[attr][context]}
      disabled={needsOnline(matrix, attr, context)}
      onChange={() => setPrivacy(togglePrivacy(matrix, attr, context))}
    />
  );
  /** The facts that people see are one band of light, so that its length says how much. */
  const cell = (attr: PrivacyAttr, context: PrivacyContext, above?: PrivacyAttr, below?: PrivacyAttr) => {
    // If level and streak are on for some people while petCustomization above and growth below are
    // off, level gets begins, streak gets ends, and growth gets neither. A neighbour that isn't
    // given counts as off, so a fact standing alone both begins and ends its band.
    const on = matrix[attr][context];
    const begins = on && !(above && matrix[above][context]);
    const ends = on && !(below && matrix[below][context]);
    return (
      <span key={context} className={`see-cell ${on ? 'is-on' : ''} ${begins ? 'begins' : ''} ${ends ? 'ends' : ''}`}>
        {box(attr, context)}
      </span>
    );
  };
  // Neighbours are looked up in the flat list, so a band can run across the border of two groups:
  // the row above level is petCustomization, from the group before.
  const rows = GROUPS.flat();
  // No element wraps a row, so order and number of the children matter: a name or an empty span
  // first, then one cell for each kind of people. The empty span at the start fills the corner
  // above the names. The friendRequests cells get no neighbours, so they never join a band.
  return (
    <div className="see">
      <span />
      {PRIVACY_CONTEXTS.map((context) => (
        <Seen key={context} matrix={matrix} context={context} />
      ))}
      <span className="see-name">{t('privacy.all')}</span>
      {PRIVACY_CONTEXTS.map((context) => (
        <span key={context} className="see-cell">
          <input
            type="checkbox"
            className="check is-all"
            aria-label={`${t('privacy.all')}, ${t(`privacy.ctx.${context}`)}`}
            checked={seesAll(matrix, context)}
            onChange={() => setPrivacy(toggleAllPrivacy(matrix, context))}
          />
        </span>
      ))}
      <hr />
      {GROUPS.map((group, nth) => (
        <Fragment key={group[0]}>
          {nth > 0 && <Air matrix={matrix} above={GROUPS[nth - 1]?.at(-1)} below={group[0]} />}
          {group.map((attr) => {
            // For the first row, at - 1 is -1 and gives undefined; for the last, at + 1 does the
            // same. The cell takes both as no neighbour and rounds off the band there.
            const at = rows.indexOf(attr);
            return (
              <Fragment key={attr}>
                {name(attr)}
                {PRIVACY_CONTEXTS.map((context) => cell(attr, context, rows[at - 1], rows[at + 1]))}
              </Fragment>
            );
          })}
        </Fragment>
      ))}
      <hr />
      {name('friendRequests')}
      {/* Friends need not ask. */}
      <span />
      {(['privateGroups', 'publicGroups'] as const).map((context) => cell('friendRequests', context))}
    </div>
  );
}

/** Between two groups of rows. It belongs to a band when both its neighbours do. */
function Air({ matrix, above, below }: { matrix: PrivacyMatrix; above?: PrivacyAttr; below?: PrivacyAttr }) {
  // With petCustomization and level both on, the gap between them is lit and the band looks
  // unbroken; if either is off, the gap stays dark, matching the begins and ends of the cells
  // around it. The first span keeps the column of names filled.
  return (
    <>
      <span className="see-air" />
      {PRIVACY_CONTEXTS.map((context) => (
        <span
          key={context}
          className={`see-cell ${above && below && matrix[above][context] && matrix[below][context] ? 'is-on' : ''}`}
        />
      ))}
    </>
  );
}

/** The pet as these people see it: a plain one where its look is hidden, and whether the user is there. */
function Seen({ matrix, context }: { matrix: PrivacyMatrix; context: PrivacyContext }) {
  // Reads the same matrix as the boxes, so ticking petCustomization or onlineStatus changes the
  // face at once. The picture is hidden from screen readers, which get the name of the column
  // beneath it.
  const t = useT();
  return (
    <div className="see-head">
      <span className={`see-face ${matrix.petCustomization[context] ? '' : 'is-plain'}`} aria-hidden="true">
        <Blob mood="idle" size="fill" still />
        {matrix.onlineStatus[context] && <i />}
      </span>
      {t(`privacy.ctx.${context}`)}
    </div>
  );
}
