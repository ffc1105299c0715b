/*
 * Checks that pickup counts stop at zero however much is taken, and that they survive being
 * written and read back.
 */
#include "features/older/dailyevents/PickupInventory.h"

#include "engine/testing/EngineTest.h"

namespace game {

using PickupInventoryTest = engine::EngineTest;

TEST_F(PickupInventoryTest, PickupsNeverFallBelowNone) {
  PickupInventory pickups;
  pickups.UpdatePickupInventory(PickupType::ChallengeLife, -3);
  EXPECT_EQ(pickups.ToJson().Write(), "{}");
  pickups.UpdatePickupInventory(PickupType::ChallengeLife, 1);
  EXPECT_TRUE(pickups.ConsumeInventoryItem(PickupType::ChallengeLife));
  EXPECT_FALSE(pickups.ConsumeInventoryItem(PickupType::ChallengeLife));

  pickups.UpdatePickupInventory(PickupType::Gold, 10);
  pickups.UpdatePickupInventory(PickupType::Gold, -12);
  // 10 less 12 gives 0, not -2. Kinds once owned keep their entry, unlike the loss from nothing
  // above.
  EXPECT_EQ(pickups.ToJson().Write(), R"({"ChallengeLife":0,"Gold":0})");
  EXPECT_EQ(PickupInventory::FromJson(pickups.ToJson()).ToJson().Write(), pickups.ToJson().Write());
}

}  // namespace game
