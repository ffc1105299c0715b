/*
 * Checks that setting a tag switches on exactly the objects which the template lists for it.
 */
#include "ui/TagUI.h"

#include "engine/scene/Template.h"
#include "testing/GameTest.h"

namespace game {

namespace {

using TagUITest = GameTest;

TEST_F(TagUITest, ShowsWhatTheTemplateNamesForATag) {
  engine::SceneObject* original = engine::ReadTemplate("Cell", R"({
    "name": "Cell", "TagUIController": { "Reactors": ["."] },
    "SceneObjectActiveTagUIReactor": { "Entries": [
      { "Tag": "Rare", "SceneObjects": ["Frame"] }, { "Tag": "Epic", "SceneObjects": ["Frame", "Rays"] }] },
    "children": [{ "name": "Frame" }, { "name": "Rays" }] })");
  engine::SceneObject* cell = engine::Instantiate(original);
  // The copy must work without the object it was made from.
  DestroyNow(original);
  auto look = [&](const char* tag) {
    cell->Get<TagUIController>()->SetCurrentTag(tag);
    return std::pair(cell->Find("Frame")->IsActive(), cell->Find("Rays")->IsActive());
  };
  // Upper and lower case do not matter: this finds the entry "Epic".
  EXPECT_EQ(look("EPIC"), std::pair(true, true));
  EXPECT_EQ(look("Rare"), std::pair(true, false));
  // A tag without an entry switches off everything, including the frame left on by "Rare".
  EXPECT_EQ(look("Common"), std::pair(false, false));
}

}  // namespace

}  // namespace game
