import type { ReactNode } from 'react';
import type { PickedDept } from '@/api/contacts/records';
import { TreeList } from '@/components/TreeList';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { ModelPage } from '../pages/ModelPage';
import { type ContactDepartmentState, contactDepartment, contactDepartment2 } from './contactDepartment';
import { PickerPopup } from './PickerPopup';

interface DeptPickerProps {
  isOpen: () => boolean;
  /** What is ticked when it opens. */
  deptSelected?: readonly PickedDept[];
  /** 1 lets several departments be chosen, any other value one. */
  multiple?: number;
  cancel: () => void;
  confirm: (depts: readonly PickedDept[]) => void;
}

type TreeProps = Omit<DeptPickerProps, 'isOpen'> & { visible: boolean };

class DeptTree extends ModelPage<ContactDepartmentState, TreeProps> {
  static override namespace = contactDepartment.namespace;
  static ownState = [];
  protected readonly model = contactDepartment;

  private open = (): void => {
    this.inputData({ deptSelected: this.props.deptSelected ?? [] });
    if (!this.getState('depts')) void this.dispatch(this.model.getDept());
  };

  private confirm = (): void => this.props.confirm(this.getState('deptSelected'));

  override renderBody(): ReactNode {
    const depts = this.getState('depts');
    if (!depts) return this.renderMissing('depts');
    if (depts.length === 0) return <NoData />;
    return (
      <TreeList
        datas={depts}
        multiple={this.props.multiple}
        selected={this.getState('deptSelected')}
        onSelected={deptSelected => this.inputData({ deptSelected })}
      />
    );
  }

  override render(): ReactNode {
    const { visible, cancel } = this.props;
    return (
      <PickerPopup
        title="选择部门"
        visible={visible}
        onClose={cancel}
        onOpen={this.open}
        buttons={[
          { text: '取消', onTap: cancel },
          { text: '确定', onTap: this.confirm, primary: true },
        ]}
      >
        {this.renderBody()}
      </PickerPopup>
    );
  }
}

class OfficeTree extends DeptTree {
  static override namespace = contactDepartment2.namespace;
  protected override readonly model = contactDepartment2;
}

const UnitDepts = connectPage(DeptTree);
const OfficeDepts = connectPage(OfficeTree);

/** Picks departments of the whole unit, several unless told otherwise. It is used like `PropertyDeptPicker`. */
export const DeptPicker = ({ isOpen, multiple = 1, ...props }: DeptPickerProps) => (
  <UnitDepts {...props} multiple={multiple} visible={isOpen()} />
);

/**
 * Picks a department of the property management office. It stands in the page's body all the time; the departments
 * are loaded when it opens first.
 *
 *     <PropertyDeptPicker
 *       isOpen={() => !!this.getState('openDept')}
 *       deptSelected={dept && [dept]}
 *       cancel={() => this.inputData({ openDept: false })}
 *       confirm={([dept]) => this.inputData({ openDept: false, dept })}
 *     />
 */
export const PropertyDeptPicker = ({ isOpen, multiple = 0, ...props }: DeptPickerProps) => (
  <OfficeDepts {...props} multiple={multiple} visible={isOpen()} />
);
