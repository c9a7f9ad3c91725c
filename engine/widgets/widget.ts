import { Component } from "../core/component";

/** Base of the engine's own components: all data, so that a clone takes over every public field. */
export abstract class Widget extends Component {
  override clonedFields(): readonly string[] {
    return Object.keys(this).filter((name) => name !== "node" && name !== "life");
  }

  /** A field changed that is seen. (Constructors of subclasses set fields before there is a node.) */
  protected redraw(): void {
    this.node?.spoil();
  }
}
