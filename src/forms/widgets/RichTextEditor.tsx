/*
 * Puts a toolbar on a Squire editor. Squire is created once on mount and owns the content of the
 * last div; React keeps only whether it is empty and which row of choices is open. Tools change
 * the text through format, Squire reports input, and editorHtml cleans the result before it goes
 * to onChange.
 */
import bold from '@tabler/icons/outline/bold.svg?raw';
import list from '@tabler/icons/outline/list-numbers.svg?raw';
import palette from '@tabler/icons/outline/palette.svg?raw';
import textSize from '@tabler/icons/outline/text-size.svg?raw';
import underline from '@tabler/icons/outline/underline.svg?raw';
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import Squire from 'squire-rte';
import { Icon } from '@/framework/frame/Icon';
import { editorFragment, editorHtml } from './editorHtml';
import './RichTextEditor.css';

interface RichTextEditorProps {
  /** What it begins with. Later values are the editor's own. */
  value?: string;
  placeholder?: string;
  /**
   * Gets cleaned HTML, or an empty string once nothing visible is left.
   */
  onChange: (html: string) => void;
}

/**
 * The keys are the labels on the buttons; the values go to Squire as they are.
 */
const sizes = { 小: '14px', 中: '16px', 大: '20px', 特大: '26px' };
const colors = { 黑色: '#1a2233', 红色: '#c8260d', 橙色: '#b35c00', 绿色: '#2a6a1c', 蓝色: '#2450d0' };

/**
 * Builds a tool that takes a format away where the selection has it and otherwise sets it, so one
 * button works both ways.
 */
const toggle =
  (tag: string, on: (editor: Squire) => void, off: (editor: Squire) => void) => (editor: Squire) =>
    editor.hasFormat(tag) ? off(editor) : on(editor);

const toggleBold = toggle(
  'B',
  editor => editor.bold(),
  editor => editor.removeBold(),
);
const toggleUnderline = toggle(
  'U',
  editor => editor.underline(),
  editor => editor.removeUnderline(),
);
const toggleList = toggle(
  'OL',
  editor => editor.makeOrderedList(),
  editor => editor.removeList(),
);

/** A tap on a tool would take the focus from the text, and close the keyboard. */
const keepFocus = (event: MouseEvent) => event.preventDefault();

/** Writes text with bold and underlined words, sizes, colours and numbered lists. */
export default function RichTextEditor({ value = '', placeholder, onChange }: RichTextEditorProps) {
  const root = useRef<HTMLDivElement>(null);
  const editor = useRef<Squire>(null);
  // The input listener is set up only once and would keep the first onChange; through this ref it
  // calls the one from the latest render.
  const tell = useRef(onChange);
  tell.current = onChange;
  const [isEmpty, setEmpty] = useState(!value);
  const [open, setOpen] = useState<'size' | 'color'>();

  // The empty dependency list keeps one editor for the component's life. If value were a
  // dependency, a parent that hands the HTML back would have the editor rebuilt at each input, and
  // the cursor would be lost.
  useEffect(() => {
    const created = new Squire(root.current!, { sanitizeToDOMFragment: editorFragment });
    created.setHTML(value);
    created.addEventListener('input', () => {
      const html = editorHtml(created.getHTML());
      setEmpty(!html);
      tell.current(html);
    });
    editor.current = created;
    return () => created.destroy();
  }, []);

  // Returns a click handler. Focus comes first so that the change applies to the selection in the
  // text, and an open row of choices closes afterwards.
  const format = (change: (editor: Squire) => void) => () => {
    editor.current!.focus();
    change(editor.current!);
    setOpen(undefined);
  };
  // Tapping the open tool again closes its row; tapping the other one switches to it.
  const openChoices = (choices: typeof open) => () => setOpen(open === choices ? undefined : choices);
  const tools = [
    { name: '加粗', icon: bold, onTap: format(toggleBold) },
    { name: '下划线', icon: underline, onTap: format(toggleUnderline) },
    { name: '字号', icon: textSize, onTap: openChoices('size') },
    { name: '颜色', icon: palette, onTap: openChoices('color') },
    { name: '编号', icon: list, onTap: format(toggleList) },
  ];
  // Squire's div gets no children here, so a new render touches only its class and attributes and
  // leaves the text alone.
  return (
    <div className="rich-text needsclick">
      <div className="rich-text-tools" onMouseDown={keepFocus}>
        {tools.map(({ name, icon, onTap }) => (
          <button key={name} type="button" aria-label={name} onClick={onTap}>
            <Icon svg={icon} />
          </button>
        ))}
      </div>
      {open === 'size' && (
        <div className="rich-text-tools" onMouseDown={keepFocus}>
          {Object.entries(sizes).map(([name, size]) => (
            <button key={name} type="button" onClick={format(current => current.setFontSize(size))}>
              {name}
            </button>
          ))}
        </div>
      )}
      {open === 'color' && (
        <div className="rich-text-tools" onMouseDown={keepFocus}>
          {Object.entries(colors).map(([name, color]) => (
            <button
              key={name}
              type="button"
              aria-label={name}
              onClick={format(current => current.setTextColor(color))}
            >
              <i style={{ background: color }} />
            </button>
          ))}
        </div>
      )}
      <div
        ref={root}
        className={isEmpty ? 'rich-text-content empty' : 'rich-text-content'}
        role="textbox"
        aria-multiline
        aria-label={placeholder}
        data-placeholder={placeholder}
      />
    </div>
  );
}
