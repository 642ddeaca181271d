import { useEffect, useRef, useState } from 'react';
import { pathService } from '@/api/shared/services';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { NavBar } from '@/framework/frame/NavBar';
import { Failed, NoData } from '@/framework/frame/NoData';
import type { FieldValue } from '../pages/formFields';
import './SelectModal.css';

interface MultiSelectProps {
  /** Stands after "选择". */
  title: string;
  visible?: boolean;
  /** The path of an action that answers a plain list; it is loaded once. */
  api: string;
  labelAttr: string;
  /** The field that tells which row it is; `ID` unless told otherwise. */
  valueAttr?: string;
  /** Receives the chosen rows, in the order of the list. */
  ok: (rows: FieldValue[]) => void;
  close: () => void;
}

type Rows = Record<string, FieldValue>[];

/** Picks any number of records from a short list. What is chosen stays chosen for the next opening. */
export function MultiSelectModal(props: MultiSelectProps) {
  const { title, visible, api, labelAttr, valueAttr = 'ID', ok, close } = props;
  const [rows, setRows] = useState<Rows>();
  const [failure, setFailure] = useState<{ errmsg?: string }>();
  const [chosen, setChosen] = useState<unknown[]>([]);
  const newest = useRef(0);

  const load = async () => {
    const number = ++newest.current;
    const ifNewest = (tell: () => void) => number === newest.current && tell();
    setRows(undefined);
    setFailure(undefined);
    await pathService.httpGetList<Rows[number]>(api).then(
      answer => ifNewest(() => setRows(answer)),
      reason => ifNewest(() => setFailure(reason)),
    );
  };
  useEffect(() => {
    void load();
    return () => void newest.current++;
  }, [api]);

  const toggle = (value: unknown) =>
    setChosen(chosen.includes(value) ? chosen.filter(other => other !== value) : [...chosen, value]);
  const confirm = () => {
    ok(rows?.filter(row => chosen.includes(row[valueAttr])) ?? []);
    close();
  };

  const renderRows = () => {
    if (failure) return <Failed what="列表没有加载出来" why={failure.errmsg} retry={load} />;
    if (!rows) return <div className="no-data">加载中...</div>;
    if (rows.length === 0) return <NoData />;
    return rows.map((row, index) => (
      <ChoiceRow
        key={index}
        type="checkbox"
        isChosen={chosen.includes(row[valueAttr])}
        onChoose={() => toggle(row[valueAttr])}
      >
        {row[labelAttr]}
      </ChoiceRow>
    ));
  };

  return (
    <Popup name={`选择${title}`} position="full" className="tree-model" visible={visible} onClose={close}>
      <NavBar back onBack={close}>
        选择{title}
      </NavBar>
      <div className="container-fill container-column container-scrollable container-no-white">
        {renderRows()}
      </div>
      <Foot
        buttons={[
          { text: '取消', onTap: close },
          { text: '确认', onTap: confirm, primary: true, disabled: !rows },
        ]}
      />
    </Popup>
  );
}
