/*
 * Checks that sprites cover the symbols in a label's text. The text keeps each known symbol under
 * a colour code, so that it still takes up room, and the sprites are measured against the letters.
 * Changes of font size and text have to move, resize or hide them.
 */
#include "features/older/SymbolLabel.h"

#include "engine/ui/Label.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using SymbolLabelTest = GameTest;

TEST_F(SymbolLabelTest, EachSymbolHasASpriteInItsPlace) {
  engine::SceneObject* hint =
      FromTemplate(R"({ "name": "Hint", "SymbolLabel": { "Symbols": ["<33>", "<banner>"] },
    "children": [{ "name": "Text", "Label": {} }, { "name": "Flag", "Widget": { "Width": 50 } }] })");
  auto* label = hint->Find("Text")->Get<engine::ui::Label>();
  auto* symbols = hint->Get<SymbolLabel>();
  symbols->SetLabelAndSprite(label, hint->Find("Flag")->Get<engine::ui::Widget>(),
                             SymbolLabel::SpriteSize::OfSymbol);
  auto shown = [&] {
    std::vector<engine::Rect> areas;  // in the label
    for (engine::SceneObject* child : label->Host()->Children())
      if (child->IsActive()) {
        // The template gives the flag a width of 50, so the scale times 50 is the width on screen.
        // Height isn't compared and stays 0.
        const engine::Vector3 place = child->LocalPosition();
        areas.push_back({place.x, place.y, child->LocalScale().x * 50, 0});
      }
    return areas;
  };

  symbols->SetText("Bring <33> or <4> <33>");
  // The template doesn't list <4>, so it stays plain text and gets no sprite.
  EXPECT_EQ(label->Text(), "Bring [00000000]<33>[-] or <4> [00000000]<33>[-]");
  auto areas = shown();
  ASSERT_EQ(areas.size(), 2u);
  EXPECT_GT(areas[1].X, areas[0].X + areas[0].Width);
  // The text ends with a symbol, so the right edges of sprite and label must nearly meet.
  EXPECT_NEAR(areas[1].X + areas[1].Width, label->Area().X + label->Width(), label->FontSize() / 4);
  label->SetFontSize(2 * label->FontSize());
  // The text isn't set again: one frame has to be enough for the sprites to notice the new size.
  Frame();
  EXPECT_NEAR(shown()[0].Width, 2 * areas[0].Width, 1) << "it follows the letters";

  symbols->SetText("<banner>");
  areas = shown();
  ASSERT_EQ(areas.size(), 1u);
  EXPECT_NEAR(areas[0].Width, label->Width() * 5 / 8, label->FontSize() / 4);
  EXPECT_NEAR(areas[0].X + areas[0].Width / 2, 0, label->FontSize() / 4) << "in the middle of a long one";
  symbols->SetText("");
  EXPECT_TRUE(shown().empty());
}

}  // namespace
}  // namespace game
