/*
 * Holds the group settings dialog: its tabs, their shared drafts, the saves, and the confirmations
 * for risky changes and deletion. The drafts are seeded from the open group's detail, the tabs
 * edit them through `change`, and a save turns one tab's part into a payload and takes the answer
 * as the new detail. What each tab was last saved as is kept beside the drafts, so that saving and
 * closing sends only the tabs that differ. One `form` runs the requests for all tabs and remembers
 * the last refusal.
 */
import { useState } from 'react';
import { sameValue } from '../../../../../shared/same';
import { fmtFocus } from '../../../durations';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { useBackHandler } from '../../kit/backHandler';
import { OriginDialog } from '../../kit/OriginDialog';
import { Question } from '../../kit/Question';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import type { GroupDialogProps, GroupSettingsTab } from '../detail/dialogs';
import { useOpenGroup } from '../detail/openGroup';
import { deleteGroup } from '../leaving';
import { useRun } from '../useRun';
import { Cosmetics } from './Cosmetics';
import { Danger } from './Danger';
import { cosmeticsOf, type Drafts, generalOf, goalsOf, riskOf, seedDrafts } from './drafts';
import { General } from './General';
import { Goals } from './Goals';

/** The tabs that are saved. The last may ask first. */
const FORMS = ['cosmetics', 'goals', 'general'] as const;
/**
 * The danger tab acts at once and has no drafts, so it is left out of `FORMS` and shows no footer.
 */
const TABS = [...FORMS, 'danger'] as const satisfies readonly GroupSettingsTab[];
type Form = (typeof FORMS)[number];

/** Runs a group: for its owner, and for a member who acts as one. */
export function SettingsDialog({ target = 'cosmetics', onClose }: GroupDialogProps<GroupSettingsTab | undefined>) {
  const t = useT();
  const { detail, takeFresh } = useOpenGroup();
  // `target` picks only the first tab. After that the user moves, or a save does when it has to
  // show a tab.
  const [tab, setTab] = useState(target);
  // Changes by others do not take away a text that is being typed. Each tab knows what it was last saved as.
  const seed = () => {
    // All three tabs start from the same object, so none of them differs until something is
    // changed.
    const drafts = seedDrafts(detail);
    return { drafts, saved: { cosmetics: drafts, goals: drafts, general: drafts } };
  };
  const [{ drafts, saved }, set] = useState(seed);
  const [deleting, setDeleting] = useState(false);
  const [asked, ask] = useState<{ risk: 'public' | 'hardcore'; then?: () => void }>();
  // A refusal that names one of these fields is filed under that field instead of the tab, so the
  // footer does not repeat it.
  const form = useRun({ fields: ['name', 'profile_text'] });
  // Builds on the latest state, so two changes in a row both count. The merge is shallow: nested
  // values such as the goals must be passed whole.
  const change = (changed: Partial<Drafts>) => set((now) => ({ ...now, drafts: { ...now.drafts, ...changed } }));

  // Takes the drafts as an argument so that the current and the saved ones go through the same
  // conversion.
  const payloadOf = (at: Form, drafts: Drafts) => {
    if (at === 'cosmetics') return cosmeticsOf(drafts);
    return at === 'goals' ? goalsOf(drafts, detail.goals) : generalOf(drafts);
  };
  // Compares what would be sent, not what was typed. A space added after the name is trimmed away
  // in both payloads, so the tab does not count as changed.
  const differs = (at: Form) => !sameValue(payloadOf(at, drafts), payloadOf(at, saved[at]));
  /** One tab after the other. `then` is for once they are saved; one that is refused is shown. */
  const save = async ([at, ...others]: readonly Form[], then?: () => void, sure = false): Promise<void> => {
    // The list is used up, so everything asked for is saved. With cosmetics and general changed,
    // the order is cosmetics, general, then `then`, which closes the dialog.
    if (!at) return then?.();
    // Only the general tab holds risky values. `sure` is set by the confirmation and skips the
    // check, which would otherwise ask again without end.
    const risk = at === 'general' && !sure && riskOf(detail, drafts);
    if (risk) {
      setTab(at);
      // Stops here and keeps `then` for the answer, so a save that was meant to close the dialog
      // still does so after a yes. Tabs earlier in the list have already been saved by now.
      return ask({ risk, then });
    }
    const send = async () => takeFresh(await window.api.groups.settings(detail.group.id, payloadOf(at, drafts)));
    // After a refusal the remaining tabs are not sent and `then` is not called.
    if (!(await form.run(send, at))) return setTab(at);
    // Records the drafts this save started with, not the latest ones. Text typed while the request
    // was under way therefore still counts as unsaved.
    set((now) => ({ ...now, saved: { ...now.saved, [at]: drafts } }));
    await save(others, then);
  };
  const cancel = () => {
    // Seeds from the detail as it is now, and for all tabs: unsaved edits on the hidden ones go
    // too.
    set(seed());
    form.forget();
  };

  const props = { drafts, change, form };
  // The single save sends the shown tab even if nothing changed there. The body is keyed by tab,
  // so a switch mounts it anew and loses its local state, while the drafts live on up here.
  return (
    <OriginDialog onClose={onClose} z={60} title={t('groups.settings')} className="group-dialog">
      {(close) => (
        <>
          {deleting ? (
            <Deletion form={form} onBack={() => setDeleting(false)} onDone={close} />
          ) : (
            <>
              <div className="group-dialog-tabs">
                <Segment
                  quiet
                  label={t('groups.settings')}
                  value={tab}
                  options={TABS.map((value) => ({
                    value,
                    label: t(`groups.stab.${value}`),
                    icon: value === 'danger' ? ('warning' as const) : undefined,
                  }))}
                  onChange={setTab}
                />
              </div>
              <div key={tab} className={`group-dialog-body ${tab === 'danger' ? 'is-open' : ''}`}>
                {tab === 'cosmetics' && <Cosmetics {...props} />}
                {tab === 'goals' && <Goals {...props} />}
                {tab === 'general' && <General {...props} />}
                {tab === 'danger' && <Danger form={form} onDelete={() => setDeleting(true)} onLeft={close} />}
              </div>
              {tab !== 'danger' && (
                <footer>
                  {form.said(tab) && <Remark tone="wrong">{form.said(tab)}</Remark>}
                  <Button look="bare" disabled={form.busy} onClick={cancel}>
                    {t('groups.cancel')}
                  </Button>
                  <Button disabled={form.busy} onClick={() => save([tab])}>
                    {t('groups.save')}
                  </Button>
                  <Button look="main" busy={form.busy} onClick={() => save(FORMS.filter(differs), close)}>
                    {t('groups.saveClose')}
                  </Button>
                </footer>
              )}
            </>
          )}
          {asked && (
            <Risk risk={asked.risk} onYes={() => save(['general'], asked.then, true)} onClose={() => ask(undefined)} />
          )}
        </>
      )}
    </OriginDialog>
  );
}

