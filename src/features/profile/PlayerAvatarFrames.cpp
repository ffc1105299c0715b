#include "features/profile/PlayerAvatarFrames.h"

#include "features/profile/PlayerAvatarIconPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/ERewardType.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "reward.pb.h"

namespace game {

const LoginStep frames(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  auto& frames = player.Record<PlayerAvatarFrames>() = {};
  frames.AvatarFrameId = state.avatarframeid();
  for (const ::AvatarFrameInfo& frame : state.avatarframe()) frames.OnAddMyAvaterFrameInfo(frame);
  player.InvokeOnPlayerDataChanged(PlayerDataKey::AvatarIcon);
});

const RewardHandler frame(ERewardType::AvatarFrame, [](PlayerData& player, const ::Reward& reward) {
  if (reward.has_avatarframe())
    player.Record<PlayerAvatarFrames>().OnAddMyAvaterFrameInfo(reward.avatarframe());
});

void PlayerAvatarFrames::OnAddMyAvaterFrameInfo(const ::AvatarFrameInfo& frame) {
  m_EndTimes.Remove(frame.id());
  m_EndTimes.Add(frame.id(), frame.endtime());
}

bool PlayerAvatarFrames::IsHasAvaterFrame(int id) const {
  const int64_t* end = m_EndTimes.Find(id);
  return end && (*end == -1 || *end > TimeUtils::GetServerTimeMS());
}

std::vector<std::string> PlayerAvatarFrames::GetAvaterFrameIconName(int id) {
  const PlayerAvatarIconPrototype* frame = PlayerAvatarIconDatas.Find(id);
  if (!frame) return {};
  std::vector<std::string> sprites{frame->BgIcon, frame->FgIcon};
  std::erase(sprites, "");
  return sprites;
}

}  // namespace game
