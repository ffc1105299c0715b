/*
 * Carries chat between players, their guilds and the inhabitants, who are players with a Person
 * behind them. A message that say accepts goes to the whole guild through SayInGuild or to one
 * friend through WriteTo. If that friend is an inhabitant, PlanLine puts his answer among the
 * reader's planned messages, and the visit called planned delivers it when its time has come.
 * Guild talk of inhabitants starts from a visit as well. On both ways Remember keeps the message
 * in Init before it is pushed.
 */
#include "chat.pb.h"
#include "company.pb.h"
#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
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
  // Name, icon, frame and level are copied as they are now, so an old message shows its writer as
  // he was then. The receiver stays unset, and private messages get it from the caller.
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

// The login tells of it. A talkative guild doesn't drive out what friends have written.
void Remember(Player& player, const ::ChatMessage& message) {
  // The limit holds for each type by itself. New messages go to the end, so the first of a type is
  // its oldest, and it makes room once there are 300.
  constexpr int most = 300;
  if (player.Person) return;
  auto& all = *player.Kept<Init>().mutable_message();
  if (std::ranges::count(all, message.type(), &::ChatMessage::type) >= most)
    all.erase(std::ranges::find(all, message.type(), &::ChatMessage::type));
  *all.Add() = message;
}

// To all who are in his guild, himself included, each in his language. Refuses when he is in none.
void SayInGuild(Player& speaker, const std::function<std::string(int language)>& words) {
  constexpr int noGuild = 172;
  const ::KeptGuild* guild = FindGuildOf(speaker);
  if (!guild) throw Refusal(noGuild);
  for (const GuildMemberInfo& member : guild->hall().members()) {
    Player* hearer = speaker.Everybody.FindByUid(member.uid());
    if (!hearer) continue;
    // Made anew for each member, because the text may differ with his language.
    ChatMessagePush push;
    *push.add_chatmessage() = From(speaker, GUILD_CHAT, words(hearer->Language));
    Remember(*hearer, push.chatmessage(0));
    hearer->PushIfHere("chat.messagePush", push);
  }
}

void Deliver(Player& writer, Player& reader, const ::ChatMessage& message) {
  // Both keep a copy, but only the reader gets a push.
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
  // Tries earliest itself and then every five minutes for a week, 2016 times in all. For somebody
  // who is awake at none of them it stays at earliest, so that the message still has a time.
  for (int64_t time = earliest; time < earliest + week; time += step)
    if (person.IsAwake(TimeUtils::TurnToLocalTime(static_cast<double>(time)))) return time;
  return earliest;
}

// First he says hello. Later he has an answer to questions, and something to tell otherwise.
std::string MomentOf(Player& person, Player& reader, const std::string& text) {
  const std::string hello = person.Person->Line("Hello", reader.Language);
  int said = 0;
  bool hasSaidHello = false;
  // Looks at what the reader has kept, because Remember keeps nothing for inhabitants. Lines that
  // were dropped there no longer count.
  for (const ::ChatMessage& message : reader.Kept<Init>().message())
    if (message.senduid() == person.Uid() && message.type() == PRIVATE_CHAT) {
      ++said;
      hasSaidHello |= message.content() == hello;
    }
  if (!hasSaidHello) return "Hello";
  if (text.find('?') != text.npos) return "Ask";
  constexpr int stories = 3;
  // Goes round the stories by the number of lines he has said. After the hello alone, said is 1
  // and the answer is Any2, then come Any3 and Any1.
  return "Any" + std::to_string(said % stories + 1);
}

const Visit planned([](Player& player, int64_t) {
  auto& all = *player.Kept<Company>().mutable_planned();
  for (int i = 0; i < all.size();) {
    if (all[i].sendtime() > TimeUtils::GetTimeMS()) {
      ++i;
      continue;
    }
    // Copied, because erase destroys the element. The index stays, since the next message has
    // moved to this place.
    const ::ChatMessage message = all[i];
    all.erase(all.begin() + i);
    Player& person = *player.Everybody.FindByUid(message.senduid());
    // Comes before the message so that the reader can write back: say refuses private messages to
    // those who aren't friends.
    Befriend(person, player);
    Deliver(person, player, message);
  }
});

