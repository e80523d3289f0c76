/*
 * Turns a report from a page into a form, posts it to the service and answers only whether it was
 * accepted. The fields arrive as unknown values, so each passes through a reading helper first.
 */
import type { bugReports as area } from '../bridge/bugReports';
import { isRecord, list, record, text } from '../shared/read';
import { ACCOUNT_TIMEOUT_MS } from './account/record';
import type { HandlersOf } from './bridge/serve';
import type { CallService } from './service/contract';
import { travelMs } from './service/slowLine';

/** Problems that users report of their own accord; crashes have a way of their own. */
export const bugReportHandlers = ({ callService }: { callService: CallService }): HandlersOf<typeof area> => ({
  async submit([report]) {
    const { message, files, appVersion } = record(report);
    const pictures = list(files, readPicture);
    const body = new FormData();
    body.append('message', text(message));
    body.append('app_version', text(appVersion));
    body.append('platform', 'desktop');
    for (const picture of pictures) body.append('attachments[]', picture);
    // Only picture bytes lengthen the time limit: two pictures of 1,048,576 bytes add the travel
    // time of 2,097,152.
    const bytes = pictures.reduce((sum, { size }) => sum + size, 0);
    const timeoutMs = ACCOUNT_TIMEOUT_MS + travelMs(bytes);
    const outcome = await callService({ path: '/api/bug-reports', body, timeoutMs });
    // An error status and a call that got no answer both come out as false.
    return outcome.kind === 'answer' && outcome.ok;
  },
});

function readPicture(file: unknown): File | undefined {
  // With `undefined`, one unusable entry is skipped and the rest of the report survives.
  if (!isRecord(file) || !(file.data instanceof Uint8Array || file.data instanceof ArrayBuffer)) return undefined;
  return new File([file.data as Uint8Array<ArrayBuffer>], text(file.name), { type: text(file.type) });
}
