import { Component } from "#engine";

/** Goes when all that stood in it has gone. */
export class HallColumn extends Component {
  override start(): void {
    this.node.active = this.node.children.some(({ active }) => active);
  }
}
