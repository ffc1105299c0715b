/*
 * Shows the blessings a player holds as a grid of cards, and a single one in detail when its card
 * is clicked. Held turns the counts in the server's answer into a flat list with one entry per
 * card, and Refresh builds the grid from it. The detail dialog adds a line telling for whom the
 * blessing works, chosen from the Belongs table by two numbers of the design row: the kind picks
 * the line, the parameter the name put into it.
 */
#include "features/roguemaps/RougeLikeAllBuffDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "features/roguemaps/RougeBuffPrototype.h"
#include "features/roguemaps/RougeLikeBuffCell.h"
#include "features/roguemaps/RougeLikeDataManager.h"
#include "rouge.pb.h"
#include "ui/DialogManager.h"

namespace game {

std::vector<int> RougeLikeAllBuffDialog::Held(int id) {
  constexpr int64_t most = 99;  // of one kind: nobody counts that far
  std::vector<int> held;
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(id).Info();
  if (!ways) return held;
  // Goes from back to front, so the last entry comes first. Two of buff 5 followed by one of buff
  // 7 give {7, 5, 5}. The clamp turns a negative count into no cards and keeps a huge one from
  // filling the list.
  for (auto buff = ways->buff().rbegin(); buff != ways->buff().rend(); ++buff)
    held.insert(held.end(), static_cast<size_t>(std::clamp<int64_t>(buff->buffcount(), 0, most)),
                buff->buffid());
  return held;
}

void RougeLikeAllBuffDialog::OnInit(int id) {
  m_Id = id;
  RefreshSoon();
}

void RougeLikeAllBuffDialog::Refresh() {
  const std::vector<int> held = Held(m_Id);
  Empty->SetActive(held.empty());
  // The click handler captures buff by value, since held is gone by the time of a click.
  Blessings->Show(held, CardTemplate, [](engine::ui::Cell cell, int buff) {
    cell.Object->Get<RougeLikeBuffCell>()->OnInit(buff);
    engine::ui::Listener::Of(cell.Object)
        ->OnClick.Set({engine::Nobody,
                       [buff](auto*) { DialogManager::PopDialog<RougeLikeBuffInfoDialog>()->OnInit(buff); }});
  });
}

// --- One of them ---

namespace {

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

// Numbers from 1 up to the length of the list pick a name from it. Any other is taken for the id
// of a unit, and an unknown one gives an empty name. 0 also ends up there, as 0 - 1 wraps to the
// largest size_t.
std::string NameOf(const Whom& whom, int number) {
  const auto index = static_cast<size_t>(number) - 1;
  if (index < whom.Names.size()) return engine::Language::Text(whom.Names[index]);
  const UnitPrototype* hero = FindUnitPrototypeByIntBaseUnitId(number);
  return hero ? engine::Language::Text(hero->LocKey) : "";
}

}  // namespace

void RougeLikeBuffInfoDialog::OnInit(int buffId) {
  Card->Get<RougeLikeBuffCell>()->OnInit(buffId);
  const RougeBuffPrototype& buff = RougeBuffPrototypeDatas[buffId];
  // Kinds 1 to 6 become 0 to 5. A kind of 0 wraps to a huge index, so the one comparison below
  // hides the line for it as well as for 7 and above.
  const auto kind = static_cast<size_t>(buff.BuffBelong) - 1;
  BuffTips->Host()->SetActive(kind < std::size(Belongs));
  if (kind >= std::size(Belongs)) return;
  BuffTips->SetTerm(Belongs[kind].Line);
  BuffTips->SetParameter("Value",
                         buff.BuffBelongPara.empty() ? "" : NameOf(Belongs[kind], buff.BuffBelongPara[0]));
}

REGISTER(RougeLikeAllBuffDialog)
REGISTER(RougeLikeBuffInfoDialog)

}  // namespace game
