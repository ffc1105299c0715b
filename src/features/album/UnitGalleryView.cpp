/*
 * Runs the gallery of collectable units, one race per tab, and the door that leads to it. The view
 * picks and sorts the base rows for the chosen tab and lets the grid fill one cell for each. A
 * cell reads its state from the shared UnitInventory: no item means face down, an item means
 * owned, perhaps still locked. A click opens the details dialog for an item, or adds one with 0
 * cards through Reveal if the player has enough stars.
 */
#include "features/album/UnitGalleryView.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "features/album/UnitCards.h"
#include "features/album/UnitDetailsDialog.h"
#include "features/oldmaps/MapChooserView.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/GlassPaneManager.h"
#include "ui/HeroIconItem.h"
#include "ui/StarComponent.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

UnitInventory& Inventory() {
  return PlayerData::Get().Record<UnitInventory>();
}

bool CanRaiseACard(std::optional<Race> race = {}) {
  return Inventory().ReturnUnlockable(race) || Inventory().ReturnEvoleable(race);
}

// Whom he could reveal he may also leave covered: the door tells him once.
const FeatureDoor door("GALLERY", [] { TransitionEffectManager::ChangeState<UnitGalleryState>(); },
                       {.HasNews = [] { return Inventory().HasUnseenRevealable() || CanRaiseACard(); }});

// The tab of a people, with a mark while something can be done for one of them.
class UnitGalleryRaceTab final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> News;
  FIELDS(Refreshed, News)

  void Refresh() override {
    // The position among the siblings serves as the index into Tabs, so the tab objects must stand
    // in the same order as that list and have no other siblings before them.
    const auto place = static_cast<size_t>(Host()->SiblingIndex());
    const auto race = static_cast<Race>(Host()->FindInParents<TabStrip>()->Tabs[place].Id);
    News->SetActive(Inventory().ReturnRevealable(race) || CanRaiseACard(race));
  }
};

REGISTER(UnitGalleryRaceTab)

}  // namespace

// --- A people ---

Race UnitGalleryView::CurrentRace() const {
  return static_cast<Race>(RaceTabs->Chosen());
}

std::vector<const UnitPrototype*> UnitGalleryView::LoadGalleryUnits(Race race) {
  // Rarity 1 picks the base row, so a unit does not appear once for each star.
  auto units = Units.FindAll(
      [=](const UnitPrototype& unit) { return unit.Race == race && unit.IsCollectable && unit.Rarity == 1; });
  // Sorted by stars needed, then by cost: (1, 80) comes before (5, 20), and (5, 20) before (5,
  // 50). Equal pairs keep the order in which they were found.
  std::ranges::stable_sort(
      units, {}, [](const UnitPrototype* unit) { return std::pair(unit->StarUnlock, unit->BaseSpawnCost); });
  return units;
}

std::vector<std::shared_ptr<UnitInventoryItem>> UnitGalleryView::EnabledUnits() const {
  // Built from the same sorted rows as the grid, so leafing follows the order on screen and skips
  // units that are still face down.
  std::vector<std::shared_ptr<UnitInventoryItem>> cards;
  for (const UnitPrototype* unit : LoadGalleryUnits(CurrentRace()))
    if (auto card = Inventory().FindUnit(unit->Id)) cards.push_back(card);
  return cards;
}

void UnitGalleryView::Refresh() {
  Inventory().LookAtRevealable(CurrentRace());
  StarCount->SetText(std::to_string(Inventory().StarCount()));
  UnitGrid->Show(LoadGalleryUnits(CurrentRace()), GalleryCardTemplate,
                 [](UnitGalleryItem& cell, const UnitPrototype* unit) { cell.Init(*unit); });
}

void UnitGalleryTopHud::OnBackButton() {
  TransitionEffectManager::ChangeState<MapChooserState>();
}

// --- A card ---

void UnitGalleryItem::Init(const UnitPrototype& baseUnit) {
  m_BaseUnit = &baseUnit;
  // A grid refresh during the turn would show the new face too early; Reveal calls Init again at
  // the right moment.
  if (m_IsRevealing) return;
  auto card = Inventory().FindUnit(baseUnit.Id);
  // Units that need at most 1 star are never face down: they get an item with 0 cards the first
  // time they are shown.
  if (!card && baseUnit.StarUnlock <= 1) card = Inventory().AddCards(&baseUnit, 0);
  // Without an item, a temporary one supplies the face.
  Card->SetData(*AsHero(card ? *card : UnitInventoryItem(&baseUnit)));
  LockedRoot->SetActive(!card);
  OwnedRoot->SetActive(card != nullptr);
  RequiredStars->SetText(std::to_string(baseUnit.StarUnlock));
  if (card) {
    Card->SetGrey(card->CardLocked);
    Card->Stars->SetData(card->Rarity());
    ShowCardCount(*card, card->CardCount, *CardCount, *CardCountBar);
  }
  // Lights up for whatever a click can lead to: an unlock or a star for an owned card, a reveal
  // for one that is face down.
  ClickOverlay->SetActive(card ? card->CanUnlock(false) || card->CanEvolve(false)
                               : baseUnit.CanBeRevealAt(Inventory().StarCount()));
}

void UnitGalleryItem::OnClick() {
  if (auto card = Inventory().FindUnit(m_BaseUnit->Id))
    return DialogManager::PopDialog<UnitDetailsDialog>()->Init(
        card, Host()->FindInParents<UnitGalleryView>()->EnabledUnits());
  if (!m_BaseUnit->CanBeRevealAt(Inventory().StarCount())) return TipDialog::Show("UI_GALLERY_CARD_UNLOCK2");
  StartRoutine(Reveal());
}

engine::Routine UnitGalleryItem::Reveal() {
  constexpr float seconds = 0.15f;
  const engine::Vector3 size = Host()->LocalScale();
  // Lives in the routine until its end, so it covers both halves of the turn.
  InputBlock block;
  // Set before the item is added, since from then on Init would find it and draw the card as
  // owned.
  m_IsRevealing = true;
  // Added and saved before the animation, so the card stays revealed even if the turn is cut
  // short.
  Inventory().AddCards(m_BaseUnit, 0);
  Inventory().Save();
  engine::PlaySound("page.turn");
  // The width shrinks to 0 while the height stays, and the face is swapped when nothing of it can
  // be seen.
  engine::TweenScale::Begin(Host(), seconds, {0, size.y, 1});
  co_await engine::RealSeconds(seconds);
  // Must be cleared before Init, which would otherwise return without drawing the new face.
  m_IsRevealing = false;
  Init(*m_BaseUnit);
  engine::PlaySound("reward.lands");
  engine::TweenScale::Begin(Host(), seconds, size)->Easing = engine::Easing::BackOut;
}

REGISTER(UnitGalleryState)
REGISTER(UnitGalleryView)
REGISTER(UnitGalleryTopHud)
REGISTER(UnitGalleryItem)

}  // namespace game
