import { useEffect, useState } from 'react';
import { today } from '../../../../shared/days';
import type { PlanHistorySource } from '../../../../shared/plan/history';
import { buildPlan, planText } from '../../../../shared/plan/save';
import { useTovrin } from '../../store/index';
import { onScopeChange } from '../../sync/scope';
import { useT } from '../../useT';
import { Button } from '../kit/Button';
import { SettingCheck } from '../kit/SettingRow';
import { SettingsGroup } from '../kit/SettingsGroup';
import { type ToastType, useToast } from '../kit/toasts';
import { describeSavedPlan, savePlanFile } from './files';
import { openLibrary } from './library';
import { planRefusalText } from './useImportRun';

async function readHistory(): Promise<PlanHistorySource> {
  const { history, progression, projects, tags } = window.api;
  const [days, { days: counted }, projectTime, tagTime] = await Promise.all([
    history.list(),
    progression.getRaw(),
    projects.getTime(),
    tags.getTime(),
  ]);
  const focusByDay = Object.fromEntries(
    Object.entries(counted).map(([day, { focusSeconds = 0 }]) => [day, focusSeconds]),
  );
  return { days, focusByDay, projectTime, tagTime };
}

/** Asks for a file and writes the plan into it. Answers what came of it, if the user did not turn back. */
async function savePlan(withHistory: boolean): Promise<{ text: string; type: ToastType } | undefined> {
  try {
    const library = openLibrary();
    await library.load();
    const history = withHistory ? await readHistory().catch(() => null) : undefined;
    const { tz } = useTovrin.getState();
    const plan = buildPlan(library.read(), today(tz), history ?? undefined);
    return describeSavedPlan(await savePlanFile(planText(plan)), history === null, useTovrin.getState().t);
  } catch (error) {
    return { type: 'error', text: planRefusalText(error, 'plan.import.failed') };
  }
}

export function ExportGroup() {
  const t = useT();
  const toast = useToast();
  const [withHistory, setWithHistory] = useState(false);
  const [exporting, setExporting] = useState(false);
  const [note, setNote] = useState<string>();
  useEffect(() => onScopeChange(() => setNote(undefined)), []);
  const save = async () => {
    setExporting(true);
    setNote(undefined);
    const told = await savePlan(withHistory);
    setNote(told?.text);
    if (told) toast(told.text, told.type);
    setExporting(false);
  };
  return (
    <SettingsGroup title={t('plan.export.title')} subtitle={t('plan.export.desc')}>
      <SettingCheck
        title={t('plan.export.history.label')}
        hint={t('plan.export.history.desc')}
        checked={withHistory}
        onChange={setWithHistory}
      />
      <div className="plan-group">
        <div className="plan-line">
          <p className="plan-small">{t(withHistory ? 'plan.export.contentsHistory' : 'plan.export.contents')}</p>
          <Button busy={exporting} onClick={save}>
            {t(exporting ? 'plan.export.working' : 'plan.export.button')}
          </Button>
        </div>
        {/* The toast has said it already. */}
        {note && <p className="plan-said">{note}</p>}
      </div>
    </SettingsGroup>
  );
}
