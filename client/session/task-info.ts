import { LoginInfo } from "./login-info";

/** A task that the player does by using the client, such as coming back. */
export interface UserActionTask {
  task_key: string;
  job_key: string;
  job_data: readonly { job_id: number; job_value: number; status: number }[];
}

/** The player's tasks. */
class Tasks {
  #userActions: readonly UserActionTask[] = [];

  constructor() {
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
