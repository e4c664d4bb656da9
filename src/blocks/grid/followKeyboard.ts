/**
 * Some browsers lay their keyboard over the page and push its upper part out of view. The page then takes what is left
 * of the screen, so that the head of a sheet stays in sight while it is filled in.
 */
export function followKeyboard(): void {
  const { visualViewport, document } = window
  const follow = () => {
    const { height, offsetTop, scale } = visualViewport!
    const isCovered = scale < 1.01 && innerHeight - height > 100
    const { style } = document.body
    style.top = isCovered ? `${offsetTop}px` : ''
    style.bottom = isCovered ? `${innerHeight - height - offsetTop}px` : ''
  }
  visualViewport?.addEventListener('resize', () => {
    follow()
    document.activeElement?.scrollIntoView({ block: 'nearest' })
  })
  visualViewport?.addEventListener('scroll', follow)
}
