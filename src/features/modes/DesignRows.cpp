/*
 * Names the key field of each row type of the challenge modes, one DESIGN_ROW line per type.
 * DesignTables.cpp names the same field again when it sets up the table for that type, so a
 * changed key has to be changed in both places.
 */
#include "data/RowClass.h"
#include "features/modes/BossLevelPrototype.h"
#include "features/modes/BossRankPrototype.h"
#include "features/modes/CampChallengeBattlePrototype.h"
#include "features/modes/CampChallengePrototype.h"
#include "features/modes/EndLessModePrototype.h"
#include "features/modes/EndLessModeRankPrototype.h"
#include "features/modes/EndLessModeRewardPrototype.h"
#include "features/modes/FunnyChallengeBattlePrototype.h"
#include "features/modes/FunnyChallengePrototype.h"
#include "features/modes/FunnyTaskPrototype.h"
#include "features/modes/TowerChallengeBattlePrototype.h"
#include "features/modes/TowerChallengeRewardPrototype.h"

namespace game {

// Two types here aren't keyed by Id: this one by BossId, and EndLessModePrototype by EndLessId.
DESIGN_ROW(BossLevelPrototype, BossId)
DESIGN_ROW(BossRankPrototype, Id)
DESIGN_ROW(CampChallengeBattlePrototype, Id)
DESIGN_ROW(CampChallengePrototype, Id)
DESIGN_ROW(EndLessModePrototype, EndLessId)
DESIGN_ROW(EndLessModeRankPrototype, Id)
DESIGN_ROW(EndLessModeRewardPrototype, Id)
DESIGN_ROW(FunnyChallengeBattlePrototype, Id)
DESIGN_ROW(FunnyChallengePrototype, Id)
DESIGN_ROW(FunnyTaskPrototype, Id)
DESIGN_ROW(TowerChallengeBattlePrototype, Id)
DESIGN_ROW(TowerChallengeRewardPrototype, Id)

}  // namespace game
