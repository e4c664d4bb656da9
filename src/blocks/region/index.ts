// Where in the country something lies: provinces, cities and districts, and choosing one.
export { pickRegion } from './pick'
export { findRegions, type Region, regionTable } from './regions'
