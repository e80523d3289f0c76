import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { useTovrin } from '../../store/index';
import { SettingsGroup } from '../kit/SettingsGroup';
import { useKeptFocus } from '../kit/useKeptFocus';
import { AccountSky, type SkyState } from './AccountSky';

/** Tells the sky over a form of the account how to look. */
export const SkyContext = createContext<(state: SkyState) => void>(() => {});

/** Lets a form change the sky above it, if there is one. */
export function useAccountSky({ stars = 0, joined = false, shy = false }: SkyState): void {
  const tell = useContext(SkyContext);
  useEffect(() => tell({ stars, joined, shy }), [tell, stars, joined, shy]);
  useEffect(() => () => tell({}), [tell]);
}

interface AccountCardProps {
  title: string;
  subtitle?: string;
  /** Stands at the end of the header. */
  meta?: ReactNode;
  children: ReactNode;
}

/**
 * The one place of the account. Only the ground under its small sky changes, from the way in to what is known of whoever is
 * signed in: draw one card, and what belongs there in it.
 */
export function AccountCard({ children, ...header }: AccountCardProps) {
  const signedIn = useTovrin((state) => state.account?.signedIn === true);
  const [told, tell] = useState<SkyState>({});
  const kept = useKeptFocus(`${signedIn} ${header.title}`);
  return (
    <SkyContext value={tell}>
      <div {...kept}>
        <SettingsGroup picture={<AccountSky {...(signedIn ? { joined: true } : told)} />} {...header}>
          <div className="account-body" tabIndex={-1} data-next>
            {children}
          </div>
        </SettingsGroup>
      </div>
    </SkyContext>
  );
}
