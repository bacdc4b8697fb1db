/*
 * Loads the athletes assigned to a template, and takes one off again after a confirmation. Loads
 * start when the screen gains focus, when the connection or template changes while it has it, and
 * on a pull to refresh. Loads and removals share `latest`: each puts a new object there, and a
 * load whose object has been replaced drops its answer.
 */
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import { orTell } from '@/ui/orTell';
import type { DiaryTemplateAssignment } from '../model/diaryTemplate';

interface Loaded {
  assignments: DiaryTemplateAssignment[];
  /** Why there are none to show. */
  problem?: 'assignmentsLoadError' | 'assignmentsOffline';
}

/** The athletes who follow a template. Only the server knows them. */
export function useAssignments(templateId: string) {
  const { t } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  const [loaded, setLoaded] = useState<Loaded>();
  const [refreshing, setRefreshing] = useState(false);
  /** The latest load or change: an older load tells nothing new. */
  const latest = useRef({});

  const load = useCallback(async () => {
    const current = {};
    latest.current = current;
    // Offline, the list is emptied without asking the server.
    const next: Loaded = isOnline
      ? await ask(templateId)
      : { assignments: [], problem: 'assignmentsOffline' };
    if (latest.current !== current) return;
    setLoaded(next);
    setRefreshing(false);
  }, [templateId, isOnline]);
  // `void` keeps the promise from being returned, as an effect may only return a cleanup function.
  useFocusEffect(useCallback(() => void load(), [load]));

  const onRefresh = () => {
    setRefreshing(true);
    void load();
  };
  const remove = async ({ id, athlete_id, athlete_name }: DiaryTemplateAssignment) => {
    const name = athlete_name || t('diary.templates.unknownAthlete');
    const isSure = await confirm({
      title: t('diary.templates.unassignTitle'),
      message: t('diary.templates.unassignMessage', { name }),
      confirmText: t('common.remove'),
      isDestructive: true,
    });
    if (!isSure) return;
    const isDone = await orTell(
      '[DiaryTemplateDetailScreen] Failed to unassign athlete',
      'diary.templates.unassignError',
      () => apiClient.unassignAthleteFromDiaryTemplate(templateId, athlete_id),
    );
    if (!isDone) return;
    // A load still under way may have read the list before the removal and would bring the athlete
    // back. Since it is now dropped, it won't end the refresh either, so the next line does.
    latest.current = {};
    setRefreshing(false);
    setLoaded(
      (before) =>
        before && { ...before, assignments: before.assignments.filter((each) => each.id !== id) },
    );
    haptics.success();
  };
  return { ...loaded, refreshing, onRefresh, load, remove };
}

/**
 * Never rejects: a failure becomes a `problem`, so `load` always gets to its end and stops the
 * spinner if it is still the latest.
 */
async function ask(templateId: string): Promise<Loaded> {
  try {
    const { data } = await apiClient.getDiaryTemplateAssignments(templateId);
    return { assignments: data ?? [] };
  } catch (error) {
    logger.error('[DiaryTemplateDetailScreen] Failed to load assignments', error);
    return { assignments: [], problem: 'assignmentsLoadError' };
  }
}
