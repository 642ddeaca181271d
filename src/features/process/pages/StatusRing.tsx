import type { ProcessCount } from '@/api/home/records';
import { Ring } from '@/components/Ring';
import './StatusRing.css';

const colors = ['#ff7a00', '#67c23a', '#f20'];

/** How many processes stand in each status: as a ring with their sum, and as a legend. Empty until they are counted. */
export const StatusRing = ({ counts }: { counts?: readonly ProcessCount[] }) => (
  <div className="status-ring">
    <Ring values={counts?.map(({ Count }) => Count) ?? []} colors={colors}>
      <text y="-5">流程总数</text>
      {counts && (
        <text y="16" className="status-ring-total">
          {counts.reduce((sum, { Count }) => sum + Count, 0)}
        </text>
      )}
    </Ring>
    <ul>
      {counts?.map(({ Status, StatusDesc, Count }, index) => (
        <li key={Status}>
          <i style={{ background: colors[index % colors.length] }} />
          {StatusDesc} {Count}
        </li>
      ))}
    </ul>
  </div>
);
