/*
 * Builds usage events with a name, a category and properties. The `track…` methods for single
 * events go through `track` to `trackEvent`, which alone decides whether there is an event and
 * adds time, platform and user. `initialize` has to come first, since the start time it sets also
 * marks the service as begun. One instance is shared by the whole app, and with it the switch, the
 * user and the start time.
 */
import { Platform } from 'react-native';
import { logger } from './logger';

export const EventCategory = {
  NAVIGATION: 'navigation',
  USER: 'user',
  SHOOTING: 'shooting',
  ATHLETE: 'athlete',
  EVENT: 'event',
  SYNC: 'sync',
  SETTINGS: 'settings',
  ERROR: 'error',
} as const;

type Properties = Record<string, unknown>;

interface AnalyticsEvent {
  name: string;
  category: (typeof EventCategory)[keyof typeof EventCategory];
  properties?: Properties;
}

/**
 * The app's usage events. Nothing collects them: a tracked event is stamped and handed back to the
 * caller, and there is none (null) while tracking is off or before it has begun.
 */
export class AnalyticsService {
  private isEnabled = true;
  private userId: string | null = null;
  /**
   * Null until `initialize` has run. It is also the session's id in the launch event and the point
   * from which its duration counts.
   */
  private startTime: number | null = null;

  constructor(private readonly now: () => number = Date.now) {}

  /** Once per launch; later calls change nothing. */
  initialize(): void {
    if (this.startTime !== null) return;
    // Has to be set before the launch event, because `trackEvent` gives null without a start time.
    this.startTime = this.now();
    logger.info('[Analytics] Service initialized');
    this.trackEvent({
      name: 'app_launched',
      category: EventCategory.USER,
      properties: { platform: Platform.OS, sessionId: this.startTime },
    });
  }

  setEnabled(isEnabled: boolean): void {
    this.isEnabled = isEnabled;
    logger.debug('[Analytics] Tracking enabled:', isEnabled);
  }

  getEnabled(): boolean {
    return this.isEnabled;
  }

  setUser(user: { userId: string } | null): void {
    // While tracking is off, the user stays as it was, and events carry that id once tracking is
    // on again.
    if (!this.isEnabled) return;
    this.userId = user ? user.userId : null;
    logger.debug(user ? '[Analytics] User identified:' : '[Analytics] User cleared');
  }

  /** In milliseconds. */
  getSessionDuration(): number {
    // A start at 1000 and a clock at 5000 give 4000. Turning tracking off doesn't stop the count.
    return this.startTime === null ? 0 : this.now() - this.startTime;
  }

  trackEvent(event: AnalyticsEvent): AnalyticsEvent | null {
    if (!this.isEnabled || this.startTime === null) return null;
    const stamp = { timestamp: this.now(), platform: Platform.OS, userId: this.userId };
    // The stamp is spread last, so a caller can't replace time, platform or user. The given event
    // itself stays unchanged.
    return { ...event, properties: { ...event.properties, ...stamp } };
  }

  trackScreenView(screen_name: string, extra?: Properties) {
    // `extra` comes after the name, so a `screen_name` in it wins; `trackFeatureUsed` and
    // `trackError` treat theirs the same way.
    return this.track('screen_view', EventCategory.NAVIGATION, { screen_name, ...extra });
  }

  trackLogin(method = 'email') {
    return this.track('login', EventCategory.USER, { method });
  }

  trackSignUp(method = 'email') {
    return this.track('sign_up', EventCategory.USER, { method });
  }

  trackShootingStarted(properties: Properties) {
    return this.track('shooting_started', EventCategory.SHOOTING, properties);
  }

  trackShootingCompleted(properties: Properties) {
    return this.track('shooting_completed', EventCategory.SHOOTING, properties);
  }

  trackAthleteCreated(is_guest = false) {
    return this.track('athlete_created', EventCategory.ATHLETE, { is_guest });
  }

  trackEventCreated(event_type: string) {
    return this.track('event_created', EventCategory.EVENT, { event_type });
  }

  trackSyncCompleted(properties: Properties) {
    return this.track('sync_completed', EventCategory.SYNC, properties);
  }

  trackFeatureUsed(feature: string, extra?: Properties) {
    return this.track('feature_used', EventCategory.USER, { feature, ...extra });
  }

  trackShare(item_type: string, method: string) {
    return this.track('share', EventCategory.USER, { item_type, method });
  }

  trackError(error_type: string, error_message: string, extra?: Properties) {
    return this.track('error', EventCategory.ERROR, { error_type, error_message, ...extra });
  }

  private track(name: string, category: AnalyticsEvent['category'], properties: Properties) {
    return this.trackEvent({ name, category, properties });
  }
}

export const analytics = new AnalyticsService();
