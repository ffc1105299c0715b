/*
 * Leads the player through putting his squads together. The scripts share a pattern: they block
 * input, lift cards or buttons, and wait for a tap. The dialog or view may go away during a wait,
 * so it is looked up again afterwards instead of being kept. ArmyScreenIntro and
 * RequireSwipeToSecondSquad hand their step back when it is gone, and report at the end, which
 * completes the step.
 */
#include "engine/core/Class.h"
#include "engine/ui/WrapContent.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/OnboardScript.h"
#include "features/older/platforms/SquadPlatformsView.h"
#include "features/squad/EditSquadView.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "settings/LocKey.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/HeroIconItem.h"

namespace game {

using engine::SceneObject;

namespace {

// Where the player puts his squads together.
class SquadScript : public OnboardScript {
 protected:
  // Null when no dialog or a different one is current.
  static EditSquadView* View() { return dynamic_cast<EditSquadView*>(DialogManager::CurrentDialog()); }

  // Through the door of the main screen, unless he is there already.
  engine::Routine GoThere() {
    constexpr float longestWait = 1.5f, pause = 0.05f, opening = 0.75f;
    GlassPaneManager::BlockInput();
    if (View()) co_return;
    SceneObject* door = nullptr;
    // Looks about thirty times, every 0.05 seconds, as the button may not be there yet.
    for (float waited = 0; waited < longestWait && !door; waited += pause) {
      co_await engine::RealSeconds(pause);
      door = AvailableForOnboarding::FindWidget("hud_button_army");
    }
    // Gives up without a sign; the caller finds out by asking for View() again.
    if (!door) co_return;
    Pane().ShowOnScreenText(LocKey::OB_GOTO_ARMY, TextBubble::Align::Center, TextBubbleClickMode::Ignore);
    co_await Lift(door);
    Pane().GarbageCollect();
    // Gives the dialog time to open before the caller looks for it.
    co_await engine::RealSeconds(opening);
  }

  // Both lists read through View(), so it must have been checked just before. They may be empty;
  // Lift then gives a wait that ends untapped.
  static std::vector<SceneObject*> Members() { return FreeCards(*View()->Places); }
  static std::vector<SceneObject*> WhoMayJoin() { return FreeCards(*View()->Cards->Host()); }

 private:
  // Those without a shade can be taken.
  static std::vector<SceneObject*> FreeCards(const SceneObject& holder) {
    std::vector<SceneObject*> cards;
    for (const auto* card : holder.GetAllInTree<HeroIconItem>())
      if (!card->Host()->Find("Shade")->IsActiveSelf()) cards.push_back(card->Host());
    return cards;
  }
};

// One card leaves, another one comes.
class ArmyScreenIntro final : public SquadScript {
  engine::Routine OnExecute() override {
    constexpr float pause = 0.75f, readingTakes = 2;
    co_await GoThere();
    // Covers a door that wasn't found as well as a dialog that didn't open.
    if (!View()) co_return HandBack();
    Pane().ShowOnScreenText(LocKey::OB_ARMY_INTRO, TextBubble::Align::Top, TextBubbleClickMode::Ignore);
    const auto leaves = Lift(Members());
    co_await leaves;
    // The wait also ends when the lifted cards are gone; going on without a tap would teach the
    // second half to someone who hasn't done the first.
    if (!leaves->IsTapped) co_return HandBack();
    Pane().GarbageCollect();
    co_await engine::RealSeconds(pause);
    // The dialog may have closed during the pause, and WhoMayJoin would then read through null.
    if (!View()) co_return HandBack();
    const auto comes = Lift(WhoMayJoin());
    co_await comes;
    if (!comes->IsTapped) co_return HandBack();
    Pane().GarbageCollect();
    // Awaited, unlike the intro text, which has to stand while the cards are lifted.
    co_await Pane().ShowOnScreenText(LocKey::OB_ARMY_OUTRO, TextBubble::Align::Center,
                                     TextBubbleClickMode::Close, readingTakes);
    // The same text as the done name of "Army Intro".
    Report("army_intro");
  }
};
REGISTER(ArmyScreenIntro)

class HighlightArmyBar final : public SquadScript {
  engine::Routine OnExecute() override {
    // Doesn't open the dialog itself: started elsewhere, it ends at once.
    if (!View()) co_return;
    GlassPaneManager::BlockInput();
    const auto tap = Lift(Members());
    co_await tap;
    if (tap->IsTapped) Report("unequip_first_unit");
  }
};
REGISTER(HighlightArmyBar)

class HighlightArmyGallery final : public SquadScript {
  engine::Routine OnExecute() override {
    if (!View()) co_return;
    GlassPaneManager::BlockInput();
    co_await Lift(WhoMayJoin());
  }
};
REGISTER(HighlightArmyGallery)

// Where his squads stand side by side, he swings over to the second one, opens its place, and puts it
// together.
class RequireSwipeToSecondSquad final : public OnboardScript {
  static bool IsThere() { return dynamic_cast<SquadPlatformsView*>(GameStateManager::GetCurrentView()); }

  engine::Routine OnExecute() override {
    // Squads are counted from 0.
    constexpr int second = 1;
    // Held by reference, so the loop below sees the index change as he swipes.
    const auto& squads = PlayerData::Get().Record<PlayerSquads>();
    if (!IsThere()) co_return HandBack();
    GlassPaneManager::BlockInput();
    Pane().ShowOnScreenText(LocKey::OB_SQUAD_UNLOCK, TextBubble::Align::Top, TextBubbleClickMode::Ignore);
    Show("UI/GlassPane/Swipe");
    while (IsThere() && squads.CurrentPlayerSquadIndex != second) co_await engine::NextFrame();
    // The loop ends in two ways, and only arriving at the second squad may go on.
    if (!IsThere()) co_return HandBack();
    constexpr float landing = 0.75f;
    Pane().GarbageCollect();
    co_await engine::RealSeconds(landing);
    // In this order: the place is opened first, then the way to its squad. After each wait it
    // matters just that he is still in this view, not whether he tapped.
    for (const char* button : {"squad_slot_unlock", "hud_button_army"}) {
      co_await Lift(AvailableForOnboarding::FindWidget(button));
      if (!IsThere()) co_return HandBack();
      Pane().GarbageCollect();
    }
    // The done name of "Go To Second Squad", though no widget has been used at this point.
    Report("ui_mainscreen_scrollright");
  }
};
REGISTER(RequireSwipeToSecondSquad)

}  // namespace

}  // namespace game
