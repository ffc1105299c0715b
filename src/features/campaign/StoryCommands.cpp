/*
 * Pairs three story requests with what their answers do to the player. Chapter and star box
 * answers change PlayerData first and then tell its listeners, while the automatic reward is only
 * handed to RewardManager.
 */
#include "features/campaign/StoryCommands.h"

#include "features/campaign/PlayerStoryMap.h"
#include "features/chat/GameNoticeManager.h"
#include "model/ChapterData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "story.pb.h"

namespace game {

const Command<GetNextChapterRequest, GetNextChapterResponse> GetNextChpterCommand(
    "story.GoToNetChapter", [](const auto& reply) {
      PlayerData& player = PlayerData::Get();
      // The new chapter becomes the furthest one and the one on show together, before any listener
      // hears of it.
      player.CurMaxChapterID = player.CurChapterID = reply.chapterid();
      player.Record<PlayerStoryMap>().OnUpdateOhterPlyaerInfo(reply.playerinfo());
      player.InvokeOnPlayerDataChanged(PlayerDataKey::Level);
      GameNoticeManager::OnPlayerGotoNewChapter();
    });

const Command<GetStarRewardRequest, GetStarRewardResponse> GetStarRewardCommand(
    "story.getStarReward", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      // The request counts boxes from 1 and HasReceivedReward from 0, so box 1 is kept as 0. It is
      // marked before the listeners are told.
      if (auto chapter = player.GetChapterDataById(request.chapterid()))
        AddOnce(chapter->HasReceivedReward, request.index() - 1);  // a login may have told of it already
      RewardManager::HandleRewardList(reply.reward(), {.OpenObtainHeroWnd = true});
      player.InvokeOnPlayerDataChanged(PlayerDataKey::Level);
    });

const Command<Nothing, GetAutoStoryRewardResponse> GetAutoStoryRewardCommand(
    "story.getAutoStoryReward", [](const auto& reply) { RewardManager::HandleRewardList(reply.reward()); });

}  // namespace game
