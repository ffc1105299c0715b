#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "features/campaign/SpeechOnMap.h"
#include "features/chat/GameNoticeManager.h"
#include "features/chat/NoticeText.h"
#include "features/tutorials/TutorialsManager.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"

namespace game {

namespace {

// Runs each notice once across a strip of the main screen. What comes elsewhere waits for the player, and so
// does what comes while he is told something that is meant for him. That interrupts a notice, which then
// begins anew.
class TownCrier final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Strip;
  engine::Ref<engine::ui::Panel> Window;  // in which the text runs
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, Strip, Window, Text)

  void OnEnable() override { WaitForOthers(); }
  void OnUpdate() override {
    if (TutorialsManager::IsSpeaking() || SpeechOnMap::IsGreeting()) WaitForOthers();
    if (m_IsPlaying) return;
    const GameNoticeManager::Notice* notice = Notices().Newest();
    if (!notice || engine::Clock::RealTime() < m_MayCallAt) return;
    m_IsPlaying = true;
    Strip->SetActive(true);
    ShowNotice(*Text, notice->Id, notice->Param);
    Run();
  }

  // A notice that was interrupted by another screen is not shown again.
  void OnDisable() override {
    if (DataManager::NativePlayerData()) OnPlayNoticeOver();
  }

 private:
  static GameNoticeManager& Notices() { return PlayerData::Get().Record<GameNoticeManager>(); }

  void WaitForOthers() {
    constexpr double pause = 2;
    m_MayCallAt = engine::Clock::RealTime() + pause;
    m_IsPlaying = false;
    Strip->SetActive(false);
  }

  void Run() {
    constexpr float unitsInSecond = 150;
    engine::SceneObject* text = Text->Host();
    const float half = (text->Get<engine::ui::Label>()->Width() + Window->ViewSize().x) / 2;
    text->SetLocalPosition({half, 0, 0});
    auto* way = engine::TweenPosition::Begin(text, 2 * half / unitsInSecond, {-half, 0, 0});
    way->OnFinished.Set(engine::Bind<&TownCrier::OnPlayNoticeOver>(this));
  }

  void OnPlayNoticeOver() {
    if (!std::exchange(m_IsPlaying, false)) return;
    Notices().OnPlayNoticeOver();
    Strip->SetActive(false);
  }

  bool m_IsPlaying = false;
  double m_MayCallAt = 0;
};

REGISTER(TownCrier)

}  // namespace

}  // namespace game
