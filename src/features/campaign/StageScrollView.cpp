#include "features/campaign/StageScrollView.h"

#include "engine/core/Class.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/TweenWidget.h"
#include "features/chat/GameNoticeManager.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"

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

// A figure on the map says something now and then, but not while a lesson or the town crier speaks.
class SpeechOnMap final : public engine::Component {
 public:
  std::vector<std::string> Lines;  // terms, one for each day in turn
  FIELDS(Component, MAYBE(Lines))

  void OnEnable() override {
    constexpr int64_t day = 24 * 3'600'000;
    if (!Lines.empty())
      Host()->FindInTree<engine::Localizer>()->SetTerm(
          Lines[TimeUtils::GetServerTimeMS() / day % Lines.size()]);
  }
  void OnUpdate() override {
    if (TutorialsManager::IsSpeaking() || PlayerData::Get().Record<GameNoticeManager>().Newest())
      Get<engine::ui::TweenAlpha>()->ResetToStart();
  }
};
REGISTER(SpeechOnMap)

}  // namespace game
