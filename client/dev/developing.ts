import { storage } from "#engine";

/** Put into the device's storage, it opens the tools and keys for developers, also in a finished build. */
const SETTING = "DEVELOPER";

/** Whether tools and keys for developers act. On a developer's own server they always do. */
export const isDeveloping = (): boolean => import.meta.env.DEV || storage.get(SETTING) !== null;
