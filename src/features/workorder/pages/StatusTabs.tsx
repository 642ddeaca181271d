import type { WorkOrderCount } from '@/api/workorder/records';
import { Tabs } from '@/components/Tabs';
import './StatusTabs.css';

interface StatusTabsProps {
  tabs: readonly WorkOrderCount[];
  /** The status of the open tab; the first one, unless another is named. None is open where no tab has it. */
  open?: string;
  /** The field that is the key of a tab, and that `onOpen` receives. */
  by: 'Status' | 'QueryStatus';
  onOpen: (status: string) => void;
}

const titles: Record<string, string | undefined> = { 累计提交: '全部' };

/** The statuses that orders stand in, with how many there are in each. */
export function StatusTabs({ tabs, open, by, onOpen }: StatusTabsProps) {
  return (
    <Tabs
      className="status-tabs"
      tabs={tabs.map(tab => ({
        key: tab[by] ?? '',
        title: (
          <>
            {titles[tab.Status] ?? tab.Status}
            <b className="adm-badge">{tab.Count > 999 ? '999+' : tab.Count}</b>
          </>
        ),
      }))}
      open={open || tabs[0]?.[by]}
      onOpen={onOpen}
    />
  );
}
