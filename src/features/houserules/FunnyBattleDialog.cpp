#include "features/houserules/FunnyBattleDialog.h"

#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleReadyDialog.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/houserules/FunnyBattleRewardDialog.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/houserules/FunnyTaskPrototype.h"
#include "features/houserules/PlayerFunny.h"
#include "features/squad/BattleSquad.h"
#include "funny.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

const std::shared_ptr<::FunnyInfoResponse>& Today() {
  return PlayerData::Get().Record<PlayerFunny>().FunnyActivityData;
}

class FunnyBattleDialogLevelBtn final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Lock;
  engine::Ref<engine::ui::Label> Number;
  FIELDS(Component, Lock, Number)

  void SetData(int level, bool isOpen, bool isChosen) {
    m_Level = level;
    Lock->SetActive(!isOpen);
    Number->SetText(isOpen ? engine::ToText(level) : "");
    auto* button = Get<engine::ui::Button>();
    engine::ApplyStyle(*button, isChosen ? "button-small-chosen" : "button-small");
    engine::ApplyStyle(*Number, isChosen ? "Title46Plain" : "Button46");
  }

  void OnClick() {
    if (!Lock->IsActive()) Host()->FindInParents<FunnyBattleDialog>()->Choose(m_Level);
  }
  METHODS(Component, OnClick)

 private:
  int m_Level = 0;
};

// One of the three odd wishes. All but the first can be swapped for another, while it can still come true.
class FunnyTaskItem final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Item;
  engine::Ref<engine::Localizer> Wish;
  engine::Ref<engine::SceneObject> ClaimButton, Check, NotYet, SwapButton;
  FIELDS(Component, Item, Wish, ClaimButton, Check, NotYet, SwapButton)

  void SetData(const ::FunnyTaskInfo& task) {
    m_Index = task.taskindex();
    const FunnyTaskPrototype& row = FunnyTaskBattleDatas[task.taskid()];
    Wish->SetTerm(row.TaskDesc);
    const auto rewards = RewardManager::GetRewardDatas(row.Rewards);
    Item->Host()->SetActive(!rewards.empty());
    if (!rewards.empty()) Item->SetData(rewards.front());
    ClaimButton->SetActive(task.isfinish() && !task.isreward());
    Check->SetActive(task.isreward());
    NotYet->SetActive(!task.isfinish());
    SwapButton->SetActive(!task.isfinish() && m_Index != Today()->funnytask(0).taskindex() &&
                          PlayerData::Get().Record<PlayerFunny>().FunnyBattlesLeft() > 0);
  }

  void OnClaim() {
    ReceiveFunnyTaskRewardRequest request;
    request.set_taskindex(m_Index);
    ReceiveFunnyTaskCommand.Send(request);
  }
  void OnSwap() {
    const Price price = Price::Rising("RefreshFunnyTask", 0);
    if (price.WhyNotPay(WhenShort::OfferShop).Tell()) return;
    auto swap = [index = m_Index] {
      ResetFunnyTaskRequest request;
      request.set_taskindex(index);
      ReSetFunnyTaskCommand.Send(request);
    };
    DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/FunnyTask/Refresh",
                                                       {engine::Nobody, swap}, {},
                                                       {{"Value", engine::ToText(price.Amount, "n0")}});
  }
  METHODS(Component, OnClaim, OnSwap)

 private:
  int m_Index = 0;
};

REGISTER(FunnyBattleDialogLevelBtn)
REGISTER(FunnyTaskItem)

}  // namespace

BattleId FunnyBattleDialog::Battle() const {
  return {BattleType::Funny, m_Chosen, Today()->funnyid()};
}

void FunnyBattleDialog::Refresh() {
  if (!Today()) return;
  const FunnyChallengePrototype& rule = FunnyChallengeDatas[Today()->funnyid()];
  RuleName->SetTerm(rule.NameKey);
  RuleText->SetTerm(rule.DescKey);
  TimeLeft->ShowUntil(Today()->nextresettime());
  const auto levels = FinFunnyChallengeBattlePrototypeList(rule.Id);
  const int open = std::min(Today()->curlevel(), static_cast<int>(levels.size()));
  if (std::exchange(m_Open, open) != open) m_Chosen = open;
  ShowLevels(levels);
  ShowChosen();
  Wishes->Show(Today()->funnytask(), WishTemplate,
               [](FunnyTaskItem& item, const ::FunnyTaskInfo& task) { item.SetData(task); });
}

void FunnyBattleDialog::ShowLevels(const std::vector<const FunnyChallengeBattlePrototype*>& levels) {
  Levels->Show(levels, LevelTemplate, [this](FunnyBattleDialogLevelBtn& button, const auto* level) {
    button.SetData(level->Floor, level->Floor <= m_Open, level->Floor == m_Chosen);
  });
}

void FunnyBattleDialog::ShowChosen() {
  const auto* level = FinFunnyChallengeBattlePrototype(Today()->funnyid(), m_Chosen);
  if (!level) return;
  const BattleMode::Traits& mode = BattleMode::Of(BattleType::Funny);
  const bool isPaid = PlayerData::Get().Record<PlayerFunny>().IsFunnyLevelPaid(m_Chosen);
  RewardTitle->SetTerm(isPaid ? "RaceActivity/Tips/LevelReward" : "UI/Common/FirstReward");
  BaseItemCell::ShowAll(*Rewards, mode.Rewards(Battle()), "UI/SmallItemCell");
  SweepButton->SetActive(mode.CanSweep(Battle()));
  SweepPrice->SetData(PriceOfSweep);
  SweepPrice->ResNumLb->SetText(engine::ToText(PriceOfSweep.Owned()));
  BattlesLeft->SetText(mode.Note(Battle()));
  ShowFigure(*level);
}

void FunnyBattleDialog::ShowFigure(const FunnyChallengeBattlePrototype& level) {
  Figure->SetActive(level.ShowUnit.size() == 2);
  if (level.ShowUnit.size() != 2) return;
  const auto hero =
      HeroData::CreateALocalHeroDataByConfigId({.HeroId = level.ShowUnit[0],
                                                .Level = level.BattleLevel,
                                                .Star = level.BattleStar,
                                                .WearSkin = std::atoi(level.ShowUnit[1].c_str())});
  AddUnitPreview(Figure, *hero->UnitProto, hero->NowWearSkinName());
}

void FunnyBattleDialog::Choose(int level) {
  m_Chosen = level;
  RefreshSoon();
}

void FunnyBattleDialog::OnBattle() {
  DialogManager::ForceDialog<BattleReadyDialog>()->OnInit(Battle());
}

void FunnyBattleDialog::OnSweep() {
  SweepBattle(Battle(), BattleSquad::Of(Battle()).MemberUuids());
}

void FunnyBattleDialog::OnRewards() {
  DialogManager::PopDialog<FunnyBattleRewardDialog>();
}

REGISTER(FunnyBattleDialog)

}  // namespace game
