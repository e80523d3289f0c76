import type { FormEvent, ReactNode } from 'react';
import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { Collapse } from '../../kit/Collapse';
import { OriginDialog } from '../../kit/OriginDialog';
import { Remark } from '../../kit/Remark';
import { Segment } from '../../kit/Segment';
import { TextField } from '../../kit/TextField';
import type { Founding } from './useFounding';

const NAME_MAX = 60;
const CODE_MAX = 200;

interface FoundProps {
  founding: Founding;
  autoFocus?: true;
}

/** Founds a group, or joins one by its code or link. */
export function Found({ founding, autoFocus }: FoundProps) {
  const t = useT();
  const { busy, offline, said } = founding;
  const sending = (send: () => Promise<void>) => (event: FormEvent) => {
    event.preventDefault();
    void send();
  };
  return (
    <div className="found" data-tour="joincreate">
      <p>{t('groups.subtitle')}</p>
      <form onSubmit={sending(founding.found)}>
        <h3>{t('groups.createTitle')}</h3>
        <div className="field-line found-line">
          <TextField
            label={t('groups.namePlaceholder')}
            value={founding.name}
            onChange={founding.setName}
            maxLength={NAME_MAX}
            disabled={offline}
            autoFocus={autoFocus}
            autoComplete="off"
          />
          <Button type="submit" look="main" disabled={busy || offline}>
            {t('groups.create')}
          </Button>
        </div>
        <Collapse open={founding.name.trim() !== ''}>
          <div className="found-choices">
            <Choice label={t('groups.visibility')}>
              <Segment
                label={t('groups.visibility')}
                value={founding.visibility}
                options={(['private', 'public'] as const).map((value) => ({
                  value,
                  label: t(`groups.visibility.${value}`),
                  tip: t(`groups.create.${value}.hint`),
                }))}
                onChange={founding.setVisibility}
              />
            </Choice>
            <Choice label={t('groups.mode')}>
              <Segment
                label={t('groups.mode')}
                value={founding.mode}
                options={(['chill', 'hardcore'] as const).map((value) => ({
                  value,
                  label: t(`groups.mode.${value}`),
                  tip: t(`groups.create.${value}.hint`),
                }))}
                onChange={founding.setMode}
              />
            </Choice>
          </div>
        </Collapse>
        {said('found') && <Remark tone="wrong">{said('found')}</Remark>}
      </form>
      <hr />
      <form onSubmit={sending(founding.join)}>
        <h3>{t('groups.joinLinkTitle')}</h3>
        <div className="field-line found-line">
          <TextField
            label={t('groups.linkOrCodePlaceholder')}
            value={founding.code}
            onChange={founding.setCode}
            maxLength={CODE_MAX}
            disabled={offline}
            isPrivate
            autoComplete="off"
            spellCheck={false}
            data-code={founding.code !== '' || undefined}
          />
          <Button type="submit" disabled={busy || offline}>
            {t('groups.join')}
          </Button>
        </div>
        {said('join') && <Remark tone="wrong">{said('join')}</Remark>}
      </form>
    </div>
  );
}

const Choice = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <small>{label}</small>
    {children}
  </div>
);

export function FoundDialog({ founding, onClose }: FoundProps & { onClose: () => void }) {
  const t = useT();
  return (
    <OriginDialog onClose={onClose} z={60} title={t('groups.createOrJoin')} className="max-w-[25rem]">
      <Found founding={founding} autoFocus />
    </OriginDialog>
  );
}
