#pragma once

#include "engine/core/EnumTable.h"
#include "engine/text/Font.h"
#include "foundation/Singleton.h"

namespace game {

// The fonts of the current language.
class FontManager final : public Singleton<FontManager> {
 public:
  INNER_ENUM(Style, Body, Title, Hint);

  engine::Ref<engine::Font> FallbackFont;
  FIELDS(Singleton, FallbackFont)

  // The fallback font while the style has none of its own.
  engine::Font* GetFont(Style style) const;
  void SetFont(Style style, engine::Font* font);

 private:
  std::map<Style, engine::Ref<engine::Font>> m_CurrentFonts;
};

struct FontUpdatedEvent {
  FontManager::Style Style;
  engine::Ref<engine::Font> Font;
};

}  // namespace game
