/*
 * Offers shortcuts for adding and following up projects and clues, for scanning a card and, for
 * some users, for the weekly report. Each cell closes the panel first and then either navigates or
 * runs a function.
 */
import project from '@tabler/icons/outline/building-skyscraper.svg?raw';
import clue from '@tabler/icons/outline/bulb.svg?raw';
import card from '@tabler/icons/outline/id.svg?raw';
import followProject from '@tabler/icons/outline/message-2.svg?raw';
import followClue from '@tabler/icons/outline/message-dots.svg?raw';
import report from '@tabler/icons/outline/report.svg?raw';
import close from '@tabler/icons/outline/x.svg?raw';
import type { ReactNode } from 'react';
import { CardScanOrigin } from '@/api/clues/records';
import { Tap } from '@/components/Tap';
import { type AppState, app } from '@/features/my/models/app';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { formatToday } from '@/framework/utils/dates';
import { ModelPage } from '@/shared/pages/ModelPage';
import { afterScan } from '@/shared/scanCard';
import type { ModalPageProps } from '@/shared/tabbar/TabBarLayout';
import './QuickAddPanel.css';

/** What the leasing staff do most, behind the "+" of the tab bar. */
class QuickAddPanel extends ModelPage<AppState, Pick<ModalPageProps, 'hideModal'>> {
  static override namespace = app.namespace;

  override componentDidMount(): void {
    // The answer decides whether the weekly report is offered.
    void this.dispatch(app.IsMerchantsStaff());
  }

  /**
   * An arrow function, because `render` passes it on as a bare value and it still needs `this`.
   */
  private scan = () =>
    this.send(app.scanclick(), {
      after: afterScan(() => this.goTo(`cluesSweepcodeCard/${CardScanOrigin.FROMCONTACT}`)),
    });

  private renderCell(text: string, svg: string, act: string | (() => unknown)): ReactNode {
    // The panel is hidden before anything else, so it doesn't stay over the page or scan that
    // follows. A string is taken as an address: 'editClue/0?fromhome=true' goes to `goTo`, while
    // `scan` is called.
    const run = () => {
      this.props.hideModal();
      if (typeof act === 'string') this.goTo(act);
      else void act();
    };
    return (
      <Tap onClick={run}>
        <Icon svg={svg} className="iconoa" />
        {text}
      </Tap>
    );
  }

  /**
   * The weekly report is for those who aren't merchants staff. An unset role counts as not staff,
   * so the cell also shows until the answer is there. Its default date is worked out at each
   * render.
   */
  override render(): ReactNode {
    return (
      <section className="quick-add">
        <div className="menu">
          {this.renderCell('报备项目', project, 'addProject?fromhome=true')}
          {this.renderCell('报备线索', clue, 'editClue/0?fromhome=true')}
          {this.renderCell('跟进项目', followProject, 'addTrack?isShortcut=true')}
          {this.renderCell('跟进线索', followClue, 'addCluesTrack?isShortcut=true')}
          {!this.getState('isMerchantsStaff') &&
            this.renderCell('写周报', report, `writeweekly?defaultDate=${formatToday()}`)}
          {this.renderCell('扫名片', card, this.scan)}
        </div>
        <button type="button" className="icon close" aria-label="关闭" onClick={this.props.hideModal}>
          <Icon svg={close} />
        </button>
      </section>
    );
  }
}

export const Page = connectPage(QuickAddPanel);
