#include "battle.pb.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildDialog.h"
#include "features/guild/GuildInfoMainDialog.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildSearchDialog.h"
#include "features/guild/GuildSeleteBadgeAndFlagDialog.h"
#include "foundation/TimeUtils.h"
#include "guild.pb.h"
#include "guildWork.pb.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/PlayerData.h"
#include "reward.pb.h"
#include "server/Answer.h"
#include "server/Guilds.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TabStrip.h"
#include "ui/UILoopTitleGrid.h"

namespace game {
namespace {

constexpr int64_t Bucket = 5001, Drums = 5002;
constexpr int EmptyKettle = 2017;

// The player has level 12, and there is somebody else called Anna.
class GuildTest : public MainScreenTest {
 protected:
  GuildTest() : Anna(Server.AllPlayers().Add("her phone")) {
    Anna.Kept<Init>().set_name("Anna");
    for (server::Player* player : {&Anna, PlayerOnServer}) player->Kept<Init>().set_playerlevel(12);
    PlayerData::Get().SetPlayerLevel(12, 0);
  }

  // What the server says to a command of whoever is no game here: 0, or the code of its refusal.
  template <class Request, class Reply>
  int Ask(server::Player& player, const Command<Request, Reply>& command, const Request& request = {}) {
    Reply reply;
    try {
      player.Everybody.Attempt([&] {
        server::AnswerBase::Find(command.Name)->Give(player, MessageOf(request), MessageOf(reply));
      });
    } catch (const server::Refusal& refusal) {
      return refusal.Code;
    }
    return 0;
  }

  static GuildManager& Mine() { return GuildManager::Get(); }

  void Found(const std::string& name) {
    BuyCreateGuildItemCommand.Send();
    Play(3);
    GuildCreateRequest request;
    request.set_name(name);
    request.set_icon(1);
    request.set_iconbg(1);
    request.set_flag(1);
    request.set_languageid(1);
    CreateGuildCommand.Send(request);
    ASSERT_TRUE(PlayUntil([] { return Mine().IsJoinGuild(); }));
    Play(3);
  }

  server::Player& Anna;

 private:
  static google::protobuf::Message* MessageOf(const Nothing&) { return nullptr; }
  template <class Message>
  static Message* MessageOf(const Message& message) {
    return const_cast<Message*>(&message);
  }
};

GuildApplyJoinRequest To(int64_t guild) {
  GuildApplyJoinRequest request;
  request.set_guilduuid(guild);
  return request;
}

GuildMemberManageRequest Make(const server::Player& member, int job) {
  GuildMemberManageRequest request;
  request.set_memberuid(member.Uid());
  request.set_permissions(job);
  return request;
}

GuildAcceptRequest Accept(const server::Player& applicant) {
  GuildAcceptRequest request;
  request.set_applyuid(applicant.Uid());
  request.set_agree(true);
  return request;
}

TEST_F(GuildTest, SuggestsGuildsAndTheBucketTakesEverybody) {
  auto* search = DialogManager::PopDialog<GuildSearchDialog>().Get();
  search->SetData();
  Play(1);
  search->OnClickSuggestBtn();
  ASSERT_TRUE(PlayUntil([] { return Mine().GuildBasisInfos.size() == 4; }));
  Play(0.5);
  // A guild that thinks about it is asked once.
  EXPECT_EQ(Mine().GuildBasisInfos[1]->uuid(), Drums);
  Click(search->Guilds->Host()->Child(1)->Find("Join"));
  ASSERT_TRUE(PlayUntil([] { return Mine().IsPlayerHasApply(Drums); }));
  Play(0.5);
  Click(search->Guilds->Host()->Child(0)->Find("Join"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<GuildDialog>(); }));
  EXPECT_EQ(Mine().GuildHalInfo()->uuid(), Bucket);
  EXPECT_FALSE(DialogManager::FindDialog<GuildSearchDialog>());
  EXPECT_EQ(Mine().MyMemberInfo()->permissions(), GuildJob::Member);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::GuildCoin), 900);
  EXPECT_THAT(server::AllGuilds(Server.AllPlayers())[1].hall().applyinfo(), testing::IsEmpty());
}

TEST_F(GuildTest, AGuildIsFoundByItsNameOrNumber) {
  auto* search = DialogManager::PopDialog<GuildSearchDialog>().Get();
  search->SetData();
  Play(2);
  for (const char* wanted : {"DRUM", "5002"}) {
    search->SearchContent->SetValue("");
    Click(search->SearchContent->Host());
    Type(wanted);
    Click(search->Host()->Find("Board/Search"));
    Play(3);
    ASSERT_EQ(Mine().GuildBasisInfos.size(), 1u) << wanted;
    engine::SceneObject* row = search->Guilds->Host()->Child(0);
    EXPECT_EQ(row->Find("GuildName")->Get<engine::ui::Label>()->Text(), "Nine Drums");
    search->OnClickSuggestBtn();
    Play(2);
    EXPECT_EQ(Mine().GuildBasisInfos.size(), 4u);
  }
}

