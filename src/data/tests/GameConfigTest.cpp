/*
 * Checks how settings get their values: from their defaults, from the configurations that a set
 * file of the package names, and from patches. The tests write these files into folders of their
 * own and then start a ConfigurationManager or call PatchUtils directly. The settings are one
 * global object, which a new start or a new round of patches brings back to its defaults first.
 * The same patches can also change the rows and texts of design documents, which is checked on
 * plain JSON.
 */
#include "data/GameConfig.h"

#include "data/ConfigurationManager.h"
#include "data/PatchUtils.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Files;
using engine::Json;

// Redirects the file folders before a test writes anything, so that each test sees only the
// resources it has added itself.
class GameConfigTest : public engine::EngineTest {
 protected:
  GameConfigTest() {
    Files::UseFolders({TestFolder(), TestFolder() + "/persistent", TestFolder() + "/cache"});
  }
  static void AddResource(const std::string& file, const std::string& text) {
    Files::Write(Files::PackageFolder() + "/resources/" + file, text);
  }
  // The manager does its work while it is added to an active object, so the settings can be
  // checked as soon as this returns.
  static ConfigurationManager* Start() {
    return engine::SceneObject::Create("__ConfigurationManager__")->Add<ConfigurationManager>();
  }
};

TEST_F(GameConfigTest, ListsStartWithAllTheirElements) {
  const GameConfig& config = GameConfig::Get();
  // Round brackets, for seventeen times 1; braces would make a list of the two numbers 17 and 1.
  EXPECT_EQ(config.PveSmartDifficultyAiResourceCostKEasy, std::vector<float>(17, 1));
  EXPECT_EQ(config.PvEBattleLevelRandomRangeId.size(), 2u);
  EXPECT_EQ(config.I18N.RegionMapping, (GameConfig::TextLists{{"hant", "tw"}}));
}

// Entries are applied in order and their values converted to the kind of the setting: 7 becomes
// the text "7", and the text "5000000000" a number too large for 32 bits. A list without a value
// becomes empty. An unknown key is reported and passed over, an unknown type is skipped.
TEST_F(GameConfigTest, PatchesSetAnyKindOfSetting) {
  Json patch = Json::Parse(R"({"gameconfig": [
      {"type": "GameConfigAttributeBoolean", "key": "Maps.Enabled", "value": false},
      {"type": "GameConfigAttributeString", "key": "GameUp.ScriptCheckVersion.Module", "value": 7},
      {"type": "GameConfigAttributeDouble", "key": "EnergyTimeToReplenish", "value": "0.5"},
      {"type": "GameConfigAttributeInt", "key": "DefaultTransitionDelay", "value": 2},
      {"type": "GameConfigAttributeLong", "key": "FriendGiftCooldown", "value": "5000000000"},
      {"type": "GameConfigAttributeIntArray", "key": "HackRarityMap"},
      {"type": "GameConfigAttributeStringArray2D", "key": "I18N.RegionMapping", "value": [["a", 1], []]},
      {"type": "GameConfigAttributeInt", "key": "Enabled", "value": 1},
      {"type": "Comment", "key": "PlayerMaxLevel", "value": 1},
      {"type": "GameConfigAttributeInt", "key": "PlayerMaxLevel", "value": "many"},
      {"type": "GameConfigAttributeInt", "key": "UnitMaxLevel", "value": 1}
    ]})");
  ExpectError("There is no setting Enabled");
  // The text "many" is no number and throws. What came before it remains set, what follows is not
  // applied.
  EXPECT_THROW(PatchUtils::PatchGameConfig(patch), engine::NumberFormatError);
  const GameConfig& config = GameConfig::Get();
  EXPECT_FALSE(config.Maps.Enabled);
  // Shares its last name with Maps.Enabled; only the whole path counts.
  EXPECT_TRUE(config.Gacha.Enabled);
  EXPECT_EQ(config.GameUp.ScriptCheckVersion.Module, "7");
  EXPECT_EQ(config.EnergyTimeToReplenish, 0.5);
  EXPECT_EQ(config.DefaultTransitionDelay, 2);
  EXPECT_EQ(config.FriendGiftCooldown, 5'000'000'000);
  EXPECT_TRUE(config.HackRarityMap.empty());
  EXPECT_EQ(config.I18N.RegionMapping, (GameConfig::TextLists{{"a", "1"}, {}}));
  EXPECT_EQ(config.PlayerMaxLevel, 100);
  EXPECT_EQ(config.UnitMaxLevel, 100) << "a faulty entry ends its document";
}

TEST_F(GameConfigTest, EachStartAppliesTheConfigurationsOfThePackage) {
  // Comments and empty lines are skipped, and the first line that is left names the set. Unused
  // stands on a later line and is not applied.
  AddResource("config.set.txt", "# the deployment\n\n Sample,Missing,Damaged,Events \nUnused\n");
  // The value goes into the JSON as it is, so it must not contain quotes or backslashes.
  auto entry = [](const std::string& key, const std::string& value) {
    return R"({"gameconfig": [{"type": "GameConfigAttributeString", "key": ")" + key + R"(", "value": ")" +
           value + R"("}]})";
  };
  AddResource("ConfigSample.json", entry("SupportEmail", "help@example.org"));
  AddResource("ConfigDamaged.json", "{");
  AddResource("ConfigEvents.json", entry("ResourceRateID", "event"));
  AddResource("ConfigUnused.json", entry("AutoSpawnAI", "unused"));

  ExpectError("JsonError");
  ConfigurationManager* first = Start();
  EXPECT_EQ(GameConfig::Get().SupportEmail, "help@example.org");
  // Events comes after the damaged configuration and is applied all the same.
  EXPECT_EQ(GameConfig::Get().ResourceRateID, "event");
  EXPECT_EQ(GameConfig::Get().AutoSpawnAI, "player");

  // A change made during the run must not survive the next start.
  GameConfig::Change().OnboardingEnabled = false;
  engine::Ref<ConfigurationManager> old = first;
  ExpectError("JsonError");
  Start();
  // The second manager has taken the place of the first, which is destroyed.
  EXPECT_FALSE(old);
  EXPECT_TRUE(GameConfig::Get().OnboardingEnabled);
}

