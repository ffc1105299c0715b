/*
 * Keeps the story map's record of other players and won side stories. At each login it is emptied
 * and filled from the Init message; later the players on one stage are picked out of it.
 */
#include "features/campaign/PlayerStoryMap.h"

#include "foundation/VideoManager.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep storyMap(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  // The list of players is only ever appended to, so without this reset those of an earlier login
  // would remain.
  auto& map = player.Record<PlayerStoryMap>() = {};
  map.OnUpdateOhterPlyaerInfo(state.playerinfo());
  map.SlideStoryId.assign(state.sidestoryid().begin(), state.sidestoryid().end());
});

const LoginStep chapterMovies(LoginStep::FirstLogin, [](PlayerData&, const ::Init&) {
  VideoManager::Instance()->IsAtStartOfChapter = [](int chapter) {
    // Compared at each call, so the answer follows the player's progress after login.
    return PlayerData::Get().PlayerFarestBattleID() == BattleId{BattleType::Story, chapter, 1, 1};
  };
});

void PlayerStoryMap::OnUpdateOhterPlyaerInfo(const Messages<::OtherPlayerInfo>& players) {
  for (const ::OtherPlayerInfo& player : players)
    m_OtherPlayers.push_back(std::make_shared<::OtherPlayerInfo>(player));
}

std::vector<std::shared_ptr<const ::OtherPlayerInfo>> PlayerStoryMap::GetOhterPlayerInfo(int chapter,
                                                                                         int area,
                                                                                         int stage) const {
  // This copies the pointers and not the messages; erasing from the copy leaves the record whole.
  auto there = m_OtherPlayers;
  std::erase_if(there, [&](const auto& player) {
    return player->chapterid() != chapter || player->areaid() != area || player->stageid() != stage;
  });
  return there;
}

}  // namespace game