interface RiskProps {
  risk: 'public' | 'hardcore';
  /**
   * May be given an async save. Its promise is dropped, since a refusal is shown by the form and
   * not here.
   */
  onYes: () => void;
  onClose: () => void;
}

/** Asks before a save that touches all members. */
function Risk({ risk, onYes, onClose }: RiskProps) {
  const t = useT();
  const { members } = useOpenGroup().detail;
  const toPublic = risk === 'public';
  const yes = t(toPublic ? 'groups.goPublicConfirmBtn' : 'groups.mode.toHardcoreConfirmBtn');
  // Summed over all members for the warning about going public: 90 and 30 make 120.
  const total = members.reduce((sum, { allTime }) => sum + allTime, 0);
  return (
    <Question
      title={yes}
      yes={yes}
      no={t('groups.back')}
      danger={toPublic}
      z={70}
      onYes={() => void onYes()}
      onClose={onClose}
    >
      {toPublic
        ? t('groups.goPublicConfirm', { h: fmtFocus(t, total), n: members.length })
        : t('groups.mode.toHardcoreConfirm')}
    </Question>
  );
}

interface DeletionProps {
  form: ReturnType<typeof useRun>;
  onBack: () => void;
  onDone: () => void;
}

/** Takes the place of the tabs. */
function Deletion({ form, onBack, onDone }: DeletionProps) {
  const t = useT();
  const { detail, back } = useOpenGroup();
  // While this is shown, going back leads to the tabs.
  useBackHandler(true, onBack);
  const remove = async () => {
    // A refusal keeps the question open with its reason under 'delete'.
    if (!(await form.run(() => deleteGroup(detail.group.id), 'delete'))) return;
    // The dialog is closed before the page of the group, which no longer exists, is left.
    onDone();
    back();
  };
  return (
    <>
      <p>{t('groups.deleteConfirm')}</p>
      {form.said('delete') && <Remark tone="wrong">{form.said('delete')}</Remark>}
      <footer>
        <Button look="bare" autoFocus disabled={form.busy} onClick={onBack}>
          {t('groups.back')}
        </Button>
        <Button look="danger" busy={form.busy} onClick={remove}>
          {t('groups.delete')}
        </Button>
      </footer>
    </>
  );
}
