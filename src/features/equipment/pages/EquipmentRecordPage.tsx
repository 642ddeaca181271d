/*
 * Lists the maintenance, alarm or inspection orders of one equipment. The type in the address
 * picks a Kind when the page is constructed, and that Kind supplies the title, the icon and the
 * wording of the rows. Mounting hands the type and the equipment's ID to the model as search
 * values. Besides the subject, what a row says is read from the form XML of its order.
 */
import bell from '@tabler/icons/outline/bell-ringing.svg?raw';
import clipboard from '@tabler/icons/outline/clipboard-check.svg?raw';
import tool from '@tabler/icons/outline/tool.svg?raw';
import type { ReactNode } from 'react';
import { EquipmentRecordType } from '@/api/equipment/records';
import type { OrderRow } from '@/api/workorder/records';
import { readFormXml } from '@/api/workorder/summaries';
import { OrderMark } from '@/components/OrderMark';
import { type RecordLine, RecordRow } from '@/components/RecordRow';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { joinNonEmpty } from '@/framework/utils/texts';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type EquipmentRecordState, equipmentRecord } from '../models/equipmentRecord';

/**
 * Follows the return type of readFormXml, so the two can't drift apart.
 */
type Values = ReturnType<typeof readFormXml>;

interface Kind {
  title: string;
  icon: string;
  svg: string;
  /** What a row says, below or beside the order's subject. */
  subject: string;
  /**
   * Takes the form's values by their Chinese names. These are keys of the data and not just
   * labels, so translating or renaming them would leave the lines without values.
   */
  lines: (values: Values) => RecordLine[];
}

const maintenance: Kind = {
  title: '维保记录',
  icon: 'lnav5',
  svg: tool,
  subject: '维保计划',
  // The period is put together from two fields: start A and end B read "A ~ B".
  lines: ({ 设备类型, 开始日期, 截止日期 }) => [
    { text: '设备类型', value: 设备类型 },
    { text: '维保周期', value: joinNonEmpty([开始日期, 截止日期], ' ~ ') },
  ],
};

const alarms: Kind = {
  title: '报警记录',
  icon: 'baojing1',
  svg: bell,
  subject: '报警类型',
  // An alarm has a single time where the other kinds have a period.
  lines: ({ 报警时间, 报警设备 }) => [
    { text: '报警时间', value: 报警时间 },
    { text: '报警设备', value: 报警设备, isCut: true },
  ],
};

const inspections: Kind = {
  title: '巡检记录',
  icon: 'xunjian',
  svg: clipboard,
  subject: '巡检计划',
  // The end date is called 截至日期 here but 截止日期 in maintenance, so the two functions can't be merged
  // as they stand.
  lines: ({ 设备类型, 开始日期, 截至日期 }) => [
    { text: '设备类型', value: 设备类型 },
    { text: '巡检周期', value: joinNonEmpty([开始日期, 截至日期], ' ~ ') },
  ],
};

/**
 * Inspections are absent because they are what the page falls back on.
 */
const kinds: Partial<Record<EquipmentRecordType, Kind>> = {
  [EquipmentRecordType.wb]: maintenance,
  [EquipmentRecordType.bj]: alarms,
};

/** The orders that were made for an equipment; they open to be read. */
export class EquipmentRecordPage extends SearchListPage<EquipmentRecordState> {
  static override namespace = equipmentRecord.namespace;
  static ownState = [];
  override bodyClass = 'container-no-white';
  /**
   * Parameters of an address are text, while the keys of `kinds` are enum values. Text that isn't
   * a number gives NaN, which finds no entry.
   */
  private readonly type = Number(this.props.match?.params.equipmentRecordType) as EquipmentRecordType;
  /**
   * Covers inspections as well as a type that has no entry, so the kind is never undefined.
   */
  private readonly kind = kinds[this.type] ?? inspections;
  /**
   * Fields are initialised from top to bottom: type, then kind, then this title. Placed above
   * `kind`, it would read a property of undefined and throw.
   */
  override headerContent = this.kind.title;

  override componentDidMount(): void {
    // This ID belongs to the parent's part of the address, which the route of this page includes.
    const { equipmentID: EquipmentID } = this.props.match!.params;
    // Starts the first load in place of the base class's componentDidMount, which isn't called.
    // The model needs both values in its state to choose a service and build the query.
    void this.inputSearchWithCur({ EquipmentPlanCategory: this.type, EquipmentID });
  }

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '请搜索关键字' });
  }

  override renderItemsContent({ Order }: OrderRow): ReactNode {
    const { icon, svg, subject, lines } = this.kind;
    return (
      <RecordRow
        className="card"
        mark={
          <OrderMark>
            <Icon name={icon} svg={svg} className="iconoa" />
          </OrderMark>
        }
        lines={[
          { text: subject, value: Order.Subject, look: 'strong' },
          ...lines(readFormXml(Order.FormXML)),
        ]}
        onClick={() => this.goTo(`workorderDetail/${Order.ID}?hideBtn=1`)}
      />
    );
  }
}

export const Page = connectPage(EquipmentRecordPage);
