/*
 * Runs the account code against a local HTTP server that plays the publisher, with fakes for
 * sign-in, billing, native calls, analytics and the social network. A test puts answers into
 * Replies by path, runs a routine to its end with Do, and then checks the last question, the
 * cached text or the user. A path without an entry is refused, so a test that wants a refusal
 * leaves it out. Login gives the usual start: device "device", account 12 and user 34.
 */
#include "engine/core/Clock.h"
#include "engine/device/services/Analytics.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/device/services/SocialNetwork.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/net/HttpServer.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/FacebookHelper.h"
#include "platform/FireBaseUtils.h"
#include "platform/PlatformHuawei.h"
#include "platform/TessilSDKClient.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "startup/ConfigFileParser.h"
#include "testing/GameTest.h"

namespace game {

namespace {

using engine::HttpServer;
using engine::Json;
using engine::SignIn;
using testing::ElementsAre;

// The same text as the client's own CachedAccountKey; the two have to change together.
constexpr const char* Cached = "_Cached_AccountData_";

class AccountTest : public GameTest {
 protected:
  AccountTest() {
    auto& settings = TessilSDKDefinition::Settings();
    // Both hosts lead to one server, so requests about devices and about logins reach the same
    // handler.
    settings.Host = settings.AccountHost = m_Publisher.Address();
    settings.DeviceType = "android";
  }

  void Do(engine::Routine routine) {
    auto handle = Managers->Get<engine::Component>()->StartRoutine(std::move(routine));
    // A failed ASSERT_TRUE returns from Do alone; the test itself goes on after it.
    ASSERT_TRUE(WaitUntil([&] { return !handle.IsRunning(); }));
  }
  void Login() {
    // These entries stay after Login, so later logins get the same answer until the test replaces
    // it.
    Replies["/account/init"] = {{"deviceId", "device"}};
    Replies["/account/login"] = {{"aid", 12}, {"uid", 34}, {"deviceId", "device"}, {"token", "secret"}};
    Do(TessilSDKClient::Init());
    Do(TessilSDKClient::Login());
  }

  std::map<std::string, std::vector<Json::Member>> Replies;  // others are refused
  HttpServer::Question LastQuestion;

 private:
  HttpServer::Answer OnQuestion(const HttpServer::Question& question) {
    // Each request overwrites this, so a test has to look at it before the next one.
    LastQuestion = question;
    Json reply = Json::NewObject({{"code", "FAIL"}, {"errorCode", "24"}});
    if (auto known = Replies.find(question.Path); known != Replies.end()) {
      Json data = Json::NewObject();
      for (const auto& [name, value] : known->second) data.Set(name, value);
      reply = Json::NewObject({{"code", "SUCCESS"}, {"responseData", data}});
    }
    return {.Body = reply.Write()};
  }

