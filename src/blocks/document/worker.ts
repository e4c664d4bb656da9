// The part of the PDF renderer that reads documents, beside the page.
import './oldWebViews'
import 'pdfjs-dist/legacy/build/pdf.worker.mjs'

// Without a character map the renderer leaves the text out, and says nothing. An error that nobody catches tells the page.
const load = self.fetch
self.fetch = async (...asked) => {
  const answer = await load(...asked).catch(() => Response.error())
  if (!answer.ok) {
    setTimeout(() => {
      throw new Error(`Missing: ${asked[0]}`)
    })
  }
  return answer
}
