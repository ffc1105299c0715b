/*
 * Keeps chat lines in memory by channel, sorted by time, and the last of them on the device. New
 * messages, notices and the clerk's lines become ChatData and pass through AddOneChatData, which
 * inserts, saves and tells of the news; AddMissed inserts a whole batch and saves once.
 * LoadAllChatData appends the saved lines as they stand, so it belongs before the rest. Lines are
 * shared and constant once inserted, so a list elsewhere can hold on to them.
 */
#include "features/chat/ChatManager.h"

#include "chat.pb.h"
#include "data/SystemPrototype.h"
#include "engine/core/Console.h"
#include "engine/io/Json.h"
#include "engine/text/Language.h"
#include "foundation/TimeUtils.h"
#include "gameNotice.pb.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"
#include "settings/SettingUtil.h"

namespace game {

using engine::Json;

namespace {

// The number of a speaker who is no player, and the level that PlayerIconCell doesn't show.
constexpr int OfTheGame = -1, NoLevel = 999;

// Nobody's words yet.
::ChatMessage FromTheGame(ChatMessageType channel) {
  ::ChatMessage message;
  message.set_type(channel);
  message.set_playericon(OfTheGame);
  message.set_playericonframe(1);
  message.set_playerlevel(NoLevel);
  // Insert sorts by this, so it must run on the same clock as the messages from the server.
  message.set_sendtime(TimeUtils::GetServerTimeMS());
  return message;
}

::ChatMessage FromGuildClerk(const std::string& content) {
  ::ChatMessage message = FromTheGame(GUILD_CHAT);
  message.set_playername(engine::Language::Text("UI/Chat/GuildAssistant"));
  message.set_content(content);
  return message;
}

// As it is kept on the device.
std::string ToText(const ChatData& line) {
  const ::ChatMessage& message = *line.Message;
  return Json::NewObject({{"Icon", message.playericon()},
                          {"IconFrame", message.playericonframe()},
                          {"Level", message.playerlevel()},
                          {"Name", message.playername()},
                          {"Uid", message.senduid()},
                          {"Type", static_cast<int>(message.type())},
                          {"Content", message.content()},
                          {"SendTime", message.sendtime()},
                          {"NoticeProtoID", line.NoticeProtoID},
                          {"NoticeParam", line.NoticeParam}})
      .Write();
}

ChatData FromText(const std::string& text) {
  const Json line = Json::Parse(text);
  // Checked before anything is read. A key added here makes LoadAllChatData drop the lines that
  // were saved without it.
  for (const char* key : {"Icon", "IconFrame", "Level", "Name", "Uid", "Type", "Content", "SendTime",
                          "NoticeProtoID", "NoticeParam"})
    if (!line.Has(key)) throw engine::JsonError("a line of the chat lacks " + std::string(key));
  ::ChatMessage message;
  message.set_playericon(line.Int("Icon"));
  message.set_playericonframe(line.Int("IconFrame"));
  message.set_playerlevel(line.Int("Level"));
  message.set_playername(line.Text("Name"));
  message.set_senduid(line.Long("Uid"));
  message.set_type(static_cast<ChatMessageType>(line.Int("Type")));
  message.set_content(line.Text("Content"));
  message.set_sendtime(line.Long("SendTime"));
  // NeedRecord isn't saved and stays true, as only such lines were written.
  ChatData data(message);
  data.NoticeProtoID = line.Int("NoticeProtoID");
  data.NoticeParam = line.Texts("NoticeParam");
  return data;
}

}  // namespace

ChatData::ChatData(const ::ChatMessage& message) : Message(std::make_shared<::ChatMessage>(message)) {}

// Takes the time of arrival as its send time.
ChatData::ChatData(const ::GameNoticePush& notice) : ChatData(FromTheGame(SYSTEM_CHAT)) {
  NoticeProtoID = notice.id();
  NoticeParam.assign(notice.param().begin(), notice.param().end());
}

bool ChatData::IsSelfPlayer() const {
  return Message->senduid() == PlayerData::Get().Uuid;
}

void ChatManager::HandleNewChatMessage(const ::ChatMessage& message) {
  if (!IsKnown(message)) AddOneChatData(ChatData(message));
}

void ChatManager::HandleNewGameNotice(const ::GameNoticePush& notice) {
  AddOneChatData(ChatData(notice));
}

void ChatManager::AddMissed(const Messages<::ChatMessage>& messages) {
  for (const ::ChatMessage& message : messages)
    if (message.type() == GUILD_CHAT && !IsKnown(message)) Insert(ChatData(message));
  // Once for the batch, not once per line.
  SaveAllChatData(GUILD_CHAT);
}

void ChatManager::AddOneGvGSystemChat(const std::string& content, int64_t time) {
  ::ChatMessage message = FromGuildClerk(content);
  // Replaces the present time, so that Insert puts the event among the lines of its own time.
  message.set_sendtime(time);
  AddOneChatData(ChatData(message));
}

void ChatManager::AddGuildMessage(const std::string& announcement) {
  if (std::exchange(m_HasShowNotice, true) || announcement.empty()) return;
  ChatData line(FromGuildClerk(announcement));
  // It is told anew in each run, so saved ones would pile up beside it.
  line.NeedRecord = false;
  AddOneChatData(std::move(line));
}

// Compares time, speaker and words, since the same message may come from the device, by push and
// at login.
bool ChatManager::IsKnown(const ::ChatMessage& message) const {
  const auto lines = m_AllChatData.find(message.type());
  return lines != m_AllChatData.end() && std::ranges::any_of(lines->second, [&](const auto& line) {
           const ::ChatMessage& known = *line->Message;
           return known.sendtime() == message.sendtime() && known.senduid() == message.senduid() &&
                  known.content() == message.content();
         });
}

void ChatManager::AddOneChatData(ChatData line) {
  // Read first, because the line is moved away next.
  const ChatMessageType channel = line.Message->type();
  Insert(std::move(line));
  SaveAllChatData(channel);
  PlayerNews::Tell();
}

// What happened while the player was away may be told after what is said now.
void ChatManager::Insert(ChatData line) {
  ChatLines& lines = m_AllChatData[line.Message->type()];
  // Behind lines of the same time: 20 into 10, 20, 30 goes between 20 and 30, so equal times keep
  // their order of arrival. The list must be sorted already.
  const auto next = std::ranges::upper_bound(lines, line.Message->sendtime(), {},
                                             [](const auto& known) { return known->Message->sendtime(); });
  lines.insert(next, std::make_shared<const ChatData>(std::move(line)));
}

void ChatManager::SaveAllChatData(ChatMessageType channel) {
  constexpr int linesKept = 84;  // the row that says how many
  const int most = SystemPara(linesKept);
  // What was saved before stays as it is.
  if (most <= 0) return;
  const ChatLines& lines = m_AllChatData[channel];
  std::vector<std::string> texts;
  // With 120 lines and 50 to keep, it starts at 70; with 30 lines the difference is -20 and max
  // makes it 0. std::ssize is signed, where size() would wrap round. A line without NeedRecord
  // uses up one of the 50 places but isn't written.
  for (size_t i = std::max(std::ssize(lines) - most, ptrdiff_t{0}); i < lines.size(); ++i)
    if (lines[i]->NeedRecord) texts.push_back(ToText(*lines[i]));
  SettingUtil::SetChatMessageData(channel, Json(texts).Write());
}

void ChatManager::LoadAllChatData() {
  for (ChatMessageType channel : {GUILD_CHAT, SYSTEM_CHAT}) {
    const std::string kept = SettingUtil::GetChatMessageData(channel);
    if (kept.empty()) continue;
    auto add = [&](const std::string& text) {
      // Appended without sorting, as SaveAllChatData wrote them in order.
      m_AllChatData[channel].push_back(std::make_shared<const ChatData>(FromText(text)));
    };
    // One that is damaged doesn't take the others with it.
    engine::Guarded([&] {
      // The outer guard is for a text that can't be read as a list at all, the inner one for a
      // single bad line.
      for (const std::string& text : Json::Parse(kept).AsTexts()) engine::Guarded([&] { add(text); });
    });
  }
}

}  // namespace game
