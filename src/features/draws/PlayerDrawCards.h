#pragma once

#include <map>

class DrawCardInfo;

namespace game {

struct CardRewardPrototype;

// How far the player is with a pool of cards.
struct DrawCardData {
  int TargetHeroId = 0;  // the hero that he wants
  int TargetHeroGuaranteedCount = 0;
  int DrawCount = 0, DrawTenCount = 0;
  int ReceiveId = 0;  // the last milestone whose reward was taken

  void UpdateData(const ::DrawCardInfo& pool);
  // What was drawn for an advert.
  void CountCard(int heroId);

  // How many times ten cards he draws until they are free, those included; -1 in a pool where they never are.
  int FreeNeedCount(int poolId) const;

  // Since the last milestone, and from there to the next one.
  int GetCurTimes() const;
  int GetCurMaxTimes() const;
  bool HasReward() const { return GetCurMaxTimes() > 0 && GetCurTimes() >= GetCurMaxTimes(); }
  CardRewardPrototype NextReward() const;
};

// PlayerData::Get().Record<PlayerDrawCards>()
class PlayerDrawCards {
 public:
  // Nobody has drawn from a pool that the server has not told of.
  DrawCardData& GetDrawCardData(int poolId) { return m_Pools[poolId]; }
  void UpdateDrawCardInfo(const ::DrawCardInfo& pool);

 private:
  std::map<int, DrawCardData> m_Pools;
};

}  // namespace game
