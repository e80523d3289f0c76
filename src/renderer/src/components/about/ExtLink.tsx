import { Button } from '../kit/Button';

interface ExtLinkProps {
  url: string;
  label: string;
}

/** Leads out of the program, into the user's browser. */
export const ExtLink = ({ url, label }: ExtLinkProps) => (
  <Button size="sm" look="bare" className="font-medium text-link" onClick={() => window.api.app.openExternal(url)}>
    {label} ↗
  </Button>
);
