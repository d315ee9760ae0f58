import type { Node } from '@tiptap/pm/model';

/**
 * Remembers the result for each node, such as a paragraph or the whole text. A keystroke replaces only the edited
 * paragraph and the nodes around it, so all others keep their result.
 */
export function perNode<Result extends number | string>(
  compute: (node: Node) => Result,
): (node: Node) => Result {
  const known = new WeakMap<Node, Result>();
  return (node) => {
    let result = known.get(node);
    if (result === undefined) {
      result = compute(node);
      known.set(node, result);
    }
    return result;
  };
}
