/*
 * Shows the chatbot prompt for one of two purposes and puts it on the clipboard. The chosen kind
 * yields a memoised text, and that same text is both displayed and copied, so what is read is what
 * is pasted. Until the store's `planPromptNoticeSeen` is set, the copy button opens a notice
 * instead, and confirming there does the copying. The clipboard state comes from the parent, which
 * also uses it for reports.
 */
import { Fragment, useId, useMemo, useState } from 'react';
import { buildPlanPrompt, type PlanPromptKind } from '../../../../shared/plan/prompts';
import { PLAN_HISTORY, PLAN_SCHEMA } from '../../../../shared/plan/schema';
import { useTovrin } from '../../store/index';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { OriginDialog } from '../kit/OriginDialog';
import { SettingCheck, SettingChoice } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import type { useCopied } from './useCopied';

/**
 * `kind` selects the prompt that is built, `text` only the wording of the choice: 'import' is
 * labelled by `plan.prompt.choice.scratch` and `plan.prompt.choice.scratchDesc`.
 */
const CHOICES = [
  { kind: 'import', text: 'scratch' },
  { kind: 'review', text: 'revise' },
] as const;

/** The words for a chatbot, to be read and copied. */
export function PromptsTab({ clipboard }: { clipboard: ReturnType<typeof useCopied<'prompt' | 'report'>> }) {
  const t = useT();
  const group = useId();
  const [kind, setKind] = useState<PlanPromptKind>('import');
  const [noticing, setNoticing] = useState(false);
  const prompt = useMemo(() => buildPlanPrompt(kind, t), [kind, t]);
  const copy = () => clipboard.copy(prompt, 'prompt');
  return (
    <SettingsGroup title={t('plan.prompt.title')}>
      <div role="radiogroup" aria-label={t('plan.prompt.title')}>
        {CHOICES.map((choice) => (
          <SettingChoice
            key={choice.kind}
            group={group}
            title={t(`plan.prompt.choice.${choice.text}`)}
            hint={t(`plan.prompt.choice.${choice.text}Desc`)}
            checked={choice.kind === kind}
            onChoose={() => {
              // "Copied" would otherwise stay on the button although the newly chosen prompt is
              // not the one on the clipboard.
              setKind(choice.kind);
              clipboard.forget();
            }}
          />
        ))}
      </div>
      <div className="plan-group">
        <Letter key={kind} text={prompt} />
        <p className="plan-small">{t('plan.prompt.paste')}</p>
        <div className="plan-line">
          <p className="plan-small">{t('plan.prompt.notEditable')}</p>
          <Button look="main" onClick={() => (useTovrin.getState().planPromptNoticeSeen ? copy() : setNoticing(true))}>
            <span aria-live="polite">{t(clipboard.copied === 'prompt' ? 'plan.copied' : 'plan.prompt.copy')}</span>
          </Button>
        </div>
      </div>
      {noticing && <Notice onCopy={copy} onClose={() => setNoticing(false)} />}
    </SettingsGroup>
  );
}

/**
 * Both must stand in the prompt character for character; a piece that `split` does not find is
 * shown as ordinary text.
 */
const CODE = [PLAN_SCHEMA, PLAN_HISTORY];

/** The prompt as it is copied. Its lines are indented with a meaning, which needs letters of one width. */
function Letter({ text }: { text: string }) {
  const t = useT();
  // Splitting drops the separator, so it is put back before each part but the first: with code S,
  // "a S b" becomes "a ", S, " b". The second round splits those parts again by the history text.
  const parts = CODE.reduce(
    (parts, code) => parts.flatMap((part) => part.split(code).flatMap((rest, at) => (at > 0 ? [code, rest] : [rest]))),
    [text],
  );
  return (
    <div className="plan-letter">
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: a user without a wheel scrolls it with the arrow keys. */}
      <section tabIndex={0} aria-label={t('plan.prompt.title')}>
        {parts.map((part) => (
          <Fragment key={part}>{CODE.includes(part) ? <code>{part}</code> : part}</Fragment>
        ))}
      </section>
    </div>
  );
}

/** Said once, before a prompt is first copied. */
function Notice({ onCopy, onClose }: { onCopy: () => void; onClose: () => void }) {
  const t = useT();
  // Read live, so the tick follows the store. It is saved as soon as it is changed, even if the
  // dialog is then closed without copying.
  const seen = useTovrin((state) => state.planPromptNoticeSeen);
  const { setPreferences } = useTovrin.getState();
  return (
    <OriginDialog onClose={onClose} title={t('plan.notice.title')}>
      {(close) => (
        <>
          <p>{t('plan.notice.body')}</p>
          <div className="plan-tick">
            <SettingCheck
              title={t('plan.notice.dontShow')}
              checked={seen}
              onChange={(planPromptNoticeSeen) => setPreferences({ planPromptNoticeSeen })}
            />
          </div>
          <footer>
            <Button
              look="main"
              onClick={() => {
                // Copying belongs to this button alone; closing the dialog in another way leaves
                // the clipboard as it was.
                onCopy();
                close();
              }}
            >
              {t('plan.notice.gotIt')}
            </Button>
          </footer>
        </>
      )}
    </OriginDialog>
  );
}
