/*
 * Lays out a text of terms for reading and leaves the source to subclasses, through given and
 * renderStandard. On mounting, given is sorted into HTML, an address to fetch, or nothing; the
 * outcome lands in the model's text, and renderBody shows it or the standard sections. A scroll
 * listener on the page's scroll element darkens the strip below the header.
 */
import type { ReactNode } from 'react';
import { HtmlContent } from '@/components/HtmlContent';
import { config } from '@/framework/config';
import { PageBase } from '@/framework/PageBase';
import { firmSettings } from '@/shared/firmSettings';
import { product } from '@/shared/product';
import { type TermsState, terms } from '../models/terms';
import './agreement.css';

/** Who speaks in the terms, and about what. */
export const parties = {
  firm: firmSettings.qcName || '本公司',
  app: product.name,
  office: [firmSettings.wyglcTel, firmSettings.wyglcMobile].filter(Boolean).join('、'),
};

export type Section = readonly [title: string, ...paragraphs: string[]];

/**
 * One "<" makes a text count as HTML. Plain wording without a tag would therefore be fetched as an
 * address.
 */
const isHtml = (text: string) => text.includes('<');

/**
 * A text to read: the installation's own, or the standard one that the page renders. The header casts a shadow on it
 * as soon as it moves.
 */
export abstract class AgreementPage extends PageBase<TermsState> {
  static override namespace = terms.namespace;
  static ownState = [];
  /** The text that the installation gives, as HTML, or the address where it lies. */
  protected abstract given?: string;
  override needs = ['text'] as const;
  /**
   * Shown unless the address says exactly showheader=false; a missing parameter keeps the header.
   */
  override showheader = this.getSearchParam('showheader') !== 'false';
  private shadow: HTMLElement | null = null;

  override componentDidMount(): void {
    const { given = '' } = this;
    // An empty given is stored as '', which renderBody takes as the sign to draw the standard
    // text.
    if (!given || isHtml(given)) this.inputData({ text: given });
    else void this.dispatch(terms.getText(given));
    // With no header to carry it, the title moves to the document.
    if (!this.showheader || config.client.showheader === false) document.title = String(this.headerContent);
  }

  override refScroll = (element: HTMLElement | null): void => {
    // The old element must lose its listener before scroll is overwritten. React also calls a ref
    // with null when the element goes, and then this line is the clean-up.
    this.scroll?.removeEventListener('scroll', this.scrollFn);
    this.scroll = element ?? undefined;
    element?.addEventListener('scroll', this.scrollFn, { passive: true });
  };

  scrollFn = (): void => {
    // Opacity grows by 0.001 per pixel up to 0.1: 40 pixels give 0.04, and from 100 pixels on it
    // stays at 0.1.
    const depth = Math.min(0.001 * (this.scroll?.scrollTop ?? 0), 0.1);
    if (this.shadow) this.shadow.style.background = `linear-gradient(rgb(0 0 0 / ${depth}), transparent)`;
  };

  override renderHeadBody() {
    return (
      this.showheader && (
        <div
          id="nav_box_Shadow"
          ref={element => {
            this.shadow = element;
          }}
        />
      )
    );
  }

  protected abstract renderStandard(): ReactNode;

  override renderBody(): ReactNode {
    return this.renderPart('text', text => (
      <div className="html-details padding-h-sm agreement-wrapper agreement">
        {text ? <HtmlContent html={text} /> : this.renderStandard()}
      </div>
    ));
  }

  protected renderSections(sections: readonly Section[]) {
    // Titles and paragraphs serve as React keys, so titles must differ within a text and
    // paragraphs within a section.
    return sections.map(([title, ...paragraphs]) => (
      <section key={title}>
        <h2>{title}</h2>
        {paragraphs.map(paragraph => (
          <p key={paragraph}>{paragraph}</p>
        ))}
      </section>
    ));
  }
}
