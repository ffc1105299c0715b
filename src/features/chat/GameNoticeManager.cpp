/*
 * Decides which notices are told and where. Those the server pushes go through AddOneNotice into a
 * queue for the main screen and into the chat as well; the player's own milestones go through
 * TellInChat to the chat alone. The queue is filled at the back and read and emptied at the front,
 * so the oldest comes first.
 */
#include "features/chat/GameNoticeManager.h"

#include "engine/core/Format.h"
#include "features/chat/ChatManager.h"
#include "features/chat/GamePushNoticePrototype.h"
#include "foundation/LoggerHelper.h"
#include "gameNotice.pb.h"
#include "hero.pb.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "net/Push.h"

namespace game {

namespace {

// Rows of the table.
enum HomeNotice { LevelUp = 5, UpStar = 6, NewChapter = 7 };

void TellInChat(int id, const std::vector<std::string>& param = {}) {
  ::GameNoticePush notice;
  notice.set_id(id);
  for (const std::string& value : param) notice.add_param(value);
  PlayerData::Get().Record<ChatManager>().HandleNewGameNotice(notice);
}

const Push<::GameNoticePush> notice("push.gameNotice", [](const auto& push) {
  PlayerData::Get().Record<GameNoticeManager>().AddOneNotice(push);
});

}  // namespace

void GameNoticeManager::AddOneNotice(const ::GameNoticePush& notice) {
  constexpr size_t most = 11;
  if (!GameNoticeDatas.Contains(notice.id()))
    return LoggerHelper::Error("there is no notice " + std::to_string(notice.id()) + " in the table");
  const std::string& feature = GameNoticeDatas[notice.id()].Feature;
  // With 11 waiting, the twelfth is left out of the chat, too, as is one whose feature is still
  // closed.
  if (m_Data.size() >= most || !UnLockManager::IsFunctionOpen(feature)) return;
  m_Data.push_back({notice.id(), {notice.param().begin(), notice.param().end()}});
  PlayerData::Get().Record<ChatManager>().HandleNewGameNotice(notice);
}

void GameNoticeManager::OnPlayerLevelUp(int newLevel) {
  TellInChat(LevelUp, {engine::ToText(newLevel)});
}

void GameNoticeManager::OnPlayerGotoNewChapter() {
  TellInChat(NewChapter);
}

void GameNoticeManager::OnPlayerUpStar(const ::Hero& hero) {
  const std::vector<std::string>& param = GameNoticeDatas[UpStar].Param;
  // No parameter, or one that is no number, gives 0, and then no star is told. With 5 in the
  // table, 4 stars stay silent and 5 are told.
  const int leastStar = param.empty() ? 0 : engine::ParseNumber(param[0], 0);
  if (leastStar > 0 && hero.star() >= leastStar)
    TellInChat(UpStar, {hero.configid(), engine::ToText(hero.star())});
}

}  // namespace game
