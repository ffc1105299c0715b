/*
 * Lets the player choose a hero for one bench of the ship. Open remembers the bench and forgets
 * the last pick; a click on a node sets m_Picked, and the refresh after it redraws the list, the
 * details and the button. OnPlace puts the new crew together from PlayerOfflineReward, sends it
 * and goes back to the parent dialog's round side.
 */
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
    // Stars and quality are negated so that the smallest tuple has the most stars, then the
    // highest quality, then the lowest Sort. Of cards with 3 stars, 5 stars and quality 2, and 5
    // stars and quality 3, the last is taken.
    const auto best = std::ranges::min_element(cards, {}, [](const Hero& card) {
      return std::tuple(-card->Star, -card->UnitProto->Quality, card->UnitProto->Sort);
    });
    // The table has rows by hero and star, so the same hero can come up again; his best card goes
    // in once.
    if (best != cards.end() && std::ranges::count(heroes, *best) == 0) heroes.push_back(*best);
  }
  // Cards equal in all three values keep the order in which the table brought them up.
  std::ranges::stable_sort(heroes, std::greater(), [](const Hero& hero) {
    return std::tuple(hero->Star, hero->UnitProto->Quality, hero->UnitProto->Sort);
  });
  return heroes;
}

std::string BonusOf(const HeroData& hero) {
  std::string text;
  auto add = [&text](int thousandths, const std::string& term) {
    // A bonus of zero adds no line, so the text has no gaps, and it stays empty for a hero without
    // a row.
    if (thousandths == 0) return;
    if (!text.empty()) text += "\n";
    // Thousandths become whole percent and the rest is dropped: 125 shows as 12.
    text += engine::Language::Text(term, {{"Value", std::to_string(thousandths / 10)}});
  };
  if (const auto* row = FindOfflineHeroPrototype(hero.UnitProto->IntBaseUnitId, hero.Star)) {
    add(row->GoldUpModulus, row->GoldUpDesc);
    add(row->DiamondUpModulus, row->DiamondUpDesc);
    add(row->Reward2TimeReduce, row->Reward2TimeReduceDesc);
    add(row->Reward2WeightUpModulus, row->Reward2WeightUpDesc);
  }
  return text;
}

// The mark is stored with the node, so a new pick shows only once Refresh has built the nodes
// again.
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
    // The handler holds its own shared pointer to the card, so it doesn't depend on the list it
    // was filled from, which the next refresh replaces.
    Look->SetData(*hero,
                  {this, [this, hero] { Host()->FindInParents<CrewPicker>()->OnClickUnitNode(hero); }});
    Check->SetActive(isPicked);
  }
};

REGISTER(OnHookRewardMainDialogUnitNode)

}  // namespace

void CrewPicker::Open(int bench) {
  m_Bench = bench;
  // With no pick, the Refresh below hides the details until a hero is clicked.
  m_Picked = nullptr;
  Host()->SetActive(true);
  Refresh();
  Heroes->MoveToIndex(0);
}

void CrewPicker::OnClickUnitNode(const Hero& hero) {
  m_Picked = hero;
  // The click comes from a node of the very list that Refresh fills anew, so the refresh is not
  // run inside the handler.
  RefreshSoon();
}

void CrewPicker::Refresh() {
  std::vector<OfflineUnitNodeData> nodes;
  for (const Hero& hero : Candidates()) nodes.push_back({hero, hero == m_Picked});
  Empty->SetActive(nodes.empty());
  Heroes->RefreshData<OnHookRewardMainDialogUnitNode>(std::move(nodes));
  Details->SetActive(m_Picked != nullptr);
  ApplyStyle(*Place, WhyNotPlace().ButtonStyle("button-main"));
  // The lines below read through m_Picked, which is null until a hero is clicked.
  if (!m_Picked) return;
  Picked->SetData(*m_Picked);
  PickedName->SetTerm(m_Picked->UnitProto->LocKey);
  Bonus->SetText(BonusOf(*m_Picked));
}

int64_t CrewPicker::WhoSitsHere() const {
  const std::vector<int64_t>& present = PlayerData::Get().Record<PlayerOfflineReward>().HeroUuid;
  // A bench past the end of the crew is empty: with two heroes aboard, bench 2 gives 0.
  return m_Bench < std::ssize(present) ? present[static_cast<size_t>(m_Bench)] : 0;
}

Refusal CrewPicker::WhyNotPlace() const {
  if (!m_Picked) return "UI/Common/SelectReward";
  // Asked before the search of the whole crew, which would also find this hero and give the more
  // general refusal.
  if (WhoSitsHere() == m_Picked->Uuid) return "Offline/ErrorTips3";
  const std::vector<int64_t>& present = PlayerData::Get().Record<PlayerOfflineReward>().HeroUuid;
  return std::ranges::count(present, m_Picked->Uuid) > 0 ? "Offline/ErrorTips1" : "";
}

void CrewPicker::OnPlace() {
  if (WhyNotPlace().Tell()) return;
  BattleshipFormationRequest request;
  // The request names the whole crew, not just the change. With 11, 12 and 13 aboard and 14
  // picked, bench 1 gives 11, 14, 13, while the empty bench 3 puts 14 at the end. Members whose
  // cards the player no longer has are left out. WhyNotPlace has already made sure that the pick
  // isn't aboard, so it can't be named twice.
  const int64_t whoLeaves = WhoSitsHere();
  for (int64_t uuid : PlayerData::Get().Record<PlayerOfflineReward>().HeroUuid)
    if (uuid == whoLeaves)
      request.add_herouuid(m_Picked->Uuid);
    else if (PlayerData::Get().GetPlayerHero(uuid))
      request.add_herouuid(uuid);
  if (whoLeaves == 0) request.add_herouuid(m_Picked->Uuid);
  BattleshipFormationCommand.Send(request);
  OnNotNow();
}

void CrewPicker::OnNotNow() {
  Host()->FindInParents<OnHookRewardMainDialog>()->ShowRoundSide();
}

REGISTER(CrewPicker)

}  // namespace game
