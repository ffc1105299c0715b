/*
 * Checks skeletons from the JSON text to the picture: poses, events, skins, followers, templates,
 * and the messages for faulty files. Many tests make a soldier from the shared data below, step
 * the time with Frame and compare bone places or the order of callbacks with values worked out by
 * hand. The arm's turn from 0 to 90 degrees in half a second, and the root's way of 2 in one
 * second, are the numbers that many expectations rest on.
 */
#include "engine/scene/Template.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

// At rest the arm starts at (0, 2) and the hand lies 1 to its right, at (1, 2). "Empty" has no
// keys, so it lets the bones return to this pose.
const char* const Soldier = R"({
  "bones": [
    { "name": "root" },
    { "name": "arm", "parent": "root", "y": 2 },
    { "name": "hand", "parent": "arm", "x": 1, "scaleX": 2 }
  ],
  "slots": [{ "name": "arm", "bone": "arm", "attachment": "arm" }],
  "skins": {
    "default": { "arm": { "arm": { "box": [0.5, 0, 1, 0.2] } } },
    "gold": { "arm": { "arm": { "box": [0.5, 0, 1, 0.4], "color": "FFD700" } } }
  },
  "animations": {
    "Walk_01": { "bones": { "root": { "scale": [[0, 1, 1], [1, 1, 1]], "translate": [[0, 0, 0], [1, 2, 0]] } } },
    "Attack_01": {
      "bones": { "arm": { "rotate": [[0, 0], [0.5, 90], [1, 90]] } },
      "events": [[0, "Start"], [0.5, "AttackContinue", { "int": 7, "text": "left" }], [1, "End"]]
    },
    "Empty": {}
  }
})";

struct SkeletonTest : EngineTest {
  SkeletonTest() { Data = SkeletonData::Read("Soldier", Soldier); }
  ~SkeletonTest() override { DestroyNow(Data); }

  SkeletonAnimation* NewSoldier() {
    SceneObject* object = SceneObject::Create("Soldier");
    object->Add<SkeletonRenderer>()->Data = Data;
    return object->Add<SkeletonAnimation>();
  }
  void ExpectNear(Vector2 place, Vector2 expected) {
    EXPECT_NEAR(place.x, expected.x, 1e-5);
    EXPECT_NEAR(place.y, expected.y, 1e-5);
  }

  Ref<SkeletonData> Data;
};

TEST_F(SkeletonTest, BonesFollowTheirAnimation) {
  SkeletonAnimation* soldier = NewSoldier();
  Skeleton* skeleton = soldier->Skeleton();
  int hand = skeleton->FindBone("hand");
  ExpectNear(skeleton->BonePosition(hand), {1, 2});
  EXPECT_EQ(skeleton->FindBone("tail"), -1);

  soldier->SetAnimationName("Attack_01");
  Frame(0.25f);
  // Half way to the key at 0.5 the arm is at 45 degrees, so the hand stands at (0, 2) plus (cos
  // 45, sin 45).
  ExpectNear(skeleton->BonePosition(hand), {std::sqrt(0.5f), 2 + std::sqrt(0.5f)});
  EXPECT_NEAR(skeleton->BoneRotation(hand), 45, 1e-4);
  Frame(0.5f);
  ExpectNear(skeleton->BonePosition(hand), {0, 3});
  ExpectNear(skeleton->BoneScale(hand), {2, 1});

  // Mirrored, the place changes sides; rotation and scale stay those of the original.
  skeleton->ScaleX = -1;
  soldier->Play(0, "Attack_01", false);
  Frame(0.25f);
  ExpectNear(skeleton->BonePosition(hand), {-std::sqrt(0.5f), 2 + std::sqrt(0.5f)});
  EXPECT_NEAR(skeleton->BoneRotation(hand), 45, 1e-4);
  ExpectNear(skeleton->BoneScale(hand), {2, 1});
}

