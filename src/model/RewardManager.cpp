#include "model/RewardManager.h"

#include "data/RewardPrototype.h"
#include "engine/core/Console.h"
#include "features/draws/NewHeroGetDialog.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {

using engine::Nobody;

namespace {

void HandleReward(const ::Reward& reward) {
  const auto& rules = RewardHandler::Of(static_cast<ERewardType>(reward.type()));
  // One damaged entry keeps nobody from the others.
  if (rules.Add) engine::Guarded([&] { rules.Add(PlayerData::Get(), reward); });
}

bool IsToShow(const ::Reward& reward) {
  const auto& rules = RewardHandler::Of(static_cast<ERewardType>(reward.type()));
  return !rules.IsShown || rules.IsShown(reward);
}

// Each new hero from that place in the list on comes in by himself; then the window shows everything.
void Present(std::shared_ptr<const ::RewardList> rewards, RewardDisplay display, int first) {
  for (int i = first; display.OpenObtainHeroWnd && i < rewards->reward_size(); ++i) {
    const ::Reward& reward = rewards->reward(i);
    if (!reward.has_hero()) continue;
    auto dialog = DialogManager::PopDialog<NewHeroGetDialog>();
    dialog->SetDataByUUID(reward.hero().uuid());
    return dialog->SetCloseCallBack({Nobody, [=] { Present(rewards, display, i + 1); }});
  }
  if (display.OpenWnd && rewards->reward_size() > 0)
    DialogManager::PopDialog<RewardDialog>()->SetData(RewardManager::GetRewardData(*rewards),
                                                      std::move(display));
  else if (display.OnFinish)
    display.OnFinish();
}

}  // namespace

std::shared_ptr<const ::RewardList> RewardManager::HandleRewardList(const ::RewardList& rewards,
                                                                    RewardDisplay display) {
  auto shown = std::make_shared<::RewardList>();
  for (const ::Reward& reward : rewards.reward())
    if (IsToShow(reward))
      *shown->add_reward() = reward;
    else
      HandleReward(reward);
  for (const ::Reward& reward : shown->reward()) HandleReward(reward);

  Present(shown, std::move(display), 0);
  return shown;
}

void RewardManager::Show(const ::RewardList& rewards, RewardDisplay display) {
  Present(std::make_shared<const ::RewardList>(rewards), std::move(display), 0);
}

std::vector<RewardData> RewardManager::GetRewardData(const ::RewardList& rewards) {
  return {rewards.reward().begin(), rewards.reward().end()};
}

std::vector<RewardData> RewardManager::GetRewardDatas(const std::vector<int>& rewardIds) {
  constexpr int isShown = 1;
  std::vector<RewardData> previews;
  for (int id : rewardIds)
    if (const RewardPrototype* row = RewardDatas.Find(id))
      for (const RewardParam& param : row->RewardParams)
        if (param.ShowType == isShown) previews.emplace_back(param);
  return previews;
}

}  // namespace game
