#pragma once

#include "engine/core/OrderedMap.h"
#include "model/BaseData.h"
#include "protocol/MessageList.h"

class RelicInfo;

namespace game {

enum class ERelicType;
enum class HeroDataKey : int;
struct RelicAbilityPrototype;
struct RelicData;
struct RelicSuitPrototype;

// The relics of one race, which has the same number.
struct RelicSuitData : BaseData {
  explicit RelicSuitData(const RelicSuitPrototype& suit);

  const RelicSuitPrototype* const Proto;
  engine::OrderedMap<int, std::shared_ptr<RelicData>> RelicDic;  // by place: every place has one

  bool CanEvolution() const;  // one of them has the pieces for its next star
  int GetSuitAllStar() const;
  int GetSuitAllLevel() const;
  int GetRelicLevel() const;  // 1 to 3 when all relics have so many stars: bronze, silver, gold
  int GetUnLockCount(int stars) const;
  std::vector<int> GetAllUnlockSkill() const;
  // In thousandths.
  int GetTotalAttack(HeroDataKey attribute) const;
  // What its stars have woken.
  std::vector<const RelicAbilityPrototype*> StarAbilities() const;
  // What these add for its race: to an attribute, in thousandths, or to the price of a type of unit.
  int StarHelp(ERelicType type, int attributeOrUnitType) const;
};

// By number of the suit: one for each row of the table.
using RelicSuits = engine::OrderedMap<int, std::shared_ptr<RelicSuitData>>;
// That of a message; none when the tables don't have it.
std::shared_ptr<RelicData> FindRelic(const RelicSuits& suits, const ::RelicInfo& relic);
RelicSuits BuildRelicSuits(const Messages<::RelicInfo>& relics);

}  // namespace game
