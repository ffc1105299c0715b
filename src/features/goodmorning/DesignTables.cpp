#include "data/DesignTable.h"
#include "features/goodmorning/SignInPrototype.h"

namespace game {

DESIGN_TABLE(SignInDatas, "td_sign_data", Id, Refuse)

std::vector<const SignInPrototype*> FindSignInPrototypeListFromRound(int round) {
  if (round == 0) return {};
  return SignInDatas.FindAll([&](const SignInPrototype& day) { return day.Round == round; });
}

}  // namespace game
