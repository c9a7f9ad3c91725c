/*
 * Keeps the action tasks of the present player, replaced as a whole by each list that isn't empty
 * and looked up by key.
 */
import type { UserActionTask } from "#protocol/bodies/login";
import { LoginInfo } from "./login-info";

/** The player's tasks. */
class Tasks {
  #userActions: readonly UserActionTask[] = [];

  constructor() {
    // Since an empty list clears nothing, this alone keeps one player's tasks from the next.
    LoginInfo.dispatch.on(this, LoginInfo.Event.NEW_PLAYER, () => {
      this.#userActions = [];
    });
  }

  /** An empty list leaves the last one. */
  initUserActionTaskInfo(tasks: readonly UserActionTask[]): void {
    if (tasks.length) this.#userActions = tasks;
  }

  getUserActionTaskInfoByJobKey(key: string): UserActionTask | undefined {
    return this.#userActions.find(({ job_key }) => job_key === key);
  }
}

export const TaskInfo = new Tasks();
