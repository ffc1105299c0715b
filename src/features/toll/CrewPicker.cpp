#include "features/toll/CrewPicker.h"

#include "auto.pb.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "features/toll/OfflineCommands.h"
#include "features/toll/OfflineHeroPrototype.h"
#include "features/toll/OnHookRewardMainDialog.h"
#include "features/toll/PlayerOfflineReward.h"
#include "features/toll/TollHero.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/TipDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

using Hero = CrewPicker::Hero;

// The player's best card of each hero who adds something to the toll.
std::vector<Hero> Candidates() {
  std::vector<Hero> heroes;
  for (const OfflineHeroPrototype& row : OfflineHeroDatas) {
    const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(row.HeroId);
    if (!unit) continue;
    const auto cards = PlayerData::Get().GetPlayerHerosByConfigID(unit->BaseUnitId());
    const auto best = std::ranges::min_element(cards, {}, [](const Hero& card) {
      return std::tuple(-card->Star, -card->UnitProto->Quality, card->UnitProto->Sort);
    });
    if (best != cards.end() && std::ranges::count(heroes, *best) == 0) heroes.push_back(*best);
  }
  std::ranges::stable_sort(heroes, std::greater(), [](const Hero& hero) {
    return std::tuple(hero->Star, hero->UnitProto->Quality, hero->UnitProto->Sort);
  });
  return heroes;
}

std::string BonusOf(const HeroData& hero) {
  std::string text;
  auto add = [&text](int bonus, const std::string& term) {
    if (bonus != 0) text += (text.empty() ? "" : "\n") + engine::Language::Text(term);
  };
  if (const auto* row = FindOfflineHeroPrototype(hero.UnitProto->IntBaseUnitId, hero.Star)) {
    add(row->GoldUpModulus, row->GoldUpDesc);
    add(row->DiamondUpModulus, row->DiamondUpDesc);
    add(row->Reward2TimeReduce, row->Reward2TimeReduceDesc);
    add(row->Reward2WeightUpModulus, row->Reward2WeightUpDesc);
  }
  return text;
}

struct OfflineUnitNodeData {
  Hero HeroData;
  bool IsPicked;
};

class OnHookRewardMainDialogUnitNode final : public LoopGridBaseItem<OfflineUnitNodeData> {
 public:
  engine::Ref<TollHero> Look;
  engine::Ref<engine::SceneObject> Check;
  FIELDS(Component, Look, Check)

  void FillItem(const std::vector<OfflineUnitNodeData>& heroes, int index) override {
    const auto& [hero, isPicked] = heroes[static_cast<size_t>(index)];
    Look->SetData(*hero,
                  {this, [this, hero] { Host()->FindInParents<CrewPicker>()->OnClickUnitNode(hero); }});
    Check->SetActive(isPicked);
  }
};

REGISTER(OnHookRewardMainDialogUnitNode)

}  // namespace

void CrewPicker::Open(int bench) {
  m_Bench = bench;
  m_Picked = nullptr;
  Host()->SetActive(true);
  Refresh();
  Heroes->MoveToIndex(0);
}

void CrewPicker::OnClickUnitNode(const Hero& hero) {
  m_Picked = hero;
  RefreshSoon();
}

void CrewPicker::Refresh() {
  std::vector<OfflineUnitNodeData> nodes;
  for (const Hero& hero : Candidates()) nodes.push_back({hero, hero == m_Picked});
  Empty->SetActive(nodes.empty());
  Heroes->RefreshData<OnHookRewardMainDialogUnitNode>(std::move(nodes));
  Details->SetActive(m_Picked != nullptr);
  ApplyStyle(*Place, m_Picked ? "button-main" : "button-not-yet");
  if (!m_Picked) return;
  Picked->SetData(*m_Picked);
  PickedName->SetTerm(m_Picked->UnitProto->LocKey);
  Bonus->SetText(BonusOf(*m_Picked));
}

void CrewPicker::OnPlace() {
  if (!m_Picked) return;
  const std::vector<int64_t>& present = PlayerData::Get().Record<PlayerOfflineReward>().HeroUuid;
  const bool isTaken = m_Bench < std::ssize(present);
  const int64_t whoSitsHere = isTaken ? present[static_cast<size_t>(m_Bench)] : 0;
  if (whoSitsHere == m_Picked->Uuid) return TipDialog::Show("Offline/ErrorTips3");
  if (std::ranges::count(present, m_Picked->Uuid) > 0) return TipDialog::Show("Offline/ErrorTips1");

  BattleshipFormationRequest request;
  for (int64_t uuid : present)
    if (uuid == whoSitsHere)
      request.add_herouuid(m_Picked->Uuid);
    else if (PlayerData::Get().GetPlayerHero(uuid))
      request.add_herouuid(uuid);
  if (!isTaken) request.add_herouuid(m_Picked->Uuid);
  BattleshipFormationCommand.Send(request);
  OnNotNow();
}

void CrewPicker::OnNotNow() {
  Host()->FindInParents<OnHookRewardMainDialog>()->ShowRoundSide();
}

REGISTER(CrewPicker)

}  // namespace game
