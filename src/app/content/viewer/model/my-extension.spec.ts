/*
 * Tests the extension without the real viewer or a page around it. `viewing` supplies the base
 * class and the toolbar parts, and `StandIn` records what the extension does to the viewer. Each
 * test gets a new pair of them from `beforeEach`, then calls `load`, fires events and compares the
 * records. Events are dispatched synchronously, so the records can be read right after the call
 * that fires them.
 */
import type { ModelViewer, ModelViewing, ToolbarButton, ToolbarGroup } from './model-viewer-api';
import { myExtension } from './my-extension';

interface Tool extends ToolbarButton {
  name: string;
}

/** Replaces the viewer: records calls, and dispatches events when a test asks for them. */
class StandIn extends EventTarget {
  readonly groups: { tools: Tool[] }[] = [];
  readonly coloured: unknown[] = [];
  readonly faces: string[] = [];
  toolbar?: ModelViewer['toolbar'];

  createToolbar(): void {
    this.toolbar = {
      addControl: (group) => this.groups.push(group as never),
      removeControl: (group) => this.groups.splice(this.groups.indexOf(group as never), 1),
    };
    this.dispatchEvent(new Event('toolbar'));
  }

  select(...dbIdArray: number[]): void {
    this.dispatchEvent(Object.assign(new Event('selection'), { dbIdArray }));
  }

  setThemingColor(id: number, colour: object): void {
    this.coloured.push([id, colour]);
  }

  getExtension() {
    return { setViewCube: (face: string) => this.faces.push(face) };
  }
}

const viewing = {
  SELECTION_CHANGED_EVENT: 'selection',
  TOOLBAR_CREATED_EVENT: 'toolbar',
  Extension: class {
    constructor(readonly viewer: ModelViewer) {}
  },
  UI: {
    Button: class implements Tool {
      readonly container = document.createElement('button');
      name = '';
      onClick = () => undefined;
      addClass = (name: string) => this.container.classList.add(name);
      /**
       * Keeps the tooltip as `name`, so that a test can compare it with the `aria-label`.
       */
      setToolTip = (text: string) => (this.name = text);
    },
    ControlGroup: class implements ToolbarGroup {
      readonly tools: ToolbarButton[] = [];
      addControl = (tool: ToolbarButton) => this.tools.push(tool);
    },
  },
} as unknown as ModelViewing;

let viewer: StandIn;
let extension: InstanceType<ReturnType<typeof myExtension>>;

beforeEach(() => {
  viewer = new StandIn();
  extension = new (myExtension(viewing))(viewer as unknown as ModelViewer, {});
  // `new Array(0, 1, 1, 1)` gives `[0, 1, 1, 1]`, so a colour can be compared as a plain array.
  window.THREE = { Vector4: Array as never };
});

it('adds two buttons that turn the model, even if the toolbar is created later', () => {
  for (const isThereBefore of [true, false]) {
    // Both rounds share one viewer, so the toolbar of the first round has to go.
    viewer.toolbar = undefined;
    if (isThereBefore) {
      viewer.createToolbar();
    }
    expect(extension.load()).toBe(true);
    expect(viewer.groups).toHaveLength(isThereBefore ? 1 : 0);
    viewer.createToolbar();
    // A second toolbar event must not add a second group, since `createUI` stops listening when it
    // first runs.
    viewer.createToolbar();
    expect(viewer.groups).toHaveLength(1);

    const { tools } = viewer.groups[0];
    expect(tools.map(({ name, container }) => [name, container.getAttribute('aria-label')])).toEqual([
      ['View front', 'View front'],
      ['View Back', 'View Back'],
    ]);
    tools.forEach((tool) => tool.onClick());
    // `splice(0)` also empties the list for the next round.
    expect(viewer.faces.splice(0)).toEqual(['front', 'back']);

    expect(extension.unload()).toBe(true);
    expect(viewer.groups).toEqual([]);
  }
});

it('colours the first selected part, and nothing after a click into empty space', () => {
  extension.load();
  viewer.select(7, 8);
  viewer.select();
  expect(viewer.coloured).toEqual([[7, [0, 1, 1, 1]]]);
});

it('removes its listeners from a viewer that never had a toolbar', () => {
  extension.load();
  expect(extension.unload()).toBe(true);
  // Both events would leave a record if `unload` had left a listener behind.
  viewer.createToolbar();
  viewer.select(7);
  expect([viewer.groups, viewer.coloured]).toEqual([[], []]);
});
