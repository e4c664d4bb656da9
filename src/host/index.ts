export * from './app'
export * from './bridge'
