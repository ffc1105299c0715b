#include "battle/screen/BattleFailDialog.h"

#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/StoryStages.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "model/UnitInventoryItem.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

// The doors to who helps.
constexpr const char *Stars = "UPGRADE", *Tavern = "DrawCard";

void LeaveFor(const char* door) {
  LeaveBattle({engine::Nobody, [door] { FeatureDoor::Enter(door); }});
}

// Of those who have fought; or none.
const UnitInventoryItem* WhoIsBehind() {
  const auto& cards = StageManager::Instance()->PlayerArmy->UnitsDatas();
  auto behind = std::ranges::min_element(cards, {}, [](const auto& card) { return card->Level; });
  return behind == cards.end() ? nullptr : &**behind;
}

int64_t GoldIn(const ::RewardList& rewards) {
  constexpr int gold = 2;
  int64_t sum = 0;
  for (const ::Reward& reward : rewards.reward())
    if (reward.type() == ::ResourceType && reward.id() == gold) sum += reward.rewardcount();
  return sum;
}

}  // namespace

bool BattleFailDialog::DoShow() {
  return StageManager::FindBattle() && AbstractDialog::DoShow();
}

void BattleFailDialog::SetData(const ::BattleUpdate& report, const ::RewardList& rewards) {
  const StageManager& stage = *StageManager::Instance();
  bool isStory = stage.CurrentBattle->Id.Type == BattleType::Story;
  m_StarNodeObj->SetActive(isStory);
  ReStartBtn->SetActive(isStory);
  CostText->SetText(std::to_string(StoryPrice(stage.CurrentBattle->Id).back()));

  double total = report.monstertowertotalhp();
  TowerLife->Host()->SetActive(total > 0);
  if (total > 0) {
    float left = static_cast<float>(report.monstertowerhp() / total);
    TowerLife->SetValue(left);
    TowerLifeText->SetTerm(left < 0.5f ? "Battle/Fail/Left" : "Battle/Fail/MuchLeft");
    TowerLifeText->SetParameter("Value", std::to_string(engine::CeilToInt(left * 100)));
    TowerPortrait->SetSpriteName(stage.EnemyArmy->TowerPrototype()->HeadIcon);
  }
  int64_t gold = GoldIn(rewards);
  Gold->SetActive(gold > 0);
  GoldText->SetText("+" + engine::ToText(gold, "n0"));
  ShowAdvice();
}

void BattleFailDialog::ShowAdvice() {
  m_upStarBtn->SetActive(FeatureDoor::IsOpen(Stars));
  m_upLevelBtn->SetActive(UnLockManager::IsFunctionOpen(FunctionType::BAG));
  ShowWhoIsBehind();
  m_drawBtn->SetActive(FeatureDoor::IsOpen(Tavern));
  m_btnsNode->Reposition();
}

void BattleFailDialog::ShowWhoIsBehind() {
  const UnitInventoryItem* behind = WhoIsBehind();
  if (!behind) return;
  const UnitPrototype& unit = *behind->Prototype();
  m_upLevelBtn->Find("Frame")->Get<engine::ui::Sprite>()->SetSpriteName(BaseItemCell::FrameOf(unit.Quality));
  m_upLevelBtn->Find("Frame/Icon")->Get<engine::ui::Sprite>()->SetSpriteName(unit.HeadIcon);
}

void BattleFailDialog::BTN_BackToMainScreen() {
  LeaveBattle();
}

// By way of the screen before the same battle, where the squad can be changed.
void BattleFailDialog::RestartBattle() {
  const BattleId id = StageManager::FindBattle()->Id;
  if (!Price(StoryPrice(id)).CanPay(WhenShort::Tell)) return;
  LeaveBattle({engine::Nobody, [id] { DialogManager::PopDialog<BattleReadyDialog>()->OnInit(id); }});
}

void BattleFailDialog::OnClickGoToUpStarBtn() {
  LeaveFor(Stars);
}

// To the card that lags behind, with all others below it.
void BattleFailDialog::OnClickGoToUpLevelBtn() {
  const UnitInventoryItem* behind = WhoIsBehind();
  LeaveBattle({engine::Nobody, [uuid = behind ? behind->Uuid : 0] {
                 if (!UnLockManager::IsFunctionOpen(FunctionType::BAG)) return;
                 DialogManager::PopDialog("KnapsackDialog");
                 if (auto card = PlayerData::Get().GetPlayerHero(uuid))
                   DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(std::move(card));
               }});
}

void BattleFailDialog::OnClickGoToShopBtn() {
  LeaveFor(Tavern);
}

REGISTER(BattleFailDialog)

}  // namespace game
