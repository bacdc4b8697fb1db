import { useStore } from '@/data/store/useStore';
import { useEditedPlan } from './PlanEditorContext';
import { createEmptySession } from './planForms';
import { SessionLibrarySheet } from './SessionLibrarySheet';
import { SessionTypePicker } from './SessionTypePicker';
import { WeekActionMenu } from './WeekActionMenu';

/** What lies above the editor for a week or a session. */
export function PlanSheets() {
  const { sheet, commands, fields } = useEditedPlan();
  const sessionLibrary = useStore((state) => state.sessionLibrary);
  const removeLibrarySession = useStore((state) => state.removeLibrarySession);
  if (!sheet) return null;
  const { weekId } = sheet;
  const onClose = () => commands.show(null);
  if (sheet.kind === 'type') {
    const { id, session_type } = sheet.session;
    return (
      <SessionTypePicker
        visible
        selected={session_type}
        onSelect={(type) => commands.changeSession(weekId, id, { session_type: type })}
        onClose={onClose}
      />
    );
  }
  if (sheet.kind === 'library') {
    return (
      <SessionLibrarySheet
        visible
        items={sessionLibrary}
        onPick={({ session_type, title, duration_minutes, intensity }) => {
          const session = { session_type, title: title ?? '', duration_minutes, intensity };
          commands.addSession(weekId, { ...createEmptySession(), ...session });
          onClose();
        }}
        onRemove={removeLibrarySession}
        onClose={onClose}
      />
    );
  }
  const weekIndex = fields.weeks.findIndex(({ id }) => id === weekId);
  return (
    <WeekActionMenu
      visible
      weekIndex={weekIndex}
      totalWeeks={fields.weeks.length}
      onDuplicate={() => commands.duplicateWeek(weekId)}
      onMoveUp={() => commands.moveWeek(weekId, -1)}
      onMoveDown={() => commands.moveWeek(weekId, 1)}
      onDelete={() => commands.removeWeek(fields.weeks[weekIndex]!)}
      onClose={onClose}
    />
  );
}