using SampleConfigTest = GameTest;
TEST_F(SampleConfigTest, TheSampleHasItsAddresses) {
  engine::SceneObject::Create("__ConfigurationManager__")->Add<ConfigurationManager>();
  EXPECT_EQ(GameConfig::Get().Facebook.PageURL, "https://example.org/page");
}

TEST_F(GameConfigTest, TheEditorsSettingsNameAnotherSet) {
  AddResource("beta.set.txt", "Beta");
  AddResource("ConfigBeta.json",
              R"({"gameconfig": [{"type": "GameConfigAttributeInt", "key": "EnergyFull", "value": 9}]})");
  engine::SceneObject* object = engine::SceneObject::Create("__ConfigurationManager__");
  // Inactive, so that the manager does not start before it has its settings file. Switching the
  // object on starts it.
  object->SetActive(false);
  auto* settings = new engine::TextAsset(R"({"configSet": "beta.set"})");
  object->Add<ConfigurationManager>()->EditorSettingsFile = settings;
  object->SetActive(true);
  EXPECT_EQ(GameConfig::Get().EnergyFull, 9);
  DestroyNow(settings);
}

// Ids are compared as text, so the deleted key "8" hits the number 8. Patch 7 changes only the
// first of two rows with that id. The two patches for 10 end in one new row, and 11 is not added
// because it is among the deleted keys. Sheets that are absent or no list stay as they were.
TEST_F(GameConfigTest, PatchesChangeRowsByTheirId) {
  Json document = Json::Parse(R"({"noRows": {"a": 1}, "sheet": [
    {"id": 7, "reward": 1, "cost": 1, "name": "a"}, {"id": "7", "cost": 1}, {"id": 8}, {"id": 9}]})");
  PatchUtils::PatchGameData(document, Json::Parse(R"({"gamedata": {
    "absent": {"patches": [{"id": 1}]}, "noRows": {"patches": [{"id": 1}]},
    "sheet": {"deletedkeys": ["8", "11"], "patches": [
      {"id": 7, "_removed": ["reward", "none"], "cost": 5},
      {"id": 10, "cost": 1}, {"id": "10", "cost": 2}, {"id": 11}]}}})"));
  EXPECT_EQ(document.Write(),
            R"({"noRows":{"a":1},"sheet":[{"id":7,"cost":5,"name":"a"},{"id":"7","cost":1},{"id":9},)"
            R"({"id":"10","cost":2}]})");

  // Texts are matched by locKey instead of id.
  Json texts = Json::Parse(R"({"sheet": [{"locKey": "A", "text": "old"}]})");
  PatchUtils::PatchLocData(texts, Json::Parse(R"({"locdata": {"sheet": {"patches": [
    {"locKey": "A", "text": "new"}]}}})"));
  EXPECT_EQ(texts["sheet"].At(0).Text("text"), "new");
}

TEST_F(GameConfigTest, PatchesOfThePackageAreRemembered) {
  // Unlike the set of configurations, this one is read to its end: One, Missing and Two.
  AddResource("patch.set.txt", "One,Missing\n# Not,These\nTwo\n");
  AddResource("Patches/One.json", R"({"name": "one"})");
  AddResource("Patches/Two.json", R"({"name": "two"})");
  PatchUtils::DigestPatchFiles();
  std::string remembered = engine::Preferences::Text("_PatchData_");
  std::string names;
  auto add = [&](const Json& patch) {
    names += patch.Text("name") + " ";
    // Fails only for the first patch of the first round, as the names grow longer afterwards.
    if (names == "one ") throw engine::InvalidOperation("no good");
  };
  ExpectError("The patch One failed");
  GameConfig::Change().EnergyFull = 7;
  PatchUtils::ApplyPatches(add);
  // Two spaces, because Missing is handed on as well, as a patch without a name. Two is still
  // applied after One has failed.
  EXPECT_EQ(names, "one  two ");
  // Applying patches starts from the defaults, so the 7 is gone.
  EXPECT_EQ(GameConfig::Get().EnergyFull, 5);

  // Patches can also be remembered by content, each as a JSON text within the JSON.
  engine::Preferences::Set("_PatchData_", R"({"patch-files": [], "patch-jsons": ["{\"name\": \"three\"}"]})");
  PatchUtils::LoadCachedPatchData();
  PatchUtils::ApplyPatches(add);
  EXPECT_EQ(names, "one  two three ");
  engine::Preferences::Set("_PatchData_", remembered);
  PatchUtils::LoadCachedPatchData();
  PatchUtils::ApplyPatches(add);
  EXPECT_EQ(names, "one  two three one  two ");
}

}  // namespace
}  // namespace game
