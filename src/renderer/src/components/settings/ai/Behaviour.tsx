import { Fragment } from 'react';
import type { AiFeatures } from '../../../../../shared/ai/settings';
import { useT } from '../../../useT';
import { SettingCheck } from '../../kit/SettingRow';
import { SettingsGroup } from '../../kit/SettingsGroup';
import { FunTouches } from './FunTouches';
import { Manner } from './Manner';
import type { Ai } from './useAi';

const FEATURES = ['chunk', 'encourage', 'reflect', 'dailySummary'] as const satisfies (keyof AiFeatures)[];

interface BehaviourProps {
  ai: Ai;
  /** The user is to be shown what is fun about it … */
  isAskedFor: boolean;
  /** … until they were. */
  onArrived: () => void;
}

/** The AI's tasks, and its tone. */
export function Behaviour({ ai, ...arrival }: BehaviourProps) {
  const t = useT();
  const { settings, change } = ai;
  const { features } = settings;
  return (
    <SettingsGroup title={t('ai.section.behaviour')}>
      <Manner ai={ai} />
      <hr />
      <h4>{t('ai.features')}</h4>
      {FEATURES.map((feature) => (
        <Fragment key={feature}>
          <SettingCheck
            title={t(`ai.feature.${feature}`)}
            hint={t(`ai.featureDesc.${feature}`)}
            checked={features[feature]}
            onChange={(on) => change({ features: { ...features, [feature]: on } })}
          />
          {feature === 'chunk' && features.chunk && (
            <div className="rows-under">
              {(['chunkSuggestTime', 'chunkSuggestTags'] as const).map((extra) => (
                <SettingCheck
                  key={extra}
                  title={t(`ai.${extra}`)}
                  hint={t(`ai.${extra}Desc`)}
                  checked={settings[extra]}
                  onChange={(on) => change({ [extra]: on })}
                />
              ))}
            </div>
          )}
        </Fragment>
      ))}
      <hr />
      <FunTouches ai={ai} {...arrival} />
      <hr />
      <SettingCheck
        title={t('ai.feedback.opt')}
        hint={t('ai.feedback.optDesc')}
        checked={settings.aiFeedback}
        onChange={(aiFeedback) => change({ aiFeedback })}
      />
    </SettingsGroup>
  );
}
