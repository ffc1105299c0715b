/*
 * Fills the time before a battle with its backdrop and title, the squad, a hint and a row of
 * lanterns. OnStart reads all of it from the current battle, which must exist by then; OnUpdate
 * lights the lanterns and counts down the time for reading. The hint is kept outside the
 * component, so it outlives a single screen.
 */
#include "battle/screen/BattleLoadingScreen.h"

#include "battle/modes/BattleMode.h"
#include "battle/screen/HintPool.h"
#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "foundation/RandomUtil.h"
#include "model/UnitInventoryItem.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"
#include "ui/UnitPreview.h"

namespace game {

using engine::SceneObject;

namespace {

// Crossings are short: a hint comes again until one could read it.
struct PresentHint {
  std::string Text;  // its key
  float SecondsLeft = 0;
};
engine::Static<PresentHint> present;

}  // namespace

void BattleLoadingScreen::ShowScenery(engine::ui::Sprite& picture, std::string stage) {
  // Cuts the name from its end until a drawing is found: "forest-night-rain", then "forest-night",
  // then "forest". If none is there, the picture stays as it was.
  while (!engine::Atlas::WithDrawing("backdrop-" + stage)) {
    const size_t weather = stage.rfind('-');
    if (weather == std::string::npos) return;
    stage.resize(weather);
  }
  picture.SetSpriteName("backdrop-" + stage);
}

void BattleLoadingScreen::OnStart() {
  ShowStage();
  ShowCrew();
  LoadHintInfo();
}

void BattleLoadingScreen::ShowStage() {
  const BattleInstance& battle = *StageManager::FindBattle();
  ShowScenery(*Backdrop, battle.Prototype.Stage);
  StageName->SetTerm(BattleMode::Of(battle.Id.Type).Title(battle.Id));
}

void BattleLoadingScreen::ShowCrew() {
  int place = 0;
  // The place moves on only for a card that is shown, so towers leave no gap. Cards beyond the
  // last place are left out.
  for (const auto& card : StageManager::Instance()->PlayerArmy->UnitsDatas())
    if (card->Prototype()->UnitType != UnitType::Tower && place < Crew->ChildCount())
      AddUnitPreview(Crew->Child(place++), *card->Prototype());
}

void BattleLoadingScreen::LoadHintInfo() {
  const HintPool* pool = HintPools.Find(StageManager::FindBattle()->Prototype.HintPool);
  Hint->SetActive(pool && !pool->TextKeys.empty());
  // Below this line the pool exists and has at least one text.
  if (!Hint->IsActiveSelf()) return;
  constexpr float reading = 5;
  const auto& texts = pool->TextKeys;
  // A hint that was seen for 2 of its 5 seconds comes again for the other 3, but only if this
  // battle's pool has it, too.
  if (present->SecondsLeft <= 0 || std::ranges::count(texts, present->Text) == 0)
    *present = {RandomUtil::RandomValue(texts), reading};
  // The text is sure to be found, as it was either in the list or has just been drawn from it. Its
  // place also picks the picture.
  const auto hint = std::ranges::find(texts, present->Text) - texts.begin();
  // The token is set before the text is fetched, so that the text can contain it.
  I18NManager::SetToken("pvpLevelMin", std::to_string(GameConfig::Get().PvpMinPlayerLevel));
  HintLabel->SetText(GameManager::GetText(present->Text));

  const std::string& name = hint < std::ssize(pool->Templates) ? pool->Templates[hint] : "";
  auto* picture = engine::Resources::Find<SceneObject>("Hints/" + name);
  // Without a picture of its own, the hint gets any one from the folder, or none if that is empty.
  if (!picture)
    if (auto all = engine::Resources::FindAll<SceneObject>("Hints"); !all.empty())
      picture = RandomUtil::RandomValue(all);
  if (picture) engine::Instantiate(picture, HintParentNode)->SetLayerOfTree(Host()->Layer());
}

// --- The lanterns ---

void BattleLoadingScreen::OnUpdate() {
  constexpr float secondsForLantern = 0.07f;
  m_Seconds += engine::Clock::RealFrameTime();
  present->SecondsLeft -= engine::Clock::RealFrameTime();
  const BattleInstance* battle = StageManager::FindBattle();
  int count = Lanterns->ChildCount();
  // The last lantern waits until the battle runs. Of 10, 7 are lit after half a second and 9 after
  // two; when the battle runs, the rest follow in the same frame.
  int due = battle && battle->IsRunning
                ? count
                : std::min(static_cast<int>(m_Seconds / secondsForLantern), count - 1);
  while (m_Lit < due) Light(m_Lit++);
}

void BattleLoadingScreen::Light(int lantern) {
  constexpr float flaring = 0.12f;
  SceneObject* lit = Lanterns->Child(lantern);
  lit->Get<engine::ui::Sprite>()->SetSpriteName("lantern");
  // The lantern starts a quarter larger and shrinks to its normal size.
  engine::TweenScale::Begin(lit, flaring, engine::Vector3(1))->From = engine::Vector3(1.25f);
}

REGISTER(BattleLoadingScreen)

}  // namespace game
