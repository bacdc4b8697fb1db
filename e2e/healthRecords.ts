const DAY_MS = 86_400_000;

/** So many days of sleep, pulse and weight up to this morning, as Android's health store returns them. */
export function healthFile(days: number) {
  const today = new Date().setHours(0, 0, 0, 0);
  const at = (day: number, hour: number) =>
    new Date(today - day * DAY_MS + hour * 3_600_000).toISOString();
  const records = Array.from({ length: days }, (_, day) => {
    const metadata = (kind: string) => ({ id: `${kind}-${day}`, dataOrigin: 'com.example.watch' });
    return [
      {
        recordType: 'SleepSession',
        startTime: at(day + 1, 22),
        endTime: at(day, 6),
        metadata: metadata('night'),
      },
      {
        recordType: 'RestingHeartRate',
        time: at(day, 5),
        beatsPerMinute: 48,
        metadata: metadata('pulse'),
      },
      {
        recordType: 'Weight',
        time: at(day, 6),
        weight: { inKilograms: 61.5 },
        metadata: metadata('weight'),
      },
    ];
  }).flat();
  return {
    name: 'records.json',
    mimeType: 'application/json',
    buffer: Buffer.from(JSON.stringify(records)),
  };
}
