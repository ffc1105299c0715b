/*
 * Two lessons that end in the unit album: both turn to the page of a unit, lift out the cards in
 * question and report only once one of them is tapped. They give up through HandBack when there is
 * nothing to show, when the album is not the current view, or when no tap came. The view is never
 * kept but looked up again through View(), because it can change during a wait.
 */
#include "features/older/onboarding/GalleryScripts.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/album/UnitGalleryView.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "ui/GlassPaneManager.h"
#include "ui/TabStrip.h"

namespace game {

using engine::SceneObject;

namespace {

const UnitInventory& Inventory() {
  return PlayerData::Get().Record<UnitInventory>();
}

// Null while another view is current, so a result from before a co_await says nothing about the
// time after it.
UnitGalleryView* View() {
  return dynamic_cast<UnitGalleryView*>(GameStateManager::GetCurrentView());
}

// Opens the page of the unit's people in the album.
engine::Yield TurnTo(const UnitPrototype& unit) {
  constexpr float turning = 0.5f;
  // Needs the album to be open: both callers test View() first, with no wait in between.
  View()->RaceTabs->Choose(static_cast<int>(unit.Race));
  return engine::RealSeconds(turning);
}

// Those of the people that it shows.
std::vector<SceneObject*> CardsOf(const std::vector<const UnitPrototype*>& units) {
  std::vector<SceneObject*> cards;
  if (!View()) return cards;
  // The place in this list serves as the child's number in the grid, so both must keep the same
  // order. Units that the current page does not list are left out, and the result may be empty.
  const auto shown = UnitGalleryView::LoadGalleryUnits(View()->CurrentRace());
  for (size_t i = 0; i < shown.size(); ++i)
    if (std::ranges::count(units, shown[i]) > 0)
      cards.push_back(View()->UnitGrid->Host()->Child(static_cast<int>(i)));
  return cards;
}

}  // namespace

engine::Routine HighlightGalleryCards::OnExecute() {
  constexpr float pause = 0.05f, longestWait = 5;
  GlassPaneManager::BlockInput();
  std::vector<const UnitPrototype*> units;
  // The base prototypes are collected because CardsOf compares pointers with the gallery's own
  // list.
  for (const auto& [unit, card] : Inventory().Inventory())
    if ((*card.*m_CanDoIt)(false)) units.push_back(card->Prototype()->BaseUnitPrototype());
  if (units.empty()) co_return HandBack();

  if (m_Text) Pane().ShowOnScreenText(*m_Text, TextBubble::Align::Top, TextBubbleClickMode::Ignore);
  if (!View()) co_await Lift(AvailableForOnboarding::FindWidget("hud_button_gallery"));
  // Looks about 100 times, every 0.05 seconds, and goes on as soon as the album is there.
  for (float waited = 0; waited < longestWait && !View(); waited += pause)
    co_await engine::RealSeconds(pause);
  if (!View()) co_return HandBack();
  Pane().GarbageCollect();
  // Only the page of the first unit is opened, so cards that belong to other pages are not lifted.
  co_await TurnTo(*units.front());
  const auto tap = Lift(CardsOf(units));
  co_await tap;
  if (!tap->IsTapped) co_return HandBack();
  Report(m_Reports);
}

namespace {

// The player's stars bring somebody new.
class HighlightReveal final : public OnboardScript {
  engine::Routine OnExecute() override {
    constexpr float readingTakes = 1;
    SceneObject* stars = AvailableForOnboarding::FindWidget("hud_star_icon");
    if (!stars) co_return HandBack();
    GlassPaneManager::BlockInput();
    PointAt(stars);
    co_await Pane().ShowOnScreenText(LocKey::OB_HIGHLIGHT_STARS, TextBubble::Align::Center,
                                     TextBubbleClickMode::Close, readingTakes);
    Pane().GarbageCollect();
    const UnitPrototype* unit = Inventory().ReturnRevealable();
    if (!View() || !unit) co_return HandBack();
    co_await TurnTo(*unit);
    // The page is chosen by the unit's race, but its card is found by the base prototype.
    const std::vector newcomer{unit->BaseUnitPrototype()};
    const auto tap = Lift(CardsOf(newcomer));
    co_await tap;
    if (!tap->IsTapped) co_return HandBack();
    Report("highlight_reveal");
  }
};
REGISTER(HighlightReveal)

}  // namespace

}  // namespace game
