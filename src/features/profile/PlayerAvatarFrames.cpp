/*
 * Keeps the frames a player has, each with its end time, and ties them to login and rewards. A
 * login replaces the whole record with the server's state; a reward later adds its frame through
 * the same OnAddMyAvaterFrameInfo. A frame whose time is over may still be on record, so
 * IsHasAvaterFrame compares its end with the clock at each call. The two RewardHandlers tell how
 * rewards of frames and of portraits are treated.
 */
#include "features/profile/PlayerAvatarFrames.h"

#include "features/profile/PlayerAvatarIconPrototype.h"
#include "features/profile/PlayerIconPrototype.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"

namespace game {

const LoginStep frames(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  // Assigning {} drops what an earlier login left, so frames that the server no longer lists are
  // gone.
  auto& frames = player.Record<PlayerAvatarFrames>() = {};
  frames.AvatarFrameId = state.avatarframeid();
  for (const ::AvatarFrameInfo& frame : state.avatarframe()) frames.OnAddMyAvaterFrameInfo(frame);
  // Comes last, so that whoever listens finds the frames complete.
  player.InvokeOnPlayerDataChanged(PlayerDataKey::AvatarIcon);
});

static void AddFrame(PlayerData& player, const ::Reward& reward) {
  if (reward.has_avatarframe())
    player.Record<PlayerAvatarFrames>().OnAddMyAvaterFrameInfo(reward.avatarframe());
}

static RewardLook LookOfFrame(const RewardData& reward) {
  auto layers = PlayerAvatarFrames::GetAvaterFrameIconName(reward.RewardId);
  return {.Icon = layers.empty() ? "" : layers.front(),
          .Description = PlayerAvatarIconDatas[reward.RewardId].Desc};
}

const RewardHandler frame(ERewardType::AvatarFrame,
                          {.Add = &AddFrame, .Look = &LookOfFrame, .Row = [](const ::Reward& reward) {
                             // The id of the nested frame comes first; without one, the reward's
                             // own id names the row.
                             return reward.has_avatarframe() ? reward.avatarframe().id() : reward.id();
                           }});

// Tables may promise a portrait, but the server gives none.
const RewardHandler portrait(ERewardType::Icon, {.Look =
                                                     [](const RewardData& reward) {
                                                       return RewardLook{
                                                           .Portrait = PlayerIconDatas[reward.RewardId].Icon,
                                                           .Description = "UI/Avatar"};
                                                     },
                                                 .IsShown =
                                                     [](const ::Reward& reward) {
                                                       LoggerHelper::Error("An icon is no reward: " +
                                                                           std::to_string(reward.id()));
                                                       // Such a reward is logged as an error and reported
                                                       // as not to be shown.
                                                       return false;
                                                     }});

void PlayerAvatarFrames::OnAddMyAvaterFrameInfo(const ::AvatarFrameInfo& frame) {
  // A frame given anew ends up with one entry, with the new end time in place of the old.
  m_EndTimes.Remove(frame.id());
  m_EndTimes.Add(frame.id(), frame.endtime());
}

bool PlayerAvatarFrames::IsHasAvaterFrame(int id) const {
  const int64_t* end = m_EndTimes.Find(id);
  // -1 means without end; any other end must still lie ahead. An id that was not added gives null
  // and counts as not owned.
  return end && (*end == -1 || TimeUtils::IsAhead(*end));
}

std::vector<std::string> PlayerAvatarFrames::GetAvaterFrameIconName(int id) {
  const PlayerAvatarIconPrototype* frame = PlayerAvatarIconDatas.Find(id);
  if (!frame) return {};
  // Background before foreground: LookOfFrame takes the first of the list as the reward's icon.
  std::vector<std::string> sprites{frame->BgIcon, frame->FgIcon};
  std::erase(sprites, "");
  return sprites;
}

}  // namespace game
