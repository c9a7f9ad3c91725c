/** Constants of the client alone that several of its parts share. */

// Keys of what the client remembers on the device
/** the game (`AllGameID`) whose gold room was played last */
export const HALL_LASTGAMETAF = "HALL_LASTGAMETAF";
/** the game (`AllGameID`) for which a friends' room was created last */
export const HALL_LASTROOM = "HALL_LASTROOM";
/** its `GameType` */
export const HALL_LASTROOMTYPE = "HALL_LASTROOMTYPE";
/** begins the keys of the activities and notices that the player has seen */
export const HALL_ACTANDNOTICE = "HALL_ACTANDNOTICE";

/** Stands in some of the keys: a new number forgets what was kept under them. */
export const PRELODING_VERSION = 4;

/** Whether the message log shows the messages themselves. */
export const SHOW_LOG = true;