TEST_F(SkeletonTest, AnUpdateTellsItsStepsInOrder) {
  SkeletonAnimation* soldier = NewSoldier();
  std::vector<std::string> told;
  auto tell = [&](std::string what) { told.push_back(std::move(what)); };
  soldier->OnEvent += {Nobody, [&](const SkeletonEvent& event) {
    tell(event.Name + (event.Int ? " " + std::to_string(event.Int) + " " + event.Text : ""));
  }};
  soldier->OnComplete += {Nobody, [&](int track) { tell("complete " + std::to_string(track)); }};
  soldier->OnAdvanced += {Nobody, [&](SkeletonAnimation*) { tell("advanced"); }};
  soldier->OnPosed += {Nobody, [&](SkeletonAnimation* animation) {
    Vector2 arm = animation->Skeleton()->Pose(1).AxisX;
    tell("posed " + std::to_string(std::lround(glm::degrees(std::atan2(arm.y, arm.x)))));
    animation->Skeleton()->Pose(0).Origin.x = 5;  // shows in the places of this update
  }};
  auto take = [&] {
    // OnPosed is told when somebody asks for the places and not with every frame; that is why the
    // four frames at the end of this test yield a single "posed".
    soldier->Skeleton()->Places();
    return std::exchange(told, {});
  };

  soldier->Loop = true;
  soldier->SetAnimationName("Attack_01");
  // A previous time below 0 lets the first update pass the event that lies at 0.
  EXPECT_LT(soldier->FindTrack(0)->PreviousTime, 0);
  Frame(0.25f);
  EXPECT_THAT(take(), ElementsAre("Start", "advanced", "posed 45"));
  ExpectNear(soldier->Skeleton()->BonePosition(0), {5, 0});
  Frame(0.25f);
  EXPECT_THAT(take(), ElementsAre("AttackContinue 7 left", "advanced", "posed 90"));
  // From 0.5 to 1.25: the end at 1, then the start of the next round, 0.25 into which the arm is
  // at 45 degrees again. Completion is told after all events of the update.
  Frame(0.75f);
  EXPECT_THAT(take(), ElementsAre("End", "Start", "complete 0", "advanced", "posed 45"));
  EXPECT_NEAR(soldier->FindTrack(0)->Time, 1.25, 1e-6);  // it grows over the loops
  EXPECT_NEAR(soldier->FindTrack(0)->PreviousTime, 0.5, 1e-6);
  // From 1.25 to 3.25 the track passes two ends, so both rounds tell their events first and the
  // two completions follow together.
  Frame(2);
  EXPECT_THAT(take(), ElementsAre("AttackContinue 7 left", "End", "Start", "AttackContinue 7 left", "End",
                                  "Start", "complete 0", "complete 0", "advanced", "posed 45"));

  soldier->Play(0, "Attack_01", false);
  // The animation ends in the second frame; the last two only advance and tell nothing else.
  for (int i = 0; i < 4; ++i) Frame(0.5f);
  EXPECT_THAT(take(), ElementsAre("Start", "AttackContinue 7 left", "advanced", "End", "complete 0",
                                  "advanced", "advanced", "advanced", "posed 90"));
}

TEST_F(SkeletonTest, BonesAreWhereTheLastUpdateLeftThemWhoeverAsksWhen) {
  SkeletonAnimation *asked = NewSoldier(), *unseen = NewSoldier();
  for (SkeletonAnimation* soldier : {asked, unseen}) soldier->Play(0, "Attack_01", false);
  Frame(0.25f);
  // Asking works the places out for one soldier only; the other must later give the same answer
  // without having been asked in time.
  ExpectNear(asked->Skeleton()->BonePosition(1), {0, 2});
  for (SkeletonAnimation* soldier : {asked, unseen}) {
    soldier->Skeleton()->ScaleX = -1;
    soldier->Play(0, "Walk_01", true);
    // Neither the mirroring nor the new animation shows before the next update, so both are still
    // at 45 degrees, unmirrored.
    ExpectNear(soldier->Skeleton()->BonePosition(2), {std::sqrt(0.5f), 2 + std::sqrt(0.5f)});
    EXPECT_NEAR(soldier->Skeleton()->BoneRotation(2), 45, 1e-4);
  }
}

TEST_F(SkeletonTest, SettingAName) {
  SkeletonAnimation* soldier = NewSoldier();
  soldier->SetAnimationName("Attack_01");
  Frame(0.5f);
  EXPECT_THROW(soldier->SetAnimationName("Skill_01"), ArgumentError);
  soldier->SetAnimationName("Attack_01");
  EXPECT_EQ(soldier->AnimationName(), "Attack_01");
  EXPECT_EQ(soldier->FindTrack(0)->Time, 0.5);  // it goes on
  // 0.5 and 0.75 go past the end at 1, so the animation is over, and the same name then starts it
  // from 0 instead of going on.
  Frame(0.75f);
  EXPECT_THROW(soldier->SetAnimationName("Skill_01"), ArgumentError);
  EXPECT_EQ(soldier->FindTrack(0)->Time, 1);  // its end is not told again
  soldier->SetAnimationName("Attack_01");
  EXPECT_EQ(soldier->FindTrack(0)->Time, 0);  // it had ended
}

