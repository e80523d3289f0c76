import type { ClientCompatView } from '../../bridge/clientCompat';
import { record, text } from '../../shared/read';

type Status = ClientCompatView['status'];

/** This version as one answer of the service describes it. Where a field is missing, the answer was silent. */
export interface Verdict {
  status: Status;
  updateBy?: string | null;
  latest?: string | null;
  minimum?: string | null;
  downloadUrl?: string | null;
  note?: string | null;
}

const STATUSES: readonly string[] = ['ok', 'outdated', 'unsupported'] satisfies Status[];

const words = (value: unknown): string | null => text(value).trim() || null;

function statusOf(value: unknown): Status | null {
  const status = text(value).trim().toLowerCase();
  return STATUSES.includes(status) ? (status as Status) : null;
}

export function readStatusHeaders(headers: Headers): Verdict | null {
  const status = statusOf(headers.get('x-tovrin-client-status'));
  if (!status) return null;
  const latest = words(headers.get('x-tovrin-latest'));
  return { status, updateBy: words(headers.get('x-tovrin-update-by')), ...(latest && { latest }) };
}

export function readStatusBody(body: unknown, code: number): Verdict | null {
  const said = record(body);
  const status = code === 426 || said.error === 'client_unsupported' ? 'unsupported' : statusOf(said.status);
  if (!status) return null;
  const downloadUrl = words(said.downloadUrl) ?? words(said.download_url);
  return {
    status,
    updateBy: words(said.updateBy) ?? words(said.update_by),
    ...(Object.hasOwn(said, 'latest') && { latest: words(said.latest) }),
    minimum: words(said.minimum),
    downloadUrl: downloadUrl && /^https?:\/\//i.test(downloadUrl) ? downloadUrl : null,
    note: words(said.note),
  };
}

export function applyVerdict(view: ClientCompatView, verdict: Verdict): ClientCompatView {
  const { status, updateBy = null, latest = view.latest, minimum, downloadUrl, note } = verdict;
  const same = status === view.status;
  return {
    ...view,
    status,
    updateBy: status === 'outdated' ? updateBy : null,
    minimum: minimum ?? (same && status === 'unsupported' ? view.minimum : null),
    note: note === undefined ? (same ? view.note : null) : note,
    latest,
    downloadUrl: downloadUrl ?? view.downloadUrl,
  };
}
