/*
 * Tries the helpers for scene objects, vectors, boxes, collections and pools on small inputs whose
 * results can be worked out by hand. Each test builds its own tree or list, so they can run in any
 * order. The second argument of Create is the parent, and the order of creation matters where
 * children are searched or destroyed. The random helpers are judged by counts over thousands of
 * draws, with margins wide enough for chance.
 */
#include "foundation/TransformExtensions.h"
#include "foundation/older/CollectionExtensions.h"
#include "foundation/older/Extensions.h"
#include "foundation/older/ObjectPool.h"
#include "foundation/older/OlderUtils.h"
#include "foundation/older/SceneObjectExtensions.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Bounds;
using engine::Nobody;
using engine::SceneObject;
using engine::Vector3;
using Transform = TransformExtensions;
using OlderTransform = OlderTransformExtensions;
using ExtensionsTest = GameTest;

TEST_F(ExtensionsTest, ClearedContainersAreEmptyAtOnce) {
  auto* grid = SceneObject::Create("Grid");
  engine::Ref<SceneObject> first = SceneObject::Create("First", grid),
                           second = SceneObject::Create("Second", grid);
  // The first child ends its sibling while the children are being destroyed, so the walk over them
  // must survive a list that shrinks under it.
  struct EndsOther : engine::Component {
    engine::Ref<SceneObject> Other;
    void OnDestroy() override { engine::DestroyNow(Other); }
  };
  first->Add<EndsOther>()->Other = second;
  Transform::DestroyAllChildren(grid);
  EXPECT_EQ(grid->ChildCount(), 0);
  EXPECT_FALSE(second);

  struct CountsEnds : engine::Component {
    int* Count;
    void OnDestroy() override { ++*Count; }
  };
  int ended = 0;
  SceneObject::Create("Third", grid)->Add<CountsEnds>()->Count = &ended;
  // With EndOfFrame the child leaves its parent at once, but its OnDestroy waits for the frame to
  // end. Hence ended is still 0 before Frame.
  Transform::DestroyAllChildren(grid, Transform::When::EndOfFrame);
  EXPECT_EQ(grid->ChildCount(), 0);
  EXPECT_EQ(ended, 0);
  Frame();
  EXPECT_EQ(ended, 1);
}

TEST_F(ExtensionsTest, DirectChildrenAreFoundFirst) {
  auto* root = SceneObject::Create("Root");
  auto* a = SceneObject::Create("A", root);
  auto* deepX = SceneObject::Create("X", a);
  auto* deepY = SceneObject::Create("Y", a);
  // Made after A and its subtree, so a plain depth-first search would return deepX. Getting x
  // shows that all direct children are compared before any is entered.
  auto* x = SceneObject::Create("X", root);
  EXPECT_EQ(OlderTransform::FindChildRecursive(root, "X"), x);
  EXPECT_EQ(OlderTransform::FindChildRecursive(root, "Y"), deepY);
  EXPECT_EQ(OlderTransform::FindChildRecursive(a, "X"), deepX);
  EXPECT_EQ(OlderTransform::FindChildRecursive(root, "Z"), nullptr);
}

TEST_F(ExtensionsTest, OneAxisAtATime) {
  auto* parent = SceneObject::Create("Parent");
  parent->SetPosition({10, 0, 0});
  parent->SetLocalScale({-2, 1, 1});
  auto* object = SceneObject::Create("Object", parent);
  // The local x of 3 goes through the parent's scale and position: 10 + 3 * -2 = 4. SetY then
  // works on the world position.
  OlderTransform::SetY(Transform::SetLocalX(object, 3), 7);
  EXPECT_TRUE(engine::Approximately(object->Position(), Vector3(4, 7, 0)));
  OlderTransform::SetLocalRotationZ(object, 30);
  EXPECT_NEAR(object->LocalEuler().z, 30, 0.001f);
  // The parent mirrors x, so the object's own x scale turns to -1 and the product, -2 * -1 = 2, is
  // positive again.
  OlderTransform::CorrectNegativeScale(object);
  EXPECT_EQ(object->LocalScale(), Vector3(-1, 1, 1));
}

