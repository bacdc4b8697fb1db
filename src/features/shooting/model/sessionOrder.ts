import type { ShootingSession } from './shootingSession';

type Times = Pick<ShootingSession, 'session_date' | 'session_time' | 'created_at'>;

/** Several shootings begin within a minute, and each device lists them in an order of its own. */
const whenShot = ({ session_date, session_time, created_at }: Times) =>
  `${session_date ?? ''} ${session_time ?? ''} ${created_at ?? ''}`;

/** For sorting, the earliest first. */
export function inOrderShot(one: Times, other: Times): number {
  const [first, second] = [whenShot(one), whenShot(other)];
  return first < second ? -1 : first > second ? 1 : 0;
}
