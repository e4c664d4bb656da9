// Files: what the server produces, tables as spreadsheets, and the app's own update.
export * from './files'
export * from './update'
