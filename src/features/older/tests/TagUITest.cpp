/*
 * Checks that a controller hands its current tag to a reactor, which shows the objects listed for
 * that tag and hides the others.
 */
#include "features/older/TagUI.h"

#include "testing/GameTest.h"

namespace game {

namespace {

using TagUITest = GameTest;

TEST_F(TagUITest, ShowsWhatTheTemplateNamesForATag) {
  // Frame is in both entries, so the entry that doesn't match mustn't hide what the matching one
  // shows.
  engine::SceneObject* cell = FromTemplate(R"({
    "name": "Cell", "TagUIController": { "Reactors": ["."] },
    "SceneObjectActiveTagUIReactor": { "Entries": [
      { "Tag": "Rare", "SceneObjects": ["Frame"] }, { "Tag": "Epic", "SceneObjects": ["Frame", "Rays"] }] },
    "children": [{ "name": "Frame" }, { "name": "Rays" }] })");
  auto look = [&](const char* tag) {
    cell->Get<TagUIController>()->SetCurrentTag(tag);
    return std::pair(cell->Find("Frame")->IsActive(), cell->Find("Rays")->IsActive());
  };
  // Case doesn't matter, as "EPIC" finds "Epic". A tag without an entry hides both.
  EXPECT_EQ(look("EPIC"), std::pair(true, true));
  EXPECT_EQ(look("Rare"), std::pair(true, false));
  EXPECT_EQ(look("Common"), std::pair(false, false));
}

}  // namespace

}  // namespace game
