import { useEffect, useState } from 'react';

/** The program's. Empty until it is known. */
export function useVersion(): string {
  const [version, setVersion] = useState('');
  useEffect(() => {
    window.api.app.getVersion().then(setVersion, () => undefined);
  }, []);
  return version;
}
