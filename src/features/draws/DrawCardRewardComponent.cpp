/*
 * Shows the way to the next milestone of the normal pool and hands out its reward. Refresh and
 * OnClickReward both read the progress anew; Take only sends the choice, and the reply to
 * ReceiveDrawCardCommand updates the record.
 */
#include "features/draws/DrawCardRewardComponent.h"

#include "drawcard.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/bag/ItemSelectDialog.h"
#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardManager.h"
#include "features/draws/PlayerDrawCards.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

const DrawCardData& Progress() {
  return PlayerData::Get().Record<PlayerDrawCards>().GetDrawCardData(DrawCardManager::NormalPool);
}

void Take(int choice) {
  ReceiveDrawCardRequest request;
  request.set_index(choice);
  ReceiveDrawCardCommand.Send(request);
}

}  // namespace

void DrawCardRewardComponent::OnCreate() {
  Reward->SetClickCB({this, [this](BaseItemCell*) { OnClickReward(); }});
}

void DrawCardRewardComponent::Refresh() {
  const DrawCardData& progress = Progress();
  const int times = progress.GetCurTimes(), needed = progress.GetCurMaxTimes();
  DrawCountLb->SetText(engine::Format("{0} / {1}", times, needed));
  // 7 of 10 gives 0.7; without the casts it would be 0. If nothing is needed, the bar is full and
  // nothing is divided by zero.
  DrawSlider->SetValue(needed > 0 ? static_cast<float>(times) / static_cast<float>(needed) : 1);
  RewardDes->SetTerm(progress.HasReward() ? "UI/Common/ClickToGet" : "UI/DrawCardDes/tips2");
  RewardDes->SetParameter("Value", std::to_string(needed));
  const CardRewardPrototype next = progress.NextReward();
  // Without a ShowReward the cell keeps what it showed before.
  if (!next.ShowReward.empty()) Reward->SetData(RewardData(next.ShowReward[0]));
  Reward->Glow->SetActive(progress.HasReward());
  Reward->RedPoint->SetActive(progress.HasReward());
}

void DrawCardRewardComponent::OnClickReward() {
  const DrawCardData& progress = Progress();
  const CardRewardPrototype next = progress.NextReward();
  if (progress.HasReward() && next.Reward.size() == 1) return Take(0);  // there is nothing to choose
  // Stays empty while the milestone isn't reached: the window then shows the rewards but gets
  // nothing to call for a choice.
  engine::Callback<void(int)> take;
  if (progress.HasReward()) take = {engine::Nobody, &Take};
  DialogManager::PopDialog<ItemSelectDialog>()->SetData({next.Reward.begin(), next.Reward.end()}, take);
}

REGISTER(DrawCardRewardComponent)

}  // namespace game
