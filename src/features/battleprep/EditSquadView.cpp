#include "features/battleprep/EditSquadView.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WrapContent.h"
#include "features/battleprep/BattleMode.h"
#include "features/battleprep/FormationCommands.h"
#include "features/battleprep/SquadPlaces.h"
#include "features/cards/HeroIconItem.h"
#include "formation.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class EditSquadRaceTab final : public engine::Component {
 public:
  game::Race Race = game::Race::None;
  FIELDS(Component, Race)

  void UpdateView(game::Race chosen) {
    Get<engine::ui::Sprite>()->SetSpriteName(chosen == Race ? "button-small-chosen" : "button-small");
  }
  void OnClick() { Host()->FindInParents<EditSquadView>()->OnSetRace(Race); }
  METHODS(Component, OnClick)
};

// One of the player's cards, or a free place.
class EditSquadUnitComponent final : public engine::Component {
 public:
  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> Shade;     // can't join this squad now
  engine::Ref<engine::SceneObject> CheckObj;  // is in it
  FIELDS(Component, Card, Shade, CheckObj)

  void SetData(std::shared_ptr<HeroData> hero, bool isInUse = false, bool canJoin = true) {
    m_Hero = std::move(hero);
    Card->Host()->SetActive(m_Hero != nullptr);
    if (m_Hero) Card->SetData(*m_Hero);
    CheckObj->SetActive(isInUse);
    Shade->SetActive(isInUse || !canJoin);
  }
  void OnTap() { Host()->FindInParents<EditSquadView>()->OnCard(*m_Hero); }
  METHODS(Component, OnTap)

 private:
  std::shared_ptr<HeroData> m_Hero;
};

// The best first.
auto SortKey(UnitSort sort, const HeroData& card) {
  const UnitPrototype& unit = *card.UnitProto;
  int first = sort == UnitSort::Level     ? card.Level
              : sort == UnitSort::Quality ? card.Star
                                          : -unit.BaseSpawnCost;
  return std::tuple(first, card.Level, card.Star, unit.Id);
}

}  // namespace

void EditSquadView::OnCreate() {
  Cards->OnItem += {this, [this](engine::SceneObject* cell, int index) {
                      const auto& card = m_Cards.at(index);
                      bool isInUse = Formation().ContainsUnit(card->Uuid) != -1;
                      cell->Get<EditSquadUnitComponent>()->SetData(card, isInUse, CanJoin(*card));
                    }};
}

void EditSquadView::OnInit(const BattleId& battle, int squad) {
  m_Battle = battle;
  Squads->Host()->SetActive(battle.Type == BattleType::Story);
  m_Race = Race::None;
  Squads->Show(Squads->Tabs, squad);
  ShowCards();
  ShowSquad();
  auto members = Formation().AllMembers();
  if (!members.empty()) Describe(*members[std::min<size_t>(1, members.size() - 1)]);
}

FormationData& EditSquadView::Formation() const {
  PlayerData& player = PlayerData::Get();
  return m_Battle.Type == BattleType::Story ? *player.Formation().At(Squads->Chosen())
                                            : *player.ModeFormation(m_Battle);
}

bool EditSquadView::IsInvited(const HeroData& card) const {
  const BattleMode::Rules& mode = BattleMode::Of(m_Battle.Type);
  return !mode.MayJoin || mode.MayJoin(m_Battle, card);
}

bool EditSquadView::CanJoin(const HeroData& card) const {
  return Formation().PlayerArmy().HasRoomFor(*card.Unit()) && IsInvited(card);
}

// Towers, heroes and soldiers, each in the chosen order; then those who must stay at home.
void EditSquadView::ShowCards() {
  constexpr const char* Orders[] = {"UI/Formation/SortByLevel", "UI/Formation/SortByStar",
                                    "UI/Formation/SortByCost"};
  SortDesText->SetTerm(Orders[static_cast<int>(m_Sort)]);
  for (auto* tab : RaceTabs->GetAllInTree<EditSquadRaceTab>()) tab->UpdateView(m_Race);

  m_Cards.clear();
  for (const auto& [uuid, card] : PlayerData::Get().HeroDic())
    if (m_Race == Race::None || card->UnitProto->Race == m_Race) m_Cards.push_back(card);
  std::ranges::stable_sort(m_Cards, std::greater(), [this](const auto& card) {
    int kind = card->IsTower() ? 2 : card->IsHero() ? 1 : 0;
    return std::tuple(IsInvited(*card), kind, SortKey(m_Sort, *card));
  });
  Cards->ShowItems(static_cast<int>(m_Cards.size()), engine::ui::WrapContent::Place::Beginning);
}

void EditSquadView::ShowSquad() {
  auto members = InPlaces(Formation().AllMembers(), Places->ChildCount());
  for (size_t i = 0; i < members.size(); ++i)
    Places->Child(static_cast<int>(i))->Get<EditSquadUnitComponent>()->SetData(members[i]);
  Cards->ShowItems(static_cast<int>(m_Cards.size()));

  int fighters = 0, cost = 0;
  for (const auto& card : members) {
    if (!card || card->IsTower()) continue;
    ++fighters;
    cost += card->UnitProto->BaseSpawnCost;
  }
  AverageCost->SetText(std::to_string(cost / std::max(fighters, 1)));
}

void EditSquadView::Describe(const HeroData& card) {
  CardName->SetTerm(card.UnitProto->LocKey);
  CardText->SetTerm(card.UnitProto->UnitDescription);
}

void EditSquadView::OnSquad(int squad) {
  PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex = squad - 1;
  ShowSquad();
}

void EditSquadView::OnSetRace(Race race) {
  m_Race = race == m_Race ? Race::None : race;
  ShowCards();
}

void EditSquadView::CycleSortRight() {
  constexpr int orders = 3;
  m_Sort = static_cast<UnitSort>((static_cast<int>(m_Sort) + 1) % orders);
  ShowCards();
}

void EditSquadView::OnCard(const HeroData& card) {
  Describe(card);
  FormationData& formation = Formation();
  if (!formation.RemoveUnitFromArmy(card.Uuid) && CanJoin(card)) formation.AddUnitFromArmy(card.Uuid);
  ShowSquad();
}

void EditSquadView::SaveModeSquad() {
  if (!Formation().HeroIDS.empty() && !Formation().Tower()) return TipDialog::Show("UI/Formation/Error2");
  BattleMode::Of(m_Battle.Type).SaveSquad(m_Battle, Formation());
  CloseDialog();
}

// All squads of the story are sent at once; each that has somebody needs a tower.
void EditSquadView::OnBackButton() {
  if (m_Battle.Type != BattleType::Story) return SaveModeSquad();
  ::SetAllFormationRequest request;
  for (const auto& [index, formation] : PlayerData::Get().Formation()) {
    if (!formation->HeroIDS.empty() && !formation->Tower())
      return TipDialog::Show("UI/Formation/Error1", {{"A1", std::to_string(index)}});
    formation->Write(*request.add_formation());
  }
  SetAllFormationCommand.Send(request, engine::Bind<&EditSquadView::CloseDialog>(this));
}

REGISTER(EditSquadRaceTab)
REGISTER(EditSquadUnitComponent)
REGISTER(EditSquadView)

}  // namespace game
