#include "engine/core/Random.h"
#include "engine/fsm/Machine.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/testing/ScreenTest.h"
#include "gallery/Gallery.h"

namespace gallery {

using engine::Nobody;

namespace {

struct BattlePageTest : engine::ScreenTest {};

TEST_F(BattlePageTest, OdaAttacksUntilTheTowerHasHadEnough) {
  MakeScene();
  OpenPage("Battle");
  std::vector<std::string> states;
  for (const char* name : {"Oda", "Tower"})
    engine::World::FindObject("Battle(Clone)")->Find(name)->Get<engine::fsm::Machine>()->OnStateEntered +=
        {engine::Nobody, [&states, name](engine::fsm::State* state) { states.push_back(name + (" " + state->Name())); }};
  EXPECT_TRUE(RunUntil([&] { return !states.empty() && states.back() == "Oda Fall"; }, 1000));
  EXPECT_THAT(states,
              testing::ElementsAre("Tower Whole", "Oda March", "Oda Strike", "Tower Shaken", "Oda Rest",
                                   "Oda Strike", "Tower Cracked", "Oda Rest", "Oda Strike", "Tower Breaking",
                                   "Oda Rest", "Oda Strike", "Tower Angry", "Oda Fall"));
  EXPECT_TRUE(RunUntil([&] { return states.back() == "Oda March"; }));
}

using engine::Battle;

// The player strikes a soldier down every now and then, as a recording says.
class Recording : public engine::Component {
 public:
  void OnUpdate() override {
    auto* battle = Find<Battle>();
    if (battle->StepCount() % 777 != 0) return;
    engine::SceneObject* victims = Host()->Child(battle->StepCount() / 777 % Host()->ChildCount());
    battle->Command({engine::Nobody, [=] { victims->Find("Oda")->Get<engine::fsm::Machine>()->Send("DEAD"); }});
  }
};

class SameBattleTest : public engine::ScreenTest {
 protected:
  // Half a minute of ten soldiers and their towers, as one line for each thing that they do.
  std::string Play(const std::function<void()>& advance) {
    m_Record = "";
    Battle* battle = Battle::Create(7);
    for (int pair = 0; pair < 10; ++pair) {
      engine::SceneObject* fighters = engine::Instantiate("gallery/Battle", battle->Host());
      for (auto* machine : fighters->GetAllInTree<engine::fsm::Machine>())
        machine->OnStateEntered += {engine::Nobody, [=, this](engine::fsm::State* state) { Write(pair, *machine, *state); }};
    }
    battle->Host()->Add<Recording>();
    battle->IsPlaying = true;
    while (battle->StepCount() < Steps) advance();
    engine::DestroyNow(battle->Host());
    return m_Record;
  }

  // The player watches, and something else draws lots.
  std::string Watch(float framesInSecond) {
    return Play([=, this] {
      Frame(1 / framesInSecond);
      for (auto* model : engine::World::FindAll<engine::SkeletonRenderer>()) model->Picture();
      engine::Random::Shared().Next(10);
    });
  }

 private:
  static constexpr int Steps = 2400;

  // When, who, what and where, and how he holds his head.
  void Write(int pair, const engine::fsm::Machine& machine, const engine::fsm::State& state) {
    if (Battle::Current()->StepCount() > Steps) return;
    engine::Vector2 head = machine.Get<engine::SkeletonRenderer>()->Skeleton()->BonePosition(5);
    char line[200];
    std::snprintf(line, sizeof line, "%a: %s %d, %s at %a, %a %a\n", Battle::Time(), machine.Name().c_str(),
                  pair, state.Name().c_str(), machine.Host()->Position().x, head.x, head.y);
    m_Record += line;
  }

  std::string m_Record;
};

TEST_F(SameBattleTest, ComesOutTheSameHoweverItIsPlayed) {
  std::string record = Play([] { Battle::Current()->Step(); });
  EXPECT_GT(std::count(record.begin(), record.end(), '\n'), 250);
  for (float framesInSecond : {20, 50, 60}) EXPECT_EQ(Watch(framesInSecond), record) << framesInSecond;
  MakeScene();
  OpenPage("Lists");
  Frames(60, 60);
  EXPECT_EQ(Watch(60), record) << "after an hour elsewhere";
  engine::Clock::SetTimeScale(2.25f);
  EXPECT_EQ(Watch(60), record) << "at the fast speed";
}

}  // namespace
}  // namespace gallery
