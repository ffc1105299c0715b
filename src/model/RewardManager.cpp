/*
 * Brings the server's rewards into the player's model and presents them. HandleRewardList applies
 * the entries through the handler of their kind and hands those worth showing to Present; Show
 * goes straight to Present. That shows new heroes one after the other and then ends in a window,
 * in the list that GatherRewards keeps open, or in the OnFinish callback alone.
 */
#include "model/RewardManager.h"

#include "data/RewardPrototype.h"
#include "engine/core/Console.h"
#include "features/draws/NewHeroGetDialog.h"
#include "model/AddUp.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/TakeAll.h"
#include "model/UnLockManager.h"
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

// A kind whose rules name no feature is known from the beginning.
bool IsKnown(ERewardType type) {
  const char* feature = RewardHandler::Of(type).Feature;
  return !feature || UnLockManager::IsFunctionOpen(feature);
}

bool IsToShow(const ::Reward& reward) {
  const auto type = static_cast<ERewardType>(reward.type());
  const auto& rules = RewardHandler::Of(type);
  return IsKnown(type) && (!rules.IsShown || rules.IsShown(reward));
}

// Coins and the like, no heap of diamonds, and things of which the player has had some before, but for the
// rarest.
bool IsUsual(const ::Reward& reward) {
  // 99 diamonds still pass as usual, 100 don't.
  constexpr int64_t heapOfDiamonds = 100;
  const RewardData shown(reward);
  switch (shown.RewardType) {
    case ERewardType::PlayerExp:
    case ERewardType::BattlePassExp:
    case ERewardType::GuildExp:
    case ERewardType::GuildResource:
      return true;
    case ERewardType::ResourceType:
      return shown.RewardId != static_cast<int>(PlayerDataKey::Diamond) || shown.Count < heapOfDiamonds;
    case ERewardType::ItemType:
      // The item's own count is compared with the amount given: 8 against 5 means that 3 were
      // there before, 5 against 5 that the thing is new.
      return reward.item().count() > shown.Count && RewardHandler::LookOf(shown).Quality < RewardLook::Mascot;
    default:
      return false;
  }
}

void OpenWindow(const ::RewardList& rewards, std::vector<RewardData> shown, RewardDisplay display) {
  // ShowInPassing takes only the rewards and OnFinish, so a display with a title, a triple offer
  // or a forced time needs the real dialog. One unusual reward is enough to open it too.
  const bool isPlain = !display.IsThree && display.ForceShowTime == 0 && display.TitleTips.empty();
  if (isPlain && std::ranges::all_of(rewards.reward(), &IsUsual))
    RewardDialog::ShowInPassing(std::move(shown), std::move(display.OnFinish));
  else
    DialogManager::PopDialog<RewardDialog>()->SetData(std::move(shown), std::move(display));
}

// What one tap takes, until all of it has come.
std::weak_ptr<::RewardList>& Gathered() {
  // Weak, so that the list lives only as long as somebody holds what GatherRewards answered.
  static std::weak_ptr<::RewardList> gathered;
  return gathered;
}

// Runs as the deleter of the gathered list. The unique_ptr takes the list over first, so it is
// freed on every way out, and Guarded stands around the display because an exception that leaves a
// deleter would end the program.
void ShowGathered(const ::RewardList* all) {
  const std::unique_ptr<const ::RewardList> rewards(all);
  if (rewards->reward_size() > 0 && DialogManager::Instance())
    engine::Guarded([&] { OpenWindow(*rewards, AddUp(RewardManager::GetRewardData(*rewards)), {}); });
}

// Each new hero from that place in the list on comes in by himself; then the window shows everything.
void Present(std::shared_ptr<const ::RewardList> rewards, RewardDisplay display, int first) {
  // Opens one hero dialog and returns; closing it calls Present again from the next place. With
  // heroes at places 1 and 4, the calls start at 0, 2 and 5, and the last one finds no hero and
  // goes on to the window. The callback's copy of the pointer keeps the list alive meanwhile.
  for (int i = first; display.OpenObtainHeroWnd && i < rewards->reward_size(); ++i) {
    const ::Reward& reward = rewards->reward(i);
    if (!reward.has_hero()) continue;
    auto dialog = DialogManager::PopDialog<NewHeroGetDialog>();
    dialog->SetDataByUUID(reward.hero().uuid());
    return dialog->SetCloseCallBack({Nobody, [=] { Present(rewards, display, i + 1); }});
  }
  // A display with OnFinish isn't gathered, since the gathered list has no place for a callback.
  // Of the others only the rewards are merged; their title and other options don't reach the
  // common window.
  const auto gathered = display.OnFinish ? nullptr : Gathered().lock();
  if (display.OpenWnd && gathered)
    gathered->MergeFrom(*rewards);
  else if (display.OpenWnd && rewards->reward_size() > 0)
    OpenWindow(*rewards, AddUp(RewardManager::GetRewardData(*rewards)), std::move(display));
  else if (display.OnFinish)
    display.OnFinish();
}

}  // namespace

std::shared_ptr<const void> GatherRewards() {
  auto gathered = Gathered().lock();
  // The first caller creates the list and later ones share it. ShowGathered runs when the last
  // holder lets go, which for TakeAll means after the callbacks of its commands are gone.
  if (!gathered) Gathered() = gathered = std::shared_ptr<::RewardList>(new ::RewardList, &ShowGathered);
  return gathered;
}

std::shared_ptr<const ::RewardList> RewardManager::HandleRewardList(const ::RewardList& rewards,
                                                                    RewardDisplay display) {
  auto shown = std::make_shared<::RewardList>();
  // Hidden rewards go into the model at once, the others only after the whole list is sorted. So
  // no reward that is shown can change the answer of IsToShow for a later one.
  for (const ::Reward& reward : rewards.reward())
    if (IsToShow(reward))
      *shown->add_reward() = reward;
    else
      HandleReward(reward);
  for (const ::Reward& reward : shown->reward()) HandleReward(reward);

  // Comes after the model is filled, because the hero dialog is given only the card's uuid.
  Present(shown, std::move(display), 0);
  return shown;
}

void RewardManager::Show(const ::RewardList& rewards, RewardDisplay display) {
  Present(std::make_shared<const ::RewardList>(rewards), std::move(display), 0);
}

std::vector<RewardData> RewardManager::GetRewardData(const ::RewardList& rewards) {
  return {rewards.reward().begin(), rewards.reward().end()};
}

// Ids without a row are skipped, and so are rewards not marked as shown or whose feature is still
// closed. The result may therefore be shorter than the rows suggest, or empty.
std::vector<RewardData> RewardManager::GetRewardDatas(const std::vector<int>& rewardIds) {
  constexpr int isShown = 1;
  std::vector<RewardData> previews;
  for (int id : rewardIds)
    if (const RewardPrototype* row = RewardDatas.Find(id))
      for (const RewardParam& param : row->RewardParams)
        if (param.ShowType == isShown && IsKnown(static_cast<ERewardType>(param.RewardType)))
          previews.emplace_back(param);
  return previews;
}

}  // namespace game
