/*
 * Lessons that run during a battle, each a coroutine that waits for its moment, points at
 * something and reports an id when done. Widgets are found through AvailableForOnboarding, and
 * longer lessons hand their last step to another script through OnboardManager. As the battle can
 * end during any wait, they look at BattleRunning again before they touch the stage.
 */
#include "features/older/onboarding/BattleScripts.h"

#include "battle/screen/GameStageView.h"
#include "battle/screen/SpeedToggleWidget.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/AbstractPickupWidget.h"
#include "battle/view/BattleEffects.h"
#include "engine/core/Class.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/HighlightScripts.h"
#include "features/older/onboarding/OnboardManager.h"
#include "foundation/RandomUtil.h"
#include "foundation/TimeManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

using engine::SceneObject;

namespace {

// Null while the current view isn't that of a battle stage, so callers have to check it.
GameStageView* View() {
  return dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView());
}

}  // namespace

// --- Cards ---

engine::Routine HighlightCards::OnExecute() {
  // Looks at each card's button four times a second and puts a hand on those that have been ready,
  // but unused, for long enough. The wait is in real time, so that it also goes on while the game
  // is paused and can take the hands away.
  constexpr float pause = 0.25f;
  struct Card {
    float ReadyFor = 0;
    engine::Ref<SceneObject> Hand;
  };
  std::vector<Card> cards(m_Count);
  for (; BattleRunning(); co_await engine::RealSeconds(pause)) {
    for (size_t i = 0; i < cards.size(); ++i) {
      auto& [readyFor, hand] = cards[i];
      // A pause counts as if no button were ready: the hands go, and the patience starts from 0
      // afterwards.
      SceneObject* button =
          TimeManager::IsGamePaused()
              ? nullptr
              : AvailableForOnboarding::FindWidget("unitButtonEnabled_Slot_" + std::to_string(i));
      // With a patience of 1 the fourth look in a row that finds the button reaches 4 x 0.25 and
      // brings the hand. A single look without it starts the count again.
      readyFor = button ? readyFor + pause : 0;
      if (!button && hand) Destroy(hand.Get());
      if (readyFor >= m_Patience && !hand) hand = Pane().HighlightUI(button, 180, {0, 1, 0});
    }
  }
  Report(m_Reports);
}

// --- What fallen enemies leave ---

namespace {

// The battle stands still until it is taken.
class HighlightPickup final : public OnboardScript {
 public:
  HighlightPickup(SceneObject* pickup, LocKey text, std::string reports)
      : m_Pickup(pickup), m_Text(text), m_Reports(std::move(reports)) {}

 private:
  // Input is blocked and the game paused before the pickup is lifted out, so that nothing else can
  // be tapped or move meanwhile.
  engine::Routine OnExecute() override {
    GlassPaneManager::BlockInput();
    TimeManager::PauseGame();
    Pane().ShowOnScreenText(m_Text, TextBubble::Align::Top, TextBubbleClickMode::Ignore);
    const auto tap = LiftFromBattle(m_Pickup);
    co_await tap;
    // The wait may also end without a tap, and then the lesson doesn't count as done.
    if (tap->IsTapped) Report(m_Reports);
  }

  const engine::Ref<SceneObject> m_Pickup;
  const LocKey m_Text;
  const std::string m_Reports;
};

// Where an enemy falls at the moment.
std::optional<engine::Vector3> FindFall() {
  // Life is used up but the view is still there: only for that short time is there a place to
  // leave something at.
  const auto fallen = StageManager::Instance()->EnemyArmy->FindUnits(
      [](const UnitInstance& unit) { return unit.Life() <= 0 && unit.View(); });
  if (fallen.empty()) return {};
  return fallen.front()->View()->Position();
}

SceneObject* LeavePickup(PickupType kind, engine::Vector3 place) {
  // Each kind needs a template with its name in this folder, with an AbstractPickupWidget on it.
  SceneObject* pickup = engine::Instantiate("UI/Battle/Pickups/" + engine::NameOf(kind),
                                            engine::World::Find<BattleEffects>()->Host());
  pickup->Get<AbstractPickupWidget>()->Init(
      {.Uuid = 0, .Unit = nullptr, .Position = place, .Type = kind, .PieceId = 0});
  return pickup;
}

}  // namespace

// Waits for the first enemy to fall, leaves a pickup of a random kind there, and makes the player
// take it.
engine::Routine RequireClickPickup::OnExecute() {
  constexpr float rising = 1.5f;
  while (BattleRunning() && !FindFall()) co_await engine::NextFrame();
  if (!BattleRunning()) co_return;
  // The kinds must not be empty, as one of them is picked by index.
  const PickupType kind = m_Kinds[RandomUtil::Next(static_cast<int>(m_Kinds.size()))];
  // There is no wait since the loop saw a fallen enemy, so FindFall still has a place to give.
  const engine::Ref<SceneObject> pickup = LeavePickup(kind, *FindFall());
  co_await engine::Seconds(rising);
  // During the wait the pickup may have been removed or the battle have ended; the Ref is empty in
  // the first case.
  if (!pickup || !BattleRunning()) co_return;
  co_await OnboardManager::Start(engine::Make<HighlightPickup>(pickup, m_Text, m_Reports));
}

