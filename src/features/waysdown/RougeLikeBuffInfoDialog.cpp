/*
 * Shows a blessing's card and a line that says for whom it works. RougeLikeBuffCell fills the
 * card; the line is picked from Belongs by BuffBelong, and the name that belongs to its first
 * parameter is put in as Value.
 */
#include "features/waysdown/RougeLikeBuffInfoDialog.h"

#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "features/waysdown/RougeLikeBuffCell.h"

namespace game {

namespace {

// The entries of Belongs must keep the order of the BuffBelong numbers, which SignOf in
// RougeLikeBuffCell.cpp uses too: 3 is Kind there and the third entry here.
struct Whom {
  const char* Line;
  std::vector<const char*> Names;  // by number, from 1
};
// By what a blessing belongs to, from 1.
const Whom Belongs[] = {{"RougeLike/UI/BuffAll", {}},
                        {"RougeLike/UI/BuffCampDesc",
                         {"UI/Knapsack/BagType1", "UI/Knapsack/BagType4", "UI/Knapsack/BagType3",
                          "UI/Knapsack/BagType2", "UI/Knapsack/BagType5"}},
                        {"RougeLike/UI/BuffHeroDesc",
                         {"UI/Knapsack/Type/Hero", "UI/Knapsack/Type/Tower", "UI/Knapsack/Type/Unit"}},
                        {"RougeLike/UI/BuffHeroDesc", {}},
                        {"RougeLike/UI/BuffTypeDesc",
                         {"RougeLike/UI/BuffTank", "RougeLike/UI/BuffAttack", "RougeLike/UI/BuffTreat"}},
                        {"RougeLike/UI/BuffHeroDesc", {"RougeLike/UI/BuffGround", "RougeLike/UI/BuffSky"}}};

std::string NameOf(const Whom& whom, int number) {
  // Number 2 is index 1. A 0 wraps round to a huge index and misses Names, as does a number past
  // the end; both are then tried as a hero's base id. An entry with empty Names thus leads
  // straight to the hero, and an unknown hero gives an empty name.
  const auto index = static_cast<size_t>(number) - 1;
  if (index < whom.Names.size()) return engine::Language::Text(whom.Names[index]);
  const UnitPrototype* hero = FindUnitPrototypeByIntBaseUnitId(number);
  return hero ? engine::Language::Text(hero->LocKey) : "";
}

}  // namespace

void RougeLikeBuffInfoDialog::OnInit(int buffId) {
  Card->Get<RougeLikeBuffCell>()->OnInit(buffId);
  const RougeBuffPrototype& buff = RougeBuffPrototypeDatas[buffId];
  // A BuffBelong of 0 wraps round as well, so the one comparison catches both ends: 1 to 6 show a
  // line, other numbers hide it.
  const auto kind = static_cast<size_t>(buff.BuffBelong) - 1;
  BuffTips->Host()->SetActive(kind < std::size(Belongs));
  if (kind >= std::size(Belongs)) return;
  BuffTips->SetTerm(Belongs[kind].Line);
  BuffTips->SetParameter("Value",
                         buff.BuffBelongPara.empty() ? "" : NameOf(Belongs[kind], buff.BuffBelongPara[0]));
}

REGISTER(RougeLikeBuffInfoDialog)

}  // namespace game
