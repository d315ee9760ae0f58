/*
 * Closes a model at each stage of loading and checks which calls the viewer has received by then.
 * The fake library doesn't go on by itself: it stores its callbacks in `completions`, and the test
 * runs them one by one with `complete`.
 */
import { openModel } from './open-model';

/** Calls that the viewer has received, in order. */
let calls: string[];
/** Functions that let the viewer complete a step, by the name of the step. */
let completions: Record<string, () => void>;

const complete = async (name: string): Promise<void> => {
  completions[name]();
  // A timer runs after all pending promise callbacks, so `openModel` has reached its next step by
  // then.
  await new Promise((resolve) => setTimeout(resolve));
};

beforeEach(() => {
  calls = [];
  completions = {
    script: () =>
      document.head.querySelectorAll('script, link').forEach((file) => file.dispatchEvent(new Event('load'))),
  };
  const Viewing = {
    theExtensionManager: { registerExtension: () => true },
    Extension: class {},
    Initializer: (_: object, ready: () => void) => {
      calls.push('begin');
      completions['ready'] = ready;
    },
    shutdown: () => calls.push('shut down'),
    GuiViewer3D: class {
      /**
       * `void` makes `start` return `undefined`, which `openModel` takes for success.
       */
      start = () => void calls.push('start');
      finish = () => calls.push('finish');
      loadDocumentNode = async () => void calls.push('show');
    },
    Document: {
      load: (id: string, onLoad: (document: object) => void) => {
        calls.push(id);
        completions['document'] = () => onLoad({ getRoot: () => ({ getDefaultGeometry: () => ({}) }) });
      },
    },
  };
  window.Autodesk = { Viewing } as never;
});

it('releases the viewer when the model is closed, at any step of loading', async () => {
  const steps = ['script', 'ready', 'document'];
  // The index is the number of steps completed before closing. With 2, the script and the
  // initializer are done and the document is requested, so closing adds "finish" and "shut down",
  // and "show" never comes.
  const ends = [
    [],
    ['begin', 'shut down'],
    ['begin', 'start', 'urn:desk', 'finish', 'shut down'],
    ['begin', 'start', 'urn:desk', 'show', 'finish', 'shut down'],
  ];
  for (const [reached, end] of ends.entries()) {
    calls = [];
    const abortController = new AbortController();
    const model = { type: 'forge-viewer', id: 1, objid: 2, forge_token: 'token', forge_urn: 'desk' } as const;
    const opened = openModel(
      document.body,
      model,
      `https://viewer.example/${reached}/`,
      abortController.signal,
    );
    for (const step of steps.slice(0, reached)) {
      await complete(step);
    }
    abortController.abort();
    // Closing the model doesn't interrupt the step that is running, so complete that step too.
    if (steps[reached]) {
      await complete(steps[reached]);
    }
    // Closing early must resolve the promise, not reject it or leave it pending.
    await opened;
    expect(calls).toEqual(end);
  }
});
