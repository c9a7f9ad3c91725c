/** A point or a distance in design units, y up. */
export interface Vec2 {
  x: number;
  y: number;
}

/** A point without ceremony: `vec()` is the origin. */
export const vec = (x = 0, y = 0): Vec2 => ({ x, y });

/** In design units, unless something else is said. */
export interface Size {
  width: number;
  height: number;
}

/** A box by its lower left corner. */
export class Rect {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  /** The smallest upright box around the points. */
  static around(points: readonly Vec2[]): Rect {
    const xs = points.map((p) => p.x);
    const ys = points.map((p) => p.y);
    const [left, bottom] = [Math.min(...xs), Math.min(...ys)];
    return new Rect(left, bottom, Math.max(...xs) - left, Math.max(...ys) - bottom);
  }

  get right(): number {
    return this.x + this.width;
  }

  get top(): number {
    return this.y + this.height;
  }

  get center(): Vec2 {
    return vec(this.x + this.width / 2, this.y + this.height / 2);
  }

  /** Edges count as inside. */
  contains(point: Vec2): boolean {
    return point.x >= this.x && point.x <= this.right && point.y >= this.y && point.y <= this.top;
  }

  /** Boxes that only touch do not. */
  intersects(other: Rect): boolean {
    return this.x < other.right && other.x < this.right && this.y < other.top && other.y < this.top;
  }
}

/** An affine map: x' = a x + c y + tx, y' = b x + d y + ty. */
export class Matrix {
  constructor(
    readonly a = 1,
    readonly b = 0,
    readonly c = 0,
    readonly d = 1,
    readonly tx = 0,
    readonly ty = 0,
  ) {}

  /** This map after `first`: apply `first`, then this. */
  after(first: Matrix): Matrix {
    return new Matrix(
      this.a * first.a + this.c * first.b,
      this.b * first.a + this.d * first.b,
      this.a * first.c + this.c * first.d,
      this.b * first.c + this.d * first.d,
      this.a * first.tx + this.c * first.ty + this.tx,
      this.b * first.tx + this.d * first.ty + this.ty,
    );
  }

  /** Where the map takes a point. */
  apply({ x, y }: Vec2): Vec2 {
    return vec(this.a * x + this.c * y + this.tx, this.b * x + this.d * y + this.ty);
  }

  /** The upright box around what a box becomes. */
  around({ x, y, right, top }: Rect): Rect {
    return Rect.around(
      [vec(x, y), vec(right, y), vec(x, top), vec(right, top)].map((corner) => this.apply(corner)),
    );
  }

  /** The way back. A map that flattens everything (scale 0) leads back to the origin. */
  inverse(): Matrix {
    const det = this.a * this.d - this.b * this.c;
    if (det === 0) return new Matrix(0, 0, 0, 0, 0, 0);
    const [a, b, c, d] = [this.d / det, -this.b / det, -this.c / det, this.a / det];
    return new Matrix(a, b, c, d, -(a * this.tx + c * this.ty), -(b * this.tx + d * this.ty));
  }
}

export const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** The value, or the limit that it has passed. */
export const clamp = (value: number, low: number, high: number): number =>
  Math.min(Math.max(value, low), high);
