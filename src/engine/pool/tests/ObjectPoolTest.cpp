/*
 * Spawns and returns copies of one template through a pool that the fixture makes for each test,
 * and checks which objects come back, how they are placed and which of their hooks ran. Frame and
 * RunSeconds let time pass where destroyed objects have to disappear or delays have to run out.
 */
#include "engine/core/Class.h"
#include "engine/pool/ObjectPool.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Adds one character for each hook that runs, so that the text shows their order and number.
class Arrow : public Component {
 public:
  std::string Hooks;
  void OnCreate() override { Hooks += 'c'; }
  void OnEnable() override { Hooks += '+'; }
  void OnStart() override { Hooks += 's'; }
  void OnDisable() override { Hooks += '-'; }
};
REGISTER(Arrow)

struct ObjectPoolTest : EngineTest {
  ObjectPoolTest() {
    Template = SceneObject::CreateTemplate("Arrow");
    // Neither placement nor scale is the usual one, so a copy that is not reset when used again
    // stands out.
    Template->SetLocalPosition({1, 0, 0});
    Template->SetLocalScale({2, 2, 1});
    Template->Add<Arrow>();
    Pool = ObjectPool::Create("_pool_pjctl");
  }
  ~ObjectPoolTest() override { DestroyNow(Template); }
  SceneObject* Template;
  ObjectPool* Pool;
};

TEST_F(ObjectPoolTest, UsesCopiesAgain) {
  SceneObject* bow = SceneObject::Create("Bow");
  SceneObject* arrow = Pool->Spawn(Template, bow);
  Frame();
  EXPECT_EQ(Pool->TemplateOf(arrow), Template);
  arrow->SetLocalPosition({7, 7, 7});
  arrow->SetLocalScale({1, 1, 1});
  Pool->Return(arrow);
  EXPECT_FALSE(arrow->IsActive());
  EXPECT_FALSE(Pool->IsSpawned(arrow));
  EXPECT_EQ(Pool->TemplateOf(arrow), Template);
  // Return has moved the arrow below the pool's object, so it outlives the bow it was spawned on.
  DestroyNow(bow);

  SceneObject* again = Pool->Spawn(Template, {4, 5, 6}, FromAngle(90));
  EXPECT_EQ(again, arrow);
  EXPECT_TRUE(Approximately(arrow->Position(), {4, 5, 6}));
  EXPECT_EQ(arrow->LocalScale(), Vector3(2, 2, 1));
  Frame();
  Pool->Return(arrow);
  Pool->Spawn(Template);
  EXPECT_EQ(arrow->LocalPosition(), Vector3(1, 0, 0));
  // Created, switched on and started once; then off and on for the second use, and off and on for
  // the third. "c" and "s" must not come again.
  EXPECT_EQ(arrow->Get<Arrow>()->Hooks, "c+s-+-+");
}

TEST_F(ObjectPoolTest, MakesAheadAndKeepsSoManyIdleOnes) {
  Pool->AddTemplate(Template, 2, 1);
  // Two were made ahead, but only one may stay idle.
  EXPECT_EQ(World::FindObject("_pool_pjctl")->ChildCount(), 1);
  std::vector<SceneObject*> arrows;
  for (int i = 0; i < 3; ++i) arrows.push_back(Pool->Spawn(Template));
  EXPECT_EQ(Pool->Spawned(), arrows);
  // One arrow came from the idle list and two were new. Of the three, one is kept and two are
  // destroyed.
  Pool->ReturnAll();
  Frame();
  EXPECT_THAT(Pool->Spawned(), ElementsAre());
  EXPECT_EQ(Pool->Host()->ChildCount(), 1);
}

TEST_F(ObjectPoolTest, ReturnsAfterGameSecondsButNotALaterUse) {
  SceneObject* arrow = Pool->Spawn(Template);
  Pool->Return(arrow, 0.5f);
  RunSeconds(0.25f);
  EXPECT_TRUE(arrow->IsActive());
  // Returned by hand after half of its delay. The same arrow is spawned again, and the remaining
  // quarter of a second must not end this new use.
  Pool->Return(arrow);
  EXPECT_EQ(Pool->Spawn(Template), arrow);
  RunSeconds(1);
  EXPECT_TRUE(arrow->IsActive());
  Pool->Return(arrow, 0.5f);
  RunSeconds(0.6f);
  EXPECT_FALSE(arrow->IsActive());
}

TEST_F(ObjectPoolTest, LeavesOthersAloneAndForgetsDestroyedOnes) {
  SceneObject* stranger = SceneObject::Create("Stranger");
  Pool->Return(stranger);
  Pool->Return(nullptr);
  EXPECT_TRUE(stranger->IsActive());

  SceneObject *first = Pool->Spawn(Template), *second = Pool->Spawn(Template);
  Destroy(first);
  // The destroyed arrow is left out at once, before a frame has passed.
  EXPECT_THAT(Pool->Spawned(), ElementsAre(second));
  Pool->Return(second);
  // Destroyed while it lies idle, so the next Spawn has to skip it and make another.
  Destroy(second);
  SceneObject* third = Pool->Spawn(Template);
  EXPECT_NE(third, second);
  EXPECT_TRUE(third->IsActive());
}

TEST_F(ObjectPoolTest, IdleCopiesGoWithTheirTemplate) {
  SceneObject* other = SceneObject::CreateTemplate("Bolt");
  Pool->AddTemplate(other, 2);
  SceneObject* flying = Pool->Spawn(other);
  DestroyNow(other);
  Frame();
  // Of the two made ahead, the idle one went with its template, while the one in use stays until
  // it is returned.
  EXPECT_EQ(Pool->Host()->Children(), std::vector{flying});
  Pool->Return(flying);
  Frame();
  EXPECT_EQ(Pool->Host()->ChildCount(), 0);
  EXPECT_THROW(Pool->Spawn(other = nullptr), NullReference);
}

TEST_F(ObjectPoolTest, PoolsHaveNames) {
  EXPECT_EQ(ObjectPool::Find("_pool_pjctl"), Pool);
  EXPECT_EQ(ObjectPool::Find("pickup_"), nullptr);
  EXPECT_THROW(ObjectPool::Create("_pool_pjctl"), DuplicateKey);
  // The name must be free again right away, without a frame in between.
  ObjectPool::DestroyAll();
  EXPECT_EQ(ObjectPool::Find("_pool_pjctl"), nullptr);
  EXPECT_NE(ObjectPool::Create("_pool_pjctl"), Pool);
}

}  // namespace
}  // namespace engine
