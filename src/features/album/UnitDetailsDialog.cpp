/*
 * Drives the dialog for one card out of a list: leafing, raising the card and previewing other
 * stars. Init stores the list and the position, and Refresh redraws everything from them. While a
 * preview is held, the portrait, figure, stars and attributes come from a temporary item, but the
 * card count, button and explanation stay with the owned card. The count runs as a routine beside
 * this; Init and Turn stop it so that the next Refresh starts one for the new card.
 */
#include "features/album/UnitDetailsDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/album/UnitCards.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "ui/HeroIconItem.h"
#include "ui/PageMarks.h"
#include "ui/StarComponent.h"
#include "ui/SwipeToChangePage.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// One of the stars: as long as a finger rests on it, the card is shown with so many.
class UnitRarityPreviewButton final : public engine::Component {
 public:
  int Rarity = 1;
  FIELDS(Component, Rarity)

  void OnPress(bool isPressed) {
    auto* dialog = Host()->FindInParents<UnitDetailsDialog>();
    isPressed ? dialog->StartRarityPreview(Rarity) : dialog->StopRarityPreview();
  }
  METHODS(Component, OnPress)
};

REGISTER(UnitRarityPreviewButton)

}  // namespace

void UnitDetailsDialog::Init(const Card& unitItemToShow, std::vector<Card> quickSwitchList) {
  m_Cards = std::move(quickSwitchList);
  // The search compares pointers, not units. A card that is not in the list is appended, and the
  // index, which then equals the old size, points at it.
  m_Index = static_cast<int>(std::ranges::find(m_Cards, unitItemToShow) - m_Cards.begin());
  if (m_Index == std::ssize(m_Cards)) m_Cards.push_back(unitItemToShow);
  m_Preview = nullptr;
  StopRoutine(m_Counting);
  RefreshSoon();
}

void UnitDetailsDialog::OnStart() {
  Leaf->OnSwipeLeftRelease += engine::Bind<&UnitDetailsDialog::OnNextBtnClick>(this);
  Leaf->OnSwipeRightRelease += engine::Bind<&UnitDetailsDialog::OnLastBtnClick>(this);
}

void UnitDetailsDialog::Turn(int step) {
  // At either end the index stays put: a step of 1 on the last of 4 cards leaves it at 3.
  m_Index = std::clamp(m_Index + step, 0, static_cast<int>(m_Cards.size()) - 1);
  m_Preview = nullptr;
  StopRoutine(m_Counting);
  Refresh();
}

void UnitDetailsDialog::Refresh() {
  if (m_Cards.empty()) return;
  const UnitInventoryItem& own = *m_Cards[m_Index];
  const UnitInventoryItem& card = m_Preview ? *m_Preview : own;
  const UnitPrototype& unit = *card.Prototype();
  const auto hero = AsHero(card);
  const bool isKnown = !card.CardLocked;

  NameLabel->SetTerm(unit.LocKey);
  People->SetText(KnapsackUnitDetailsDialog::KindOf(unit));
  Portrait->SetSpriteName(HeroIconItem::LargePortraitOf(*hero));
  constexpr float dark = 0.25f;
  Portrait->SetColor(isKnown ? engine::Color() : engine::Color(dark, dark, dark));
  Figure->SetActive(isKnown);
  KnapsackUnitDetailsDialog::ShowFigure(Figure, *hero);
  RaceIcon->SetSpriteName(unit.RaceIcon());
  Level->SetText(std::to_string(hero->Level));
  Stars->SetData(card.Rarity());
  Marks->Show(m_Index, static_cast<int>(m_Cards.size()));
  Last->SetActive(m_Index > 0);
  Next->SetActive(m_Index + 1 < std::ssize(m_Cards));

  Attributes->Host()->SetActive(isKnown);
  if (isKnown) Attributes->Show(hero);
  Explain->Host()->SetActive(!isKnown);
  Explain->SetTerm(own.CanUnlock(false) ? "UI_UNIT_DIALOG_EXPLAIN_UNLOCK"
                                        : "UI_UNIT_DIALOG_EXPLAIN_COLLECT_MORE_CARDS");

  // A refresh in the middle of a count, such as one for a preview, must not start it over.
  if (!m_Counting.IsRunning()) m_Counting = StartRoutine(CountCards(m_Cards[m_Index]));
  EvolveButton->Host()->SetActive(own.CalcEvolveCost() >= 0);
  EvolveText->SetTerm(own.CardLocked ? "UI_GALLERY_CARD_UNLOCK2_READY" : "UI_DIALOG_UNIT_EVOLVE");
  const bool isReady = own.CanUnlock(false) || own.CanEvolve(false);
  // Only the style changes here. A press on a button that is not ready still reaches
  // OnEvolvePressed, where a refusal by Raise brings up the tip.
  engine::ApplyStyle(*EvolveButton, isReady ? "button-main" : "button-not-yet");
}

