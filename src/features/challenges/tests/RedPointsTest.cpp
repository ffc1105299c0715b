/*
 * Checks that building the player from a login state raises three activity counts in the settings
 * from 0 to 1. They are set to 0 first, so that values left over in the settings can't decide the
 * outcome.
 */
#include "init.pb.h"
#include "model/DataManager.h"
#include "settings/SettingUtil.h"
#include "testing/GameTest.h"

namespace game {
namespace {

TEST_F(GameTest, WhatWasLookedAtYesterdayIsWorthALookAgain) {
  SettingUtil::SetIsFirstCampActivityDataCount(0);
  SettingUtil::SetIsFirstEndlessActivityDataCount(0);
  SettingUtil::SetIsFirstArenaActivityDataCount(0);
  ::Init state;
  state.set_uid(1);
  DataManager::Instance()->BuildNativerPlayer(state);
  EXPECT_EQ(SettingUtil::GetIsFirstCampActivityDataCount(), 1);
  EXPECT_EQ(SettingUtil::GetIsFirstEndlessActivityDataCount(), 1);
  EXPECT_EQ(SettingUtil::GetIsFirstArenaActivityDataCount(), 1);
}

}  // namespace
}  // namespace game
