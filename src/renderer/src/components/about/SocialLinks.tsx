/*
 * Draws a row of icon buttons that open the product's profiles outside the program, and draws
 * nothing if no profile has an address.
 */
import { PROFILES } from '../../../../shared/site';
import { useT } from '../../useT';
import { IconButton } from '../kit/IconButton';

/**
 * The order of these keys is the order of the buttons, and each key also forms the icon's name, as
 * in brand_youtube.
 */
const NAMES = { youtube: 'YouTube', instagram: 'Instagram', tiktok: 'TikTok', x: 'X', threads: 'Threads' } as const;
type Profile = keyof typeof NAMES;

/** Where else to find the product. */
export function SocialLinks({ profiles = PROFILES }: { profiles?: { readonly [Id in Profile]?: string } }) {
  const t = useT();
  // A profile that is absent or has an empty address is left out here.
  const found = (Object.keys(NAMES) as Profile[]).filter((id) => profiles[id]);
  if (found.length === 0) return null;
  return (
    <fieldset className="socials" aria-label={t('about.socials')}>
      {found.map((id) => (
        <IconButton
          key={id}
          label={t('about.socialOn', { name: NAMES[id] })}
          icon={`brand_${id}`}
          onClick={() => window.api.app.openExternal(profiles[id] ?? '')}
        />
      ))}
    </fieldset>
  );
}
