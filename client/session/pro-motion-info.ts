import type { ProMotionBlock, ProMotionTab } from "#protocol/bodies/lobby";

/** The blocks of the activity board; `eall` is both. */
export const ProMotionType = { eAct: 1, eNotice: 2, eall: 3 } as const;
export type ProMotionType = (typeof ProMotionType)[keyof typeof ProMotionType];

/** The activities and notices that the server publishes. */
class ProMotions {
  /** Stands between the parts of jump keys and of the keys of what the player has seen. */
  readonly spliceKey = "/";

  allProMotionData: readonly ProMotionBlock[] | null = null;

  findProMotionDataByType(type: ProMotionType): ProMotionBlock | null {
    return this.allProMotionData?.find(({ promotion_type }) => promotion_type === type) ?? null;
  }

  findProMotionDataByID(type: ProMotionType, tab: number): ProMotionTab | null {
    return this.findProMotionDataByType(type)?.sub_data.find(({ tab_id }) => tab_id === tab) ?? null;
  }
}

export const ProMotionInfo = new ProMotions();
