#include "features/thankyou/FirstRechargeDialog.h"

#include "activity.pb.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/thankyou/FirstRechargePrototype.h"
#include "features/thankyou/PlayerFirstRecharge.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

const PlayerFirstRecharge& Presents() {
  return PlayerData::Get().Record<PlayerFirstRecharge>();
}

const FeatureDoor door("FirstRecharge", [] { DialogManager::PopDialog<FirstRechargeDialog>(); },
                       {.IsOnOffer = [] { return Presents().IsShow(); },
                        .HasNews = [] { return Presents().HasPresent(); }});

class FirstRechargeDialogTaskCell final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Desc;
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> Go, Receive, Finished;  // one of them shows
  FIELDS(Component, Desc, Rewards, Go, Receive, Finished)

  void OnInit(const FirstRechargePrototype& goal) {
    m_Goal = goal.Id;
    Desc->SetTerm(goal.Desc);
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(goal.Reward));
    const PrizeState state = Presents().StateOf(goal);
    Go->SetActive(state == PrizeState::Locked);
    Receive->SetActive(state == PrizeState::Claimable);
    Finished->SetActive(state == PrizeState::Claimed);
  }

  void OnGo() {
    if (m_Goal == 1) return DialogManager::ForceDialog<NewShopDialog>()->SetData(DiamondGroup);
    FeatureDoor::Enter(m_Goal == 2 ? "BATTLEPASS" : "STORYPASS");
  }
  void OnReceive() {
    ReceiveFirstRechargeRewardRequest request;
    request.set_id(m_Goal);
    ReceiveFirstRechargeRewardCommand.Send(request);
  }
  METHODS(Component, OnGo, OnReceive)

 private:
  int m_Goal = 0;
};

REGISTER(FirstRechargeDialogTaskCell)

}  // namespace

void FirstRechargeDialog::Refresh() {
  const auto goals = GetFirstRechargeDataListByStage(Presents().CurStage());
  if (goals.empty()) return;
  Goals->Show(goals, GoalTemplate, [](FirstRechargeDialogTaskCell& cell, const FirstRechargePrototype* goal) {
    cell.OnInit(*goal);
  });
  if (m_ShownStage != goals.front()->Stage) ShowHost(*goals.front());
}

void FirstRechargeDialog::ShowHost(const FirstRechargePrototype& stage) {
  m_ShownStage = stage.Stage;
  const auto host =
      HeroData::CreateALocalHeroDataByConfigId({.HeroId = stage.Model, .WearSkin = stage.ModelId});
  ModelDesc->SetTerm(stage.StageDesc);
  ModelName->SetTerm(host->UnitProto->LocKey);
  AddUnitPreview(ModelParent, *host->UnitProto, host->NowWearSkinName());
}

REGISTER(FirstRechargeDialog)

}  // namespace game