std::string GuildLine(int number) {
  return "Guild" + std::to_string(number);
}

// People have different numbers of them.
int CountGuildLines(const Inhabitant& person, int language) {
  // Stops at the first empty line, so the numbers must have no gaps. With Guild1, Guild2 and
  // Guild4 the result is 2.
  int count = 0;
  while (!person.Line(GuildLine(count + 1), language).empty()) ++count;
  return count;
}

// Somebody in the guild says something, while there is somebody to hear it.
const Visit guildTalk([](Player& player, int64_t) {
  ::KeptGuild* guild = FindGuildOf(player);
  const int64_t now = TimeUtils::GetTimeMS();
  if (!guild || now < guild->nexttalkat()) return;
  constexpr int shortest = 20, longest = 40;
  // Set before anybody is looked for, so a guild where all are asleep also waits 20 to 40 minutes
  // for the next try.
  guild->set_nexttalkat(now + engine::Random::Shared().Next(shortest, longest + 1) * Minute);
  std::vector<Player*> awake;
  for (const GuildMemberInfo& member : guild->hall().members())
    if (Player* one = player.Everybody.FindByUid(member.uid()); one && one->Person && one->Person->IsAwake())
      awake.push_back(one);
  if (awake.empty()) return;
  const int count = static_cast<int>(awake.size()), talk = guild->talks();
  guild->set_talks(talk + 1);
  // The remainder picks the speaker and the quotient the line, so with the same people awake each
  // speaks once before the next line number. With 3 awake, 4 lines and talk at 7, the one at place
  // 1 says Guild3.
  Player& speaker = *awake[talk % count];
  const int lines = CountGuildLines(*speaker.Person, player.Language);
  if (lines == 0) return;
  // The number of the line is the same for the whole guild, and its text is looked up in the
  // language of each hearer.
  SayInGuild(speaker, [&, line = GuildLine(talk / count % lines + 1)](int language) {
    return speaker.Person->Line(line, language);
  });
});

const Answer say(game::SendChatMessageCommand, [](Player& player, const auto& request, auto&) {
  constexpr int noFriend = 185;
  // Trimmed first, so that blanks in front don't use up the length. A message of nothing but
  // blanks becomes empty and is refused.
  const std::string text = engine::CutCodePoints(engine::Trim(request.content()), game::LongestChatMessage);
  if (text.empty()) throw Refusal(Gone);
  if (request.chattype() != PRIVATE_CHAT) return SayInGuild(player, [&text](int) { return text; });
  Player* friendOfHis = player.Everybody.FindByUid(request.targetuid());
  if (!friendOfHis || !AreFriends(player, *friendOfHis)) throw Refusal(noFriend);
  WriteTo(player, *friendOfHis, text);
  // The player's message is kept by now, but it has his own uid as sender and so doesn't count
  // among the lines of the friend.
  if (friendOfHis->Person) PlanLine(*friendOfHis, player, MomentOf(*friendOfHis, player, text));
});

}  // namespace

// Doesn't ask whether the two are friends. That is up to the caller, as in say.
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
  // The seconds come on top of the minutes, so even with 0 minutes no answer is planned for the
  // same instant.
  const int64_t delay = minutes * Minute + engine::Random::Shared().Next(shortest, longest + 1) * Second;
  ::ChatMessage message = From(person, PRIVATE_CHAT, person.Person->Line(moment, reader.Language));
  message.set_touid(reader.Uid());
  // The time of sending is also the time of delivery, which the visit compares with the clock. It
  // moves on to an hour when the person is awake.
  message.set_sendtime(NextTimeOf(*person.Person, TimeUtils::GetTimeMS() + delay));
  *all.Add() = message;
}

}  // namespace server
