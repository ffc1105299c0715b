/*
 * Maps each style to its font and announces changes on the event bus.
 */
#include "foundation/FontManager.h"

#include "foundation/EventManager.h"
#include "foundation/Managers.h"

namespace game {

engine::Font* FontManager::GetFont(Style style) const {
  auto found = m_CurrentFonts.find(style);
  return found == m_CurrentFonts.end() ? FallbackFont.Get() : found->second.Get();
}

void FontManager::SetFont(Style style, engine::Font* font) {
  auto found = m_CurrentFonts.find(style);
  // Setting the same font again stays silent, so that listeners don't refresh for nothing.
  if (found != m_CurrentFonts.end() && found->second.Get() == font) return;
  m_CurrentFonts[style] = font;
  EventManager::QueueEvent(FontUpdatedEvent{style, font});
}

MANAGER(FontManager)

}  // namespace game
