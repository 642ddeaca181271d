/*
 * Shows five rows, three for people and two for departments, each filled by a picker of its own.
 * The Chinese state keys serve as row label, as placeholder text and as the value that says which
 * picker is open. A tap writes the row's key to open, the picker with that key then reports itself
 * open, and confirming stores the choice under the same key. Since open holds one key, two pickers
 * cannot be open together.
 */
import type { PickedDept, PickedUser } from '@/api/contacts/records';
import { FormRow } from '@/components/FormRow';
import { connectPage } from '@/framework/connectPage';
import { defineModel } from '@/framework/defineModel';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { DeptPicker, PropertyDeptPicker } from '@/shared/pickers/DeptPicker';
import { FirmUserPicker, UserPicker } from '@/shared/pickers/UserPicker';
import { signIn } from '../signIn';

interface PeopleState {
  /** The field whose picker is open. */
  open?: string;
  处理人?: PickedUser[];
  抄送?: PickedUser[];
  传阅人?: PickedUser[];
  报修部门?: readonly PickedDept[];
  参与部门?: readonly PickedDept[];
}

const people = defineModel<PeopleState>('gallery-people')({});

class PeoplePage extends PageBase<PeopleState> {
  static override namespace = people.namespace;
  override headerContent = '人员与部门';
  override showloading = false;
  override canBack = true;

  override componentDidMount(): void {
    // Nothing waits for the sign-in, so the page is already rendered while it runs.
    if (!this.isAuth()) void signIn();
  }

  /**
   * An undefined or empty choice joins to an empty string, which is falsy and lets the placeholder
   * through. Name is tried first and DeptName second, so the same row serves people and
   * departments.
   */
  private renderRow(title: keyof PeopleState, chosen: readonly { Name?: string; DeptName?: string }[] = []) {
    return (
      <FormRow title={title} onClick={() => this.inputData({ open: title })}>
        {chosen.map(({ Name, DeptName }) => Name ?? DeptName).join('、') || (
          <span className="placeholder">请选择{title}</span>
        )}
      </FormRow>
    );
  }

  /** What every picker is told. */
  private field<K extends keyof PeopleState>(title: K) {
    return {
      // This is a function, so a picker that calls it reads the state of that moment, not the
      // state at render.
      isOpen: () => this.getState('open') === title,
      cancel: () => this.inputData({ open: undefined }),
      // One update both closes the picker and stores the choice; cancel leaves the earlier choice
      // as it was.
      confirm: (chosen: PeopleState[K]) => this.inputData({ open: undefined, [title]: chosen }),
    };
  }

  override renderBody() {
    const { 处理人, 抄送, 传阅人, 报修部门, 参与部门 } = this.store;
    return (
      <>
        <section className="adm-list">
          {this.renderRow('处理人', 处理人)}
          {this.renderRow('抄送', 抄送)}
          {this.renderRow('传阅人', 传阅人)}
          {this.renderRow('报修部门', 报修部门)}
          {this.renderRow('参与部门', 参与部门)}
        </section>
        <FirmUserPicker {...this.field('处理人')} selected={处理人} />
        <FirmUserPicker {...this.field('抄送')} selected={抄送} multiple />
        <UserPicker {...this.field('传阅人')} selected={传阅人} />
        <PropertyDeptPicker {...this.field('报修部门')} deptSelected={报修部门} />
        <DeptPicker {...this.field('参与部门')} deptSelected={参与部门} />
      </>
    );
  }
}
const Page = connectPage(PeoplePage);

export default {
  title: '选择人员与部门',
  pages: { 选择人员与部门: '/page' },
  routes: ({ path }: Match) => <PageRoute path={`${path}/page`} component={Page} />,
};
