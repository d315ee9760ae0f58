/*
 * Takes the viewer through its steps in a fixed order: load its files, register the extension,
 * initialize, start, load the document, show it. A step can't be interrupted, so the signal is
 * checked after the steps that wait. Releasing is left to one abort listener, which calls whatever
 * `end` holds at that time.
 */
import type { ViewedModel } from '../../../core/broadcaster';
import { loadScript, loadStyles } from '../../../core/load-script';
import type { ModelDocument } from './model-viewer-api';
import { MY_EXTENSION, myExtension } from './my-extension';

const HALF_AN_HOUR = 1800;

/** Shows a model in `place` until `abortSignal` is aborted. The viewer is an external script. */
export async function openModel(
  place: HTMLElement,
  { forge_token, forge_urn }: ViewedModel,
  viewerFolder: string,
  abortSignal: AbortSignal,
): Promise<void> {
  await Promise.all([
    loadScript(`${viewerFolder}viewer3D.min.js`),
    loadStyles(`${viewerFolder}style.min.css`),
  ]);
  // A listener added to a signal that is already aborted is never called, so this check must come
  // before `addEventListener`.
  if (abortSignal.aborted) {
    return;
  }
  const { Viewing } = window.Autodesk;
  let end = () => Viewing.shutdown();
  // Calls `end` through a function, so that the later assignment to `end` takes effect.
  abortSignal.addEventListener('abort', () => end());

  Viewing.theExtensionManager.registerExtension(MY_EXTENSION, myExtension(Viewing));
  await new Promise<void>((ready) =>
    Viewing.Initializer(
      {
        env: 'AutodeskProduction',
        api: 'derivativeV2',
        enableMemoryManagement: true,
        getAccessToken: (answer) => answer(forge_token, HALF_AN_HOUR),
      },
      ready,
    ),
  );
  if (abortSignal.aborted) {
    return;
  }
  const viewer = new Viewing.GuiViewer3D(place, {
    extensions: ['Autodesk.DocumentBrowser', MY_EXTENSION],
    theme: 'bim-theme',
  });
  // From here on there is a viewer to finish before the library is shut down. Nothing is awaited
  // since the last check, so no abort can slip in between.
  end = () => {
    viewer.finish();
    Viewing.shutdown();
  };
  const fault = viewer.start();
  if (fault) {
    throw new Error(`No model can be shown here: ${fault}`);
  }
  const document = await new Promise<ModelDocument>((resolve, reject) =>
    Viewing.Document.load(`urn:${forge_urn}`, resolve, (code, message) =>
      reject(new Error(`The model was refused: ${code} ${message}`)),
    ),
  );
  const view = document.getRoot().getDefaultGeometry();
  if (!view) {
    throw new Error('The model has nothing to show');
  }
  // If the model was closed meanwhile, `end` has already finished this viewer.
  if (!abortSignal.aborted) {
    await viewer.loadDocumentNode(document, view);
  }
}
