#include "model/RewardManager.h"

#include "data/RewardPrototype.h"
#include "engine/core/Console.h"
#include "features/heroes/NewHeroGetDialog.h"
#include "features/heroes/UnitSkinPrototype.h"
#include "foundation/LoggerHelper.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "reward.pb.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {

using engine::Nobody;

namespace {

// Filled while the program starts.
std::map<ERewardType, RewardHandler::Steps>& Handlers() {
  static std::map<ERewardType, RewardHandler::Steps> handlers;
  return handlers;
}

void HandleReward(const ::Reward& reward) {
  auto handler = Handlers().find(static_cast<ERewardType>(reward.type()));
  if (handler == Handlers().end()) return;
  // One damaged entry keeps nobody from the others.
  engine::Guarded([&] { handler->second(PlayerData::Get(), reward); });
}

// A unit's third and fourth skin are worth a look; the plain ones come along in silence.
bool IsSkinToShow(int skinId) {
  constexpr int firstHiddenId = 100001;
  const UnitSkinPrototype* skins = FindUnitSkinPrototype(skinId);
  if (!skins || skinId >= firstHiddenId) return false;
  auto place = std::ranges::find(skins->SkinIdList, skinId) - skins->SkinIdList.begin();
  return place == 2 || place == 3;
}

bool IsToShow(const ::Reward& reward) {
  switch (static_cast<ERewardType>(reward.type())) {
    case ERewardType::Skin:
      return IsSkinToShow(reward.id());
    case ERewardType::Icon:
      LoggerHelper::Error("An icon is no reward: " + std::to_string(reward.id()));
      return false;
    default:
      return true;
  }
}

// Each new hero from that place in the list on comes in by himself; then the window shows everything.
void Present(std::shared_ptr<const ::RewardList> rewards, RewardDisplay display, int first) {
  for (int i = first; display.OpenObtainHeroWnd && i < rewards->reward_size(); ++i) {
    const ::Reward& reward = rewards->reward(i);
    if (reward.type() != ::ERewardType::HeroType || !reward.has_hero()) continue;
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

RewardHandler::RewardHandler(ERewardType type, Steps steps) {
  Handlers()[type] = steps;
}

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
