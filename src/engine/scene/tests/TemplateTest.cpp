/*
 * Reads objects from JSON text, copies them into the world and checks that the copies stand on
 * their own. ReadTemplate builds a sleeping tree whose hooks do not run, and Instantiate makes a
 * live copy whose references point into the copy itself. The registered classes give their fields
 * and methods by name, which is how text and messages reach them. Faults in a text are reported
 * with their place, and what is sound is loaded all the same.
 */
#include "engine/core/Curve.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

ENUM(Mood, Calm, Angry = 5);

struct Loot {
  int Count = 1;
  Ref<SceneObject> Chest;
  RECORD(Count, Chest)
};

class Creature : public Component {
 public:
  std::string Title = "nobody";
  float Speed = 1.5f;
  Mood Feeling = Mood::Calm;
  FIELDS(Component, Title, Speed, Feeling)
};

class Monster : public Creature {
 public:
  Ref<SceneObject> Head;
  Ref<Creature> Friend;
  std::vector<Loot> Drops;
  Color Skin;
  Vector2 Offset{1, 2};
  int Bites = 0, Created = 0;
  std::string Heard;
  // Creature is named first so that its fields count too: the template sets Title inside the
  // "Monster" block. Bites, Created and Heard are not listed, so no template can set them.
  FIELDS(Creature, Head, MAYBE(Friend), Drops, Skin, Offset)

  void OnBite() { ++Bites; }
  void OnHear(const std::string& word) { Heard = word; }
  METHODS(Creature, OnBite, OnHear)

  void OnAfterLoad() override { Host()->Position(); }  // as those do that measure themselves
  // Tells three cases apart: 0 when the hook has not run, 1 when it ran with both references set,
  // -1 when it ran too early for them.
  void OnCreate() override { Created = Friend && Head ? 1 : -1; }
};

REGISTER(Creature)
REGISTER(Monster)

const char* const Lair = R"({
  "name": "Lair", "tag": "Boss", "position": [1, 2, 0], "rotation": 90,
  "Monster": {
    "Title": "Grak", "Feeling": "Angry", "Head": "Neck/Head", "Friend": "Neck",
    "Drops": [{ "Count": 3, "Chest": "Neck/Head" }, {}], "Skin": "FF000080", "Offset": [3, 4]
  },
  "children": [
    { "name": "Neck", "Creature": { "Speed": 2 }, "children": [{ "name": "Head", "active": false }] }
  ]
})";

class TemplateTest : public EngineTest {};

TEST_F(TemplateTest, ACopyRefersToItself) {
  SceneObject* lair = ReadTemplate("creatures/Lair", Lair);
  EXPECT_TRUE(lair->IsTemplate());
  EXPECT_EQ(lair->Get<Monster>()->Created, 0);
  // A template is not part of the world, so searches pass it by.
  EXPECT_EQ(World::Find<Monster>(), nullptr);

  SceneObject* parent = SceneObject::Create("parent");
  parent->SetPosition({10, 0, 0});
  // Copies the whole object of the component and returns the component's counterpart in the copy.
  Monster* monster = Instantiate(lair->Get<Monster>(), parent);
  SceneObject* copy = monster->Host();
  EXPECT_EQ(copy->Name(), "Lair(Clone)");
  EXPECT_EQ(World::FindTagged("Boss"), copy);
  // The template's (1, 2, 0) is a local place, below a parent at (10, 0, 0).
  EXPECT_TRUE(Approximately(copy->Position(), {11, 2, 0}));
  EXPECT_EQ(monster->Created, 1);  // its references were there when the hook ran
  EXPECT_EQ(monster->Title, "Grak");
  EXPECT_EQ(monster->Feeling, Mood::Angry);
  // The path "Neck/Head" must lead to the copy's own head, not to that of the template.
  EXPECT_EQ(monster->Head, copy->Find("Neck/Head"));
  EXPECT_EQ(monster->Friend->Speed, 2);
  ASSERT_EQ(monster->Drops.size(), 2u);
  EXPECT_EQ(monster->Drops[0].Chest, copy->Find("Neck/Head"));
  // An empty record keeps its defaults, so Count is 1.
  EXPECT_EQ(monster->Drops[1].Count, 1);
  // The last two digits are the opacity: 80 in hexadecimal is 128.
  EXPECT_EQ(monster->Skin.ToBytes(), (Color32{255, 0, 0, 128}));

  // A live object is copied in its present state.
  monster->Title = "Grok";
  Monster* second = Instantiate(monster);
  EXPECT_EQ(second->Title, "Grok");
  // A copy of a live object also gets its own head, though its title is the one just changed.
  EXPECT_NE(second->Head, monster->Head);
  Destroy(lair);
}

