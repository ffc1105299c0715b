#include "features/familymatters/PlayerCamps.h"

#include "camp.pb.h"
#include "foundation/LoggerHelper.h"

namespace game {

void PlayerCamps::UpdateCampInfo(const ::CampInfo& camp) {
  if (camp.campid() <= 0)
    return LoggerHelper::Error("Try Build campInfo but Proto Data Invalid. " + camp.ShortDebugString());
  m_Levels[{camp.campid(), camp.camplevel()}] = {camp.isopen(), camp.wincount(), camp.failcount()};
}

const CampLevelData* PlayerCamps::GetCampLevelById(int campId, int level) const {
  return m_Levels.Find({campId, level});
}

}  // namespace game
