/** What the shell around the page offers on a phone. In a browser there is none. */
export interface PhoneShell {
  platform: string;
  /** As `window.open`; the target "_system" is the phone's own browser. */
  openWindow: typeof window.open;
  colourStatusBar(colour: string): void;
  /** The device's protected storage, the only place that a password may be kept in. */
  credentials: {
    read(): Promise<string | undefined>;
    keep(password: string): Promise<void>;
    forget(): Promise<void>;
  };
  files: {
    /**
     * Into this folder of the device's downloads or, on iOS, of the app's documents, in place of a file that has this
     * name. Tells where it lies.
     */
    write(folder: string, name: string, content: Blob): Promise<string>;
    /** In the app that the device has for this type. */
    open(address: string, type: string): Promise<void>;
  };
  push: {
    /** From now on. A registration may come again at any time. What the phone itself shows goes when the app is opened. */
    listen(
      settings: { senderId: string; icon: 'notification_icon'; iconColour: '#0072C6' },
      heard: {
        registered(id: string): void;
        /** Also what came while the app was paused, once it is tapped. Some have no words. */
        received(push: { message?: string; additionalData?: { titleMobile?: string; type?: string } }): void;
      },
    ): void;
  };
}

declare global {
  interface Window {
    phoneShell?: PhoneShell;
  }
}

const STATUS_BAR = '#0072c6';

/** Takes up the shell once it says that the device is ready, and hands it to `joined`. */
export function joinPhoneShell(joined: (shell: PhoneShell) => void): void {
  document.addEventListener('deviceready', () => {
    const shell = window.phoneShell;
    if (!shell) {
      return;
    }
    window.open = shell.openWindow;
    shell.colourStatusBar(STATUS_BAR);
    if (/android/i.test(shell.platform)) {
      // Android paints its own colour once more while it starts.
      setTimeout(() => shell.colourStatusBar(STATUS_BAR), 2000);
    }
    // Clicks are heard on their way in, since menus let none out.
    document.addEventListener('click', listenToLink, true);
    joined(shell);
  });
}

/** Listens to the link itself, so that a view that does something else with a click on it has its turn before. */
function listenToLink({ target }: Event): void {
  (target as Element).closest('a[href^=http]')?.addEventListener('click', openOutside);
}

/** The page's own web view has no way back from another site. */
function openOutside(event: Event): void {
  if (!event.defaultPrevented) {
    event.preventDefault();
    window.open((event.currentTarget as HTMLAnchorElement).href, '_system');
  }
}
