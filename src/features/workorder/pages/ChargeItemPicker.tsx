/*
 * Lists charge items in a popup that fills the screen, with a search by name. The counts belong to
 * the caller: each row reads its own through countOf and reports a change through onChange, so
 * confirming has nothing left to hand over and merely closes. The search text is the list's own
 * state, held twice: once for the field and once, delayed, for the filter.
 */
import { SearchBar } from 'antd-mobile';
import { type ReactNode, useEffect, useState } from 'react';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { type Count, Quantity } from '@/components/Quantity';
import { NavBar } from '@/framework/frame/NavBar';
import { NoData } from '@/framework/frame/NoData';
import type { ChargeItem } from '../models/repairRegister';
import './ChargeItems.css';

const searchDelay = 500;

/** "60 元/个" */
export const priceText = ({ Price = 0, FeeUnit }: ChargeItem): string =>
  `${Price} 元${FeeUnit ? `/${FeeUnit}` : ''}`;

interface PickerProps {
  /**
   * When none of these fits the search, `missing` takes their place, or the usual empty notice if
   * `missing` is null or undefined.
   */
  items: readonly ChargeItem[];
  /** Stands in place of a list that hasn't loaded. */
  missing: ReactNode;
  /** How many of an item are charged. */
  countOf: (item: ChargeItem) => Count;
  /**
   * A count of 0 means not taken: unticking a row sends 0, ticking it sends 1.
   */
  onChange: (item: ChargeItem, count: Count) => void;
  onReset: () => void;
  onClose: () => void;
}

function ItemList({ items, missing, countOf, onChange, onReset, onClose }: PickerProps) {
  const [typed, setTyped] = useState('');
  const [text, setText] = useState('');
  // Each keystroke cancels the timer of the one before, so the filter waits until typing has
  // paused for 500 ms: "a" and then "ab" 200 ms later filter once, by "ab". The cleanup also stops
  // a timer that is pending when the list goes away.
  useEffect(() => {
    const timer = setTimeout(() => setText(typed), searchDelay);
    return () => clearTimeout(timer);
  }, [typed]);
  // An empty text is contained in every name, so the whole list shows at first. Upper and lower
  // case count as different.
  const found = items.filter(({ ProjectName }) => ProjectName.includes(text));
  return (
    <>
      <NavBar back onBack={onClose}>
        选择项目
      </NavBar>
      <SearchBar className="gray-search" placeholder="请输入项目名称" value={typed} onChange={setTyped} />
      <div className="container-fill container-scrollable">
        {found.map(item => (
          <div key={String(item.ID)} className={countOf(item) ? 'charge-item' : 'charge-item untaken'}>
            <ChoiceRow
              type="checkbox"
              isChosen={!!countOf(item)}
              onChoose={() => onChange(item, countOf(item) ? 0 : 1)}
            >
              {item.ProjectName}
              {item.Price !== undefined && <small className="soft">{priceText(item)}</small>}
            </ChoiceRow>
            {item.Price !== undefined && (
              <Quantity
                name={item.ProjectName}
                value={countOf(item)}
                onChange={count => onChange(item, count)}
              />
            )}
          </div>
        ))}
        {found.length === 0 && (missing ?? <NoData />)}
      </div>
      <Foot
        buttons={[
          { text: '重置', onTap: onReset },
          { text: '确认选择', onTap: onClose, primary: true },
        ]}
      />
    </>
  );
}

/** Chooses what a repair costs. What is ticked counts at once. */
export const ChargeItemPicker = ({ visible, ...list }: PickerProps & { visible?: boolean }) => (
  <Popup name="选择项目" position="full" className="tree-model" visible={visible} onClose={list.onClose}>
    <ItemList {...list} />
  </Popup>
);
