/*
 * Turns enum values and rarities into terms, sprite names, colours and text for the UI. TermOf
 * builds a term from the name of the enum value, so renaming a value changes its term. EntryOf
 * takes the number as an index into a list, so the order of each list has to match the numbers of
 * its enum. Most unknown values give "", while the race icon falls back to that of the humans and
 * the colour to the default one.
 */
#include "ui/UIUtils.h"

#include "battle/sim/UnitEnums.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "model/HeroData.h"

namespace game {

namespace {

// "UI/Knapsack/MoveSpeed/Faster" for MoveSpeed::faster.
template <class E>
std::string TermOf(const std::string& group, E value) {
  // A number outside the enum ends here, before its name is asked for.
  if (!engine::IsDefined(value)) return "";
  std::string name = engine::NameOf(value);
  return group + engine::ToUpper(name.substr(0, 1)) + name.substr(1);
}

// The index counts from 0: a list of 6 answers 0 to 5, and -1 or 6 gives "".
std::string EntryOf(std::initializer_list<const char*> list, int number) {
  return number >= 0 && number < static_cast<int>(list.size()) ? list.begin()[number] : "";
}

}  // namespace

std::string UIUtils::GetRaceIconBayRce(Race race) {
  // Compares by number, so a race added between human and ice is expected to have a drawing of its
  // own.
  bool hasIcon = race >= Race::human && race <= Race::ice;
  return "race-" + engine::NameOf(hasIcon ? race : Race::human);
}

std::string UIUtils::GetTermByRace(Race race) {
  // Stands in the order of Race, which differs from that of the bag types: race 2 has BagType4,
  // and race 4 has BagType2.
  return EntryOf({"", "UI/Knapsack/BagType1", "UI/Knapsack/BagType4", "UI/Knapsack/BagType3",
                  "UI/Knapsack/BagType2", "UI/Knapsack/BagType5"},
                 static_cast<int>(race));
}

std::string UIUtils::GetRarityKey(int rarity) {
  return EntryOf({"", "UI/Common/Mascot", "UI/Common/Common", "UI/Common/Rare", "UI/Common/Legend"}, rarity);
}

engine::Color UIUtils::GetOutLineColorByRarity(int rarity) {
  std::string name = EntryOf({"", "RarityMascot", "RarityCommon", "RarityRare", "RarityLegend"}, rarity);
  // A name that the style doesn't know gives the default colour.
  return engine::Style::FindColor(name).value_or(engine::Color());
}

std::string UIUtils::GetUnitTypeKey(UnitType type) {
  return TermOf("UI/Knapsack/Type/", type);
}

std::string UIUtils::GetAttackRangeKey(AttackRange attackRange) {
  return TermOf("UI/Knapsack/AttackRange/", attackRange);
}

std::string UIUtils::GetAttackTargetKey(AttackTarget target) {
  // Has no empty first entry, as 0 is a real target here: Ground.
  return EntryOf({"UI/Knapsack/AttackTarget/Ground", "UI/Knapsack/AttackTarget/Sky",
                  "UI/Knapsack/AttackTarget/All", "UI/Knapsack/AttackTarget/SkyAndTower"},
                 static_cast<int>(target));
}

std::string UIUtils::GetMoveSpeedKey(MoveSpeed moveSpeed) {
  return TermOf("UI/Knapsack/MoveSpeed/", moveSpeed);
}

std::string UIUtils::GetAttrI2NameKey(HeroDataKey attribute) {
  // Goes up to 11, while the list of drawings in GetAttrSpName ends at 10: attribute 11 has a name
  // but no drawing.
  return EntryOf(
      {"", "ATTR/ATK", "ATTR/HP", "UI/Knapsack/Info/AttackSpeed", "UI/Knapsack/Info/MoveSpeed",
       "UI/Knapsack/Info/AttackRange", "UI/Knapsack/Info/CriticalRate", "UI/Knapsack/Info/CriticalDamage",
       "UI/Knapsack/Info/toughness", "UI/Knapsack/Info/DamageAdd", "UI/Knapsack/Info/DamageReduction",
       "UI/Knapsack/Info/CallLevel"},
      static_cast<int>(attribute));
}

std::string UIUtils::GetAttrSpName(HeroDataKey attribute) {
  return EntryOf({"", "icon-battle", "icon-unharmed", "icon-time", "icon-speed", "icon-reach", "icon-luck",
                  "icon-horseshoe", "icon-anvil", "state-stronger", "icon-guard"},
                 static_cast<int>(attribute));
}

std::string UIUtils::Percentage(float rate) {
  // The pattern multiplies by 100 and keeps up to four decimals, without zeros at the end.
  return engine::ToText(rate, "0.####%");
}

}  // namespace game
