/** From Monday on, which is 1 in `day_of_week`; as `diary.weekdays` names them. */
export const planWeekdays = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;
