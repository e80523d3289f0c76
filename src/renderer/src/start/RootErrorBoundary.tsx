/*
 * Catches what fails while the tree below is drawn, swaps in the crash screen and reports the
 * failure. React first derives the message, which brings up the screen, then calls
 * `componentDidCatch`, which leaves a crumb and sends the report; its answer sets `reported`.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { breadcrumbs, crumb } from './breadcrumbs';
import { CrashScreen } from './CrashScreen';
import { reportCrash, route } from './crashReports';

interface Props {
  children: ReactNode;
  reload?: () => void;
}

interface State {
  /**
   * Null as long as nothing has failed. `described` never gives an empty message, so a failure
   * cannot pass for none.
   */
  message: string | null;
  /** The details have reached the service. */
  reported: boolean;
}

/** Shows the crash screen from the first drawing failure on, for the rest of the page's life. */
export class RootErrorBoundary extends Component<Props, State> {
  override state: State = { message: null, reported: false };

  static getDerivedStateFromError = (error: unknown) => ({ message: described(error).message });

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    // Comes before the report, so that the trail sent with it ends in this event.
    crumb('render:error');
    void reportCrash({
      ...described(error),
      isFatal: true,
      context: {
        kind: 'root-render',
        componentStack: componentStack ?? null,
        breadcrumbs: breadcrumbs(),
        route: route(),
      },
    }).then((reported) => this.setState({ reported }));
  }

  override render() {
    const { children, reload = () => location.reload() } = this.props;
    const { message, reported } = this.state;
    return message === null ? children : <CrashScreen message={message} reported={reported} reload={reload} />;
  }
}

/** Anything can be thrown. */
function described(thrown: unknown) {
  // `throw null` would break the destructuring without the empty object. A thrown string has none
  // of these fields and becomes `RenderError` with the message `Render error`.
  const { name, message, stack } = (thrown ?? {}) as Partial<Error>;
  return { name: name || 'RenderError', message: message || 'Render error', stack: stack ?? null };
}
