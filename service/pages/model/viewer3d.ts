import { mdiHomeOutline } from '@mdi/js';

import type { Part } from './desk';
import { ModelView } from './model-view';
import { Button, ControlGroup } from './toolbar';
import { ViewCube } from './view-cube';

interface Extension {
  load(): boolean;
  unload(): boolean;
}

interface Model {
  name: { it: string; en: string };
  parts: Part[];
}

type Answer = (token: string, lasts: number) => void;

const SELECTION_CHANGED_EVENT = 'aggregateSelection';
const TOOLBAR_CREATED_EVENT = 'toolbarCreated';

const folder = new URL('.', (document.currentScript as HTMLScriptElement).src);
const extensions = new Map<string, new (viewer: GuiViewer3D, options: object) => Extension>();
let token = '';

/** Error code of the real viewer for each HTTP status. */
const codes: Record<number, number> = { 401: 4, 403: 4, 404: 5 };

/** Simulates the real viewer's API, as far as the client uses it. */
class GuiViewer3D extends EventTarget {
  toolbar?: ControlGroup;
  private readonly root = document.createElement('div');
  private readonly status = document.createElement('p');
  private readonly lang = document.documentElement.lang === 'en' ? 'en' : 'it';
  private readonly cube = new ViewCube(this.lang, (face) => this.view?.turn(face));
  private loaded: Extension[] = [];
  private view?: ModelView;

  constructor(
    private readonly place: HTMLElement,
    private readonly options: { extensions?: string[]; theme?: string },
  ) {
    super();
  }

  start(): number {
    this.root.className = `model-viewer ${this.options.theme ?? ''}`;
    this.status.role = 'status';
    this.place.append(this.root);
    for (const name of this.options.extensions ?? []) {
      const Extension = extensions.get(name);
      // Built-in extensions of the real viewer are not simulated.
      if (Extension) {
        const extension = new Extension(this, this.options);
        extension.load();
        this.loaded.push(extension);
      }
    }
    return 0;
  }

  finish(): void {
    this.loaded.forEach((extension) => extension.unload());
    this.loaded = [];
    this.view?.end();
    this.root.remove();
  }

  async loadDocumentNode(_document: unknown, { name, parts }: Model): Promise<void> {
    const view = new ModelView(
      parts,
      (camera) => this.cube.follow(camera),
      (id) => {
        this.status.textContent = parts[id - 1]?.name[this.lang] ?? '';
        this.tell(SELECTION_CHANGED_EVENT, { dbIdArray: id ? [id] : [] });
      },
    );
    this.view = view;
    view.element.ariaLabel = name[this.lang];
    this.root.append(view.element, this.cube.element, this.status);

    this.toolbar = new ControlGroup('guiviewer3d-toolbar');
    const own = new ControlGroup('navTools');
    const home = new Button('home');
    home.setToolTip({ it: 'Vista iniziale', en: 'Home' }[this.lang]);
    home.setIcon(mdiHomeOutline);
    home.onClick = () => view.home();
    own.addControl(home);
    this.toolbar.addControl(own);
    this.root.append(this.toolbar.container);
    this.tell(TOOLBAR_CREATED_EVENT);
  }

  /** Red, green and blue are numbers from 0 to 1. */
  setThemingColor(id: number, colour: Vector4): void {
    const parts = [colour.x, colour.y, colour.z].map((part) => Math.round(part * 255));
    this.view?.colour(id, `#${parts.map((part) => part.toString(16).padStart(2, '0')).join('')}`);
  }

  getExtension(name: string): ViewCube | null {
    return name === 'Autodesk.ViewCubeUi' ? this.cube : null;
  }

  private tell(name: string, data: object = {}): void {
    this.dispatchEvent(Object.assign(new Event(name), data));
  }
}

class Vector4 {
  constructor(
    readonly x: number,
    readonly y: number,
    readonly z: number,
    readonly w: number,
  ) {}
}

const Document = {
  async load(
    id: string,
    onLoad: (document: object) => void,
    onFailure: (code: number, message: string) => void,
  ): Promise<void> {
    const address = new URL(`models/${encodeURIComponent(id)}`, folder);
    const answer = await fetch(address, { headers: { Authorization: `Bearer ${token}` } }).catch(
      () => undefined,
    );
    if (!answer?.ok) {
      onFailure(codes[answer?.status ?? 0] ?? 3, answer?.statusText ?? 'No answer');
      return;
    }
    const model: unknown = await answer.json();
    onLoad({ getRoot: () => ({ getDefaultGeometry: () => model }) });
  },
};

Object.assign(window, {
  THREE: { Vector4 },
  Autodesk: {
    Viewing: {
      SELECTION_CHANGED_EVENT,
      TOOLBAR_CREATED_EVENT,
      GuiViewer3D,
      Document,
      UI: { Button, ControlGroup },
      Extension: class {
        constructor(
          readonly viewer: GuiViewer3D,
          readonly options: object,
        ) {}
      },
      theExtensionManager: {
        registerExtension: (name: string, extension: new () => Extension) => {
          const isNew = !extensions.has(name);
          extensions.set(name, extensions.get(name) ?? extension);
          return isNew;
        },
      },
      Initializer({ getAccessToken }: { getAccessToken(answer: Answer): void }, ready: () => void): void {
        getAccessToken((given) => {
          token = given;
          ready();
        });
      },
      shutdown(): void {
        token = '';
      },
    },
  },
});
