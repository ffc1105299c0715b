#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class HeroIconItem;
class TabStrip;
class UnitInventoryItem;
enum class Race : int;
struct UnitPrototype;

// Everybody whom one can meet, as cards of the older kind. The old maps and the benches bring them.
class UnitGalleryState final : public AbstractGameState {
 public:
  UnitGalleryState()
      : AbstractGameState("unit_gallery", "UI/Screen/UnitGalleryView", "UI/TopHud/UnitGalleryTopHud") {}
};

// One people at a time, in the order in which the player's stars bring them.
class UnitGalleryView final : public AbstractUIView {
 public:
  engine::Ref<TabStrip> RaceTabs;
  engine::Ref<engine::ui::Grid> UnitGrid;
  engine::Ref<engine::SceneObject> GalleryCardTemplate;
  engine::Ref<engine::ui::Label> StarCount;
  FIELDS(AbstractUIView, RaceTabs, UnitGrid, GalleryCardTemplate, StarCount)

  void OnTab(int) { RefreshSoon(); }
  METHODS(AbstractUIView, OnTab)

  void Activate(AbstractGameState*) override {}
  void Cleanup(AbstractGameState*) override {}
  void Refresh() override;

  Race CurrentRace() const;
  // Their base rows.
  static std::vector<const UnitPrototype*> LoadGalleryUnits(Race race);
  // Of this people: those through whom the player can leaf.
  std::vector<std::shared_ptr<UnitInventoryItem>> EnabledUnits() const;
};

class UnitGalleryTopHud final : public AbstractTopHud {
 public:
  void ShowHud(IHudParent*) override {}
  void OnBackButton() override;
};

// Somebody's card: face down until the player has enough stars, then grey, and in colour once it is unlocked.
class UnitGalleryItem final : public engine::Component {
 public:
  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> LockedRoot, OwnedRoot;
  engine::Ref<engine::ui::Label> RequiredStars, CardCount;
  engine::Ref<engine::ui::ProgressBar> CardCountBar;
  engine::Ref<engine::SceneObject> ClickOverlay;  // the player can do something with it
  FIELDS(Component, Card, LockedRoot, OwnedRoot, RequiredStars, CardCount, CardCountBar, ClickOverlay)

  void Init(const UnitPrototype& baseUnit);

  // Turns the card over, or tells all about it.
  void OnClick();
  METHODS(Component, OnClick)

 private:
  engine::Routine Reveal();

  const UnitPrototype* m_BaseUnit = nullptr;
  bool m_IsRevealing = false;
};

}  // namespace game
