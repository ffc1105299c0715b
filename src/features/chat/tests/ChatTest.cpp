/*
 * Drives the guild chat, the system notices and the chat list through the game's own managers,
 * with a test server answering. Lines come in by a sent command, a pushed notice or
 * AddOneGvGSystemChat, frames are played where an answer or an animation needs them, and then the
 * records, the labels or the list are compared. The chat tests share the records in PlayerData, so
 * within a test each step builds on the lines before it. The last test checks the table of notices
 * instead.
 */
#include "chat.pb.h"
#include "engine/core/Clock.h"
#include "engine/io/Json.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "features/chat/ChatCommands.h"
#include "features/chat/ChatList.h"
#include "features/chat/GameNoticeManager.h"
#include "features/chat/GamePushNoticePrototype.h"
#include "features/chat/NoticeText.h"
#include "features/guild/GuildManager.h"
#include "foundation/TimeUtils.h"
#include "gameNotice.pb.h"
#include "guild.pb.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "server/Guilds.h"
#include "server/Visit.h"
#include "settings/SettingUtil.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class ChatTest : public MainScreenTest {
 protected:
  static ChatManager& Chat() { return PlayerData::Get().Record<ChatManager>(); }
  // Takes the manager as a parameter, so that the same check serves the live record and a second
  // one loaded from the settings.
  static std::vector<std::string> Contents(ChatManager& chat) {
    std::vector<std::string> texts;
    for (const auto& line : chat.AllChatData(GUILD_CHAT)) texts.push_back(line->Message->content());
    return texts;
  }
  static ::GameNoticePush Notice(int id, const std::vector<std::string>& param) {
    ::GameNoticePush notice;
    notice.set_id(id);
    for (const std::string& value : param) notice.add_param(value);
    return notice;
  }
};

TEST_F(ChatTest, WhatIsSaidInTheGuildComesBackAndStaysOnTheDevice) {
  server::AllGuilds(Server.AllPlayers())[0].mutable_hall()->add_members()->set_uid(PlayerOnServer->Uid());
  ::SendChatMessageRequest request;
  request.set_chattype(GUILD_CHAT);
  // The quotation marks have to survive being kept as JSON: the same text is expected again after
  // loading.
  request.set_content("Who \"took\" the spoon?");
  SendChatMessageCommand.Send(request);
  EXPECT_TRUE(PlayUntil([] { return !Chat().AllChatData(GUILD_CHAT).empty(); }));
  EXPECT_TRUE(Chat().AllChatData(GUILD_CHAT).front()->IsSelfPlayer());
  ::GuildHallInfo guild;
  guild.set_announcement("Read this");
  GuildManager::Get().UpdateGuildInfo(guild);
  Chat().AddOneGvGSystemChat("Smoke!", TimeUtils::GetServerTimeMS());
  EXPECT_THAT(Contents(Chat()), ElementsAre(request.content(), "Read this", "Smoke!"));
  // A notice goes to the system chat, so it is looked for there after loading and not among the
  // guild's lines.
  Chat().HandleNewGameNotice(Notice(3, {"Ada"}));

  // One line is damaged: the others are still there after a restart, but for the announcement.
  engine::Json kept = engine::Json::Parse(SettingUtil::GetChatMessageData(GUILD_CHAT));
  // Each kept line is a string that holds JSON of its own. This one can be parsed but has no
  // IconFrame, so loading has to report it and go on with the others.
  kept.Add("{\"Icon\": 1}");
  SettingUtil::SetChatMessageData(GUILD_CHAT, kept.Write());
  ExpectError("a line of the chat lacks IconFrame");
  // A fresh manager stands for the restarted game: what it holds can only come from the settings.
  ChatManager next;
  next.LoadAllChatData();
  EXPECT_THAT(Contents(next), ElementsAre(request.content(), "Smoke!"));
  ASSERT_EQ(next.AllChatData(SYSTEM_CHAT).size(), 1u);
  EXPECT_THAT(next.AllChatData(SYSTEM_CHAT).front()->NoticeParam, ElementsAre("Ada"));
}

