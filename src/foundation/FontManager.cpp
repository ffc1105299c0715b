#include "foundation/FontManager.h"

#include "engine/core/Class.h"
#include "foundation/EventManager.h"

namespace game {

void FontManager::OnCreate() {
  FontManager* earlier = Instance();
  if (earlier != this) engine::DestroyNow(earlier);
  Singleton::OnCreate();
  engine::World::KeepAcrossScenes(Host());
}

engine::Font* FontManager::GetFont(Style style) const {
  auto found = m_CurrentFonts.find(style);
  return found == m_CurrentFonts.end() ? FallbackFont.Get() : found->second.Get();
}

void FontManager::SetFont(Style style, engine::Font* font) {
  auto found = m_CurrentFonts.find(style);
  if (found != m_CurrentFonts.end() && found->second.Get() == font) return;
  m_CurrentFonts[style] = font;
  EventManager::QueueEvent(FontUpdatedEvent{style, font});
}

REGISTER(FontManager)

}  // namespace game
