/*
 * Builds the extension class from the parts of the viewer's library that it is given. `load`
 * listens for selections and adds the buttons, at once if there is a toolbar and otherwise when
 * one is created. `unload` undoes both. The two listeners are arrow functions in fields, because
 * they need `this` and because `removeEventListener` only finds the same function that was added.
 */
import type { ModelViewing, ToolbarButton, ToolbarGroup } from './model-viewer-api';

export const MY_EXTENSION = 'MyExtension';

/**
 * Creates the class of a viewer extension. It adds two buttons that show the model's front and back, and colours what
 * the user has selected.
 */
export function myExtension({ Extension, UI, SELECTION_CHANGED_EVENT, TOOLBAR_CREATED_EVENT }: ModelViewing) {
  return class MyExtension extends Extension {
    private subToolbar?: ToolbarGroup;

    load(): boolean {
      this.viewer.addEventListener(SELECTION_CHANGED_EVENT, this.colour);
      if (this.viewer.toolbar) {
        this.createUI();
      } else {
        this.viewer.addEventListener(TOOLBAR_CREATED_EVENT, this.createUI);
      }
      return true;
    }

    unload(): boolean {
      this.viewer.removeEventListener(SELECTION_CHANGED_EVENT, this.colour);
      // Does nothing if the toolbar was there from the start or has been created since.
      this.viewer.removeEventListener(TOOLBAR_CREATED_EVENT, this.createUI);
      if (this.subToolbar) {
        this.viewer.toolbar?.removeControl(this.subToolbar);
        this.subToolbar = undefined;
      }
      return true;
    }

    activate(): boolean {
      return true;
    }

    deactivate(): boolean {
      return true;
    }

    /**
     * Takes the first id only: `[7, 8]` colours 7, and an empty selection gives `undefined`. The
     * comparison with `undefined` lets an id of 0 through.
     */
    private readonly colour = ({ dbIdArray: [first] }: { dbIdArray: number[] }): void => {
      if (first !== undefined) {
        this.viewer.setThemingColor(first, new window.THREE.Vector4(0, 1, 1, 1));
      }
    };

    private readonly createUI = (): void => {
      // Without this, another toolbar event would add the buttons again.
      this.viewer.removeEventListener(TOOLBAR_CREATED_EVENT, this.createUI);
      this.subToolbar = new UI.ControlGroup('my-custom-view-toolbar');
      this.subToolbar.addControl(this.button('my-view-front-button', 'View front', 'front'));
      this.subToolbar.addControl(this.button('my-view-back-button', 'View Back', 'back'));
      this.viewer.toolbar?.addControl(this.subToolbar);
    };

    private button(id: string, name: string, face: string): ToolbarButton {
      const button = new UI.Button(id);
      button.addClass(id);
      button.setToolTip(name);
      // The button has no text, and screen readers don't read the viewer's tooltip.
      button.container.setAttribute('aria-label', name);
      // The other extension is looked up on each click, so it needn't be loaded when the button is
      // made.
      button.onClick = () => this.viewer.getExtension('Autodesk.ViewCubeUi').setViewCube(face);
      return button;
    }
  };
}
