/*
 * Checks that a purse spends what was paid for before what was free, and that this split outlasts
 * a trip through JSON.
 */
#include "features/older/PlayerResources.h"

#include "engine/core/Exceptions.h"
#include "testing/GameTest.h"

namespace game {

namespace {

using PlayerResourcesTest = GameTest;

TEST_F(PlayerResourcesTest, WhatWasPaidForGoesFirst) {
  PlayerResourceHandler purses;
  ResourceTypeHandler& gold = purses.Of(ResourceType::gold);
  gold.GrantPaid(20);
  gold.GrantFree(50);
  // The 20 paid go first and 10 of the 50 free follow, so 40 are left and 41 is one too many.
  const auto [paid, free] = gold.Spend(30);
  EXPECT_EQ(std::pair(paid, free), std::pair(20, 10));
  EXPECT_THROW(gold.Spend(41), engine::InvalidOperation);
  EXPECT_EQ(purses.GetCurrentResourceAmount(ResourceType::gold), 40);

  auto next = PlayerResourceHandler::FromJson(purses.ToJson());
  EXPECT_EQ(next.Of(ResourceType::gold).FreeAmount, 40);
  next.Of(ResourceType::gold).MaxCap = 25;
  // 40 free and 10 paid exceed the cap of 25 by 25, which is taken from the free ones.
  next.Of(ResourceType::gold).GrantPaid(10);
  EXPECT_EQ(next.Of(ResourceType::gold).PaidAmount, 10) << "what was free goes when there is too much";
  EXPECT_EQ(next.Of(ResourceType::gold).FreeAmount, 15);
}

}  // namespace

}  // namespace game