// Those that came since he last looked are counted one by one, as far as the next star needs them.
engine::Routine UnitDetailsDialog::CountCards(Card card) {
  auto show = [&](int cards) { ShowCardCount(*card, cards, *CardCount, *CardCountBar); };
  const int known = std::max(card->LastViewedCardCount, 0), cost = card->CalcEvolveCost();
  // With 2 known, 30 owned and a cost of 10, the count runs from 2 to 10, and the line after the
  // loop then shows 30 at once. At the highest star there is no cost to stop at, so it runs to the
  // full number.
  const int counted = cost < 0 ? card->CardCount : std::min(card->CardCount, cost);
  if (known < counted) {
    constexpr float before = 0.5f, forEach = 0.05f, shortest = 0.5f, longest = 2;
    const auto added = static_cast<float>(counted - known);
    // 8 added cards would take 0.4 seconds and are stretched to 0.5; 100 would take 5 and are cut
    // to 2.
    const float seconds = engine::Clamp(added * forEach, shortest, longest);
    // Time starts below zero, and the max in the loop turns that into 0, so the old number stands
    // for half a second before it climbs.
    for (float time = -before; time < seconds; time += engine::Clock::RealFrameTime()) {
      show(known + static_cast<int>(added * std::max(time, 0.f) / seconds));
      co_await engine::NextFrame();
    }
    // Set only after the loop, so a count that was stopped halfway begins at the old number again
    // next time.
    card->LastViewedCardCount = counted;
  }
  show(card->CardCount);
}

void UnitDetailsDialog::OnEvolvePressed() {
  if (Rising->IsPlaying()) return;  // a double tap is one
  auto& inventory = PlayerData::Get().Record<UnitInventory>();
  // The owned card is raised, even if a preview is on display.
  if (!inventory.Raise(m_Cards[m_Index])) return TipDialog::Show("OldMaps/MoreCards");
  inventory.Save();
  MoreStars->SetActive(false);
  Rising->Stop();
  Rising->Play("Rises");
}

void UnitDetailsDialog::StartRarityPreview(int rarity) {
  const UnitInventoryItem& own = *m_Cards[m_Index];
  const UnitPrototype* row = FindUnitPrototype(own.Prototype(), rarity);
  // There is nothing to preview for a locked card, for a star that has no row, or for the star the
  // card already has.
  if (own.CardLocked || !row || rarity == own.Rarity()) return;
  // A separate item, so the owned card keeps its own stars and count.
  m_Preview = std::make_shared<UnitInventoryItem>(row);
  Refresh();
}

void UnitDetailsDialog::StopRarityPreview() {
  // The exchange clears the preview before the redraw, which would otherwise draw it again. If
  // none was started, a release redraws nothing.
  if (std::exchange(m_Preview, nullptr)) Refresh();
}

REGISTER(UnitDetailsDialog)

}  // namespace game
