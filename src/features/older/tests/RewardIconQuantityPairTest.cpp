/*
 * Checks the words and numbers beside a reward's icon, and the animation that counts up to the
 * multiplied amount.
 */
#include "features/older/RewardIconQuantityPair.h"

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "testing/GameTest.h"

namespace game {

namespace {

using RewardIconQuantityPairTest = GameTest;

TEST_F(RewardIconQuantityPairTest, CountsUpToWhatTheMultiplierMakesOfIt) {
  auto* pair = engine::Instantiate("UI/RewardIconQuantityPair")->Get<RewardIconQuantityPair>();
  auto text = [&] { return pair->QuantityLabel->Text(); };
  pair->Init("energy", -1);
  EXPECT_EQ(text(), "Full stamina");
  pair->Init("gold", 750, "", 2);
  EXPECT_EQ(pair->Icon->SpriteName(), "icon-gold");
  EXPECT_EQ(text(), "750");
  pair->StartRoutine(pair->PlayAnimAndUpdateReward());
  // The count holds at 750 for the first 0.9 seconds, has moved on by 1.5, and by 2.1 stands at
  // 750 * 2 = 1,500.
  RunSeconds(0.9f);
  EXPECT_EQ(text(), "750");
  RunSeconds(0.6f);
  EXPECT_NE(text(), "750");
  RunSeconds(0.6f);
  EXPECT_EQ(text(), "1,500");
}

}  // namespace

}  // namespace game
