#include "simulator/Journey.h"

#include <numeric>

#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/RewardPrototype.h"
#include "features/campaign/StoryStages.h"
#include "features/heroes/LevelUp.h"
#include "model/ERewardType.h"
#include "model/PlayerDataKey.h"
#include "model/TailorUnitPrototype.h"

namespace simulator {

using namespace game;

namespace {

constexpr int MostTries = 12;

class Traveller {
 public:
  // Who isn't known yet joined before the calculation begins, at level 1.
  int& LevelOf(const std::string& card) { return m_Levels.try_emplace(card, 1).first->second; }

  void Earn(int gold) { m_Gold += gold; }
  void TakeRewards(const BattleId& stage) {
    for (int id : StoryRewards(stage))
      for (const RewardParam& reward : RewardDatas[id].RewardParams) Take(reward);
  }

  // Spends all that he has.
  ArmyPrototype Train(ArmyPrototype squad) {
    std::vector<std::string> cards = squad.Units;
    cards.insert(cards.end(), {squad.HeroUnit, squad.TowerUnit});
    std::vector<LevelUp::Pupil> pupils;
    for (const std::string& card : cards) {
      const std::vector<int>& prices = LevelUp::PricesOf(*Units.Find(card));
      pupils.push_back({prices, LevelOf(card), static_cast<int>(prices.size())});
    }
    LevelUp::TrainEvenly(pupils, m_Gold);
    for (size_t i = 0; i < cards.size(); ++i) LevelOf(cards[i]) = pupils[i].Level;

    squad.UnitLevels.clear();
    for (const std::string& soldier : squad.Units) squad.UnitLevels.push_back(LevelOf(soldier));
    squad.HeroLevel = LevelOf(squad.HeroUnit);
    squad.TowerLevel = LevelOf(squad.TowerUnit);
    return squad;
  }

 private:
  void Take(const RewardParam& reward) {
    if (reward.RewardType == static_cast<int>(game::ERewardType::ResourceType) &&
        reward.RewardId == static_cast<int>(PlayerDataKey::Gold))
      Earn(reward.RewardNum);
    if (reward.RewardType != static_cast<int>(game::ERewardType::TailorUnit)) return;
    const TailorUnitPrototype& card = TailorUnitDatas[reward.RewardId];
    m_Levels[card.BaseUnit] = card.Level;
  }

  int64_t m_Gold = 0;
  std::map<std::string, int> m_Levels;
};

float MeanLevel(const ArmyPrototype& squad) {
  const int sum =
      std::accumulate(squad.UnitLevels.begin(), squad.UnitLevels.end(), squad.HeroLevel + squad.TowerLevel);
  return static_cast<float>(sum) / static_cast<float>(squad.UnitLevels.size() + 2);
}

}  // namespace

std::vector<Visit> Travel(const std::vector<StageAims>& stages, Hand hand, uint64_t seed) {
  Traveller player;
  std::vector<Visit> visits;
  for (const StageAims& stage : stages) {
    Visit& visit = visits.emplace_back();
    const std::optional<BattleId> place = PlaceOf(stage.Battle);
    if (!place) continue;
    while (!visit.Last.IsWon && visit.Tries < MostTries) {
      const ArmyPrototype squad = player.Train(stage.Squad);
      visit.Level = MeanLevel(squad);
      const int defeats = visit.Tries++;
      visit.Last = Fight(stage.Battle, squad, hand, seed * 100 + visit.Tries, defeats);
      if (!visit.Last.IsWon) player.Earn(PvEBattles.Find(stage.Battle)->LossGold);
    }
    player.TakeRewards(*place);
  }
  return visits;
}

Visit Insist(const ChallengeAims& challenge, Hand hand, uint64_t seed) {
  Visit visit{.Level = static_cast<float>(SquadFor(challenge).at(0))};
  while (!visit.Last.IsWon && visit.Tries < MostTries) {
    const int defeats = visit.Tries++;
    visit.Last = Fight(challenge, 0, hand, seed * 100 + visit.Tries, {}, defeats);
  }
  return visit;
}

}  // namespace simulator
