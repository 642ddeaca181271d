/*
 * Checks how the upload settings and validation rules of a picture field decide how many pictures
 * are shown and whether more can be added. Each case mounts a whole form body with two pictures
 * from a mocked service, then reads the result from the DOM.
 */
import { expect, test, vi } from 'vitest';
import { type AttachFile, pictureService } from '@/api/files/services';
import { DataType, type FormControl } from '@/api/flowstate/records';
import { PageContext, type PageContextValue } from '@/framework/PageContext';
import { mount } from '../../../../tests/mount';
import { smallForm } from '../../../../tests/smallForm';
import type { FormHost } from '../../FormHost';
import { FormBody } from '../FormBody';

const host: FormHost = { ask: async () => ({ rows: [], hasMore: false }) };
/**
 * Loads a plugin as soon as it registers, as no real page is there to do it.
 */
const page: PageContextValue = { registerPlugins: plugin => void plugin.load(7) };
const onlyOne = { ValidationRule: [{ ValidationType: 1, ValidationArgs: 'picture', ErrorMessage: '' }] };

// Without `more`, no file input is expected: the limit "2" is used up by the two pictures, and so
// is the 1 that `onlyOne` sets in place of 5.
test.each<[settings: string | undefined, shown: number, more?: string, rule?: Partial<FormControl>]>([
  [undefined, 2, 'several'],
  ['{"fileNumLimit":3}', 2, 'several'],
  ['{"fileNumLimit":"2"}', 2],
  ['{"fileNumLimit":0,"multiple":null}', 2, 'several'],
  ['{"capture":"camera"}', 2, 'several by camera'],
  ['{"multiple":false}', 2, 'one'],
  ['{"single":true}', 1, 'one'],
  ['{"fileNumLimit":5}', 2, undefined, onlyOne],
  // The region of an opinion is only a category here.
  [undefined, 2, 'several', { StorageRegion: 1 }],
])(
  'a field with the settings %s and two pictures shows %i and takes %s more',
  async (settings, shown, more, rule) => {
    const pictures = [1, 2].map(ID => ({ ID, FileName: `${ID}.png`, Url: `~/${ID}.png` }) as AttachFile);
    vi.spyOn(pictureService, 'getAll').mockResolvedValue(pictures);
    const form = smallForm(
      { photo: { DataType: DataType.Picture, DefaultHidValue: settings, ...rule } },
      {
        // With a string to look for, `replace` changes the first match alone, which turns the
        // small form's input into a picture field.
        change: ({ Flow }) => {
          Flow.Template = Flow.Template.replace('"input"', '"picture"');
        },
      },
    );
    const { host: block } = await mount(
      <PageContext value={page}>
        <FormBody form={form} host={host} />
      </PageContext>,
    );
    expect(block.querySelectorAll('.photo')).toHaveLength(shown);
    const input = block.querySelector<HTMLInputElement>('input[type=file]');
    const taken =
      input && `${input.multiple ? 'several' : 'one'}${input.hasAttribute('capture') ? ' by camera' : ''}`;
    // Without an input `taken` is null, and `toBe` tells null from undefined.
    expect(taken ?? undefined).toBe(more);
  },
);
