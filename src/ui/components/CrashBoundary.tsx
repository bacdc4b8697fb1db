import { Component, type ErrorInfo, type ReactNode } from 'react';
import { errorReporting } from '@/server/errorReporting';
import { logger } from '@/shared/logger';

interface Props {
  /** Named in the report and in the log. */
  screenName?: string;
  onError?: (error: Error, info: ErrorInfo) => void;
  /** What stands in place of the children; `retry` draws them anew. */
  renderCrash: (retry: () => void) => ReactNode;
  children: ReactNode;
}

/** React offers this to classes alone. */
export class CrashBoundary extends Component<Props, { error: Error | null }> {
  override state: { error: Error | null } = { error: null };

  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  override componentDidCatch(error: Error, info: ErrorInfo) {
    const { screenName, onError } = this.props;
    const tag = screenName ? `[ScreenErrorBoundary:${screenName}]` : '[ErrorBoundary]';
    const componentStack = info.componentStack ?? '';
    logger.error(`${tag} Caught error:`, error.message, componentStack);
    onError?.(error, info);
    void errorReporting.reportComponentError(error, componentStack, screenName);
  }

  override render() {
    if (!this.state.error) return this.props.children;
    return this.props.renderCrash(() => this.setState({ error: null }));
  }
}
