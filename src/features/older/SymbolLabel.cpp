/*
 * Puts sprites over symbols such as "<name>" within a label's text. SetLabelAndSprite must come
 * first, as it supplies the label and the sprite to copy. SetText then marks the known symbols,
 * notes their places and readies enough sprites, and PlaceSprites lays these over the text by the
 * label's layout.
 */
#include "features/older/SymbolLabel.h"

#include <regex>

#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"

namespace game {

using engine::Vector2;
using engine::Vector3;

void SymbolLabel::SetLabelAndSprite(engine::ui::Label* label, engine::ui::Widget* sprite, SpriteSize size) {
  m_Label = label;
  m_Pattern = sprite;
  m_Size = size;
  label->Host()->SetActive(true);
  // The pattern itself stays hidden; its copies are switched on in SetText.
  sprite->Host()->SetActive(false);
}

void SymbolLabel::SetText(const std::string& text) {
  m_Text = text;
  m_Places.clear();
  std::string marked;
  size_t done = 0;
  static const std::regex anySymbol("<\\w+>");
  for (std::sregex_iterator match(text.begin(), text.end(), anySymbol), end; match != end; ++match) {
    // An unknown symbol leaves done where it is, so it is copied later as plain text.
    if (std::ranges::count(Symbols, match->str()) == 0) continue;
    marked += text.substr(done, match->position() - done) + "[00000000]";
    // The place counts the marks too: in "Hi <xp>!" the symbol begins at 3 + 10 = 13, with length
    // 4.
    m_Places.push_back({engine::CountCodePoints(marked), static_cast<int>(match->length())});
    marked += match->str() + "[-]";
    done = match->position() + match->length();
  }
  m_Label->SetText(marked + text.substr(done));

  std::erase(m_Sprites, nullptr);
  // Sprites are reused between texts; surplus ones are hidden, not destroyed.
  while (m_Sprites.size() < m_Places.size())
    m_Sprites.emplace_back(engine::Instantiate(m_Pattern.Get(), m_Label->Host()));
  for (size_t i = 0; i < m_Sprites.size(); ++i) m_Sprites[i]->Host()->SetActive(i < m_Places.size());
  PlaceSprites();
}

void SymbolLabel::PlaceSprites() {
  for (size_t i = 0; i < m_Places.size(); ++i) {
    if (!m_Sprites[i]) continue;
    const auto [begin, length] = m_Places[i];
    const engine::TextLayout& layout = m_Label->Layout();
    // Behind the last letter a new line may begin.
    const Vector2 first = layout.CursorPosition(begin), last = layout.CursorPosition(begin + length - 1);
    // The pattern needs at least three characters, so the divisor is 2 or more.
    const float letter = (last.x - first.x) / static_cast<float>(length - 1);  // below 0 from right to left
    const float middle = first.x + letter * static_cast<float>(length) / 2;
    // At most five letters wide: six letters of 10 from x = 10 have their middle at 40, so a
    // sprite of 50 begins at 15.
    const float width = std::abs(letter) * static_cast<float>(std::min(length, 5));
    engine::ui::Widget& sprite = *m_Sprites[i];
    sprite.SetPivot({0, 0.5f});
    if (m_Size == SpriteSize::OfSymbol) sprite.Host()->SetLocalScale(Vector3(width / sprite.Width()));
    const Vector2 place(middle - width / 2, first.y + layout.LineHeight() / 2);
    sprite.Host()->SetLocalPosition(Vector3(m_Label->TextOrigin() + place, 0));
  }
}

REGISTER(SymbolLabel)

}  // namespace game
