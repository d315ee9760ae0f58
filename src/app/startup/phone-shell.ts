/** Functions of the phone app that contains the client. A browser has none. */
export interface PhoneShell {
  platform: string;
  /** Like `window.open`. The target "_system" opens the phone's own browser. */
  openWindow: typeof window.open;
  colourStatusBar(colour: string): void;
  /** Protected storage of the device, the only place where a password may be kept. */
  credentials: {
    read(): Promise<string | undefined>;
    keep(password: string): Promise<void>;
    forget(): Promise<void>;
  };
  files: {
    /**
     * Writes a file into `folder`, which is in the device's downloads or, on iOS, in the app's documents. Replaces a
     * file of the same name. Returns the location of the file.
     */
    write(folder: string, name: string, content: Blob): Promise<string>;
    /** Opens a file in the app that the device uses for this type. */
    open(address: string, type: string): Promise<void>;
  };
  push: {
    /**
     * Starts to receive push notifications. When the user opens the app, its notifications disappear from the phone's
     * list.
     */
    listen(
      settings: { senderId: string; icon: 'notification_icon'; iconColour: '#0072C6' },
      handlers: {
        /**
         * Called soon after `listen`, and perhaps again later, with the id that the service needs to send notifications to
         * this phone.
         */
        registered(id: string): void;
        /**
         * Called when a push notification arrives while the app is open, or when the user taps one that arrived before.
         * The text may be missing.
         */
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

/** Connects the client with the phone app as soon as the device is ready, and then calls `onReady`. */
export function joinPhoneShell(onReady: (shell: PhoneShell) => void): void {
  document.addEventListener('deviceready', () => {
    const shell = window.phoneShell;
    if (!shell) {
      return;
    }
    window.open = shell.openWindow;
    shell.colourStatusBar(STATUS_BAR);
    if (/android/i.test(shell.platform)) {
      // Android resets the colour of the status bar during startup, so set it again.
      setTimeout(() => shell.colourStatusBar(STATUS_BAR), 2000);
    }
    // Listen in the capture phase, since menus stop clicks from bubbling.
    document.addEventListener('click', listenToLink, true);
    onReady(shell);
  });
}

/**
 * Adds `openOutside` to the clicked link as its last listener, so that it respects `preventDefault()` of the others.
 */
function listenToLink({ target }: Event): void {
  const link = (target as Element).closest('a[href^=http], a[href^="mailto:"], a[href^="tel:"]');
  link?.addEventListener('click', openOutside);
}

/**
 * Opens a link in the phone's browser, or in its app for e-mails or calls. The client's own web view has no way back from
 * another site.
 */
function openOutside(event: Event): void {
  if (!event.defaultPrevented) {
    event.preventDefault();
    window.open((event.currentTarget as HTMLAnchorElement).href, '_system');
  }
}
