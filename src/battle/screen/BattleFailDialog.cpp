#include "battle/screen/BattleFailDialog.h"

#include <tuple>

#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/DamageLedger.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/StoryStages.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "model/AddUp.h"
#include "model/ChapterData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "model/UnitInventoryItem.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/InTurn.h"

namespace game {

namespace {

// The doors to who helps.
constexpr const char *Stars = "UPGRADE", *Tavern = "DrawCard", *Tasks = "TASK";

void LeaveFor(const char* door) {
  LeaveBattle({engine::Nobody, [door] { FeatureDoor::Enter(door); }});
}

// The life that the enemies have taken.
struct Harm {
  int64_t All = 0, FromAbove = 0, ByRunners = 0;
  const UnitPrototype* Worst = nullptr;  // whoever took most of it

  bool CameFromAbove() const { return FromAbove > All / 3; }
  // How many of the worst, if they are soldiers, still stand together at the end.
  int SizeOfHeap() const {
    return Worst && Worst->UnitType == UnitType::Unit
               ? StageManager::Instance()->EnemyArmy->CalcUnitCount(Worst->Id)
               : 0;
  }
};

Harm WhatWasDone() {
  Harm harm;
  int64_t most = 0;
  for (const auto& [unit, taken] : StageManager::Instance()->CurrentBattle->EnemyUnitWoundCountMap) {
    harm.All += taken;
    if (unit->MovementType == MoveType::sky) harm.FromAbove += taken;
    if (unit->MovementType == MoveType::ground && unit->AttackTarget == AttackTarget::sky_and_tower)
      harm.ByRunners += taken;
    if (taken > most) most = taken, harm.Worst = unit;
  }
  return harm;
}

// Healers do so, too, but hurt nobody there.
bool LooksUp(const UnitPrototype& unit) {
  return unit.UnitType != UnitType::Tower && unit.AttackTarget != AttackTarget::ground &&
         unit.UnitAttackType == UnitAttackType::ATTACK;
}

// Of the player's fighters that can still be trained, the one with the lowest level; after fliers, those come
// first who can hit them, then those that he has called in the battle. None when all are at their limit.
std::shared_ptr<HeroData> WhoIsBehind() {
  const bool cameFromAbove = WhatWasDone().CameFromAbove();
  const auto& sent = StageManager::Instance()->CurrentBattle->PlayerUnitSpwanMap;
  std::shared_ptr<HeroData> behind;
  std::tuple<bool, bool, int> lowest;
  for (const auto& fighter : StageManager::Instance()->PlayerArmy->UnitsDatas()) {
    auto card = PlayerData::Get().GetPlayerHero(fighter->Uuid);
    if (!card || LevelUp(*card).IsAtCap()) continue;
    const bool isHelpless = cameFromAbove && !LooksUp(*fighter->Prototype());
    const bool hasFought = card->IsTower() || sent.ValueOr(fighter->Prototype(), 0) > 0;
    const std::tuple rank(isHelpless, !hasFought, card->Level);
    if (!behind || rank < lowest) behind = card, lowest = rank;
  }
  return behind;
}

// Somebody could learn more if the player had risen himself.
bool IsPlayerBehind() {
  return std::ranges::any_of(StageManager::Instance()->PlayerArmy->UnitsDatas(), [](const auto& fighter) {
    const auto card = PlayerData::Get().GetPlayerHero(fighter->Uuid);
    return card && card->Level < card->MaxLevel();
  });
}

int HighestLevel(const ArmyInstance& army) {
  int highest = 0;
  for (const auto& card : army.UnitsDatas()) highest = std::max(highest, card->Level);
  return highest;
}

// Since the player has begun, or begun anew.
bool CouldHaveUsedTrick() {
  return !StageManager::FindBattle()->HasFlag(BattleFlag::LockTowerAbility) &&
         !StageManager::Instance()->PlayerArmy->HasFiredTower;
}

// The term of what the stage teaches those who lose there, or "".
std::string LessonOfStage() {
  const BattleId& id = StageManager::FindBattle()->Id;
  const std::string term = BattleMode::Of(id.Type).Title(id) + "/Lesson";
  return engine::Language::FindText(term) ? term : "";
}

bool IsFirstDefeatThere() {
  const BattleId& id = StageManager::FindBattle()->Id;
  const auto stage = PlayerData::Get().GetLevelById(id.ChapterId, id.AreaId, id.StageId);
  return id.Type == BattleType::Story && stage && stage->LostCount <= 1;
}

// Somebody who stands in the way, into the same battle. Some cards may win there only once a day.
bool CouldBringGuard() {
  const BattleId& id = StageManager::FindBattle()->Id;
  const auto mayJoin = BattleMode::Of(id.Type).MayJoin;
  return !mayJoin || std::ranges::any_of(PlayerData::Get().HeroDic().Values(), [&](const auto& card) {
    return card->UnitProto->IsGuard() && mayJoin(id, *card);
  });
}

bool IsPepperer(const UnitPrototype& unit) {
  return unit.UnitType == UnitType::Unit && unit.DamageType == DamageType::magic;
}

// He hits all of a heap, unless it flies, or shoots at him before he is there.
bool HasLeftPeppererAtHome(const UnitPrototype& heap) {
  return heap.MovementType == MoveType::ground && heap.AttackRange <= AttackRange::shortRanged &&
         std::ranges::none_of(StageManager::Instance()->PlayerArmy->SoldiersDatas(),
                              [](const auto& card) { return IsPepperer(*card->Prototype()); }) &&
         std::ranges::any_of(PlayerData::Get().HeroDic().Values(),
                             [](const auto& card) { return IsPepperer(*card->UnitProto); });
}

// The term of what the player could have done better: mana that was not spent, soldiers who ran past
// everybody, a heap of them, or a hero who was never called. "" is nothing.
std::string WhatWasMissed(const Harm& harm) {
  const StageManager& stage = *StageManager::Instance();
  if (stage.PlayerArmy->SecondsWithFullPot > stage.CurrentBattle->GameDuration() / 4)
    return "Battle/Fail/PotWasFull";
  if (harm.ByRunners > harm.All * 2 / 5) return "Battle/Fail/TheyRanPast";
  const bool isHeap = harm.SizeOfHeap() >= 4;
  if (isHeap && CouldHaveUsedTrick()) return "Battle/Fail/HeapAndTrick";
  if (isHeap && HasLeftPeppererAtHome(*harm.Worst)) return "Battle/Fail/Heap";
  const UnitPrototype* hero = stage.PlayerArmy->HeroPrototype();
  const bool hasStayedHome = hero && stage.CurrentBattle->PlayerUnitSpwanMap.ValueOr(hero, 0) == 0;
  return hasStayedHome ? "Battle/Fail/HeroStayedHome" : "";
}

// The term of a likely reason for the defeat: the clock, fliers that nobody could hit, a squad in which
// nobody stands in the way, at first what is special about the stage, or what the player has missed, if he
// has played himself. Otherwise it was a bad day.
std::string WhatWentWrong() {
  const StageManager& stage = *StageManager::Instance();
  if (HasTimeDecided(*stage.CurrentBattle)) return "Battle/Fail/TimeIsUp";
  const Harm harm = WhatWasDone();
  if (harm.CameFromAbove() && std::ranges::none_of(stage.PlayerArmy->UnitsDatas(), [](const auto& card) {
        return LooksUp(*card->Prototype());
      }))
    return "Battle/Fail/NobodyLookedUp";
  if (std::ranges::none_of(stage.PlayerArmy->UnitsDatas(),
                           [](const auto& card) { return card->Prototype()->IsGuard(); }) &&
      CouldBringGuard())
    return "Battle/Fail/NobodyInTheWay";
  const std::string lesson = LessonOfStage();
  if (!lesson.empty() && IsFirstDefeatThere()) return lesson;
  const bool mayPlay = BattleMode::Of(stage.CurrentBattle->Id.Type).AutoPlay != AutoPlay::Always;
  if (const std::string missed = mayPlay ? WhatWasMissed(harm) : ""; !missed.empty()) return missed;
  if (!lesson.empty()) return lesson;
  return InTurn({"Battle/Fail/Speech", "Battle/Fail/Speech2", "Battle/Fail/Speech3", "Battle/Fail/Speech4"});
}

// Right away. Other battles are begun from a page of their own, to which the player returns.
bool CanTryAgain(const BattleId& id) {
  const bool isOnMap = id.Type == BattleType::SideStory || id.Type == BattleType::DailyStory;
  return id.Type == BattleType::Story || BattleMode::Of(id.Type).IsPractice || (isOnMap && !WhyNotFight(id));
}

std::vector<RewardData> MoneyIn(const ::RewardList& rewards) {
  std::vector<RewardData> money;
  for (const RewardData& reward : RewardManager::GetRewardData(rewards))
    if (reward.RewardType == ERewardType::ResourceType) money.push_back(reward);
  return AddUp(money);
}

}  // namespace

bool BattleFailDialog::DoShow() {
  return StageManager::FindBattle() && AbstractDialog::DoShow();
}

void BattleFailDialog::SetData(const ::BattleUpdate& report, const ::RewardList& rewards) {
  const StageManager& stage = *StageManager::Instance();
  bool isStory = stage.CurrentBattle->Id.Type == BattleType::Story;
  m_StarNodeObj->SetActive(isStory);
  ReStartBtn->SetActive(CanTryAgain(stage.CurrentBattle->Id));
  Ways->Reposition();
  CostText->Host()->Parent()->SetActive(isStory);
  CostText->SetText(std::to_string(StoryPrice(stage.CurrentBattle->Id).Amount));

  const bool isTimeUp = HasTimeDecided(*stage.CurrentBattle);
  Title->SetTerm(isTimeUp ? "UI_DIALOG_PVP_LOSE_TIME_IS_UP" : "Battle/Fail/Title");
  Ledger->Host()->Find("Title")->Get<engine::Localizer>()->SetTerm(isTimeUp ? "Battle/Win/WhoDidIt"
                                                                            : "Battle/Fail/WhoDidIt");
  Ledger->ShowTheirs(*stage.CurrentBattle);
  ExplainDefeat();
  ShowTowerLife(report);
  Pay->Show(MoneyIn(rewards), MoneyTemplate, [](engine::SceneObject& plaque, const RewardData& money) {
    plaque.Find("Icon")->Get<engine::ui::Sprite>()->SetSpriteName(RewardHandler::LookOf(money).Icon);
    plaque.Find("Text")->Get<engine::ui::Label>()->SetText("+" + engine::ToText(money.Count, "n0"));
  });
  ShowAdvice();
}

void BattleFailDialog::ExplainDefeat() {
  const StageManager& stage = *StageManager::Instance();
  SpeechText->SetParameter("Value", std::to_string(engine::RoundToInt(stage.PlayerArmy->SecondsWithFullPot)),
                           engine::Localizer::Refresh::Later);
  if (const UnitPrototype* hero = stage.PlayerArmy->HeroPrototype())
    SpeechText->SetParameter("Mana", std::to_string(stage.PlayerArmy->SpawnCost(hero)),
                             engine::Localizer::Refresh::Later);
  SpeechText->SetParameter("Count", std::to_string(WhatWasDone().SizeOfHeap()),
                           engine::Localizer::Refresh::Later);
  SpeechText->SetTerm(WhatWentWrong());
}

void BattleFailDialog::ShowTowerLife(const ::BattleUpdate& report) {
  const double total = report.monstertowertotalhp();
  TowerLife->Host()->SetActive(total > 0);
  if (total <= 0) return;
  const float left = static_cast<float>(report.monstertowerhp() / total);
  TowerLife->SetValue(left);
  TowerLifeText->SetTerm(left < 0.5f ? "Battle/Fail/Left" : "Battle/Fail/MuchLeft");
  TowerLifeText->SetParameter("Value", std::to_string(LifeInPercent(left)));
  const UnitPrototype* tower = StageManager::Instance()->EnemyArmy->TowerPrototype();
  TowerPortrait->SetSpriteName(tower ? tower->HeadIcon : "");
}

void BattleFailDialog::ShowAdvice() {
  m_upStarBtn->SetActive(FeatureDoor::IsOpen(Stars));
  const auto behind = WhoIsBehind();
  m_upLevelBtn->SetActive(behind && UnLockManager::IsFunctionOpen(FunctionType::BAG));
  if (behind) ShowWhoIsBehind(*behind);
  m_tasksBtn->SetActive(!behind && IsPlayerBehind() && FeatureDoor::IsOpen(Tasks));
  m_drawBtn->SetActive(FeatureDoor::IsOpen(Tavern));
  m_btnsNode->Reposition();
}

void BattleFailDialog::ShowWhoIsBehind(const HeroData& behind) {
  const UnitPrototype& unit = *behind.UnitProto;
  m_upLevelBtn->Find("Frame")->Get<engine::ui::Sprite>()->SetSpriteName(BaseItemCell::FrameOf(unit.Quality));
  m_upLevelBtn->Find("Frame/Icon")->Get<engine::ui::Sprite>()->SetSpriteName(unit.HeadIcon);
  const int enemies = HighestLevel(*StageManager::Instance()->EnemyArmy);
  auto* line = m_upLevelBtn->Find("Line")->Get<engine::Localizer>();
  // One level less has beaten nobody.
  line->SetTerm(behind.Level < enemies - 1 ? "Battle/Fail/LevelsBehind" : "Battle/Fail/Levels");
  line->SetParameter("Level", std::to_string(behind.Level));
  line->SetParameter("Enemies", std::to_string(enemies));
}

void BattleFailDialog::BTN_BackToMainScreen() {
  LeaveBattle();
}

// Opens the screen before the same battle, so that the player can change his squad.
void BattleFailDialog::RestartBattle() {
  const BattleId id = StageManager::FindBattle()->Id;
  if (id.Type == BattleType::Story && StoryPrice(id).WhyNotPay().Tell()) return;
  LeaveBattle({engine::Nobody, [id] { DialogManager::PopDialog<BattleReadyDialog>()->OnInit(id); }});
}

void BattleFailDialog::OnClickGoToUpStarBtn() {
  LeaveFor(Stars);
}

// Opens the card with the lowest level, in front of the list of all cards.
void BattleFailDialog::OnClickGoToUpLevelBtn() {
  const auto behind = WhoIsBehind();
  LeaveBattle({engine::Nobody, [uuid = behind ? behind->Uuid : 0] {
                 if (!UnLockManager::IsFunctionOpen(FunctionType::BAG)) return;
                 DialogManager::PopDialog("KnapsackDialog");
                 if (auto card = PlayerData::Get().GetPlayerHero(uuid))
                   DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(std::move(card));
               }});
}

// What raises the player raises the limit of his cards.
void BattleFailDialog::OnClickGoToTasksBtn() {
  LeaveFor(Tasks);
}

void BattleFailDialog::OnClickGoToShopBtn() {
  LeaveFor(Tavern);
}

REGISTER(BattleFailDialog)

}  // namespace game
