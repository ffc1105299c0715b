/*
 * Turns the totals that a battle keeps for each unit into a short ranking with portrait, icon,
 * amount and bar. Both public methods merely gather deeds from the battle's maps and hand them to
 * Show, which drops the empty ones, ranks, cuts and draws them. With nothing to show the whole
 * object is hidden, and a later call that has deeds brings it back.
 */
#include "battle/screen/DamageLedger.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

namespace game {

// The order of the kinds matters: it is the index into the icons and bars of Show, and the order
// of the groups on the screen.
struct DamageLedger::Deed {
  enum Kinds { Hit, Heal, Guard };

  const UnitPrototype* Unit = nullptr;
  int64_t Amount = 0;  // of life
  Kinds Kind = Hit;
};

void DamageLedger::ShowOurs(const BattleInstance& battle) {
  engine::OrderedMap<const UnitPrototype*, Deed> greatest;
  // Keeps one deed for each unit. With 300 hit and 500 healed the healing stays; on a tie the
  // earlier map wins, since only more replaces.
  auto compare = [&greatest](const Deed& deed) {
    Deed& known = greatest[deed.Unit];
    if (deed.Amount > known.Amount) known = deed;
  };
  for (const auto& [unit, amount] : battle.PlayerUnitWoundCountMap) compare({unit, amount});
  for (const auto& [unit, amount] : battle.PlayerUnitHealCountMap) compare({unit, amount, Deed::Heal});
  for (const auto& [unit, amount] : battle.PlayerUnitTakenCountMap)
    if (unit->IsGuard()) compare({unit, amount, Deed::Guard});
  std::vector<Deed> deeds;
  for (const auto& [unit, deed] : greatest) deeds.push_back(deed);
  Show(std::move(deeds));
}

void DamageLedger::ShowTheirs(const BattleInstance& battle) {
  std::vector<Deed> deeds;
  for (const auto& [unit, amount] : battle.EnemyUnitWoundCountMap) deeds.push_back({unit, amount});
  Show(std::move(deeds));
}

void DamageLedger::Show(std::vector<Deed> deeds) {
  constexpr size_t most = 6;  // as many as a squad
  constexpr const char* icons[] = {"icon-battle", "state-healing", "icon-guard"};
  constexpr const char* bars[] = {"bar-enemy", "bar-health", "bar-mana"};
  std::erase_if(deeds, [](const Deed& deed) { return deed.Amount <= 0; });
  Host()->SetActive(!deeds.empty());
  if (deeds.empty()) return;
  std::ranges::stable_sort(deeds, std::greater(), &Deed::Amount);
  if (deeds.size() > most) deeds.resize(most);
  const auto greatest = static_cast<float>(deeds.front().Amount);
  // Ranks by amount and cuts first, then groups by kind; being stable, this keeps the amounts
  // falling within a group. Healing 900 and hits 600 give the hit first with its bar at 0.67, then
  // the healing at 1.
  std::ranges::stable_sort(deeds, {}, &Deed::Kind);  // whoever hit most is the best of all
  Lines->Show(deeds, Line, [&](engine::SceneObject& line, const Deed& deed) {
    line.Find("Portrait")->Get<engine::ui::Sprite>()->SetSpriteName(deed.Unit->HeadIcon);
    line.Find("Deed")->Get<engine::ui::Sprite>()->SetSpriteName(icons[deed.Kind]);
    line.Find("Amount")->Get<engine::ui::Label>()->SetText(engine::Format("{0:n0}", deed.Amount));
    line.Find("Bar/Foreground")->Get<engine::ui::Sprite>()->SetSpriteName(bars[deed.Kind]);
    line.Find("Bar")->Get<engine::ui::ProgressBar>()->SetValue(static_cast<float>(deed.Amount) / greatest);
  });
}

REGISTER(DamageLedger)

}  // namespace game