  // Declared after Replies and LastQuestion, and therefore destroyed before them, because its
  // handler uses both.
  HttpServer m_Publisher{0, [this](const HttpServer::Question& question) { return OnQuestion(question); }};
};

TEST_F(AccountTest, WhoSignsInIsKnownByThatAndOthersByTheirDevice) {
  SignIn::Player nobody;
  nobody.Outcome = SignIn::Outcome::Cancelled;
  // The cancelled sign-in serves the first login; the second, with nothing prepared, gets an
  // identity.
  engine::FakeSignIn::Get().KnownPlayers.Next(nobody);
  Login();
  EXPECT_EQ(LastQuestion.Field("accounttype"), "Anonymous");
  EXPECT_EQ(LastQuestion.Field("token"), "");
  EXPECT_EQ(LastQuestion.Field("aaid"), "advertising-id");
  EXPECT_EQ(engine::Preferences::Text(Cached), "device|Anonymous|12|34");

  // Without its classes the native call fails, so the form has no such field and Field gives an
  // empty text.
  engine::FakeNativeObjects::Get().Classes.clear();
  Do(TessilSDKClient::Login());
  EXPECT_EQ(LastQuestion.Field("aaid"), "");
  EXPECT_EQ(LastQuestion.Field("accounttype"), "firebase");
  EXPECT_EQ(LastQuestion.Field("token"), "identity-token");
  EXPECT_EQ(LastQuestion.Field("nickname"), "Player");
  // Only the type has changed, as the service answered with the same numbers.
  EXPECT_EQ(engine::Preferences::Text(Cached), "device|firebase|12|34");
}

TEST_F(AccountTest, WhoCannotShowWhoHeIsGetsNobodyElsesAccount) {
  Login();
  // The known account is 12. An answer with 56 is thrown away before its token is taken; one with
  // 12 is accepted, although the sign-in has no token.
  for (const auto& [account, isHis] : {std::pair(56, false), {12, true}}) {
    Replies["/account/login"] = {{"aid", account}, {"token", "of the device"}};
    // Prepared in each round, so that both logins lack an identity.
    engine::FakeSignIn::Get().Tokens.Next({SignIn::Outcome::Failed});
    Do(TessilSDKClient::Login());
    EXPECT_EQ(LastQuestion.Field("accounttype"), "Anonymous");
    // Login clears the token first, so a token here comes from this round.
    EXPECT_EQ(!TessilSDKClient::GetUserData().Token.empty(), isHis) << account;
  }
}

TEST_F(AccountTest, WhatTheStoreDoesNotPriceThePublisherDoes) {
  std::string product = R"({"id": 2, "iosskuid": "purse", "price": "4.99", "currencycode": "EUR"})";
  // The product has to be in the answer before Init runs, since Init fills the list of products
  // from it.
  Replies["/account/init"] = {{"deviceId", "device"}, {"pay", Json::NewList({product})}};
  Do(TessilSDKClient::Init());
  PlatformManager::SetCurPlatform(engine::Make<PlatformHuawei>());
  // The first question gets the store's "5.49". The second gets an empty price, so the publisher's
  // "4.99" counts.
  engine::FakeStoreBilling::Get().Prices.Next("5.49").Next("");
  EXPECT_EQ(PlatformManager::GetRechargePrice(2), "5.49");
  EXPECT_EQ(PlatformManager::GetRechargePrice(2), "4.99");
  EXPECT_EQ(PlatformManager::GetRechargePrice(3), "0") << "is not sold there";
}

TEST_F(AccountTest, ARefusedChangeLeavesEverythingAsItWas) {
  Login();
  // Named "First" to tell him from the "Player" who signs in during a change.
  engine::FakeSignIn::Get().SetUser(SignIn::User{"first@example.org", "First", {}});
  TessilSDKClient::Change result;
  // Neither path has an entry in Replies yet, so both changes are refused.
  for (auto change : {&TessilSDKClient::SwitchAccount, &TessilSDKClient::BindAccount}) {
    Do(change(SignIn::Provider::GameCenter, &result));
    EXPECT_EQ(result, TessilSDKClient::Change::Refused);
    EXPECT_EQ(SignIn::Get().CurrentUser()->DisplayName, "First") << "the next start is his";
    EXPECT_EQ(engine::Preferences::Text(Cached), "device|firebase|12|34");
  }
  // BindAccount came last in the loop, so the last question is its own.
  EXPECT_EQ(LastQuestion.Path, "/binding");
  EXPECT_EQ(LastQuestion.Field("logintoken"), "secret") << "the account is his";

  // serverInfo is a text with userInfo as a further text inside, which is how TakeSwitch reads
  // them.
  Replies["/replaceAccount"] = {{"aid", 56},
                                {"uid", 78},
                                {"token", "other"},
                                {"serverInfo", R"({"serverId": 3, "name": "Three", "zone": "z3",
                                                   "userInfo": "[{\"uid\": 78}]"})"}};
  Do(TessilSDKClient::SwitchAccount(SignIn::Provider::GameCenter, &result));
  // The change is done, so the new sign-in stays instead of going back to "First".
  EXPECT_EQ(SignIn::Get().CurrentUser()->DisplayName, "Player");
  EXPECT_EQ(engine::Preferences::Text(Cached), "device|firebase|56|78");
  EXPECT_EQ(TessilSDKClient::GetUserData().Zone, "z3");

  // The game starts again, and knows with whom; but not those of another account.
  for (const auto& [account, players] : {std::pair(56, 1u), {12, 0u}}) {
    // The switch brought one player for account 56 on server 3. A login with the same pair keeps
    // him; account 12 on that server drops him.
    Replies["/account/login"] = {{"aid", account}, {"serverInfo", Json::NewObject({{"id", 3}})}};
    Do(TessilSDKClient::Login());
    EXPECT_EQ(TessilSDKClient::GetUserData().Players.size(), players) << account;
  }

  // BindAccount has to put its new token into this account and leave the server at 3.
  AccountManager::SetCurrentAccount({.Aid = "56", .Token = "other", .LastServerId = 3});
  Replies["/binding"] = {{"accounttype", "firebase"}, {"token", "bound"}};
  Do(TessilSDKClient::BindAccount(SignIn::Provider::GameCenter, &result));
  EXPECT_EQ(AccountManager::CurrentAccount()->Token, "bound") << "the next reconnect needs it";
  EXPECT_EQ(AccountManager::CurrentAccount()->LastServerId, 3);

  // Account 56 becomes current again after 12, yet the history holds two entries, with the latest
  // in front.
  AccountManager::SetCurrentAccount({.Aid = "12"});
  AccountManager::SetCurrentAccount({.Aid = "56"});
  ASSERT_EQ(AccountManager::HistoryAccounts().size(), 2u);
  EXPECT_EQ(AccountManager::HistoryAccounts()[0].Aid, "56");
}

TEST_F(AccountTest, APlayerMayHaveSeveralWaysToSignIn) {
  std::string events;
  auto link = [&](SignIn::Provider provider) {
    FireBaseUtils::LinkAccount(provider, {Nobody, [&](FireBaseUtils::Linked result, const std::string& name) {
                                            // Writes the result as a number followed by the name,
                                            // so "0First " is result 0 for "First".
                                            events += std::to_string(static_cast<int>(result)) + name + " ";
                                          }});
    // Gives the callback time to come before events is read.
    Frames(3);
  };
  link(SignIn::Provider::GameCenter);
  engine::FakeSignIn::Get().SetUser(SignIn::User{"", "First", {}});
  link(SignIn::Provider::SocialNetwork);  // is not open
  link(SignIn::Provider::GameCenter);
  // The same provider gives 1 before a user is set and 0 with his name afterwards; between them,
  // the provider that is not open gives 3.
  EXPECT_EQ(events, "1 3 0First ");
}

TEST_F(AccountTest, FriendsHearOfTheGameWhereTheStoreAllowsIt) {
  std::string events;
  auto tellFriends = [&] {
    FacebookHelper::ShareLink("photo", "Bastionar", "Come along",
                              {Nobody, [&](bool isShared) { events += isShared ? "shared " : "not "; }});
    FacebookHelper::Invite("Come along",
                           {Nobody, [&](const std::string& friends) { events += friends + " "; }});
    Frames(4);
  };
  engine::SocialNetwork::Get().Start("7", nullptr);
  Frame();
  tellFriends();
  // "not " comes from the share, and the single space after it from an invitation that reached no
  // friends.
  EXPECT_EQ(events, "not  ") << "the test platform has no network";
  PlatformManager::SetCurPlatform(engine::Make<PlatformGP>());
  // Emptied, so that the second check sees the results of the other platform alone.
  events.clear();
  tellFriends();
  EXPECT_EQ(events, "shared friend ");
}

TEST_F(AccountTest, TheFirstLaunchIsToldOnce) {
  ConfigFileParser::Instance().ParseWithFileContent("[SETTING]\nCONFIG_OF_FACEBOOK_APP_ID = 7;\n");
  PlatformManager::SetCurPlatform(engine::Make<PlatformGP>());
  // Before the first launch is noted, its time is -1.
  EXPECT_EQ(AppEventLogTraceManager::FirstLaunchTime(), -1);
  FacebookHelper::InitFB();
  Frames(2);
  // The clock counts nanoseconds, so the division gives seconds. One second of difference is
  // allowed, as the second may change in between.
  auto now = static_cast<int>(engine::Clock::WallTime() / 1'000'000'000);
  EXPECT_NEAR(AppEventLogTraceManager::FirstLaunchTime(), now, 1);
  AppEventLogTraceManager::LogLaunch();
  engine::FakeAnalytics& analytics = engine::FakeAnalytics::Get();
  // Session starts are taken out, so that the list holds just the events to compare.
  std::erase(analytics.Calls, "StartSession()");
  // ElementsAre checks order and number, so a second first launch would fail here.
  EXPECT_THAT(analytics.Calls, ElementsAre("LogEvent(App First Launches)", "LogEvent(App Launches)"));
  EXPECT_THAT(engine::FakeSocialNetwork::Get().Calls,
              ElementsAre("Start(7)", "LogEvent(App First Launches)", "LogEvent(App Launches)"));
}

}  // namespace

}  // namespace game
