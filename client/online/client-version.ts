import { platform } from "#client/platform/platform";

/** What the program calls itself that runs. Every login says it. An app's patches have versions of their own. */
export const client = { version: "3.2.1974" };

export async function findVersion(): Promise<void> {
  const app = platform().update;
  if (app) client.version = await (await import("#client/update/installation")).getLocalVersion(app);
}
