/*
 * Draws the options of one field in a popup and writes what is picked into the form. The outer
 * component opens and closes the popup and remembers the field it was last open for; the inner one
 * gets the options for the settled search text and ticks those that the form holds. Picks go
 * through `enter`, and a new version of the field draws the list again, so the ticks follow the
 * form and not a state of their own.
 */
import { SearchBar } from 'antd-mobile';
import { useMemo, useRef, useState } from 'react';
import { TemplateItemType } from '@/api/flowstate/records';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { toast } from '@/framework/toast';
import { quiet } from '@/framework/utils/quiet';
import { debounce } from '@/framework/utils/timing';
import { enter } from '../change';
import { chosen, chosenAll, chosenAmong, onRadioClick, toggled } from '../choices';
import type { OpenForm } from '../OpenForm';
import { type Choosing, useForm, useReading } from './useForm';
import { MoreOptions, useOptions } from './useOptions';

const { CHECKBOX, RADIO } = TemplateItemType;

interface ChoiceDrawerProps {
  choosing?: Choosing;
  close: () => void;
}

/** The options of a field, in a drawer that leaves the form in view. */
export function ChoiceDrawer({ choosing, close }: ChoiceDrawerProps) {
  // While the drawer closes, it still shows what it was open for.
  const last = useRef(choosing);
  if (choosing) last.current = choosing;
  const { ControllerName, ActionApi, ActionName } = last.current?.trigger ?? {};
  // Without a trigger this compares "undefined/undefined", which leaves the plain drawer.
  const isTenants = `${ControllerName}/${ActionApi}` === 'Customer/Index/GetSimple';
  return (
    <Popup
      name={ActionName || '选择'}
      visible={!!choosing}
      onClose={close}
      position="right"
      className={isTenants ? 'choices all' : 'choices'}
    >
      {last.current && <Choices choosing={last.current} close={close} isAll={isTenants} />}
    </Popup>
  );
}

/** Whoever makes a request goes by the list; later on a field with boxes takes several, whatever its list says. */
function takesSeveral({ policy }: OpenForm, { item, trigger }: Choosing): boolean {
  // Where `choosesAll` is off, a radio field with `Multiple: true` gives false here, so its type
  // decides and it takes one option.
  const isByList = policy.choosesAll || ![CHECKBOX, RADIO].includes(item.type as TemplateItemType);
  return trigger && isByList ? !!trigger.Multiple : item.type === CHECKBOX;
}

interface ChoicesProps {
  choosing: Choosing;
  close: () => void;
  isAll: boolean;
}

function Choices({ choosing, close, isAll }: ChoicesProps) {
  const { form, host } = useForm();
  const { code, trigger } = choosing;
  const [typed, setTyped] = useState('');
  const [search, setSearch] = useState('');
  // One debounced function has to last from render to render: a new one each time would bring its
  // own timer, and each letter typed would start a search.
  const searchSoon = useMemo(() => debounce(setSearch, 300), []);
  const { options, note, more, all } = useOptions(form, host, choosing, search);
  useReading(form, () => form.version(code));
  const control = form.control(code);
  const { search: searched, choosesAll } = form.policy;
  const isMultiple = takesSeveral(form, choosing);
  // Ticks go by the identity of the option objects, so the rows below have to be drawn from this
  // same `options` list.
  const ticked = new Set(chosenAmong(form, code, options, isMultiple));

  const choose = (index: number) => {
    const option = options[index];
    if (!control) {
      toast.fail('未找到表单列，请查看表单配置');
      if (!isMultiple) close();
    } else if (isMultiple) {
      enter(form, toggled(form, code, option, !ticked.has(option)));
    } else {
      enter(form, onRadioClick(form, code, option));
      close();
      // Only a single choice is reported to the host, and last, after it has been entered and the
      // drawer told to close.
      host.onChoice?.(code, option);
    }
  };

  // `every` is true for an empty list, hence the check of the length. While there is more to load,
  // ticks on all that is here don't mean that everything is chosen.
  const areAllChosen = !more && options.length > 0 && options.every(option => ticked.has(option));
  const left =
    choosesAll && !areAllChosen
      ? {
          text: '全选',
          onTap: () => void quiet(all().then(each => enter(form, chosenAll(form, code, each)))),
          // Until the list is there, it would take away what has been chosen.
          disabled: !options.length,
        }
      : { text: choosesAll ? '取消全选' : '重置', onTap: () => enter(form, chosen(form, code)) };
  return (
    <>
      <h2 className="title">{trigger?.ActionName || '选择'}</h2>
      {searched && trigger?.ActionApi?.includes(searched) && (
        <SearchBar
          className="white-search"
          placeholder="搜索"
          value={typed}
          onChange={text => {
            // The box follows each letter at once; the list waits until 300 ms have passed without
            // another.
            setTyped(text);
            searchSoon(text);
          }}
        />
      )}
      <div className="body">
        {note ??
          options.map((option, index) => (
            <ChoiceRow
              key={index}
              type={isMultiple ? 'checkbox' : 'radio'}
              isChosen={ticked.has(option)}
              onChoose={() => choose(index)}
            >
              {option.label}
            </ChoiceRow>
          ))}
        <MoreOptions more={more} />
      </div>
      {isMultiple && <Foot buttons={[left, { text: '确定', onTap: close, primary: true }]} />}
      {isAll && !isMultiple && <Foot buttons={[{ text: '取消', onTap: close, primary: true }]} />}
    </>
  );
}
