/*
 * Groups relics into suits and works out what a suit gives as a whole: tiers by its weakest relic,
 * abilities by the sum of its stars, and attributes by the level of each relic. BuildRelicSuits
 * creates the suits from the table first and then fills in the server's messages, which FindRelic
 * matches by suit and place.
 */
#include "model/RelicSuitData.h"

#include "battle/sim/RelicAbilityPrototype.h"
#include "battle/sim/RelicStarAblityPrototype.h"
#include "foundation/LoggerHelper.h"
#include "model.pb.h"
#include "model/RelicData.h"
#include "model/RelicLevelPrototype.h"
#include "model/RelicPrototype.h"
#include "model/RelicSuitPrototype.h"

namespace game {

RelicSuitData::RelicSuitData(const RelicSuitPrototype& suit)
    : BaseData(BaseType::Relic, suit.Id), Proto(&suit) {
  // Every place gets its relic at once, with no stars. So a place that can't be found later is one
  // the suit doesn't have, not one still locked.
  for (int place = 1; place <= suit.TotalNum; ++place)
    RelicDic.Add(place, std::make_shared<RelicData>(suit.Id, place));
}

int RelicSuitData::GetSuitAllStar() const {
  int stars = 0;
  for (const auto& [place, relic] : RelicDic) stars += relic->Quality;
  return stars;
}

int RelicSuitData::GetSuitAllLevel() const {
  int levels = 0;
  for (const auto& [place, relic] : RelicDic) levels += relic->Level;
  return levels;
}

bool RelicSuitData::CanEvolution() const {
  for (const auto& [place, relic] : RelicDic)
    if (relic->CanEvolution()) return true;
  return false;
}

// The lowest star count in the suit, at most 3. Stars of 5, 4 and 2 give 2; a single locked relic
// gives 0.
int RelicSuitData::GetRelicLevel() const {
  int lowest = 3;
  for (const auto& [place, relic] : RelicDic) lowest = std::min(lowest, relic->Quality);
  return lowest;
}

int RelicSuitData::GetUnLockCount(int stars) const {
  int count = 0;
  for (const auto& [place, relic] : RelicDic) count += relic->Quality >= stars;
  return count;
}

std::vector<int> RelicSuitData::GetAllUnlockSkill() const {
  std::vector<int> skills;
  const std::vector<int>* tiers[] = {&Proto->BronzeAbility, &Proto->SilverAbility, &Proto->GoldAbility};
  // Tiers add up: level 2 gives the bronze and the silver skills. The cap of 3 in GetRelicLevel
  // keeps the index within the array.
  for (int tier = 0; tier < GetRelicLevel(); ++tier)
    skills.insert(skills.end(), tiers[tier]->begin(), tiers[tier]->end());
  return skills;
}

// Works for whichever attribute is asked for. The sum is in thousandths: two relics that give 50
// and 30 make 80, or 8 percent.
int RelicSuitData::GetTotalAttack(HeroDataKey attribute) const {
  int total = 0;
  for (const auto& [place, relic] : RelicDic) {
    const RelicLevelPrototype* level = RelicLevelDatas.Find(relic->Level);
    // A relic at level 0 has no row, as the table begins with 1, and adds nothing.
    if (!level) continue;
    const std::vector<RelicAttrParam>& attributes = level->AttributesAt(place);
    auto raised = std::ranges::find(attributes, static_cast<int>(attribute), &RelicAttrParam::AttrType);
    if (raised != attributes.end()) total += raised->AttrPercent;
  }
  return total;
}

// Every step whose stars are reached counts, not just the highest. With steps at 10 and 20 stars,
// a suit of 25 has the abilities of both.
std::vector<const RelicAbilityPrototype*> RelicSuitData::StarAbilities() const {
  std::vector<const RelicAbilityPrototype*> abilities;
  const int stars = GetSuitAllStar();
  for (const RelicStarAblityPrototype& step : RelicStarAblityDatas) {
    if (step.SuitID != Proto->Id || stars < step.requiredStars) continue;
    for (int id : step.Ability)
      if (const RelicAbilityPrototype* row = RelicAbilityDatas.Find(id))
        abilities.push_back(row);
      else
        LoggerHelper::Error("there is no relic ability " + std::to_string(id));
  }
  return abilities;
}

// Param is read as suit id, attribute or unit type, and amount. Rows of another length or for
// another suit are passed over.
int RelicSuitData::StarHelp(ERelicType type, int attributeOrUnitType) const {
  int sum = 0;
  for (const RelicAbilityPrototype* row : StarAbilities())
    if (row->Type == static_cast<int>(type) && row->Param.size() == 3 && row->Param[0] == Proto->Id &&
        row->Param[1] == attributeOrUnitType)
      sum += row->Param[2];
  return sum;
}

// Null for a suit or a place that the tables don't have; callers skip such a message.
std::shared_ptr<RelicData> FindRelic(const RelicSuits& suits, const ::RelicInfo& relic) {
  auto suit = suits.ValueOr(relic.suitid(), nullptr);
  return suit ? suit->RelicDic.ValueOr(relic.sequence(), nullptr) : nullptr;
}

RelicSuits BuildRelicSuits(const Messages<::RelicInfo>& relics) {
  RelicSuits suits;
  for (const RelicSuitPrototype& suit : RelicSuitDatas)
    suits.Add(suit.Id, std::make_shared<RelicSuitData>(suit));
  for (const ::RelicInfo& message : relics) {
    auto relic = FindRelic(suits, message);
    if (!relic) continue;
    relic->UpdateRelicQuility(message);
    relic->UpdateRelicPiece(message);
    // RelicProto() answers an empty row instead of null, so an Id of 0 shows that none was found.
    // The relic stays in its suit all the same.
    if (relic->RelicProto()->Id == 0)
      LoggerHelper::Error("relic configId is not found" +
                          std::to_string(RelicData::GetRelicIDByInfo(message)));
  }
  return suits;
}

}  // namespace game
