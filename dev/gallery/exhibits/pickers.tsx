/*
 * Puts the option picker, the date pickers, the dialogs and the popup on one page that needs no
 * sign-in or model. Each row keeps its choice in React state of its own, so nothing outlives the
 * page. PickerRows is rendered twice, once on the page and once inside the popup, and the two
 * copies do not share their selection.
 */
import { useState } from 'react';
import { DatePicker } from '@/components/DatePicker';
import { showAlert, showPrompt } from '@/components/dialogs';
import { Foot } from '@/components/Foot';
import { FormRow } from '@/components/FormRow';
import { Picker } from '@/components/Picker';
import { Popup } from '@/components/Popup';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { formatDateTime } from '@/framework/utils/dates';

/**
 * Values count from 1 because the index starts at 0: 租户报修 is 1 and 其他 is 5.
 */
const categories = ['租户报修', '公共区域报修', '设备维修', '工程整改', '其他'].map((label, index) => ({
  label,
  value: index + 1,
}));

function PickerRows() {
  // Starts at 2, so the row first reads 公共区域报修. Clearing sets undefined, which matches no option
  // and brings the placeholder back.
  const [category, setCategory] = useState<number | undefined>(2);
  return (
    <section className="adm-list">
      <Picker
        title="选择类别"
        options={categories}
        value={category}
        onConfirm={setCategory}
        onClear={() => setCategory(undefined)}
      >
        <FormRow title="报修类别">
          {categories.find(({ value }) => value === category)?.label ?? (
            <span className="placeholder">请选择报修类别</span>
          )}
        </FormRow>
      </Picker>
      <Picker title="选择班组" options={[]} onConfirm={() => {}}>
        <FormRow title="考勤班组" />
      </Picker>
    </section>
  );
}

/**
 * The const assertion keeps each mode as a literal type instead of a plain string. Months count
 * from 0 in Date, so the first start is 31 January 1996 and the third is 6 May 2024, 09:05. Labels
 * serve as React keys and must stay distinct.
 */
const dates = [
  { label: '首访日期', mode: 'date', start: new Date(1996, 0, 31, 8, 15, 20) },
  { label: '维修时间', mode: 'datetime', start: undefined },
  { label: '巡检时间', mode: 'time', start: new Date(2024, 4, 6, 9, 5) },
  { label: '考勤月份', mode: 'month', start: undefined },
  { label: '统计年份', mode: 'year', start: undefined },
] as const;

/**
 * The start value is read on the first render only; after that the row shows what was confirmed
 * last.
 */
function DateRow({ label, mode, start }: (typeof dates)[number]) {
  const [date, setDate] = useState<Date | undefined>(start);
  return (
    <DatePicker mode={mode} title={`选择${label}`} value={date} onConfirm={setDate}>
      <FormRow title={label}>{formatDateTime(date)}</FormRow>
    </DatePicker>
  );
}

function Dialogs() {
  const [position, setPosition] = useState<'right' | 'full' | 'bottom'>();
  // Remembers the side the popup last opened from. Closing sets position to undefined, and without
  // this copy the popup would lose its position in the same render that hides it.
  const [lastPosition, setLastPosition] = useState(position);
  // Both states are set together on opening, while closing touches position alone, so lastPosition
  // never goes back to undefined.
  const open = (next: typeof position) => {
    setPosition(next);
    setLastPosition(next);
  };
  const plate = () =>
    showPrompt({
      title: '新增车牌号',
      placeholder: '请输入车牌号，多个逗号分隔',
      // The return value tells the dialog whether the input was accepted: true for a non-empty
      // text, false for an empty one, which also gets a failure toast. The text is not split at
      // commas here.
      onOk: text => {
        if (text) toast.success(`已添加 ${text}`);
        else toast.fail('请输入车牌号', 1);
        return !!text;
      },
    });
  // Only the second button has a handler, so cancelling triggers no toast.
  const confirm = () =>
    showAlert('操作提示', '确认提交？', [
      { text: '取消' },
      { text: '确定', onTap: () => toast.success('提交成功', 1) },
    ]);
  return (
    <section className="adm-list">
      <FormRow title="确认" onClick={confirm} />
      <FormRow title="车牌号" onClick={plate} />
      <FormRow title="提示" onClick={() => showAlert('驳回原因', '资料不全，请补充房产证明后重新提交')} />
      <FormRow title="筛选" onClick={() => open('right')} />
      <FormRow title="整页" onClick={() => open('full')} />
      <Popup
        name="弹层"
        className="drawer-detail"
        visible={!!position}
        position={lastPosition}
        onClose={() => setPosition(undefined)}
      >
        <div className="container-fill container-scrollable">
          <PickerRows />
        </div>
        <Foot buttons={[{ text: '完成', onTap: () => setPosition(undefined), primary: true }]} />
      </Popup>
    </section>
  );
}

class PickersPage extends PageBase {
  override headerContent = '选择与对话框';
  override showloading = false;
  override canBack = true;

  override renderBody() {
    return (
      <>
        <PickerRows />
        <section className="adm-list">
          {dates.map(date => (
            <DateRow key={date.label} {...date} />
          ))}
        </section>
        <Dialogs />
      </>
    );
  }
}

const routes = ({ path }: Match) => <PageRoute path={`${path}/page`} component={PickersPage} />;

/**
 * The page's name equals the title, which makes the gallery's list leave out the heading and show
 * a single link.
 */
export default { title: '选择与对话框', pages: { 选择与对话框: '/page' }, routes };
