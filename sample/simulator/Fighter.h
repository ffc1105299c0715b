#pragma once

#include "battle.pb.h"
#include "battle/sim/BattleId.h"
#include "engine/core/Random.h"
#include "simulator/Deck.h"

namespace simulator {

// Fights the battles of a simulated player. They are not played: the strengths of both sides tell who wins,
// three of four against equal cards.
class Fighter {
 public:
  Fighter(Guest& guest, Deck& deck, uint64_t seed);

  // What he does after each battle.
  std::function<void()> Ended = [] {};

  // So many stages of the campaign are won.
  size_t Stage() const { return m_Stage; }
  bool IsCampaignDone() const { return m_Stage == m_Stages.size(); }

  // Each fights once, and answers whether that was possible.
  bool Story();
  bool Stairs();
  bool Family();
  bool LongWay();
  bool Large();
  bool Rules();
  bool Trouble();
  bool Push();  // in the arena
  bool WaysDown();
  bool Weekend();  // on the guild's map
  bool Kettleback();
  bool War();
  // Skips the last stage for its rewards, as long as there are ferry tokens.
  void Sweep();

 private:
  enum class End { NotPossible, Lost, Won };
  End Fight(BattleStartRequest start, std::optional<double> strength = {});
  bool Fight(::BattleType type, int chapter, int area = 0, int stage = 0);
  bool IsWon(::BattleType type, double theirs);
  BattleEndRequest Report(const BattleStartRequest& start, const BattleStartResponse& begun, bool isWon);
  // Goes on until somebody stands in the way, and fights him.
  bool WalkAndFight(int map);

  Guest& m_Guest;
  Deck& m_Deck;
  engine::Random m_Random;
  std::vector<std::pair<game::BattleId, int>> m_Stages;  // and the level of the usual squad there
  size_t m_Stage = 0;
};

}  // namespace simulator
