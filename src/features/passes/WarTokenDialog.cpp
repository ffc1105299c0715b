#include "features/passes/WarTokenDialog.h"

#include "battleToken.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/passes/PassCommands.h"
#include "features/passes/PlayerWarToken.h"
#include "features/passes/WarTokenPrototype.h"
#include "features/shop/Recharge.h"
#include "foundation/TimeUtils.h"
#include "model/AddUp.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TakeAll.h"
#include "settings/SettingUtil.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardTrack.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const PlayerWarToken& Pass() {
  return PlayerData::Get().Record<PlayerWarToken>();
}

const FeatureDoor door("BATTLEPASS", [] { DialogManager::PopDialog<WarTokenDialog>()->OnInit(); },
                       {.IsOnOffer = [] {
                         return !Pass().WarTokenList().empty() && TimeUtils::IsAhead(Pass().EndTimer);
                       }});

// What a level has in both rows.
TrackStep StepOf(const WarTokenPrototype& row) {
  TrackStep step;
  step.Prizes = {{row.NormalReward, Pass().GetRewardState(row.Level, false)},
                 {row.HighReward, Pass().GetRewardState(row.Level, true)}};
  return step;
}

void ClaimAll() {
  std::vector<TrackStep> steps;
  for (const WarTokenPrototype* row : Pass().WarTokenList()) steps.push_back(StepOf(*row));
  std::vector<int> levels;
  for (const int place : ClaimableOf(steps)) levels.push_back(Pass().WarTokenList()[place]->Level);
  TakeAll(WarTokenReceiveRewardCommand, &ReceiveBattleTokenRewardRequest::set_id, levels);
}

// One level. A tap claims what it and the others have.
class WarTokenDialogRewardCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Landing;
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<BaseItemCell> Normal, High;
  engine::Ref<engine::SceneObject> Lock, Claim;
  FIELDS(Component, Landing, Level, Normal, High, Lock, Claim)

  void OnInit(const WarTokenPrototype& row) {
    const TrackStep step = StepOf(row);
    m_Level = row.Level;
    Landing->SetSpriteName(Pass().IsShowBtn(m_Level) ? "landing-lit" : "landing-dark");
    Level->SetText(engine::ToText(m_Level));
    ShowPrize(*Normal, step.Prizes[0]);
    ShowPrize(*High, step.Prizes[1]);
    Lock->SetActive(!Pass().IsRecharge);
    Claim->SetActive(!Pass().WhyNotClaim(m_Level));
  }

  void OnReceiveBtnClick() {
    if (!Pass().WhyNotClaim(m_Level).Tell()) ClaimAll();
  }
  METHODS(Component, OnReceiveBtnClick)

 private:
  void ShowPrize(BaseItemCell& cell, const TrackPrize& prize) {
    const auto rewards = RewardManager::GetRewardDatas(prize.Rewards);
    cell.Host()->SetActive(!rewards.empty());
    if (rewards.empty()) return;
    cell.SetData(rewards.front());
    cell.SetReceived(prize.State == PrizeState::Claimed);
    const bool needsTicket = prize.State == PrizeState::NotBought;
    cell.SetClickCB({this, [this, needsTicket](BaseItemCell*) {
                       if (needsTicket && Pass().OnReceive(m_Level))
                         TipDialog::Show("UI/WarToken/HighRewardTips1");
                       else
                         OnReceiveBtnClick();
                     }});
  }

  int m_Level = 0;
};

REGISTER(WarTokenDialogRewardCell)

using Row = WarTokenPrototype;

void ShowBest(engine::ui::Layout& cells, int Row::*isShown, int Row::*order, std::vector<int> Row::*rewards) {
  auto levels = Pass().WarTokenList();
  std::erase_if(levels, [&](const Row* level) { return level->*isShown != 1; });
  std::ranges::stable_sort(levels, {}, order);
  std::vector<RewardData> best;
  for (const Row* level : levels)
    std::ranges::move(RewardManager::GetRewardDatas(level->*rewards), std::back_inserter(best));
  BaseItemCell::ShowAll(cells, AddUp(best), "UI/SmallItemCell");
}

}  // namespace

void WarTokenDialog::OnInit() {
  SettingUtil::SetNewWarToken(Pass().CurStage, 1);
  ShowBest(*NormalShow, &Row::NormalShow, &Row::NormalSort, &Row::NormalReward);
  ShowBest(*HighShow, &Row::HighShow, &Row::HighSort, &Row::HighReward);
  Refresh();
  constexpr int firstFarOne = 5;
  View->ReturnToStart();
  if (Pass().CurLevel >= firstFarOne)
    View->SpringToShow(
        Landings->Host()->Child(std::min(Pass().CurLevel, Landings->Host()->ChildCount() - 1)));
}

void WarTokenDialog::Refresh() {
  const int needed = Pass().MaxExp();
  Level->SetText(engine::ToText(Pass().CurLevel));
  Exp->SetText(needed > 0 ? engine::Format("{0:n0} / {1:n0}", Pass().CurExp, needed)
                          : engine::Language::Text("UI/Common/Max"));
  ExpBar->SetValue(needed > 0 ? static_cast<float>(Pass().CurExp) / static_cast<float>(needed) : 1);
  TimeLeft->ShowUntil(Pass().EndTimer);
  HighTips->SetTerm(Pass().IsRecharge ? "UI/WarToken/HighRewardTips2" : "UI/WarToken/HighRewardTips1");
  Buy->SetActive(!Pass().IsRecharge);
  Price->SetText(PriceOfRecharge(PlayerWarToken::Product));
  Landings->Show(Pass().WarTokenList(), LandingTemplate,
                 [](WarTokenDialogRewardCell& cell, const Row* row) { cell.OnInit(*row); });
  ShowFerry();
}

// Between the level that is reached and the next one, as far as the miles go.
void WarTokenDialog::ShowFerry() {
  constexpr float seconds = 0.7f;
  const float way = static_cast<float>(Pass().CurLevel) - 1 + (Pass().MaxExp() > 0 ? ExpBar->Value() : 0);
  engine::Vector3 place = Ferry->LocalPosition();
  place.x = Landings->Host()->LocalPosition().x + Landings->CellWidth * way;
  engine::TweenPosition::Begin(Ferry, seconds, place);
}

void WarTokenDialog::OnBuyHighRewardBtnClick() {
  StartRecharge(PlayerWarToken::Product);
}

REGISTER(WarTokenDialog)

}  // namespace game
