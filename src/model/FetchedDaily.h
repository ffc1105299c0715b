#pragma once

#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/UnLockManager.h"

namespace game {

// What a feature that is open asks the server for after each login, and again when a new day begins there. It
// stands in the .cpp file of that feature:
//   const FetchedDaily<GetBossInfoCommand, FunctionType::BOSS> today;
template <const auto& Command, FunctionType Feature>
class FetchedDaily {
 public:
  static void Fetch() {
    if (UnLockManager::IsFunctionOpen(Feature)) Command.Fetch();
  }

 private:
  LoginStep m_AtLogin{LoginStep::LoggedIn, [](PlayerData&, const ::Init&) { Fetch(); }};
  DailyReset m_AtNewDay{&Fetch};
};

}  // namespace game