TEST_F(TemplateTest, ChildrenMayShareANameOrHaveNone) {
  // Comes before the file is written and looked up, so that "Rating" is found in the test's own
  // folder.
  Files::UseFolders({TestFolder(), TestFolder(), TestFolder()});
  Files::Write(TestFolder() + "/resources/Rating.template",
               R"({ "children": [{ "name": "Star" }, { "name": "Star" }, {}, {}] })");
  SceneObject* rating = Resources::Find<SceneObject>("Rating");
  EXPECT_EQ(rating->ChildCount(), 4);

  // One that starts from a copy changes them in their order, and adds those that it has more.
  SceneObject* better = ReadTemplate("Better", R"({ "template": "Rating", "children": [
      { "name": "Star", "tag": "first" }, { "name": "Star", "tag": "second" }, { "name": "Star" }, {}] })");
  // The first two stars in the list meet the two in the copy. The third star and the nameless
  // child find no partner and are added: 4 + 2 = 6.
  EXPECT_EQ(better->ChildCount(), 6);
  EXPECT_EQ(better->Child(0)->Tag(), "first");
  EXPECT_EQ(better->Child(1)->Tag(), "second");
  Destroy(better);
}

TEST_F(TemplateTest, MethodsAreCalledByName) {
  auto* monster = SceneObject::Create("m")->Add<Monster>();
  SendMessage(monster->Host(), "OnBite");
  SendMessage(monster->Host(), "OnBite", std::string("an argument nobody takes"));
  SendMessage(monster->Host(), "OnHear", std::string("boo"));
  SendMessage(monster->Host(), "OnNothing");
  // Both bites count: an argument that the method does not take is dropped. A name that no
  // component knows is passed over silently.
  EXPECT_EQ(monster->Bites, 2);
  EXPECT_EQ(monster->Heard, "boo");
}

class Closer : public Component {
 public:
  void OnBite() { Destroy(Host()); }
  METHODS(Component, OnBite)
};
REGISTER(Closer)

TEST_F(TemplateTest, AMessageReachesThoseBehindTheOneThatClosesTheirObject) {
  SceneObject* object = SceneObject::Create("m");
  // Added before the monster, so the object is already marked for its end when the monster's turn
  // comes. Destroy waits for the frame, so the message still gets there.
  object->Add<Closer>();
  auto* monster = object->Add<Monster>();
  SendMessage(object, "OnBite");
  EXPECT_EQ(monster->Bites, 1);
}

TEST_F(TemplateTest, FaultsNameTheirPlaceAndTheRestLoads) {
  // The expected errors are named before the reading that causes them. Each gives the template,
  // the path of the object and, for a field, its class and name.
  ExpectError("template t, t/Neck: there is no class 'Neckk'");
  ExpectError("template t, t Monster.Sped: there is no such field");
  ExpectError("template t, t Monster.Head: there is no 'Nock'");
  ExpectError("template t, t Monster.Feeling: Mood has no value 'Glad'");
  ExpectError("template t, t Monster.Offset: a list of 2 numbers is expected");
  SceneObject* read = ReadTemplate("t", R"({
    "Monster": { "Sped": 2, "Head": "Nock", "Feeling": "Glad", "Offset": [1], "Speed": 7 },
    "children": [{ "name": "Neck", "Neckk": {} }]
  })");
  EXPECT_EQ(read->Get<Monster>()->Speed, 7);
  // A list of the wrong length leaves the default untouched instead of filling half of it.
  EXPECT_EQ(read->Get<Monster>()->Offset, Vector2(1, 2));
  ExpectError("template broken");
  // Text that cannot be parsed gives no object at all, unlike the single faults above.
  EXPECT_EQ(ReadTemplate("broken", "{"), nullptr);
  EXPECT_THROW(Instantiate(static_cast<SceneObject*>(nullptr)), EngineException);
  Destroy(read);
}

}  // namespace

}  // namespace engine
