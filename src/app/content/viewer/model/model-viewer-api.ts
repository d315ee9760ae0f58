/**
 * The parts of the 3D viewer's API that the client uses. The viewer is a script, which is loaded when the first model
 * is opened.
 */
export interface ModelViewing {
  readonly SELECTION_CHANGED_EVENT: string;
  readonly TOOLBAR_CREATED_EVENT: string;
  Initializer(options: ViewingOptions, ready: () => void): void;
  /** Releases everything that `Initializer` has set up. */
  shutdown(): void;
  Document: {
    load(
      id: string,
      onLoad: (document: ModelDocument) => void,
      onFailure: (code: number, message: string) => void,
    ): void;
  };
  GuiViewer3D: new (place: HTMLElement, options: { extensions: string[]; theme: string }) => ModelViewer;
  Extension: new (viewer: ModelViewer, options: object) => { readonly viewer: ModelViewer };
  theExtensionManager: { registerExtension(name: string, extension: unknown): boolean };
  UI: {
    Button: new (id: string) => ToolbarButton;
    ControlGroup: new (id: string) => ToolbarGroup;
  };
}

interface ViewingOptions {
  env: string;
  api: string;
  enableMemoryManagement: boolean;
  /** Called whenever the viewer needs an access token. `lifetime` is in seconds. */
  getAccessToken(answer: (token: string, lifetime: number) => void): void;
}

export interface ModelDocument {
  getRoot(): { getDefaultGeometry(): object | null };
}

export interface ModelViewer {
  readonly toolbar?: { addControl(control: ToolbarGroup): void; removeControl(control: ToolbarGroup): void };
  /** Returns an error code above 0 if this browser can't show models. */
  start(): number;
  finish(): void;
  loadDocumentNode(document: ModelDocument, view: object): Promise<unknown>;
  addEventListener(name: string, listener: (event: { dbIdArray: number[] }) => void): void;
  removeEventListener(name: string, listener: (event: { dbIdArray: number[] }) => void): void;
  setThemingColor(id: number, colour: object): void;
  getExtension(name: 'Autodesk.ViewCubeUi'): { setViewCube(face: string): void };
}

export interface ToolbarButton {
  readonly container: HTMLElement;
  onClick: () => void;
  addClass(name: string): void;
  setToolTip(text: string): void;
}

export interface ToolbarGroup {
  addControl(button: ToolbarButton): void;
}

declare global {
  interface Window {
    Autodesk: { Viewing: ModelViewing };
    /** Geometry library that comes with the viewer script. */
    THREE: { Vector4: new (x: number, y: number, z: number, w: number) => object };
  }
}
