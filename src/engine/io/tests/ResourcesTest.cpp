/*
 * Tests how Resources and Bundle find, load, share and unload assets. The tests write small files
 * into a package folder of their own or into a bundle, ask for them by path and type, and follow
 * the result through Ref, which keeps an asset loaded and turns null when it is destroyed. The
 * types declared first exist to make assets refer to each other.
 */
#include "engine/io/Resources.h"

#include "engine/io/Asset.h"
#include "engine/io/Files.h"
#include "engine/io/MakeZip.h"
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

// An asset that needs another one, as a template needs its pictures.
struct Recipe : Object {
  // Both are looked up under the one name in the file, so usually only one is found: "salt" is a
  // text here and no recipe.
  Ref<TextAsset> Ingredient;
  Ref<Recipe> Base;
};

// Makes the type Recipe loadable from files that end in ".recipe". The whole content of such a
// file is the name of what it needs.
const AssetLoader recipes(typeid(Recipe), ".recipe",
                          [](std::span<const uint8_t> file, const std::string&) -> Object* {
                            std::string needed(file.begin(), file.end());
                            if (needed == "damaged") throw InputOutputError("it smells");
                            auto* recipe = new Recipe;
                            // These look-ups load other assets while this one is still being
                            // loaded, which is how two recipes can come to need each other.
                            recipe->Ingredient = Resources::Find<TextAsset>(needed);
                            recipe->Base = Resources::Find<Recipe>(needed);
                            return recipe;
                          });

// Refers to an object inside its own template or to a signpost in another one. Either may be left
// out, as the templates below do.
struct Signpost : Component {
  Ref<SceneObject> Target;
  Ref<Signpost> Next;
  FIELDS(Component, MAYBE(Target), MAYBE(Next))
};
REGISTER(Signpost)

// What a template refers to without knowing which kind it is.
struct Condition : Object {
  virtual bool Check() const = 0;
};
// FIELDS names Object as the base because Condition, which lies between, declares no fields.
struct LevelCondition final : Condition {
  int Level = 0;
  bool Check() const override { return Level > 5; }
  FIELDS(Object, Level)
};
REGISTER(LevelCondition)
struct Gate : Component {
  std::vector<Ref<Condition>> Conditions;
  FIELDS(Component, Conditions)
};
REGISTER(Gate)

}  // namespace

class ResourcesTest : public EngineTest {
 protected:
  // Runs before the body of each test, so that look-ups go to the test's own package folder.
  ResourcesTest() { Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()}); }

  void Deliver(const std::string& file, const std::string& content) {
    Files::Write(Files::PackageFolder() + "/resources/" + file, content);
  }
  Bundle* LoadBundle(const std::vector<ZipEntry>& entries) {
    // The file has the same name each time, so a second bundle replaces the file of the first
    // while that one is still loaded.
    Files::Write(TestFolder() + "/extra.bundle", MakeZip(entries));
    return Bundle::Load(TestFolder() + "/extra.bundle");
  }
};

TEST_F(ResourcesTest, FindsByPathAndType) {
  // Only the last ending may be left out, so "config.set" finds this file and "config" doesn't.
  // The byte order mark must not show in the text.
  Deliver("config.set.txt", "\xEF\xBB\xBFstart");
  Deliver("Hints/second.json", "2");
  Deliver("Hints/first.txt", "1");
  Deliver("Hints/deep/third.txt", "3");
  Deliver("HintsOfOld.txt", "4");

  EXPECT_EQ(Resources::Find<TextAsset>("config.set")->Text(), "start");
  EXPECT_EQ(Resources::Find<TextAsset>("Hints/second")->Name(), "second");
  // With or without its ending, a name leads to the same object, not to a second copy.
  EXPECT_EQ(Resources::Find<TextAsset>("Hints/second"), Resources::Find<TextAsset>("Hints/second.json"));
  std::string all;
  for (TextAsset* text : Resources::FindAll<TextAsset>("Hints")) all += text->Text();
  // Sorted by path, "Hints/deep/third" comes before "Hints/first" and "Hints/second". "HintsOfOld"
  // only begins with the same letters and isn't in the folder.
  EXPECT_EQ(all, "312");

  EXPECT_EQ(Resources::Find<TextAsset>("config"), nullptr);
  EXPECT_EQ(Resources::Find<TextAsset>(""), nullptr);
  // The path would lead back to a file that exists, but a name may not climb out of the folder.
  EXPECT_EQ(Resources::Find<TextAsset>("../resources/config.set"), nullptr);
  // The file is there but holds another type, which gives null and no error.
  EXPECT_EQ(Resources::Find<Recipe>("config.set"), nullptr);
  EXPECT_EQ(Resources::Find<SceneObject>("config.set.txt"), nullptr);
  EXPECT_TRUE(Resources::FindAll<TextAsset>("Absent").empty());
}

