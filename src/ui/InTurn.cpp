#include "ui/InTurn.h"

#include "engine/core/Static.h"

namespace game {

const char* InTurn(std::initializer_list<const char*> terms) {
  static engine::Static<size_t> turn;
  return terms.begin()[(*turn)++ % terms.size()];
}

}  // namespace game
