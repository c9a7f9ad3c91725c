import { Signal } from "../core/signal";
import { type Atlas, Picture } from "../pictures/picture";
import { Element } from "../prefab/element";
import { Sound } from "../sound/sound";

/** What lies in a bundle's folder, by path below it with the extension. */
export interface BundleFiles {
  /** Prefabs, scenes, recipes: the modules, whose default export is the asset. */
  modules: Readonly<Record<string, { default?: unknown }>>;
  /** SVG files, as texts. */
  svgs: Readonly<Record<string, string>>;
  /** Picture and sound files, as addresses. */
  files: Readonly<Record<string, string>>;
}

/** Fetches a bundle's files: one chunk of the build, loaded once. */
export type BundleLoader = () => Promise<{ default: BundleFiles }>;

/** Brings the files of bundles to this device before they are loaded: a browser fetches them, an app has ways of its own. */
export interface BundleUpdater {
  /** Completes when all files are here. Fails when they can't be had, after several tries; it may be called again. */
  update(names: readonly string[]): Promise<void>;
  /** How much of them is here, from 0 to 1, and how often something has failed since it last went on. */
  progress(names: readonly string[]): { share: number; failures: number };
  /** The files are gone, because a newer version is online: only a new start helps. */
  readonly isOutdated: boolean;
}

/** Without a page, everything is at hand. */
const atHand: BundleUpdater = {
  update: async () => {},
  progress: () => ({ share: 1, failures: 0 }),
  isOutdated: false,
};

/** Prepares what must be decoded before it can be shown. The renderer puts its own in; without a screen there is nothing to do. */
export type Preparation = (bundle: Bundle) => Promise<void>;

/** Whether a file of a bundle is a picture; the others are sounds. */
export const isPictureFile = (path: string): boolean => /\.(png|jpg|webp)$/.test(path);

const withoutExtension = (path: string): string => path.replace(/\.[^./]+$/, "");

const sizeOfSvg = (svg: string): { width: number; height: number } => {
  const [, , width, height] = /viewBox="([\d.-]+)[ ,]+([\d.-]+)[ ,]+([\d.]+)[ ,]+([\d.]+)"/
    .exec(svg)
    ?.slice(1)
    .map(Number) ?? [0, 0, 100, 100];
  const side = (name: string) => Number(new RegExp(`<svg[^>]*\\b${name}="([\\d.]+)`).exec(svg)?.[1]);
  return { width: side("width") || width!, height: side("height") || height! };
};

/** The loaded assets of one folder below `bundles/`, by their path without the extension. */
export class Bundle {
  readonly #assets = new Map<string, unknown>();

  constructor(
    readonly name: string,
    readonly files: BundleFiles,
  ) {
    for (const [path, module] of Object.entries(files.modules)) {
      if (module.default !== undefined) this.#add(withoutExtension(path), module.default);
    }
    for (const [path, svg] of Object.entries(files.svgs)) {
      const { width, height } = sizeOfSvg(svg);
      const draw: Picture["recipe"]["draw"] = (pen) => pen.svg(svg, 0, 0, width, height);
      this.#add(withoutExtension(path), new Picture({ width, height, draw }));
    }
    for (const [path, address] of Object.entries(files.files)) this.#addFile(path, address);
  }

  /** The asset at a path, or null. What belongs to an atlas or a list of calls lies one step below it. */
  get(path: string): unknown {
    return this.#assets.get(path) ?? null;
  }

  /** The prefab or scene at a path; null when there is none, or something else. */
  prefab(path: string): Element | null {
    const asset = this.get(path);
    return asset instanceof Element ? asset : null;
  }

  /** The picture at a path; one of an atlas by the atlas's path, "/" and its name. */
  picture(path: string): Picture | null {
    const asset = this.get(path);
    return asset instanceof Picture ? asset : null;
  }

  /** Pictures by name, from one path. */
  atlas(path: string): Atlas | null {
    const asset = this.get(path);
    return isAtlas(asset) ? asset : null;
  }