TEST_F(ResourcesTest, LoadsBundlesAndLoadsThemAgain) {
  Ref<Bundle> bundle =
      LoadBundle({{"maps/Stage_005.txt", "five"}, {"maps/Stage_006.txt", "six"}, {"maps.txt", "m"}});
  Ref<TextAsset> stage = bundle->Find<TextAsset>("maps/Stage_005");
  EXPECT_EQ(stage->Text(), "five");
  EXPECT_EQ(stage->Name(), "Stage_005");
  EXPECT_EQ(bundle->Find<TextAsset>("maps/Stage_005.txt"), stage);
  EXPECT_EQ(Resources::Find<TextAsset>("maps/Stage_005"), stage);
  // Inside a bundle the whole path is needed; the bare file name isn't enough.
  EXPECT_EQ(bundle->Find<TextAsset>("Stage_005"), nullptr);
  EXPECT_EQ(bundle->FindAll<TextAsset>("maps").size(), 2u);

  Ref<Bundle> next = LoadBundle({{"maps/Stage_005.txt", "new"}});
  EXPECT_EQ(next->Find<TextAsset>("maps/Stage_005")->Text(), "new");
  // The first bundle must go on giving its own content after its file was replaced.
  EXPECT_EQ(bundle->Find<TextAsset>("maps/Stage_006")->Text(), "six");
  EXPECT_EQ(Resources::Find<TextAsset>("maps/Stage_005")->Text(), "new")
      << "as the templates of the new one see it";
  // Takes the assets of the first bundle with it: stage was never assigned again and still turns
  // null. The newer bundle isn't touched.
  Destroy(bundle);
  EXPECT_EQ(stage, nullptr);
  EXPECT_EQ(Resources::Find<TextAsset>("maps/Stage_005")->Text(), "new");

  ExpectError("absent.bundle");
  EXPECT_EQ(Bundle::Load(TestFolder() + "/absent.bundle"), nullptr);
  Files::Write(TestFolder() + "/bad.bundle", "no archive");
  ExpectError("bad.bundle");
  EXPECT_EQ(Bundle::Load(TestFolder() + "/bad.bundle"), nullptr);
}

TEST_F(ResourcesTest, UnloadsWhatNothingReferences) {
  Deliver("salt.txt", "salt");
  Deliver("soup.recipe", "salt");
  Ref<Recipe> soup = Resources::Find<Recipe>("soup");
  // Only the number is kept. A Ref to the salt would keep it loaded and spoil the second half of
  // the test.
  int salt = soup->Ingredient->ObjectId();
  Resources::UnloadUnused();
  // Nothing but the soup refers to the salt, so references inside assets have to count too.
  EXPECT_EQ(soup->Ingredient->Text(), "salt");

  soup = nullptr;
  Resources::UnloadUnused();
  // Another id shows that the salt was unloaded and has now been loaded anew.
  EXPECT_NE(Resources::Find<TextAsset>("salt")->ObjectId(), salt);
}

TEST_F(ResourcesTest, APartOfATemplateKeepsItLoaded) {
  // "Inn" is the name of a child in the same template, while "Town" below is the name of another
  // template.
  Deliver("Town.template", R"({"Signpost": {"Target": "Inn"}, "children": [{"name": "Inn"}]})");
  Deliver("Village.template", R"({"Signpost": {"Next": "Town"}})");
  Ref<SceneObject> village = Resources::Find<SceneObject>("Village");
  Ref<SceneObject> inn = village->Get<Signpost>()->Next->Target;
  // From here on only the inn is held, which is a part of Town. That must be enough to keep Town
  // loaded.
  village = nullptr;
  Resources::UnloadUnused();
  ASSERT_NE(inn, nullptr);

  // Only the template itself refers to its inn now.
  Pin<SceneObject> memory = inn.Get();
  inn = nullptr;
  Resources::UnloadUnused();
  // The Pin doesn't keep the inn from being unloaded, but it keeps the object there to be asked
  // about it.
  EXPECT_TRUE(memory->IsDestroyed());
}

TEST_F(ResourcesTest, AnAssetIsFoundByItsBaseClass) {
  Deliver("HighLevel.asset", R"({"class": "LevelCondition", "Level": 9})");
  Deliver("Gates.template",
          R"({"Gate": {"Conditions": ["HighLevel"]}, "Gate#2": {"Conditions": ["HighLevel"]}})");
  std::vector<Gate*> gates = Resources::Find<SceneObject>("Gates")->GetAll<Gate>();
  ASSERT_EQ(gates.size(), 2u);
  ASSERT_TRUE(gates[0]->Conditions.at(0));
  EXPECT_TRUE(gates[0]->Conditions[0]->Check());
  EXPECT_EQ(gates[0]->Conditions[0], gates[1]->Conditions.at(0)) << "they share one";
  // The empty folder name stands for everything. Two gates use the condition, yet it was loaded
  // only once.
  EXPECT_EQ(Resources::FindAll<Condition>("").size(), 1u);

  Deliver("Odd.asset", R"({"class": "Nothing"})");
  ExpectError("there is no class 'Nothing'");
  EXPECT_EQ(Resources::Find<Condition>("Odd"), nullptr);
}

TEST_F(ResourcesTest, BadAssetsAreReportedAndNone) {
  // Loading chicken loads egg, which asks for chicken again before it is ready. That inner request
  // is reported and gives null, so chicken has egg as its base, and egg has none.
  Deliver("chicken.recipe", "egg");
  Deliver("egg.recipe", "chicken");
  ExpectError("chicken needs itself");
  EXPECT_EQ(Resources::Find<Recipe>("chicken")->Base->Base, nullptr);
  Deliver("old.recipe", "damaged");
  ExpectError("can't load old.recipe: it smells");
  EXPECT_EQ(Resources::Find<Recipe>("old"), nullptr);
}

// Without the fixture, PackageFolder isn't turned to a test folder, so the bundle has to be in the
// package itself.
TEST(PackedContentTest, TheBuildPacksTheSampleBundles) {
  Pin<Bundle> bundle = Bundle::Load(Files::PackageFolder() + "/extra_gamedata.bundle");
  ASSERT_TRUE(bundle);
  EXPECT_TRUE(bundle->Find<TextAsset>("about"));
}

}  // namespace engine
