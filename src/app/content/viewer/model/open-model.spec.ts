import { openModel } from './open-model';

/** Calls that the viewer has received, in order. */
let told: string[];
/** Functions that let the viewer complete a step, by the name of the step. */
let answers: Record<string, () => void>;

const answer = async (name: string): Promise<void> => {
  answers[name]();
  await new Promise((resolve) => setTimeout(resolve));
};

beforeEach(() => {
  told = [];
  answers = {
    script: () =>
      document.head.querySelectorAll('script, link').forEach((file) => file.dispatchEvent(new Event('load'))),
  };
  const Viewing = {
    theExtensionManager: { registerExtension: () => true },
    Extension: class {},
    Initializer: (_: object, ready: () => void) => {
      told.push('begin');
      answers['ready'] = ready;
    },
    shutdown: () => told.push('shut down'),
    GuiViewer3D: class {
      start = () => void told.push('start');
      finish = () => told.push('finish');
      loadDocumentNode = async () => void told.push('show');
    },
    Document: {
      load: (id: string, onLoad: (document: object) => void) => {
        told.push(id);
        answers['document'] = () => onLoad({ getRoot: () => ({ getDefaultGeometry: () => ({}) }) });
      },
    },
  };
  window.Autodesk = { Viewing } as never;
});

it('releases the viewer when the model is closed, at any step of loading', async () => {
  const steps = ['script', 'ready', 'document'];
  const ends = [
    [],
    ['begin', 'shut down'],
    ['begin', 'start', 'urn:desk', 'finish', 'shut down'],
    ['begin', 'start', 'urn:desk', 'show', 'finish', 'shut down'],
  ];
  for (const [reached, end] of ends.entries()) {
    told = [];
    const left = new AbortController();
    const model = { type: 'forge-viewer', id: 1, objid: 2, forge_token: 'token', forge_urn: 'desk' } as const;
    const opened = openModel(document.body, model, `https://viewer.example/${reached}/`, left.signal);
    for (const step of steps.slice(0, reached)) {
      await answer(step);
    }
    left.abort();
    // A step that was running when the model was closed is completed all the same.
    if (steps[reached]) {
      await answer(steps[reached]);
    }
    await opened;
    expect(told).toEqual(end);
  }
});