  /** The sound at a path; a call by the path of its list, "/" and its name. */
  sound(path: string): Sound | null {
    const asset = this.get(path);
    return asset instanceof Sound ? asset : null;
  }

  /** The paths of all assets, for tools. */
  get paths(): string[] {
    return [...this.#assets.keys()];
  }

  #add(path: string, asset: unknown): void {
    this.#assets.set(path, asset);
    if (asset instanceof Picture || asset instanceof Sound) asset.path = `${this.name}/${path}`;
    if (isAtlas(asset) || isFamily(asset, Sound))
      for (const [name, member] of Object.entries(asset)) this.#add(`${path}/${name}`, member);
  }

  /** A file at the path of a recipe takes its place, wherever the recipe is used. */
  #addFile(file: string, address: string): void {
    const path = withoutExtension(file);
    const recipe = this.#assets.get(path);
    if (recipe instanceof Picture || recipe instanceof Sound) recipe.file = address;
    else if (!isPictureFile(file)) this.#add(path, Object.assign(new Sound(null), { file: address }));
    else throw new Error(`bundles/${this.name}/${file} needs a recipe at its path, which tells its size`);
  }
}

/** Whether an asset is a plain list of things of one kind, by name. */
const isFamily = <T>(
  asset: unknown,
  kind: new (...args: never[]) => T,
): asset is Readonly<Record<string, T>> =>
  typeof asset === "object" &&
  asset !== null &&
  Object.getPrototypeOf(asset) === Object.prototype &&
  Object.values(asset).every((member) => member instanceof kind);

const isAtlas = (asset: unknown): asset is Atlas => isFamily(asset, Picture);

/** All bundles of the program. A bundle is loaded when it is first needed and stays. */
export class Bundles {
  /** See {@link Preparation}. */
  prepare: Preparation = async () => {};
  /** See {@link BundleUpdater}. The start of the program puts in the one for its platform. */
  updater = atHand;

  /** A developer has saved a file: `now` has taken the place of `before`. What did not change is the same in both. */
  readonly renewed = new Signal<[now: Bundle, before: Bundle]>();

  #loaders: Readonly<Record<string, BundleLoader>> = {};
  #loaded = new Map<string, Bundle>();
  #loading = new Map<string, Promise<Bundle>>();

  /** Tells where the bundles are. The list comes from the folders below `bundles/`. */
  register(loaders: Readonly<Record<string, BundleLoader>>): void {
    this.#loaders = loaders;
  }

  /** All bundles that there are, loaded or not. */
  get names(): string[] {
    return Object.keys(this.#loaders);
  }

  /** The bundle if it is loaded, else null. */
  loaded(name: string): Bundle | null {
    return this.#loaded.get(name) ?? null;
  }

  /** Those that are loaded, in the order in which they came. */
  get allLoaded(): Bundle[] {
    return [...this.#loaded.values()];
  }

  /** Loads a bundle, once; a failed load may be tried again. */
  load(name: string): Promise<Bundle> {
    const known = this.#loaded.get(name);
    if (known) return Promise.resolve(known);
    let loading = this.#loading.get(name);
    if (!loading) {
      loading = this.#fetch(name).finally(() => this.#loading.delete(name));
      this.#loading.set(name, loading);
    }
    return loading;
  }

  /** Puts a bundle's new files in the place of those before; a developer's server calls it. */
  async renew(name: string, files: BundleFiles): Promise<void> {
    const before = this.#loaded.get(name);
    const now = await this.#open(name, files);
    if (before) this.renewed.emit(now, before);
  }

  async #fetch(name: string): Promise<Bundle> {
    const loader = this.#loaders[name];
    if (!loader) throw new Error(`There is no bundle "${name}"; there are: ${this.names.join(", ")}`);
    await this.updater.update([name]);
    return this.#open(name, (await loader()).default);
  }

  async #open(name: string, files: BundleFiles): Promise<Bundle> {
    const bundle = new Bundle(name, files);
    await this.prepare(bundle);
    this.#loaded.set(name, bundle);
    return bundle;
  }
}

/** The bundles of the program. */
export const bundles = new Bundles();
