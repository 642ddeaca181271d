import type { PatrolLineRecord } from '@/api/workorder/records';
import { defineModel } from '@/framework/defineModel';

export interface TrackState {
  isLoading: boolean;
  point?: PatrolLineRecord;
  /** The points in the order in which they were passed. */
  newPointResults?: PatrolLineRecord['PointResults'];
}

/** The line whose track is shown: whoever opens it stores it here before. */
export const h5xg = defineModel<TrackState>('h5xg', { isLoading: false })({});
