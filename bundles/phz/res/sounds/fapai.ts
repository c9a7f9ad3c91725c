export { default } from "#bundles/poker/res/sounds/dealcard";
