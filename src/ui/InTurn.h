#pragma once

#include <initializer_list>

namespace game {

// One of several lines, each in its turn, for who would say the same too often:
//   Speech->SetTerm(InTurn({"Rewards/Counted", "Rewards/Counted2"}));
const char* InTurn(std::initializer_list<const char*> terms);

}  // namespace game
