/*
 * Adds up frame time while there is player data; at 10 seconds it starts the count anew, draws a
 * sequence id and asks for a ping.
 */
#include "net/PingpangManager.h"

#include "engine/core/Clock.h"
#include "foundation/Managers.h"
#include "model/DataManager.h"
#include "net/CommandBase.h"
#include "net/SessionManager.h"

namespace game {

void PingpangManager::OnUpdate() {
  if (!DataManager::Instance()->NativePlayerData()) return;
  Timer += engine::Clock::FrameTime();
  if (Timer < 10) return;
  Timer = 0;
  CommandBase::GenerateSeqId();  // a ping counts as a command
  SessionManager::Instance()->SendPingPongRequest();
}

MANAGER(PingpangManager)

}  // namespace game
