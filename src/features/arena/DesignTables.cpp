#include "data/DesignTable.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"

namespace game {

DESIGN_TABLE(ArenaDatas, "td_arena_data", Id, Refuse)
DESIGN_TABLE(ArenaPvPBattleDatas, "td_pvp_battle_data", Id, Refuse)
DESIGN_TABLE(ArenaRobotDatas, "td_arena_robot_data", Id, Refuse)

}  // namespace game
