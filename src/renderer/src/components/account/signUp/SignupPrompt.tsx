import { useT } from '../../../useT';
import { Button } from '../../kit/Button';
import { SettingsGroup } from '../../kit/SettingsGroup';

/** Invites users who have no account yet; a card of its own. */
export function SignupPrompt({ onCreate }: { onCreate: () => void }) {
  const t = useT();
  return (
    <SettingsGroup>
      <div className="flex flex-wrap items-center gap-3 px-2 py-1">
        <div className="min-w-40 flex-1">
          <h3 className="font-semibold">{t('account.signupBox.title')}</h3>
          <p className="text-muted text-xs">{t('account.signupBox.body')}</p>
        </div>
        <Button onClick={() => onCreate()}>{t('account.signupBox.cta')}</Button>
      </div>
    </SettingsGroup>
  );
}
