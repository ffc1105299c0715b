#include "features/older/onboarding/GalleryScripts.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "ui/GlassPaneManager.h"

namespace game {

using engine::SceneObject;

namespace {

const UnitInventory& Inventory() {
  return PlayerData::Get().Record<UnitInventory>();
}

// Each card of the gallery goes by the name of its base unit.
SceneObject* FindCard(const std::string& unit) {
  return AvailableForOnboarding::FindWidget("gallery_" + unit);
}

}  // namespace

engine::Routine HighlightGalleryCards::OnExecute() {
  constexpr float pause = 0.05f, longestWait = 5;
  GlassPaneManager::BlockInput();
  std::vector<std::string> units;
  for (const auto& [unit, card] : Inventory().Inventory())
    if ((*card.*m_CanDoIt)(false)) units.push_back(unit);
  if (units.empty()) co_return HandBack();

  if (m_Text) Pane().ShowOnScreenText(*m_Text, TextBubble::Align::Top, TextBubbleClickMode::Ignore);
  if (SceneObject* door = AvailableForOnboarding::FindWidget("hud_button_gallery")) {
    co_await Lift(door);
    Pane().GarbageCollect();
  }
  std::vector<SceneObject*> cards;
  for (float waited = 0; waited < longestWait && cards.empty(); waited += pause) {
    co_await engine::RealSeconds(pause);
    for (const std::string& unit : units)
      if (SceneObject* card = FindCard(unit)) cards.push_back(card);
  }
  if (cards.empty()) co_return HandBack();
  co_await Lift(cards);
  Report(m_Reports);
}

namespace {

// The player's stars show him somebody new.
class HighlightReveal final : public OnboardScript {
  engine::Routine OnExecute() override {
    constexpr float untilShown = 0.2f, readingTakes = 1;
    GlassPaneManager::BlockInput();
    co_await engine::RealSeconds(untilShown);
    if (SceneObject* stars = AvailableForOnboarding::FindWidget("hud_star_icon")) {
      PointAt(stars);
      co_await Pane().ShowOnScreenText(LocKey::OB_HIGHLIGHT_STARS, TextBubble::Align::Center,
                                       TextBubbleClickMode::Close, readingTakes);
      Pane().GarbageCollect();
    }
    const UnitPrototype* unit = Inventory().ReturnRevealable();
    SceneObject* card = unit ? FindCard(unit->BaseUnitId()) : nullptr;
    if (!card) co_return HandBack();
    co_await Lift(card);
    Report("highlight_reveal");
  }
};
REGISTER(HighlightReveal)

}  // namespace

}  // namespace game
