// Where in the country something lies: provinces, cities and districts, and choosing one.
export { pickRegion } from './pick'
export {
  citiesOf,
  findRegions,
  type Region,
  type RegionTable,
  regionName,
  regionTable,
} from './regions'