TEST_F(SkeletonTest, StandsStillOrPlaysBack) {
  SkeletonAnimation* soldier = NewSoldier();
  int completed = 0;
  // The root moves 2 in one second, so x is twice the time within the round: 1.5 at 0.75.
  soldier->Play(0, "Walk_01", true, {Nobody, [&] { ++completed; }});
  Frame(0.75f);
  auto x = [&] { return soldier->Skeleton()->BonePosition(0).x; };
  soldier->TimeScale = 0;
  Frame(0.5f);
  EXPECT_NEAR(x(), 1.5, 1e-5);
  soldier->TimeScale = 1;
  soldier->SetEnabled(false);
  Frame(0.5f);
  EXPECT_NEAR(x(), 1.5, 1e-5);
  soldier->SetEnabled(true);
  soldier->TimeScale = -1;
  Frame(0.5f);
  EXPECT_NEAR(x(), 0.5, 1e-5);
  EXPECT_EQ(completed, 0);
  // Back from 0.25 by 0.5 crosses the start and comes out at 0.75 of the round before, which
  // counts as completed.
  Frame(0.5f);
  EXPECT_NEAR(x(), 1.5, 1e-5);
  EXPECT_EQ(completed, 1);
}

TEST_F(SkeletonTest, AListenerMayGiveTheModelBackOrEndIt) {
  SkeletonAnimation* soldier = NewSoldier();
  SkeletonAnimation* other = NewSoldier();
  std::vector<std::string> told;
  auto listen = [&](SkeletonAnimation* model, auto act) {
    model->OnEvent += {Nobody, [&told, model, act](const SkeletonEvent& event) {
                         told.push_back(event.Name);
                         act(model);
                       }};
  };
  listen(soldier, [](SkeletonAnimation* model) { model->Host()->SetActive(false); });
  listen(other, [](SkeletonAnimation* model) { DestroyNow(model->Host()); });
  soldier->SetAnimationName("Attack_01");
  other->SetAnimationName("Attack_01");
  // One frame covers all three events, but the first listener call switches off one model and
  // destroys the other, so neither may tell more than "Start".
  Frame(1);
  EXPECT_THAT(told, ElementsAre("Start", "Start"));
}

TEST_F(SkeletonTest, SkinsAndRebuilding) {
  SkeletonRenderer* model = NewSoldier()->Renderer();
  EXPECT_EQ(model->Skin(), "default");
  EXPECT_TRUE(model->SetSkin("gold"));
  EXPECT_FALSE(model->SetSkin("silver"));
  EXPECT_EQ(model->Skin(), "gold");

  int rebuilt = 0;
  model->OnRebuilt += {Nobody, [&](SkeletonRenderer*) { ++rebuilt; }};
  // A new initial skin has no effect until the skeleton is made again; EnsureSkeleton leaves the
  // present one and tells nobody.
  model->InitialSkin = "default";
  model->EnsureSkeleton();
  EXPECT_EQ(rebuilt, 0);
  model->MakeSkeleton();
  EXPECT_EQ(rebuilt, 1);
  EXPECT_EQ(model->Skin(), "default");

  auto* empty = SceneObject::Create("Empty")->Add<SkeletonRenderer>();
  EXPECT_FALSE(empty->IsValid());
  EXPECT_FALSE(empty->SetSkin("gold"));
}

TEST_F(SkeletonTest, AnObjectFollowsABone) {
  SkeletonAnimation* soldier = NewSoldier();
  soldier->Host()->SetPosition({10, 0, 0});
  auto* sword = SceneObject::Create("Sword")->Add<BoneFollower>();
  sword->Renderer = soldier->Renderer();
  sword->Bone = "hand";
  soldier->SetAnimationName("Attack_01");
  Frame(0.5f);
  // The hand is at (0, 3) in the soldier's space, and the soldier stands at 10.
  EXPECT_TRUE(Approximately(sword->Host()->Position(), {10, 3, 0}));
  EXPECT_NEAR(sword->Host()->Euler().z, 90, 1e-3);
}

TEST_F(SkeletonTest, ATemplateBringsItsModelToLife) {
  SceneObject* original = SceneObject::CreateTemplate("Soldier");
  original->Add<SkeletonRenderer>()->Data = Data;
  auto* animation = original->Add<SkeletonAnimation>();
  animation->InitialAnimation = "Walk_01";
  animation->Loop = true;
  // The copy plays its initial animation by itself, with no call to Play; after half a second the
  // root has gone 1 of its 2.
  SkeletonAnimation* copy = Instantiate(animation);
  EXPECT_EQ(copy->AnimationName(), "Walk_01");
  Frame(0.5f);
  ExpectNear(copy->Skeleton()->BonePosition(0), {1, 0});
  DestroyNow(original);
}

