#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// Lays an object over each symbol of a text: "Bring <33> along". The letters of a symbol keep their room and
// are not seen. A drawing that has a name needs only "[icon-gold]" in the text of any label.
class SymbolLabel final : public engine::Component {
 public:
  std::vector<std::string> Symbols{"<33>", "<4>"};
  FIELDS(Component, Symbols)

  enum class SpriteSize { Own, OfSymbol };
  // The sprite is the pattern of all that will be shown, and is itself hidden.
  void SetLabelAndSprite(engine::ui::Label* label, engine::ui::Widget* sprite, SpriteSize size);

  const std::string& Text() const { return m_Text; }
  void SetText(const std::string& text);

  // The label may be laid out anew at any time.
  void OnLateUpdate() override { PlaceSprites(); }

 private:
  struct Place {
    int Begin, Length;  // in code points of the label's text
  };
  void PlaceSprites();

  engine::Ref<engine::ui::Label> m_Label;
  engine::Ref<engine::ui::Widget> m_Pattern;
  SpriteSize m_Size = SpriteSize::Own;
  std::string m_Text;
  std::vector<Place> m_Places;
  std::vector<engine::Ref<engine::ui::Widget>> m_Sprites;  // those without a place wait for the next text
};

}  // namespace game