TEST_F(GuildTest, ALeaderLetsPeopleInPromotesThemAndHandsOver) {
  Found("The Second Spoon");
  EXPECT_EQ(PlayerData::Get().GetItemCount(EmptyKettle), 0);
  const int64_t own = Mine().GuildHalInfo()->uuid();
  EXPECT_FALSE(FeatureDoor::HasNews("GuildHall"));
  EXPECT_EQ(Ask(Anna, ApplytoJoinGuildCommand, To(own)), 0);
  GetApplyGuildInfoCommand.Fetch();  // any answer brings the push along
  ASSERT_TRUE(PlayUntil([] { return Mine().IsShowApplyRedPoint(); }));
  Play(2);

  AgreeGuildApplyCommand.Send(Accept(Anna));
  ASSERT_TRUE(PlayUntil([&] { return Mine().FindMember(Anna.Uid()); }));
  EXPECT_THAT(Mine().GuildHalInfo()->applyinfo(), testing::IsEmpty());
  EXPECT_EQ(Anna.Kept<GetAllMailResponse>().mail_size(), 1);
  Play(2);

  GuildMemberManageCommand.Send(Make(Anna, GuildJob::Leader));
  ASSERT_TRUE(PlayUntil([&] { return Mine().FindMember(Anna.Uid())->permissions() == GuildJob::Leader; }));
  Play(1);
  EXPECT_EQ(Mine().MyMemberInfo()->permissions(), GuildJob::Deputy);
  EXPECT_FALSE(Mine().IsHasPermission(GUILD_PERMISSION_TYPE::AdjustJob));
}

TEST_F(GuildTest, AnImpatientTapSendsOneApplicantAway) {
  Found("The Second Spoon");
  const auto& waiting = Mine().GuildHalInfo()->applyinfo();
  server::Player& next = Server.AllPlayers().Add("his phone");
  for (server::Player* applicant : {&Anna, &next})
    EXPECT_EQ(Ask(*applicant, ApplytoJoinGuildCommand, To(Mine().GuildHalInfo()->uuid())), 0);
  GetApplyGuildInfoCommand.Fetch();
  ASSERT_TRUE(PlayUntil([&] { return waiting.size() == 2; }));
  auto* window = DialogManager::ForceDialog<GuildInfoMainDialog>().Get();
  window->ShowOwn();
  Play(1);
  for (const Tab& tab : window->Tabs->Tabs)
    if (tab.Name == "Guild/Info/Requests") window->Tabs->Choose(tab.Id);
  Play(1);
  const engine::Vector2 place = OnScreen(engine::World::FindObject("Refuse"));
  Click(place);
  ASSERT_TRUE(PlayUntil([&] { return waiting.size() == 1; }));
  Click(place);
  Play(1);
  ASSERT_EQ(waiting.size(), 1);
  EXPECT_EQ(waiting.at(0).uid(), next.Uid());
}

TEST_F(GuildTest, WhatALeaderChoosesIsSavedAndPaidOnce) {
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::GuildCoin, 900);  // of the guild before
  Found("The Second Spoon");
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::GuildCoin), 0);
  auto* window = DialogManager::ForceDialog<GuildInfoMainDialog>().Get();
  window->ShowOwn();
  Play(1);
  auto choose = [&](const char* page, const char* button, int drawing) {
    for (const Tab& tab : window->Tabs->Tabs)
      if (tab.Name == page) window->Tabs->Choose(tab.Id);
    Play(1);
    Click(engine::World::FindObject(button));
    Play(1);
    auto* drawings = DialogManager::FindDialog<GuildSeleteBadgeAndFlagDialog>();
    ASSERT_TRUE(drawings);
    drawings->Choose(drawing);
    drawings->OnSureBtnClick();
    Play(1);
    Click(engine::World::FindObject("Save"));
    Play(1);
  };
  const int64_t diamonds = PlayerData::Get().GetAmount(PlayerDataKey::Diamond);
  choose("Guild/Info/Settings", "ChangeFlag", 3);
  EXPECT_EQ(Mine().GuildHalInfo()->flag(), 3);
  choose("Guild/Info/Badge", "Choose", 7);
  EXPECT_EQ(Mine().GuildHalInfo()->icon(), 7);
  EXPECT_EQ(server::FindGuildOf(*PlayerOnServer)->hall().icon(), 7);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), diamonds - 50);
}

TEST_F(GuildTest, WhoIsSentAwayLosesAllWindowsOfTheGuild) {
  ApplytoJoinGuildCommand.Send(To(Bucket));
  ASSERT_TRUE(PlayUntil([] { return Mine().IsJoinGuild(); }));
  DialogManager::PopDialog<GuildDialog>();
  DialogManager::ForceDialog<GuildInfoMainDialog>()->ShowOwn();
  Play(1);
  EXPECT_EQ(engine::World::Find<TabStrip>()->Tabs.size(), 1) << "a plain member may change nothing";
  DialogManager::ForceDialog<GuildSeleteBadgeAndFlagDialog>()->OnInit(GuildChangeBadgeType::Flag, 1,
                                                                      {Nobody, [](int) {}});
  Play(1);

  server::Player& tilda = *Server.AllPlayers().Find(101);
  EXPECT_EQ(Ask(tilda, GuildMemberManageCommand, Make(*PlayerOnServer, GuildJob::None)), 0);
  GetApplyGuildInfoCommand.Fetch();
  ASSERT_TRUE(PlayUntil([] { return !Mine().IsJoinGuild(); }));
  Play(1);
  EXPECT_FALSE(engine::World::Find<GuildWindow>());
}

