/*
 * Turns a number of stars into a metal and a count of lit children, then has the row, if any,
 * placed again.
 */
#include "ui/StarComponent.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"

namespace game {

void StarComponent::SetData(int stars) {
  constexpr int inRow = 5;
  constexpr const char* Metals[] = {"star-lit", "star-lit-2", "star-lit-3"};
  // Seven stars give metal 1 and 2 lit; five stay at metal 0 with all lit. Zero gives 0 lit.
  int metal = std::clamp((stars - 1) / inRow, 0, 2);
  int lit = stars - metal * inRow;
  for (int i = 0; i < Host()->ChildCount(); ++i) {
    engine::SceneObject* star = Host()->Child(i);
    star->Get<engine::ui::Sprite>()->SetSpriteName(i < lit ? Metals[metal] : "star-unlit");
    star->SetActive(stars > 0 && (i < lit || ShowsUnlit));
  }
  if (auto* row = Find<engine::ui::Layout>()) row->Reposition();
}

REGISTER(StarComponent)

}  // namespace game
