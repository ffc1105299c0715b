/*
 * Lessons at the gate of the old maps, and one at squad training. The gate lessons wait frame by
 * frame with the input still free until the gate shows, and give up when the view or their reason
 * has gone. After that, two of them block the input, point at things and explain them. Each wait
 * may end in another view, so what is needed next is tested again before it is used.
 */
#include "engine/core/Class.h"
#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Layout.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/OnboardScript.h"
#include "features/oldmaps/MapChooserView.h"
#include "features/oldmaps/MapEntries.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/SquadTrainingView.h"
#include "model/PlayerData.h"
#include "settings/LocKey.h"
#include "ui/GlassPaneManager.h"

namespace game {

using engine::SceneObject;

namespace {

using Align = TextBubble::Align;

// On the old maps, where the gate is in the middle.
class GateScript : public OnboardScript {
 protected:
  static MapTracking& Tracking() { return PlayerData::Get().Record<MapTracking>(); }
  static MapChooserView* View() { return dynamic_cast<MapChooserView*>(GameStateManager::GetCurrentView()); }
  // Also false without a view, so whoever has just seen it true may use View() without another
  // test.
  static bool IsAtGate() { return View() && View()->AtGate->IsActive(); }

  static engine::Yield Explain(LocKey text, Align align) {
    constexpr float readingTakes = 1;
    return Pane().ShowOnScreenText(text, align, TextBubbleClickMode::Close, readingTakes);
  }
};

// Shows nothing and blocks nothing: it only reports that the player has come to the gate by
// himself.
class FirstGate final : public GateScript {
  engine::Routine OnExecute() override {
    while (View() && !IsAtGate()) co_await engine::NextFrame();
    if (!View()) co_return HandBack();
    Report("first_gate");
  }
};
REGISTER(FirstGate)

// All goals are reached: he is led through.
class FirstGateClick final : public GateScript {
  engine::Routine OnExecute() override {
    constexpr float untilSeen = 1.5f;
    while (View() && Tracking().IsPortalWideOpen() && !IsAtGate()) co_await engine::NextFrame();
    // The loop ends in three ways: the view has gone, the portal is no longer wide open, or the
    // gate is there. Only the last may go on.
    if (!View() || !Tracking().IsPortalWideOpen()) co_return HandBack();
    GlassPaneManager::BlockInput();
    co_await engine::RealSeconds(untilSeen);
    // The player may have left the gate in these 1.5 seconds, and the button below is reached
    // through the view.
    if (!IsAtGate()) co_return HandBack();
    PointAt(View()->GoThroughButton->Host());
    co_await Explain(LocKey::OB_GATE_4, Align::Top);
    if (!IsAtGate()) co_return HandBack();
    Report("first_gate_click");
    View()->OnGoThrough();
  }
};
REGISTER(FirstGateClick)

// All battles are won, but not all goals are reached: he sees which, and where.
class FirstMissedObjective final : public GateScript {
  static bool IsAnyMissed() {
    // While Victory is still open this is false as well, so the script then gives up at once and
    // does not wait for the battles to be won.
    return Tracking().IsObjectiveDone(GateObjective::Victory) && !Tracking().IsPortalWideOpen();
  }

  engine::Routine OnExecute() override {
    constexpr float untilSeen = 1;
    while (View() && IsAnyMissed() && !IsAtGate()) co_await engine::NextFrame();
    if (!View() || !IsAnyMissed()) co_return HandBack();
    GlassPaneManager::BlockInput();
    co_await engine::RealSeconds(untilSeen);
    if (!IsAtGate()) co_return HandBack();
    // Both marks may appear together, as each goal is tested for itself.
    if (!Tracking().IsObjectiveDone(GateObjective::Unharmed)) PointAt(View()->AtGate->Find("Unharmed"));
    if (!Tracking().IsObjectiveDone(GateObjective::TimeLimit)) PointAt(View()->AtGate->Find("InTime"));
    co_await Explain(LocKey::OB_GATE_2, Align::Bottom);

    Pane().GarbageCollect();
    // The explanation waited for the player, and GoToBattle uses the view without testing it.
    if (!View()) co_return HandBack();
    // Held as a Ref because the button belongs to the view, which may go during the wait; the test
    // after it relies on that.
    const engine::Ref<SceneObject> battle = GoToBattle();
    co_await engine::RealSeconds(untilSeen);
    if (!battle) co_return HandBack();
    PointAt(battle);
    co_await Explain(LocKey::OB_GATE_3, Align::Top);
    Report("first_missed_objective");
  }

  // Its map comes into the middle, and the stars that it still has glow.
  static SceneObject* GoToBattle() {
    // The first battle in this list with a goal still open is chosen, even if later ones have more
    // of them open.
    const auto battles = Tracking().Battles();
    const BattleSave& battle = **std::ranges::find_if(
        battles, [](const BattleSave* each) { return std::ranges::count(each->Objectives, false) > 0; });
    const auto& maps = Tracking().CurrentGate()->GateMaps;
    // The map's place among the gate's maps is also its child number under Entries, so both must
    // keep the same order: the third map has place 2 and is child 2.
    const auto place = std::ranges::find(maps, MapId::Of(battle.Id)) - maps.begin();
    SceneObject* map = View()->Entries->Host()->Child(static_cast<int>(place));
    View()->Center->CenterOn(map);
    // The stage id is used as an index into the map's buttons, counted from 0 in the order in
    // which the tree yields them.
    SceneObject* button = map->GetAllInTree<MapBattleButton>().at(battle.Id.StageId)->Host();
    // Goals and stars share their numbering: if only the first of three goals is reached, children
    // 1 and 2 of Stars get a mark.
    for (size_t goal = 0; goal < battle.Objectives.size(); ++goal)
      if (!battle.Objectives[goal])
        Show("UI/GlassPane/Mark", button->Find("Stars")->Child(static_cast<int>(goal)));
    return button;
  }
};
REGISTER(FirstMissedObjective)

// How long a squad trains, and that nobody has to wait for it.
class TrainingSkip final : public OnboardScript {
  engine::Routine OnExecute() override {
    constexpr float longestWait = 1.2f, pause = 0.05f, readingTakes = 1;
    if (!dynamic_cast<SquadTrainingView*>(GameStateManager::GetCurrentView())) co_return;
    GlassPaneManager::BlockInput();
    SceneObject* skip = nullptr;
    // The button may appear later than the view, so it is looked for every 0.05 seconds, about 24
    // times. The pause comes before each search, the first one too.
    for (float waited = 0; waited < longestWait && !skip; waited += pause) {
      co_await engine::RealSeconds(pause);
      skip = AvailableForOnboarding::FindWidget("training_1_skip");
    }
    // Without the button the lesson is still told, but only as text, and nothing is lifted.
    if (!skip) {
      co_await Pane().ShowOnScreenText(LocKey::OB_TRAINING_5, Align::Top, TextBubbleClickMode::Close,
                                       readingTakes);
      co_return HandBack();
    }
    // Not awaited, so that the text stands there while Lift below waits.
    Pane().ShowOnScreenText(LocKey::OB_TRAINING_4, Align::Top, TextBubbleClickMode::Ignore);
    co_await Lift(skip);
  }
};
REGISTER(TrainingSkip)

}  // namespace

}  // namespace game
