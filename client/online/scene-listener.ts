import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { Component } from "#engine";
import { declared, type Handlers, handlersOf } from "./handlers";

/**
 * One concern of a scene that hears the server: its messages, its state, its nodes. The scene's listener carries it and
 * hands it the messages that it declares in `handlers`.
 */
export abstract class Part<Listener extends SceneListener = SceneListener> {
  constructor(protected readonly listener: Listener) {}

  /** What it hears. A part that derives from another one names only what it adds or does in another way. */
  get handlers(): Handlers {
    return {};
  }

  /** The scene runs. No message has come yet. */
  start(): void {}
  /** The scene ends. */
  end(): void {}
  socketOpen(): void {}
  /** The reason is "CONNECT_FAIL" when the server could not be reached. */
  socketClose(_reason: string): void {}
}

/** The listeners of subclasses have parts that need to know them. */
// biome-ignore lint/suspicious/noExplicitAny: each part names the listener that it works for
export type PartClass<T extends Part<any> = Part<any>> = abstract new (listener: any) => T;

/**
 * Hears the server for a scene: every scene has one, on its root. It does next to nothing itself; its class names the
 * parts that do:
 *
 *     static override readonly parts = [Reconnection, PlayerNews, Rooms];
 *
 * A subclass names only what it adds. A part that derives from another one takes its place, and a message that several
 * declare goes to the last; the listener's own `handlers` come after those of its parts.
 */
export abstract class SceneListener extends Component {
  static readonly parts: readonly PartClass[] = [];

  #parts: readonly Part[] = [];

  get handlers(): Handlers {
    return {};
  }

  protected get allParts(): readonly Part[] {
    return this.#parts;
  }

  /** The part of that class, or the one that has taken its place. */
  part<T extends Part>(type: PartClass<T>): T {
    const found = this.#parts.find((part) => part instanceof type);
    if (!found) throw new Error(`${this.constructor.name} has no part ${type.name}`);
    return found as T;
  }

  override onLoad(): void {
    this.#parts = partsOf(this.constructor).map((type) => new type(this));
  }

  override start(): void {
    for (const part of this.#parts) part.start();
    this.begin();
    this.listenMessage();
  }

  /** What the scene does before it hears the first message. */
  protected begin(): void {}

  override onDestroy(): void {
    for (const part of this.#parts) part.end();
  }

  /** Takes over all messages and lets those go on that have waited for this scene. */
  listenMessage(): void {
    const delegate = SMessageControllerDelegate.getInstance();
    for (const one of [...this.#parts, this])
      for (const [id, handler] of handlersOf(one)) delegate.on(this, id, handler);
    delegate.listenSocketOpen(this, () => {
      for (const part of this.#parts) part.socketOpen();
    });
    delegate.listenSocketClose(this, (reason) => {
      for (const part of this.#parts) part.socketClose(reason);
    });
    SMessageController.getInstance().pauseDispatchMessage = false;
  }
}

function partsOf(type: object): (new (listener: SceneListener) => Part)[] {
  const parts: PartClass[] = [];
  for (const part of declared<readonly PartClass[]>(type, "parts").flat()) {
    const base = parts.findIndex((other) => part.prototype instanceof other);
    if (base < 0) parts.push(part);
    else parts[base] = part;
  }
  return parts as (new (
    listener: SceneListener,
  ) => Part)[];
}
