#include "foundation/GameUtils.h"
#include "foundation/NumberTexts.h"

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "data/GameConfig.h"
#include "engine/device/Device.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/io/Files.h"
#include "engine/net/HttpServer.h"
#include "foundation/InterfaceUtils.h"
#include "foundation/RandomUtil.h"
#include "foundation/StringUtils.h"
#include "foundation/older/ColorUtils.h"
#include "foundation/older/OlderUtils.h"
#include "model/UnitSkinPrototype.h"
#include "net/WWWLoader.h"
#include "startup/GameManager.h"
#include "testing/GameTest.h"

namespace game {

using engine::Nobody;

namespace {

using GameUtilsTest = GameTest;

TEST_F(GameUtilsTest, ShortNumbers) {
  // HandleCountNum rounds down instead of to the nearest, so 999999 gives 999.99k and never 1000k.
  // For negative numbers down means away from zero: -1.55k with one decimal is -1.6k. Zeros at the
  // end are dropped, and billions are used only when the third argument is true. INT64_MIN is
  // there because its positive counterpart does not fit in 64 bits. ShowBallteNum writes all
  // digits up to 99,999, then whole thousands up to 99999k, then millions with one decimal.
  struct {
    std::string Text, Expected;
  } cases[] = {
      {HandleCountNum(999, 2), "999"},
      {HandleCountNum(1000, 2), "1k"},
      {HandleCountNum(1234, 1), "1.2k"},
      {HandleCountNum(1234, 5), "1.234k"},
      {HandleCountNum(1999, 2), "1.99k"},
      {HandleCountNum(999999, 2), "999.99k"},
      {HandleCountNum(1'000'000, 2), "1m"},
      {HandleCountNum(1'234'567'890, 2, true), "1.23b"},
      {HandleCountNum(1'234'567'890, 2), "1234.56m"},
      {HandleCountNum(999'999'999, 2, true), "999.99m"},
      {HandleCountNum(-999, 1), "-999"},
      {HandleCountNum(-1500, 1), "-1.5k"},
      {HandleCountNum(-1550, 1), "-1.6k"},
      {HandleCountNum(INT64_MIN), "-9223372036855m"},
      {ShowBallteNum(99'999), "99,999"},
      {ShowBallteNum(123'456), "123k"},
      {ShowBallteNum(99'999'999), "99999k"},
      {ShowBallteNum(123'456'789), "123.4m"},
      {OlderGameUtils::GetDecimalNum(10, 5, true), "2"},
      {OlderGameUtils::GetDecimalNum(5, 2, true), "2.5 "},
  };
  for (const auto& each : cases) EXPECT_EQ(each.Text, each.Expected);
}

TEST_F(GameUtilsTest, SkinsOfAUnit) {
  // The table has to be on disk before the bundle is loaded. Even then GetUnitSkin answers with an
  // empty text until LoadConfigData has read the tables.
  engine::Files::Write(
      TestFolder() + "/data/td_unit_skin_data.json",
      R"({"td_unit_skin_data": [{"id": "Knight", "skinResNameList": ["plain", "golden"]}]})");
  AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_gamedata",
                                                        engine::Bundle::Load(TestFolder() + "/data"));
  EXPECT_EQ(GetUnitSkin("Knight", 1), "") << "before the tables are there";
  DataTableManager::LoadConfigData();
  EXPECT_EQ(GetUnitSkin("Knight", 1), "plain");
  // Skins are counted from 1, so 3 is past the end of the two names. It is logged and answered
  // with the last one, while an unknown unit gives an empty text.
  ExpectError("skinIndex = 3");
  EXPECT_EQ(GetUnitSkin("Knight", 3), "golden");
  EXPECT_EQ(GetUnitSkin("Nobody", 1), "");
}

TEST_F(GameUtilsTest, DelayedCallsEndWithTheirComponent) {
  auto* component = engine::SceneObject::Create("Dialog")->Add<engine::Component>();
  std::string calls;
  GameUtils::DelayFrameCall(component, 0, {Nobody, [&] { calls += "now "; }});
  GameUtils::DelayFrameCall(component, 2, {Nobody, [&] { calls += "frames "; }});
  Frame();
  EXPECT_EQ(calls, "now ");
  Frame();
  EXPECT_EQ(calls, "now frames ");

  // Scale 0 stops game time, yet both calls of one second arrive within 3 * 0.6 = 1.8 s, so
  // DelayCall is not held up by the scale either. The call after 3 s is still waiting then.
  engine::Clock::SetTimeScale(0);
  GameUtils::DelayCall(component, 1, {Nobody, [&] { calls += "game "; }});
  OlderGameUtils::DelayCallSceneRealTime(component, 1, {Nobody, [&] { calls += "real "; }});
  OlderGameUtils::DelayCallSceneRealTime(component, 3, {Nobody, [&] { calls += "never "; }});
  Frames(3, 0.6f);
  EXPECT_EQ(calls, "now frames real game ");
  // Another 3 s would take the last call past its time, but it ends with the component's object.
  engine::Destroy(component->Host());
  Frames(3, 1);
  EXPECT_EQ(calls, "now frames real game ");
}

TEST_F(GameUtilsTest, WeightedPicks) {
  std::vector<std::string> names{"a", "b", "c"};
  for (int i = 0; i < 20; ++i) EXPECT_EQ(RandomUtil::RandomValue(names, {0, 0, 5}), "c");
  // With no weight at all the first value is taken. A single value needs no weights, an empty list
  // gives the default value, and a list of weights with the wrong length throws.
  EXPECT_EQ(RandomUtil::RandomValue(names, {0, 0, 0}), "a");
  EXPECT_EQ(RandomUtil::RandomValue(std::vector{7}, {}), 7);
  EXPECT_EQ(RandomUtil::RandomValue(std::vector<int>()), 0);
  EXPECT_THROW(RandomUtil::RandomValue(names, {1}), engine::ArgumentError);

  std::map<std::string, int> counts;
  // The weights add up to 8, so each unit of weight stands for about 1000 of the 8000 draws.
  for (int i = 0; i < 8000; ++i) ++counts[RandomUtil::RandomValue(names, {1, 2, 5})];
  EXPECT_NEAR(counts["a"], 1000, 200);
  EXPECT_NEAR(counts["b"], 2000, 250);
}

TEST_F(GameUtilsTest, ParsesArgumentsAndLines) {
  // The first part has two equals signs and is dropped. Blanks around keys and values are cut off,
  // and the comma at the end adds an empty value.
  StringUtils::KeyValues expected{{"b", {"x", "y", ""}}};
  EXPECT_EQ(StringUtils::ParseKeyValues("a=1=2& b = x, y,"), expected);
  // A comma inside quotes does not split, and the quotes stay in the field. A comma at the end
  // opens no further field, yet a blank line still counts as one.
  EXPECT_EQ(OlderStringUtils::ParseCsvLine("1, \"2,3\" ,4"), (std::vector<std::string>{"1", "\"2,3\"", "4"}));
  EXPECT_EQ(OlderStringUtils::ParseCsvLine("1,2,").size(), 2u);
  EXPECT_EQ(OlderStringUtils::ParseCsvLine("  ").size(), 1u);
  // Crunch adds up UTF-16 units, not bytes or whole characters, so the emoji counts as its two
  // surrogates.
  EXPECT_EQ(OlderStringUtils::Crunch("aé😀"), 0x61 + 0xE9 + 0xD83D + 0xDE00);
  EXPECT_EQ(ColorUtils::FromHexRGB("#FF8000"), (engine::Color32{255, 128, 0, 255}));
  EXPECT_EQ(ColorUtils::ToHexRGBA(ColorUtils::FromHexRGBA("ff8000c0")), "FF8000C0");
  EXPECT_THROW(ColorUtils::FromHexRGB("FF80"), engine::NumberFormatError);
}

TEST_F(GameUtilsTest, AsksThePhone) {
  EXPECT_EQ(OlderGameUtils::GetPPUrl(), "https://example.org/privacy");
  EXPECT_TRUE(OlderGameUtils::OpenFacebookFanPage());
  // Without the fake classes the native calls find nobody to answer: the address becomes empty,
  // and the fan page logs an error and returns false.
  engine::FakeNativeObjects::Get().Classes.clear();
  EXPECT_EQ(OlderGameUtils::GetPPUrl(), "");
  ExpectError("Open Facebook Fan Page Failed.");
  EXPECT_FALSE(OlderGameUtils::OpenFacebookFanPage());
}

TEST_F(GameUtilsTest, JoinsTheGroupThatThePublisherNames) {
  std::string joined, answers;
  // Notes each key that the phone is asked to join with, and reports success every time.
  engine::FakeNativeObjects::Get().Classes["Activity"]["joinQQGroup"] =
      [&](const engine::NativeArguments& arguments) {
        joined += arguments.at(0) + " ";
        return true;
      };
  engine::Callback<void(bool)> answer = {Nobody,
                                         [&](bool isJoined) { answers += isJoined ? "yes " : "no "; }};
  engine::HttpServer server(0, [](const engine::HttpServer::Question& question) {
    return engine::HttpServer::Answer{.Status = question.Path == "/get/qq" ? 200 : 404, .Body = "newest"};
  });
  // A reference into the live configuration, so the change of address further down reaches the
  // next JoinQQGroup.
  auto& settings = GameConfig::Change().QQGroup;
  settings = {.KeyAddress = server.Address() + "/get/qq", .DefaultKey = "older"};
  OlderGameUtils::JoinQQGroup(answer);
  ASSERT_TRUE(WaitUntil([&] { return answers == "yes "; }));
  // This path gets a 404, so the default key is used. The group is still joined with it, as joined
  // shows, but the answer is no although the phone said yes.
  settings.KeyAddress = server.Address() + "/gone";
  OlderGameUtils::JoinQQGroup(answer);
  ASSERT_TRUE(WaitUntil([&] { return answers == "yes no "; }));
  EXPECT_EQ(joined, "newest older ");
}

TEST_F(GameUtilsTest, TheBusyIndicatorShowsUntilTheLastStop) {
  auto& shown = engine::Device::Recorded();
  InterfaceUtils::StartActivityIndicator();
  InterfaceUtils::StartActivityIndicator();
  InterfaceUtils::StopActivityIndicator();
  EXPECT_THAT(shown, testing::ElementsAre("ShowBusyIndicator"));
  InterfaceUtils::StopActivityIndicator();
  EXPECT_EQ(shown.back(), "HideBusyIndicator");
  // One stop more than there were starts. The count must not fall below zero, or the next start
  // would only bring it back to zero and show nothing.
  InterfaceUtils::StopActivityIndicator();
  InterfaceUtils::StartActivityIndicator();
  EXPECT_TRUE(InterfaceUtils::IsActivityIndicatorShowing()) << "a stop too many takes back no later start";
}

}  // namespace
}  // namespace game
