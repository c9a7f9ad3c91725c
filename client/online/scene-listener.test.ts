/*
 * Checks how a scene listener gathers its parts, which handler gets a message, and how dispatch
 * waits for handlers that take time. Small parts write what they hear into one shared list, and a
 * test server sends the messages over a connection opened in the setup. Time moves only as far as
 * the cases run the stage's clock, so the order in the list shows what was held back.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { startMessages } from "#client/messages/testing";
import { startStage } from "#engine/testing";
import { NetId } from "#protocol/const";
import type { Handlers } from "./handlers";
import { Part, type PartClass, SceneListener } from "./scene-listener";

const heard: string[] = [];

class Seats extends Part {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_READY]: ({ index }) => heard.push(`ready ${index}`),
      [NetId.S2C_OUT_LINE]: () => heard.push("away"),
    };
  }

  override socketClose(reason: string): void {
    heard.push(`closed ${reason}`);
  }
}

/** A game's own. */
class LoudSeats extends Seats {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_READY]: ({ index }) => heard.push(`ready ${index}, loudly`),
    };
  }
}

class Results extends Part<Table> {
  override get handlers(): Handlers {
    return {
      // The promise that this returns is what holds the next message back. "seen" is written only
      // if the wait of two seconds ends with a truthy result.
      [NetId.S2C_GAME_INFO]: async () => {
        heard.push("result");
        if (await this.listener.wait(2)) heard.push("seen");
      },
    };
  }
}

class Table extends SceneListener {
  static override readonly parts: readonly PartClass[] = [Seats, Results];
}

class Game extends Table {
  /**
   * LoudSeats derives from Seats, so it takes that place in the inherited list: Seats, Results
   * becomes LoudSeats, Results.
   */
  static override readonly parts: readonly PartClass[] = [LoudSeats];

  override get handlers(): Handlers {
    return {
      [NetId.S2C_OUT_LINE]: () => heard.push("the game's own"),
    };
  }
}

let stage: ReturnType<typeof startStage>;
let messages: ReturnType<typeof startMessages>;

beforeEach(async () => {
  // The parts hold on to this very array, so it is emptied in place.
  heard.length = 0;
  stage = startStage();
  messages = startMessages(stage.clock);
  messages.controller.conn();
  await stage.clock.run(10);
});

describe("a scene's parts", () => {
  it("hear what they declare; a game's own take the place of those that they are built on", async () => {
    const game = stage.scene.addComponent(Game);
    await stage.clock.run(20);
    // Asking for the base class finds its replacement, because the lookup goes by `instanceof`.
    expect(game.part(Seats)).toBeInstanceOf(LoudSeats);
    messages.server.send(NetId.S2C_READY, { index: 2 });
    // Seats declares this message too, but the listener's own handlers are registered after those
    // of its parts, and the last one wins.
    messages.server.send(NetId.S2C_OUT_LINE, { index: 2 });
    await stage.clock.run(20);
    expect(heard).toEqual(["ready 2, loudly", "the game's own"]);
  });

  it("hold the next message until they have shown theirs; a scene that ends holds nothing", async () => {
    // Held by hand, as if a scene change were under way; the table's start releases it.
    messages.controller.pauseDispatchMessage = true;
    const table = stage.scene.addComponent(Table);
    for (const id of [
      NetId.S2C_GAME_INFO,
      NetId.S2C_OUT_LINE,
      NetId.S2C_GAME_INFO,
      NetId.S2C_OUT_LINE,
    ] as const)
      messages.server.send(id);
    // After one second the first result is still showing, so "away" has to wait. By 2.5 seconds it
    // has been heard and the second result has begun its own wait.
    await stage.clock.run(1000);
    expect(heard).toEqual(["result"]);
    await stage.clock.run(1500);
    expect(heard).toEqual(["result", "seen", "away", "result"]);
    // Destroyed in the middle of the second wait, which must not keep dispatch paused for the next
    // scene.
    table.destroy();
    await stage.clock.run(50);
    expect(messages.controller.pauseDispatchMessage).toBe(false);
    stage.scene.addComponent(Table);
    await stage.clock.run(50);
    messages.server.send(NetId.S2C_READY, { index: 1 });
    await stage.clock.run(50);
    expect(heard.at(-1)).toBe("ready 1");
  });

  it("learn of the connection", async () => {
    stage.scene.addComponent(Table);
    await stage.clock.run(20);
    messages.server.client!.close();
    await stage.clock.run(20);
    // The reason is empty here, hence the text ends in a space.
    expect(heard).toEqual(["closed "]);
  });
});
