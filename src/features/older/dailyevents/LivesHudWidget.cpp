/*
 * Shows how many ChallengeLife pickups the player's PickupInventory holds. The widget keeps no
 * count of its own, so the label is as recent as the last Refresh.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Widgets.h"
#include "features/older/dailyevents/PickupInventory.h"
#include "model/PlayerData.h"
#include "ui/Refreshed.h"

namespace game {

namespace {

// The lives that battles have dropped.
class LivesHudWidget final : public Refreshed {
 public:
  engine::Ref<engine::ui::Label> LivesLabel;
  FIELDS(Refreshed, LivesLabel)

  void Refresh() override {
    const auto& pickups = PlayerData::Get().Record<PickupInventory>();
    // A type without an entry counts as 0.
    LivesLabel->SetText(engine::ToText(pickups.GetPickupCount(PickupType::ChallengeLife), "N0"));
  }
};

REGISTER(LivesHudWidget)

}  // namespace

}  // namespace game
