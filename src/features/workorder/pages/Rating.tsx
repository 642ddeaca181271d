/*
 * Lets the user give stars and choose among the remarks that belong to that number. The tags form
 * a tree, and the choice is left out when the number has no remarks.
 */
import type { TagItem } from '@/api/shared/records';
import { Stars } from '@/components/Stars';
import { TagChoice } from '@/components/TagChoice';
import type { EvaluateState } from '../models/evaluate';

/** What can be said of a service with so many stars. */
export function tagsAt(stars: number, tags: readonly TagItem[] = []): string[] {
  // With 4 stars, the tag of layer 0 whose value is the text "4" is found, and then the names of
  // its children.
  const top = tags.find(({ Layer, TagValue }) => Layer === 0 && TagValue === String(stars));
  return top ? tags.filter(({ ParentID }) => ParentID === top.ID).map(({ TagName }) => TagName) : [];
}

interface RatingProps extends Pick<EvaluateState, 'satisfaction' | 'evaluateTags' | 'selectTagTexts'> {
  onChange: (change: Partial<EvaluateState>) => void;
}

/** Stars, and what they mean. */
export function Rating({ satisfaction, evaluateTags, selectTagTexts, onChange }: RatingProps) {
  const options = tagsAt(satisfaction, evaluateTags).map(name => ({ label: name, value: name }));
  // New stars clear the chosen remarks, which belonged to the old number.
  return (
    <>
      <Stars value={satisfaction} onChange={stars => onChange({ satisfaction: stars, selectTagTexts: [] })} />
      {options.length > 0 && (
        <TagChoice
          options={options}
          chosen={selectTagTexts}
          onChange={chosen => onChange({ selectTagTexts: chosen })}
        />
      )}
    </>
  );
}
