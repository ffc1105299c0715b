#pragma once

#include "battle/sim/BossBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct BossLevelPrototype : BossBattlePrototype {
  // Its document has nothing of what battles have in common.
  BossLevelPrototype() {
    Id = FSM = AudioProfile = HintPool = "";
    Flags = {"DifficultyMedium"};  // no handicap: nobody's mind leads him
    EnemyArmyPrototype = nullptr;
    Stage = "elf_moon_stage_200";
  }

  int BossId = Read("id");
  std::vector<int> MeantFor = Read("meantFor");  // a squad's level and stars
  std::vector<int> Reward01 = Read("reward01");
  int64_t BossHp = Read("bossHp");
};

extern Table<BossLevelPrototype> BossLevelDatas;

}  // namespace game
