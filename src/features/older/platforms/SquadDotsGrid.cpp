/*
 * Shows the row of squad dots and lets a tap on one switch the current squad. Refresh gives each
 * dot its index; Init then takes the lock from PurchaseSquadSlotWidget::SlotToOpen and the size
 * from the player's record. A tap writes that same record and queues an event, on which
 * SquadPlatformsView moves its camera.
 */
#include "features/older/platforms/SquadDotsGrid.h"

#include <ranges>

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/older/platforms/PurchaseSquadSlotWidget.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"

namespace game {

namespace {

int& CurrentSquad() {
  return PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex;
}

// A tap on it goes to its squad.
class SquadDotWidget final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Look, OpenRoot, LockedRoot;
  FIELDS(Component, Look, OpenRoot, LockedRoot)

  void Init(int index) {
    constexpr float small = 0.6f;
    m_Index = index;
    const bool isLocked = PurchaseSquadSlotWidget::SlotToOpen(index);
    OpenRoot->SetActive(!isLocked);
    LockedRoot->SetActive(isLocked);
    Look->SetLocalScale(engine::Vector3(index == CurrentSquad() ? 1 : small));
  }

  void OnClick() {
    // CurrentSquad returns a reference, so the exchange changes the record itself. A tap on the
    // dot of the current squad queues nothing.
    if (std::exchange(CurrentSquad(), m_Index) != m_Index)
      EventManager::QueueEvent(CurrentArmySwitchedEvent{m_Index});
  }
  METHODS(Component, OnClick)

 private:
  int m_Index = 0;
};

REGISTER(SquadDotWidget)

}  // namespace

void SquadDotsGrid::Refresh() {
  constexpr int fewCards = 6;
  // With 6 cards the range is empty; with 7 there is a dot for each squad.
  const bool hasFewCards = PlayerData::Get().Record<UnitInventory>().Count() <= fewCards;
  Get<engine::ui::Grid>()->Show(std::views::iota(0, hasFewCards ? 0 : PlayerSquads::SquadCount()),
                                DotTemplate, [](SquadDotWidget& dot, int index) { dot.Init(index); });
}

REGISTER(SquadDotsGrid)

}  // namespace game
