import { request } from './operation';

/** A picture that the user has attached. */
export interface BugReportFile {
  name: string;
  type: string;
  data: Uint8Array;
}

export interface BugReport {
  message: string;
  files: BugReportFile[];
  appVersion: string;
}

export const bugReports = {
  /** Answers whether the service has taken it. */
  submit: request<(report: BugReport) => boolean>('bug-report:submit'),
};
