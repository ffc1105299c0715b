#include "chat.pb.h"
#include "company.pb.h"
#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "features/chat/ChatCommands.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/Chat.h"
#include "server/Friends.h"
#include "server/Guilds.h"
#include "server/NewDay.h"
#include "server/Players.h"
#include "server/Visit.h"

namespace server {

using game::TimeUtils;

namespace {

::ChatMessage From(Player& writer, ChatMessageType type, const std::string& text) {
  const Init& state = writer.Kept<Init>();
  ::ChatMessage message;
  message.set_type(type);
  message.set_senduid(writer.Uid());
  message.set_sendtime(TimeUtils::GetTimeMS());
  message.set_content(text);
  message.set_playername(state.name());
  message.set_playericon(state.icon());
  message.set_playericonframe(state.avatarframeid());
  message.set_playerlevel(state.playerlevel());
  return message;
}

// The login tells of it.
void Remember(Player& player, const ::ChatMessage& message) {
  constexpr int most = 300;
  if (player.Person) return;
  auto& all = *player.Kept<Init>().mutable_message();
  *all.Add() = message;
  if (all.size() > most) all.erase(all.begin());
}

void Deliver(Player& writer, Player& reader, const ::ChatMessage& message) {
  Remember(writer, message);
  Remember(reader, message);
  ChatMessagePush push;
  *push.add_chatmessage() = message;
  reader.PushIfHere("chat.messagePush", push);
}

// --- Inhabitants ---

// When he is next awake.
int64_t NextTimeOf(const Inhabitant& person, int64_t earliest) {
  constexpr int64_t step = 5 * Minute, week = 7 * 24 * 60 * Minute;
  for (int64_t time = earliest; time < earliest + week; time += step)
    if (person.IsAwake(TimeUtils::TurnToLocalTime(static_cast<double>(time)))) return time;
  return earliest;
}

// First he says hello. Later he has an answer to questions, and something to tell otherwise.
std::string MomentOf(Player& person, Player& reader, const std::string& text) {
  const std::string hello = person.Person->Line("Hello", reader.Language);
  int said = 0;
  bool hasSaidHello = false;
  for (const ::ChatMessage& message : reader.Kept<Init>().message())
    if (message.senduid() == person.Uid()) {
      ++said;
      hasSaidHello |= message.content() == hello;
    }
  if (!hasSaidHello) return "Hello";
  if (text.find('?') != text.npos) return "Ask";
  constexpr int stories = 3;
  return "Any" + std::to_string(said % stories + 1);
}

const Visit planned([](Player& player, int64_t) {
  auto& all = *player.Kept<Company>().mutable_planned();
  for (int i = 0; i < all.size();) {
    if (all[i].sendtime() > TimeUtils::GetTimeMS()) {
      ++i;
      continue;
    }
    const ::ChatMessage message = all[i];
    all.erase(all.begin() + i);
    Player& person = *player.Everybody.FindByUid(message.senduid());
    Befriend(person, player);
    Deliver(person, player, message);
  }
});

// The lines "Guild1", "Guild2" … of somebody; people have different numbers of them.
std::vector<std::string> GuildLinesOf(const Inhabitant& person, int language) {
  std::vector<std::string> lines;
  for (;;) {
    std::string line = person.Line("Guild" + std::to_string(lines.size() + 1), language);
    if (line.empty()) return lines;
    lines.push_back(std::move(line));
  }
}

// Somebody in the guild says something, while there is somebody to hear it.
const Visit guildTalk([](Player& player, int64_t) {
  ::KeptGuild* guild = FindGuildOf(player);
  const int64_t now = TimeUtils::GetTimeMS();
  if (!guild || now < guild->nexttalkat()) return;
  constexpr int shortest = 20, longest = 40;
  guild->set_nexttalkat(now + engine::Random::Shared().Next(shortest, longest + 1) * Minute);
  std::vector<Player*> awake;
  for (const GuildMemberInfo& member : guild->hall().members())
    if (Player* one = player.Everybody.FindByUid(member.uid()); one && one->Person && one->Person->IsAwake())
      awake.push_back(one);
  if (awake.empty()) return;
  const int count = static_cast<int>(awake.size()), talk = guild->talks();
  guild->set_talks(talk + 1);
  Player& speaker = *awake[talk % count];
  const std::vector<std::string> lines = GuildLinesOf(*speaker.Person, player.Language);
  if (!lines.empty()) SayInGuild(speaker, lines[static_cast<size_t>(talk / count) % lines.size()]);
});

const Answer say(game::SendChatMessageCommand, [](Player& player, const auto& request, auto&) {
  constexpr int noFriend = 185;
  if (request.chattype() != PRIVATE_CHAT) return SayInGuild(player, request.content());
  Player* friendOfHis = player.Everybody.FindByUid(request.targetuid());
  if (!friendOfHis || !AreFriends(player, *friendOfHis)) throw Refusal(noFriend);
  WriteTo(player, *friendOfHis, request.content());
  if (friendOfHis->Person) PlanLine(*friendOfHis, player, MomentOf(*friendOfHis, player, request.content()));
});

}  // namespace

void WriteTo(Player& writer, Player& reader, const std::string& text) {
  ::ChatMessage message = From(writer, PRIVATE_CHAT, text);
  message.set_touid(reader.Uid());
  Deliver(writer, reader, message);
}

void PlanLine(Player& person, Player& reader, const std::string& moment, int minutes) {
  auto& all = *reader.Kept<Company>().mutable_planned();
  // Only one line is planned at a time, however many messages it answers.
  if (std::ranges::count(all, person.Uid(), &::ChatMessage::senduid) > 0) return;
  constexpr int shortest = 5, longest = 40;
  const int64_t delay = minutes * Minute + engine::Random::Shared().Next(shortest, longest + 1) * Second;
  ::ChatMessage message = From(person, PRIVATE_CHAT, person.Person->Line(moment, reader.Language));
  message.set_touid(reader.Uid());
  message.set_sendtime(NextTimeOf(*person.Person, TimeUtils::GetTimeMS() + delay));
  *all.Add() = message;
}

void SayInGuild(Player& speaker, const std::string& text) {
  constexpr int noGuild = 172;
  const ::KeptGuild* guild = FindGuildOf(speaker);
  if (!guild) throw Refusal(noGuild);
  ChatMessagePush push;
  *push.add_chatmessage() = From(speaker, GUILD_CHAT, text);
  for (const GuildMemberInfo& member : guild->hall().members())
    if (Player* hearer = speaker.Everybody.FindByUid(member.uid()))
      hearer->PushIfHere("chat.messagePush", push);
}

}  // namespace server
