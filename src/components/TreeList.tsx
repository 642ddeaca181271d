/*
 * Draws departments as a tree that folds open, with names to tap and, when `multiple` is given,
 * boxes to tick. The root owns the choice and hands it down through the levels; a tick builds a
 * new list in `choose`, which goes up by `onSelected` to the root's state and on to the caller.
 * Whether a branch is open is kept by its own node component.
 */
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import { Checkbox } from 'antd-mobile';
import { Component } from 'react';
import type { DeptTreeNode, PickedDept } from '@/api/contacts/records';
import { Icon } from '@/framework/frame/Icon';
import { Tap } from './Tap';
import './TreeList.css';

interface ChoiceProps {
  /** 1 lets several departments be chosen, any other value one; without it there is nothing to tick. */
  multiple?: number;
  /** Called when a department's name is tapped. */
  partSelect?: (node: DeptTreeNode) => void;
  /** The department that was tapped last: its name stands out. */
  current?: number;
}

interface TreeListProps extends ChoiceProps {
  datas?: DeptTreeNode | DeptTreeNode[];
  /** What is chosen at first. */
  selected?: readonly PickedDept[];
  onSelected?: (selected: readonly PickedDept[]) => void;
}

export class TreeList extends Component<TreeListProps, { selected: readonly PickedDept[] }> {
  /**
   * Read once, at mounting: a later change of the `selected` prop doesn't reach the state.
   */
  override state = { selected: this.props.selected ?? [] };

  selected = (selected: readonly PickedDept[]): void => {
    this.setState({ selected });
    this.props.onSelected?.(selected);
  };

  override render() {
    const { datas, multiple, partSelect, current } = this.props;
    const renderTree = (node: DeptTreeNode) => (
      <TreeNode
        {...{ node, multiple, partSelect, current }}
        selected={this.state.selected}
        onSelected={this.selected}
      />
    );
    return (
      <div className="tree-list">
        {Array.isArray(datas)
          ? datas.map(node => (
              <div className="tree-list" key={node.ID}>
                {renderTree(node)}
              </div>
            ))
          : datas && renderTree(datas)}
      </div>
    );
  }
}

interface TreeNodeProps extends ChoiceProps {
  node: DeptTreeNode;
  selected: readonly PickedDept[];
  onSelected: (selected: readonly PickedDept[]) => void;
}

class TreeNode extends Component<TreeNodeProps, { expanded: boolean }> {
  /**
   * Taken from the record, so a branch mounted again with the same data is as it was left.
   */
  override state = { expanded: !!this.props.node.expanded };

  onExpand = (): void => {
    const expanded = !this.state.expanded;
    // The record itself is changed, and before the state, because the title reads `node.expanded`
    // for `aria-expanded` in the render that follows.
    this.props.node.expanded = expanded;
    this.setState({ expanded });
  };

  override render() {
    // The children get the same choice and callbacks. They are rendered in a closed branch too;
    // only the class tells it from an open one.
    const { node, ...choice } = this.props;
    return (
      <div className={this.state.expanded ? 'tree-node active' : 'tree-node'}>
        <TreeNodeTitle {...this.props} onExpand={this.onExpand} />
        {node.Childs?.map(child => (
          <TreeNode key={child.ID} node={child} {...choice} />
        ))}
      </div>
    );
  }
}

/**
 * Compared by ID, so an initial choice needn't hold the very objects of the tree.
 */
const contains = (list: readonly PickedDept[], { ID }: PickedDept) => list.some(node => node.ID === ID);

/**
 * Returns a new list and leaves the old one as it is. With 3 and 5 chosen and `multiple` at 1,
 * ticking 7 gives 3, 5, 7 and ticking 5 leaves 3. With another value, 7 replaces whatever was
 * chosen, and ticking a chosen one empties the list.
 */
function choose({ node, multiple, selected }: TreeNodeProps): readonly PickedDept[] {
  const isChosen = contains(selected, node);
  if (multiple !== 1) return isChosen ? [] : [node];
  return isChosen ? selected.filter(({ ID }) => ID !== node.ID) : [...selected, node];
}

function TreeNodeTitle({ onExpand, ...props }: TreeNodeProps & { onExpand: () => void }) {
  const { node, multiple, selected, partSelect, current, onSelected } = props;
  const title = node.ID === current ? 'tree-node-title current' : 'tree-node-title';
  const label =
    multiple == null ? (
      node.DeptName
    ) : (
      <Checkbox checked={contains(selected, node)} onChange={() => onSelected(choose(props))}>
        {node.DeptName}
      </Checkbox>
    );
  // The checkbox in it is a control itself, and none can stand within a button.
  const Name = multiple == null ? Tap : 'a';
  // No list and an empty list count alike: there is no arrow, and `Num` isn't shown.
  if (!node.Childs?.length) {
    return (
      <Name className={title} onClick={() => partSelect?.(node)}>
        {label}
      </Name>
    );
  }
  // Below -1 the name folds the branch instead of calling `partSelect`. A department without
  // children has left by the return above, so its name calls `partSelect` even at the top.
  const isTop = node.ParentID === -1;
  return (
    <div className="tree-box">
      <div className={title}>
        <Icon
          component={Tap}
          className="iconoa tree-node-arrow"
          name="righta"
          svg={chevronRight}
          aria-label={`${node.DeptName}的下级部门`}
          aria-expanded={!!node.expanded}
          onClick={onExpand}
        />
        <Name className="tree-node-label" onClick={isTop ? onExpand : () => partSelect?.(node)}>
          {label}
        </Name>
      </div>
      {!!node.Num && (
        <div className="sum-box">
          <div className="number">{node.Num}</div>
        </div>
      )}
    </div>
  );
}