TEST_F(ChatTest, WhoComesBackReadsWhatTheGuildHasSaidInHisLanguage) {
  constexpr int german = 2;
  server::Player& anna = Server.AllPlayers().Add("her phone");
  anna.Language = german;
  ::GuildHallInfo& bucket = *server::AllGuilds(Server.AllPlayers())[0].mutable_hall();
  for (int64_t uid : {PlayerOnServer->Uid(), anna.Uid()}) bucket.add_members()->set_uid(uid);
  const auto& missed = anna.Kept<Init>().message();
  // At most 24 steps of 3600 seconds, one day in all. The loop ends with the first message, which
  // it sees because missed refers to the list that the server keeps.
  for (int hour = 0; hour < 24 && missed.empty(); ++hour) {
    engine::Clock::AdvanceForTest(3600);
    server::Visit::TakeAll(*PlayerOnServer);
  }
  ASSERT_FALSE(missed.empty()) << "nobody was awake";
  const server::Inhabitant& speaker = *Server.AllPlayers().FindByUid(missed[0].senduid())->Person;
  EXPECT_EQ(missed[0].content(), speaker.Line("Guild1", german));

  // Taken from the player's own messages and not from Anna's, whose copy is in German.
  const std::string heard = PlayerOnServer->Kept<Init>().message(0).content();
  // The second round matters: the line is already in the chat by then, and the login must not add
  // it again.
  for (int time = 0; time < 2; ++time) {
    Server.Disconnect();
    Play(10);
    EXPECT_EQ(std::ranges::count(Contents(Chat()), heard), 1) << "each login tells it again";
  }
}

TEST_F(ChatTest, NoticesNameWhatTheyTellOf) {
  auto* text = engine::SceneObject::Create("Text")->Add<engine::Localizer>();
  auto* label = text->Host()->Add<engine::ui::Label>();
  auto said = [&](int id, const std::vector<std::string>& param) {
    ShowNotice(*text, id, param);
    return label->Text();
  };
  EXPECT_THAT(said(1, {"Ada", "oda_01", "3"}), HasSubstr("Oda"));
  EXPECT_THAT(said(6, {"oda_01", "4"}), HasSubstr("Oda"));
  // A parameter that is a known number is replaced by a name, and any other text stays as it is.
  // So "1" gives Doorbell, while "a spoon" is shown unchanged.
  EXPECT_THAT(said(2, {"Ada", "1", "20"}), HasSubstr("Doorbell"));
  EXPECT_THAT(said(2, {"Ada", "a spoon", "20"}), HasSubstr("a spoon"));
  EXPECT_THAT(said(3, {"{[A1]}"}), HasSubstr("{[A1]}"));
  // This notice brings its text along, as a JSON list of entries, and only the content is shown.
  EXPECT_EQ(said(999, {R"([{"id": 1, "content": "Hear!"}])"}), "Hear!");
}

TEST_F(ChatTest, TheCrierCallsOneNoticeAfterTheOther) {
  auto& notices = PlayerData::Get().Record<GameNoticeManager>();
  notices.AddOneNotice(Notice(3, {"Ada"}));
  EXPECT_FALSE(notices.Newest()) << "the player does not know the arena yet";
  for (int i = 0; i < 20; ++i) notices.AddOneNotice(Notice(1, {"Ada", "oda_01", "3"}));
  // 21 notices have been added by now, but the chat keeps no more than this.
  constexpr size_t most = 11;
  EXPECT_EQ(Chat().AllChatData(SYSTEM_CHAT).size(), most);
  ExpectError("there is no notice 12345");
  notices.AddOneNotice(Notice(12345, {}));
  const engine::SceneObject* strip = engine::World::FindObject("TownCrier")->Find("Strip");
  Play(3);
  EXPECT_TRUE(strip->IsActive());
  // The notices are called one by one, hence the long limit. The unknown one must not hold up the
  // queue.
  EXPECT_TRUE(PlayUntil([&] { return !notices.Newest(); }, 200));
  Play(1);
  EXPECT_FALSE(strip->IsActive());
}

TEST_F(ChatTest, WhoReadsEarlierLinesStaysThere) {
  engine::SceneObject* window = FromTemplate(R"({"Panel": {}, "children": [{"template": "Chat/List"}]})");
  auto* list = window->GetInTree<ChatList>();
  auto say = [&] {
    Chat().AddOneGvGSystemChat("Smoke!", TimeUtils::GetServerTimeMS());
    list->Show(Chat().AllChatData(GUILD_CHAT));
    Frame();
  };
  for (int i = 0; i < 20; ++i) say();
  EXPECT_EQ(list->View->Progress().y, 1);
  EXPECT_FALSE(list->NewBelow->IsActive());
  list->View->SetProgress({0, 0.5f});
  // The position is compared and not the progress, which is a share of the whole length and would
  // shift when a line is added even if the view stood still.
  const float place = list->View->Host()->LocalPosition().y;
  say();
  EXPECT_EQ(list->View->Host()->LocalPosition().y, place);
  EXPECT_TRUE(list->NewBelow->IsActive());
  list->ShowNewest();
  EXPECT_EQ(list->View->Progress().y, 1);
  EXPECT_FALSE(list->NewBelow->IsActive());

  // Another conversation: nothing of this one stays.
  list->Show({});
  EXPECT_EQ(list->Lines->ChildCount(), 0);
}

TEST_F(ContentTest, Notices) {
  HasText(GameNoticeDatas, &GamePushNoticePrototype::DescKey);
}

}  // namespace
}  // namespace game
