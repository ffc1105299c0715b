#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SignInPrototype : engine::Row {
  int Id = Read("day");
  std::vector<int> RewardIds = Read("reward");
  std::string Icon = Read("icon");
  int Rarity = Read("rarity");
  int AdDouble = Read("adDouble");  // advert placement id of the doubled claim; 0 = the day has no advert
  int Round = Read("round");
  int ShowDay = Read("showDay");
  std::string AdDescKey = Read("adDescKey");
};

extern Table<SignInPrototype> SignInDatas;

std::vector<const SignInPrototype*> FindSignInPrototypeListFromRound(int round);

}  // namespace game
