/** Of a sum of minutes: "45m", "2h", "1h 35m". */
export function formatTotalDuration(minutes: number | null | undefined): string {
  if (!minutes || !Number.isFinite(minutes) || minutes < 0) return '0m';
  const whole = Math.max(1, Math.round(minutes));
  const hours = Math.floor(whole / 60);
  const rest = whole % 60;
  return [hours > 0 && `${hours}h`, rest > 0 && `${rest}m`].filter(Boolean).join(' ');
}
