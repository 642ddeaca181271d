/*
 * Confirms that a clue or a contact person has been added and offers the next steps. The address
 * supplies the ID and the kind of record; on mounting, the page loads that record into `added`,
 * and the kind then decides the wording, the links and the button. Only a contact person gets
 * links, each leading to a page that receives its ID.
 */
import briefcase from '@tabler/icons/outline/briefcase.svg?raw';
import building from '@tabler/icons/outline/building.svg?raw';
import check from '@tabler/icons/outline/circle-check.svg?raw';
import phone from '@tabler/icons/outline/phone.svg?raw';
import user from '@tabler/icons/outline/user.svg?raw';
import userSearch from '@tabler/icons/outline/user-search.svg?raw';
import type { ReactNode } from 'react';
import { CardScanOrigin } from '@/api/clues/records';
import { Fact } from '@/components/Fact';
import { Foot } from '@/components/Foot';
import { LinkRow } from '@/components/LinkRow';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type ClueAddLinkmanState, clueAddLinkman } from '../models/clueAddLinkman';
import './Card.css';

/** Says who has been added, and what a new contact person can be linked to. */
export class CardResultPage extends CommonDetailPage<ClueAddLinkmanState> {
  static override namespace = clueAddLinkman.namespace;
  override headerContent = '添加结果';
  /**
   * `match` is asserted to exist, so the page has to be rendered by a route that supplies `cardID`
   * and `addType`.
   */
  override id: string = this.props.match!.params.cardID;
  /**
   * Parameters are strings, and the strict comparison below needs a number. This field must stay
   * above `isClue`, as initialisers run in order. A missing or unreadable type becomes NaN and is
   * treated as a contact person.
   */
  private readonly type = Number(this.props.match!.params.addType);
  private readonly isClue = this.type === CardScanOrigin.FROMCLUES;

  override componentDidMount(): void {
    // The type goes along because clues and persons are fetched from different services. The
    // success message doesn't wait for this: only the name and mobile number depend on `added`.
    void this.dispatch(clueAddLinkman.getAdded({ ID: this.id, type: this.type }));
  }

  private renderLinks(): ReactNode {
    // For a person with ID 12 the first path is `editClue/0?linkID=12`: the 0 stands where a
    // clue's ID would be, and the person travels in the query. The paths also serve as React keys,
    // so they must differ.
    const links = [
      { text: '创建线索', svg: userSearch, path: `editClue/0?linkID=${this.id}` },
      { text: '关联项目', svg: briefcase, path: `projectChosePage/${this.id}` },
      { text: '关联客户', svg: building, path: `relevanceCustomer/${this.id}` },
    ];
    return (
      <section className="adm-list">
        {links.map(({ text, svg, path }) => (
          <LinkRow key={path} icon={<Icon svg={svg} className="iconoa" />} onTap={() => this.goTo(path)}>
            {text}
          </LinkRow>
        ))}
      </section>
    );
  }

  override renderBody(): ReactNode {
    return (
      <>
        <section className="card no-data done">
          <Icon svg={check} />
          <h2 className="title">{this.isClue ? '线索' : '联系人'}添加成功!</h2>
          {this.renderPart('added', ({ FullName, Mobile }) => (
            <div className="facts">
              <Fact icon={user}>{FullName}</Fact>
              <Fact icon={phone}>{Mobile}</Fact>
            </div>
          ))}
          {!this.isClue && <p className="soft">您还可以为创建的联系人关联系统内的业务哦</p>}
        </section>
        {!this.isClue && this.renderLinks()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    // After a clue there is nothing to link, so the button confirms and goes back; after a contact
    // person it skips the links and jumps to `/service`.
    const button = this.isClue
      ? { text: '确定', onTap: () => this.goBackOver(2) }
      : { text: '跳过', onTap: () => this.jump('/service') };
    return <Foot buttons={[{ ...button, primary: true }]} />;
  }
}

export const Page = connectPage(CardResultPage);
