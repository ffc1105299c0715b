#include "features/older/PlayerResources.h"

#include "engine/core/Exceptions.h"
#include "foundation/EventManager.h"
#include "model/PlayerChange.h"
#include "testing/GameTest.h"

namespace game {

namespace {

struct Missing : engine::Object {
  Missing() { EventManager::AddListener<&Missing::OnRequired>(this); }
  void OnRequired(const PlayerResourceRequiredEvent& event) { Amount = event.Amount; }
  int Amount = 0;
};

using PlayerResourcesTest = GameTest;

TEST_F(PlayerResourcesTest, WhatWasPaidForGoesFirst) {
  PlayerResourceHandler purses;
  ResourceTypeHandler& gold = purses.Of(ResourceType::gold);
  gold.GrantPaid(20);
  gold.GrantFree(50);
  const auto [paid, free] = gold.Spend(30);
  EXPECT_EQ(std::pair(paid, free), std::pair(20, 10));
  EXPECT_THROW(gold.Spend(41), engine::InvalidOperation);
  EXPECT_EQ(purses.GetCurrentResourceAmount(ResourceType::gold), 40);

  auto* missing = new Missing;
  EXPECT_FALSE(purses.CanSpend(ResourceType::gold, 55, true));
  RunSeconds(0.1f);
  EXPECT_EQ(missing->Amount, 15);
  Destroy(missing);

  PlayerResourceHandler next;
  next.FromJson(purses.ToJson());
  EXPECT_EQ(next.Of(ResourceType::gold).FreeAmount, 40);
  next.Of(ResourceType::gold).MaxCap = 25;
  next.Of(ResourceType::gold).GrantPaid(10);
  EXPECT_EQ(next.Of(ResourceType::gold).PaidAmount, 10) << "what was free goes when there is too much";
  EXPECT_EQ(next.Of(ResourceType::gold).FreeAmount, 15);
}

}  // namespace

}  // namespace game
