import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { daysBetween } from '@/shared/days';

const dayKey = z.iso.date();

/** The reader's day: the server's is tomorrow in an American evening and yesterday in an Australian morning. */
export function todayOf({ headers }: Pick<FastifyRequest, 'headers'>, now = new Date()): string {
  const utcDay = now.toISOString().slice(0, 10);
  const told = dayKey.safeParse(headers['x-today']).data;
  // No clock on earth is further off, unless it is set wrong.
  return told && Math.abs(daysBetween(utcDay, told)) <= 1 ? told : utcDay;
}
