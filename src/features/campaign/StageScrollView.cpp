#include "features/campaign/StageScrollView.h"

#include "engine/core/Class.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/TweenWidget.h"
#include "features/tutorials/TutorialsManager.h"

namespace game {

engine::Rect StageScrollView::ContentBox() {
  const auto* picture = Host()->FindInTree<engine::ui::Backdrop>();
  if (!picture) return {};
  const engine::Bounds bounds = picture->BoundsIn(Host());
  return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}

void StageScrollView::OnUpdate() {
  ScrollView::OnUpdate();
  RestrictWithinBounds();
}

REGISTER(StageScrollView)

// A figure on the map says something now and then, but not while a lesson speaks.
class SpeechOnMap final : public engine::Component {
  void OnUpdate() override {
    if (TutorialsManager::Running() && TutorialsManager::Instance()->IsSpeaking())
      Get<engine::ui::TweenAlpha>()->ResetToStart();
  }
};
REGISTER(SpeechOnMap)

}  // namespace game
