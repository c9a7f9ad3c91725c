export { default } from "#bundles/poker/res/sounds/poker_failue";
