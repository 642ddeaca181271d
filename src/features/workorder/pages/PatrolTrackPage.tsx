/*
 * Shows how far a patrol has come: the name of the line and the number of its points, a row for
 * each point with its status, and a log of the points that were registered. It draws from two
 * parts of the model's state, the line itself for the head and newPointResults for the rows and
 * the log. It loads nothing itself and shows an empty list while the results are missing.
 */
import type { ReactNode } from 'react';
import { InspectionStatus } from '@/api/workorder/records';
import { ResultRow } from '@/components/ResultRow';
import { StepLog } from '@/components/StepLog';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { h5xg, type TrackState } from '../models/h5xg';

/** How a patrol has gone along its line. */
export class PatrolTrackPage extends CommonDetailPage<TrackState> {
  static override namespace = h5xg.namespace;
  static override ownState = ['point', 'newPointResults'];
  override headerContent = '线路巡更轨迹';

  override renderBody(): ReactNode {
    const line = this.getState('point');
    const points = this.getState('newPointResults') ?? [];
    // A status other than unregistered counts, so an abnormal point is logged as well. The steps
    // keep the order of the results and aren't sorted by time.
    const passed = points.filter(({ Status }) => Status !== InspectionStatus.Unregistered);
    return (
      <>
        {this.renderCommonDetail([
          {
            data: [
              { label: '线路名称', value: line?.LineName },
              { label: '点位数量', value: line?.PointResults.length ?? 0 },
            ],
          },
        ])}
        <section className="adm-list">
          <h2 className="adm-list-header">巡更线路</h2>
          {points.map(({ ID, PointName, Status }) => (
            <ResultRow key={ID} status={Status}>
              {PointName}
            </ResultRow>
          ))}
        </section>
        <StepLog
          title="线路详情"
          steps={passed.map(({ CheckTime, PointName }) => ({
            time: formatDate(CheckTime, 'yyyy.MM.dd hh:mm'),
            lines: [PointName],
          }))}
        />
      </>
    );
  }
}

export const Page = connectPage(PatrolTrackPage);
