import { platform } from "#client/platform/platform";
import { settings } from "./settings";

/** Where the services over HTTP are: where it was set, else where the page comes from. */
export const webServer = (): string => settings.webServer || platform().origin;