TEST_F(ExtensionsTest, VectorsAndBoxes) {
  EXPECT_TRUE(Extensions::IsRound({1, -2, 0}));
  EXPECT_FALSE(Extensions::IsRound({1.5f, 0, INFINITY}));
  EXPECT_EQ(Extensions::GetClampedMagnitude(engine::Vector2(3, 4), 5), engine::Vector2(3, 4));
  // The length is 5, so a limit of 2.5 halves both parts.
  EXPECT_EQ(Extensions::GetClampedMagnitude(engine::Vector2(3, 4), 2.5f), engine::Vector2(1.5f, 2));
  // A zero vector has no direction to be stretched along, so it stays zero although it is shorter
  // than the minimum.
  EXPECT_EQ(Extensions::GetMinMagnitude(Vector3(0), 3), Vector3(0));
  EXPECT_EQ(Extensions::GetClamped(Bounds::FromCorners(Vector3(0), Vector3(2)),
                                   Bounds::FromCorners(Vector3(1), Vector3(3))),
            Bounds::FromCorners(Vector3(1), Vector3(2)));
  // With a tolerance of 0 even equal vectors fail, as a difference must be below the tolerance,
  // not equal to it.
  EXPECT_FALSE(OlderTransform::AlmostEqualsVec2({1, 1}, {1, 1}, 0));
  EXPECT_TRUE(OlderTransform::AlmostEqualsRGBA({1, 1, 1}, {1, 1, 0.97f}));
  EXPECT_FALSE(OlderTransform::AlmostEqualsRGBA({1, 1, 1}, {1, 1, 0.96f}));
}

TEST_F(ExtensionsTest, ListsAsTextAndInRandomOrder) {
  EXPECT_EQ(CollectionExtensions::AsString(std::vector<int>{}), "{}");
  EXPECT_EQ(CollectionExtensions::AsString(std::vector<std::string>{"a", "", "b"}), "{ a, , b}");
  std::vector<int> cards{1, 2, 3};
  std::map<std::vector<int>, int> orders;
  // Three cards have 3! = 6 orders, so a fair shuffle gives each about 6000 / 6 = 1000 times.
  for (int i = 0; i < 6000; ++i) {
    CollectionExtensions::Shuffle(cards);
    ++orders[cards];
  }
  EXPECT_EQ(orders.size(), 6u);
  for (const auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 200);

  std::map<int, int> picked;
  // The last argument is the weight of picking nothing, and a negative weight counts as 0. The
  // total is 1 + 3 + 4 = 8, so 4000 draws give 500, 1500 and 2000; nothing comes back as the
  // default int, 0.
  for (int i = 0; i < 4000; ++i)
    ++picked[Extensions::GetRandomByProbability(
        std::vector{1, 3, -5}, [](int weight) { return weight; }, 4)];
  EXPECT_NEAR(picked[1], 500, 120);
  EXPECT_NEAR(picked[3], 1500, 200);
  EXPECT_NEAR(picked[0], 2000, 200);
}

TEST_F(ExtensionsTest, APoolHandsOutWhatCameBack) {
  int made = 0, reset = 0;
  ObjectPool<std::shared_ptr<int>> objects;
  objects.Init(2, {Nobody, [&] { return std::make_shared<int>(++made); }},
               {Nobody, [&](const std::shared_ptr<int>&) { ++reset; }});
  // A null is not kept, so the count stays at the two objects that Init made.
  objects.Store(nullptr);
  EXPECT_EQ(objects.Count(), 2);
  objects.Store(objects.GetObject());
  EXPECT_EQ(reset, 2);
  EXPECT_EQ(**objects.begin(), 2);
}

}  // namespace
}  // namespace game
