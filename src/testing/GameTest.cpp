#include "testing/GameTest.h"

#include "foundation/EventManager.h"
#include "foundation/TimeManager.h"

namespace game {

GameTest::GameTest() {
  Managers->Add<EventManager>();
  Managers->Add<TimeManager>();
}

}  // namespace game
