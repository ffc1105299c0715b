#include "startup/ConfigFileParser.h"

#include "testing/GameTest.h"

namespace game {

namespace {

using ConfigFileParserTest = GameTest;

TEST_F(ConfigFileParserTest, ReadsSettingsUntilALineMakesNoSense) {
  ConfigFileParser config;
  config.ParseWithFileContent(
      "# comment\r\n\r\n[SETTING]\r\nK = a=b;c;\r\nEmpty=;\r\n#[NEW]\r\nTwice = 1;\nTwice = 2;\n");
  EXPECT_EQ(config.GetValue("SETTING", "K"), "a=b;c");
  EXPECT_EQ(config.GetValue("SETTING", "Empty"), "");
  EXPECT_EQ(config.GetValue("SETTING", "Twice"), "2");

  config.ParseWithFileContent("[SETTING]\nTwice = 3;\nNo end = 4\nLate = 5;");
  EXPECT_EQ(config.GetValue("SETTING", "Twice"), "3");
  EXPECT_EQ(config.GetValue("SETTING", "K"), "a=b;c");
  EXPECT_EQ(config.GetValue("SETTING", "Late"), "");

  config.ParseWithFileContent("Lost = 1;\n[SETTING]\nLost = 1;");
  EXPECT_EQ(config.GetValue("SETTING", "Lost"), "");
}

}  // namespace

}  // namespace game
