import {
  availableStatusActions,
  plansToArchiveOnActivate,
  statusViolationKey,
  withStatus,
} from '@/features/plans/model/planStatus';
import type { PlanStatus, TrainingPlan } from '@/features/plans/model/trainingPlan';
import { notFound, Refusal } from '../http/refusal';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { loadAccess } from '../sync/loadAccess';
import { readRecords } from '../sync/readRecords';
import { kindOfType } from '../sync/recordKinds';
import type { StoredRecord } from '../sync/records';
import { notAllowed, refusalFor } from '../sync/rights';
import { inAllLanguages } from './planTexts';

const kind = kindOfType.get('training_plan')!;
const needsAthlete = inAllLanguages(({ statusErrors }) => statusErrors.template);
const needsStart = inAllLanguages(({ statusErrors }) => statusErrors.needsStartDate);
const notOffered = inAllLanguages(({ statusErrors }) => statusErrors.rejected);

const contentsOf = ({ id, data }: StoredRecord) => ({ ...data, id }) as unknown as TrainingPlan;

/** Also one that was deleted where the caller saw it. */
async function findPlan({ transaction, clock, session }: Turn, id: string) {
  const access = await loadAccess(transaction, session.userId);
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load([id]);
  const plan = records.find('training_plan', id);
  if (!plan || !access.sees(plan)) throw new Refusal(404, notFound);
  return { access, records, plan };
}

/** Gives the plan and those that an activation archives, as the caller sees them then. */
export async function changePlanStatus(
  turn: Turn,
  id: string,
  status: PlanStatus,
): Promise<TrainingPlan[]> {
  const { transaction, clock } = turn;
  const { access, records, plan } = await findPlan(turn, id);
  if (plan.deleted_at) {
    throw new Refusal(404, notFound, { members: { error_code: 'RECORD_GONE' } });
  }
  if (refusalFor(kind, access, plan, plan)) throw new Refusal(403, notAllowed);
  const before = contentsOf(plan);
  if (before.is_template) throw new Refusal(422, needsAthlete);
  const ids = [id];
  if (before.status !== status) {
    if (statusViolationKey(before, status)) throw new Refusal(422, needsStart);
    if (!availableStatusActions(before).includes(status)) throw new Refusal(409, notOffered);
    // No edit of a plan's weeks writes over its status: the plan keeps its revision.
    // The days count for what was missed. `clock` may run ahead of them.
    const now = new Date().toISOString();
    const setStatus = (record: StoredRecord, next: PlanStatus) => {
      const changes = { ...withStatus(contentsOf(record), next, now), updated_at: clock.time };
      return records.sendAgain({ ...record, data: { ...record.data, ...changes } });
    };
    setStatus(plan, status);
    if (status === 'active' && plan.athlete_id) {
      const others = await records.alike(plan, ['athlete_id']);
      const archived = new Set(plansToArchiveOnActivate(before, others.map(contentsOf)));
      for (const other of others) if (archived.has(other.id)) setStatus(other, 'archived');
      ids.push(...archived);
    }
    await records.save();
  }
  return readRecords({ transaction, access }, { type: 'training_plan', ids });
}

/** With its sessions and what was logged for them. */
export async function deletePlan(turn: Turn, id: string): Promise<void> {
  const { access, records, plan } = await findPlan(turn, id);
  if (plan.deleted_at) return;
  if (refusalFor(kind, access, plan, plan, true)) throw new Refusal(403, notAllowed);
  await records.bury(plan);
  await records.save();
}