TEST_F(SkeletonTest, AnAnimationLeadsOverFromThePoseBefore) {
  SkeletonAnimation* soldier = NewSoldier();
  soldier->Play(0, "Attack_01", false);
  Frames(2, 0.5f);  // the arm is up
  soldier->Play(0, "Empty", true);
  int hand = soldier->Skeleton()->FindBone("hand");
  // Half way through the change, at 0.04 seconds, the arm is at 45 degrees, between the 90 from
  // before and the 0 of rest; at 0.08 it has arrived.
  Frame(0.04f);
  ExpectNear(soldier->Skeleton()->BonePosition(hand), {std::sqrt(0.5f), 2 + std::sqrt(0.5f)});
  Frame(0.04f);
  ExpectNear(soldier->Skeleton()->BonePosition(hand), {1, 2});
}

TEST_F(SkeletonTest, SlotsChangeWhatTheyShowAndTheirOrder) {
  Ref<SkeletonData> data = SkeletonData::Read("Lamp", R"({
    "bones": [{ "name": "root" }],
    "slots": [{ "name": "glass", "bone": "root", "attachment": "whole" }, { "name": "flame", "bone": "root" },
              { "name": "lid", "bone": "root", "attachment": "lid" }],
    "skins": { "default": { "glass": { "whole": { "box": [0, 0, 1, 1] }, "broken": { "box": [0, 0, 1, 1], "color": "FF0000" } },
                            "flame": { "flame": { "box": [0, 0, 1, 1] } }, "lid": { "lid": { "box": [0, 0, 1, 1] } } } },
    "animations": { "Break": {
      "slots": { "glass": { "attachment": [[1, "broken"]], "color": [[1, "FFFFFF"], [2, "808080"]] },
                 "flame": { "attachment": [[0, "flame"], [1, ""]] } },
      "order": [[1, { "lid": ["glass"] }], [2, {}]] } } })");
  SceneObject* object = SceneObject::Create("Lamp");
  object->Add<SkeletonRenderer>()->Data = data;
  object->Add<SkeletonAnimation>()->Play(0, "Break", false);
  // The red of what is shown, from back to front.
  auto parts = [&] {
    std::vector<int> reds;
    const auto& vertices = object->Get<SkeletonRenderer>()->Picture().Geometry.Vertices;
    // Each part is a box of four vertices. Red plus green tells white, 510, from pure red, 255.
    for (size_t i = 0; i < vertices.size(); i += 4) reds.push_back(vertices[i].Color.R + vertices[i].Color.G);
    return reds;
  };
  constexpr int White = 2 * 255, Red = 255;
  Frame(0.5f);
  EXPECT_THAT(parts(), ElementsAre(White, White, White)) << "glass, flame, lid";
  // At 1 the empty text hides the flame, the glass breaks, and the order puts it in front of the
  // lid.
  Frame(0.5f);
  EXPECT_THAT(parts(), ElementsAre(White, Red)) << "lid, broken glass";
  // The grey halves the red from 255 to 128, and the empty object at 2 restores the usual order.
  Frame(1);
  EXPECT_THAT(parts(), ElementsAre(128, White)) << "the glass has darkened, and lies behind the lid again";
  DestroyNow(data);
}

TEST_F(SkeletonTest, AKeyThatNobodyReadsIsReported) {
  // Unknown keys are reported but do not stop the reading, so Read still returns data to destroy.
  ExpectError("bone 'hip': nobody reads the key 'rotatoin'");
  ExpectError("animation 'Run': nobody reads the key 'loop'");
  DestroyNow(SkeletonData::Read("Wolf", R"({
    "bones": [{ "name": "hip", "rotatoin": 5 }], "animations": { "Run": { "loop": true } } })"));
}

TEST_F(SkeletonTest, ADamagedFileNamesThePlace) {
  auto problemOf = [](const char* text) -> std::string {
    try {
      SkeletonData::Read("Wolf", text);
    } catch (const Exception& e) {
      return e.Message();
    }
    return "none";
  };
  // The message must name the skeleton, the bone and the missing parent.
  EXPECT_THAT(
      problemOf(R"({"bones": [{"name": "leg", "parent": "hip"}]})"),
      testing::AllOf(testing::HasSubstr("Wolf"), testing::HasSubstr("leg"), testing::HasSubstr("hip")));
  EXPECT_THAT(
      problemOf(R"({"bones": [{"name": "a"}], "animations": {"Run": {"bones": {"a": {"turn": [[0, 1]]}}}}})"),
      testing::AllOf(testing::HasSubstr("Run"), testing::HasSubstr("turn")));
  EXPECT_THAT(
      problemOf(R"({"bones": [{"name": "a"}], "animations": {"Run": {"bones": {"a": {"rotate": []}}}}})"),
      testing::HasSubstr("no keys"));
}

}  // namespace
}  // namespace engine