// --- Mana ---

engine::Routine ResourceUpgradeReminder::OnExecute() {
  constexpr float pause = 0.25f;
  // Index 0 means that the player hasn't upgraded yet. Once he does, or the battle ends, the
  // reminder isn't needed and the routine stops without a report.
  const auto hasSmallPot = [] {
    return BattleRunning() && StageManager::Instance()->PlayerArmy->CurrentResourceIndex == 0;
  };
  const char* button = "hud_resource_button";
  // Goes on until the time is up and the button can be used as well. With a limit of 10 that is 40
  // pauses at least, and more while the button isn't there.
  for (float waited = 0;
       hasSmallPot() && (waited < m_TimeLimit || !AvailableForOnboarding::FindWidget(button));
       waited += pause)
    co_await engine::Seconds(pause);
  if (!hasSmallPot()) co_return;
  co_await OnboardManager::Start(engine::Make<HighlightClickableUI>(
      button, HighlightClickableUI::Options{.Text = LocKey::OB_RESOURCE_CLICK_5, .PausesGame = true}));
}

// --- The screen ---

namespace {

// Newcomers see the fight as it is, until they are told of faster ones.
class DisableFFButton final : public OnboardScript {
  engine::Routine OnExecute() override {
    constexpr float pause = 0.25f;
    while (!BattleRunning()) co_await engine::RealSeconds(pause);
    // Only the icon is hidden; WaitForFastForward shows it again.
    if (View()) View()->SpeedWidget->Host()->Find("Icon")->SetActive(false);
    Report("disable_ff_button");
  }
};
REGISTER(DisableFFButton)

// Newcomers needn't know yet why the way to the league is shut.
class DisablePvPButton final : public OnboardScript {
  engine::Routine OnExecute() override {
    // With its collider off the button takes no taps, and FindWidget no longer finds it. If it
    // isn't on the screen now nothing is changed, but the script reports all the same.
    if (const SceneObject* button = AvailableForOnboarding::FindWidget("ui_pvp_button_disabled"))
      if (auto* collider = button->Get<engine::BoxCollider>()) collider->SetEnabled(false);
    Report("disable_pvp_button");
    // Nothing is awaited here, and this is what makes the function a coroutine.
    co_return;
  }
};
REGISTER(DisablePvPButton)

class WaitForFastForward final : public OnboardScript {
  // Gives the fight a few seconds, then lets any pause, such as that of another lesson, pass
  // before it starts its own.
  engine::Routine OnExecute() override {
    constexpr float delay = 3, pause = 0.25f;
    co_await engine::RealSeconds(delay);
    while (BattleRunning() && TimeManager::IsGamePaused()) co_await engine::RealSeconds(pause);
    if (!BattleRunning() || !View()) co_return;
    // The icon has to be back before the button is pointed at, as DisableFFButton may have hidden
    // it.
    View()->SpeedWidget->Host()->Find("Icon")->SetActive(true);
    co_await OnboardManager::Start(engine::Make<HighlightClickableUI>(
        "ui_fastforward_button",
        HighlightClickableUI::Options{.Text = LocKey::OB_FAST_FORWARD, .PausesGame = true}));
  }
};
REGISTER(WaitForFastForward)

// Where the road is longer than the window, the player drags it until he sees the enemy's tower.
class RequireScrollMap final : public OnboardScript {
  // Also false when the tower has fallen or the battle is over, so that the wait below can't hold
  // the player for something that won't come.
  static bool IsTowerHidden() {
    const UnitInstance* tower = BattleRunning() ? StageManager::Instance()->EnemyArmy->TowerUnit() : nullptr;
    return tower && tower->Life() > 0 && View() &&
           !View()->WorldCamera()->ContainsPosition(tower->PositionX());
  }

  engine::Routine OnExecute() override {
    constexpr float untilShown = 0.5f;
    co_await engine::RealSeconds(untilShown);
    // Where the tower is in view from the start there is nothing to drag, and the script ends
    // without a pause or a report.
    if (!IsTowerHidden()) co_return;
    GlassPaneManager::BlockInput();
    TimeManager::PauseGame();
    Pane().ShowOnScreenText(LocKey::OB_DRAG_SCREEN_1, TextBubble::Align::Top, TextBubbleClickMode::Ignore);
    Show("UI/GlassPane/Swipe");
    while (IsTowerHidden()) co_await engine::NextFrame();
    // Reached when the tower comes into view, but also when the battle ends or the view goes away.
    Report("scrolled_map");
  }
};
REGISTER(RequireScrollMap)

}  // namespace

}  // namespace game
