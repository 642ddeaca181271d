import { addCluesTrackRoutes, cluesSweepcodeCardRoutes, editClueRoutes } from '@/features/clues/routes';
import { addProjectRoutes, addTrackRoutes } from '@/features/projects/routes';
import { writeWeeklyRoutes } from '@/features/weeklyReports/routes';
import type { Match } from '@/framework/routing';

/** What the leasing staff open without a record: the panel of shortcuts leads there. */
export const crmShortcutRoutes = (match: Match) => (
  <>
    {addTrackRoutes(match)}
    {addProjectRoutes(match)}
    {editClueRoutes(match)}
    {writeWeeklyRoutes(match)}
    {cluesSweepcodeCardRoutes(match)}
    {addCluesTrackRoutes(match)}
  </>
);