TEST_F(GuildTest, WhoLeavesTakesNothingAlongAndHisGuildsNumberIsGone) {
  constexpr int ofATrade = 28201;
  BattleEndResponse unread;
  PlayerOnServer->Give({::ResourceType, server::Diamonds, 1000}, unread);
  Found("The Second Spoon");
  const int64_t number = Mine().GuildHalInfo()->uuid();
  PlayerOnServer->Kept<::GuildTradeShare>().add_rewardid(ofATrade);
  GuildQuitCommand.Send();
  ASSERT_TRUE(PlayUntil([] { return !Mine().IsJoinGuild(); }));
  EXPECT_THAT(PlayerOnServer->Kept<::GuildTradeShare>().rewardid(), testing::IsEmpty());
  Found("The Third Spoon");
  EXPECT_NE(Mine().GuildHalInfo()->uuid(), number);
}

TEST_F(GuildTest, TheServerKnowsWhatEachJobMayDo) {
  constexpr int levelTooLow = 27;
  using enum server::GuildError;
  using server::Gone;
  server::Player &tilda = *Server.AllPlayers().Find(101), &bram = *Server.AllPlayers().Find(102);
  server::Player& wim = *Server.AllPlayers().Find(112);
  EXPECT_EQ(Ask(Anna, GuildMemberManageCommand, Make(tilda, GuildJob::None)), NoGuild);
  EXPECT_EQ(Ask(wim, ApplytoJoinGuildCommand, To(Drums)), levelTooLow);
  EXPECT_EQ(Ask(Anna, ApplytoJoinGuildCommand, To(Bucket)), 0);
  EXPECT_EQ(Ask(Anna, ApplytoJoinGuildCommand, To(Drums)), AlreadyInGuild);
  EXPECT_EQ(Ask(Anna, BuyCreateGuildItemCommand), AlreadyInGuild) << "she needs no kettle";

  GuildEditRequest notice;
  notice.set_type(static_cast<int>(GuildEdit::Notice));
  notice.set_param("Anna was here.");
  struct {
    server::Player& Who;
    int Job;
    server::Player& Whom;
    int Expected;
  } attempts[] = {
      {Anna, GuildJob::None, bram, NotAllowed},  {Anna, GuildJob::Leader, Anna, NotAllowed},
      {bram, GuildJob::None, tilda, NotAllowed}, {bram, GuildJob::Deputy, Anna, NotAllowed},
      {tilda, GuildJob::None, wim, Gone},        {tilda, GuildJob::Deputy, Anna, 0},
      {Anna, GuildJob::None, bram, NotAllowed},  {tilda, GuildJob::Member, Anna, 0},
      {bram, GuildJob::None, Anna, 0},
  };
  EXPECT_EQ(Ask(Anna, GuildEditCommand, notice), NotAllowed);
  for (const auto& attempt : attempts)
    EXPECT_EQ(Ask(attempt.Who, GuildMemberManageCommand, Make(attempt.Whom, attempt.Job)), attempt.Expected)
        << attempt.Who.Aid() << " makes " << attempt.Whom.Aid() << " " << attempt.Job;
  EXPECT_EQ(Ask(Anna, AgreeGuildApplyCommand, Accept(wim)), NoGuild);
  EXPECT_EQ(Ask(tilda, AgreeGuildApplyCommand, Accept(wim)), Gone);
}

TEST_F(GuildTest, AllWhomTheServerPlaysHaveSomethingToSayThere) {
  constexpr int languages = 3;
  for (const auto& [aid, person] : server::Inhabitant::All())
    for (int language = 1; language <= languages; ++language)
      EXPECT_NE(person.Line("Guild1", language), "") << person.Row.Text("name") << " in " << language;
}

TEST_F(GuildTest, ALeaderWhoLeavesIsFollowedByTheNextInRank) {
  EXPECT_EQ(Ask(*Server.AllPlayers().Find(101), GuildQuitCommand), 0);
  auto& guilds = server::AllGuilds(Server.AllPlayers());
  EXPECT_EQ(server::FindMember(guilds[0], server::Player::UidOf(102))->permissions(), GuildJob::Leader);

  const int before = guilds.size();
  Found("One Chair");
  EXPECT_EQ(guilds.size(), before + 1);
  GuildQuitCommand.Send();
  ASSERT_TRUE(PlayUntil([] { return !Mine().IsJoinGuild(); }));
  EXPECT_EQ(guilds.size(), before) << "nobody is left";
}

}  // namespace
}  // namespace game
