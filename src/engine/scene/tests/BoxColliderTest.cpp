/*
 * Moves, turns, scales and switches colliders and asks them again after each change, so answers
 * from stale bounds would fail.
 */
#include "engine/scene/BoxCollider.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

struct BoxColliderTest : EngineTest {};

TEST_F(BoxColliderTest, AnswersForItsPresentPlace) {
  SceneObject* unit = SceneObject::Create("Unit");
  unit->SetPosition({10, 0, 5});
  unit->SetLocalScale({2, 2, 1});
  auto* body = unit->Add<BoxCollider2D>();
  body->Offset = {0, 1};
  body->Size = {1, 2};
  // Scaled by 2, the 1 by 2 box spans x 9 to 11 and y 0 to 4. The object's depth of 5 does not
  // keep points at depth 0 out.
  EXPECT_EQ(body->WorldSize(), Vector3(2, 4, 0));
  EXPECT_TRUE(body->Contains({10.9f, 3.9f, 0}));
  EXPECT_FALSE(body->Contains({10.9f, -0.1f, 0}));
  unit->SetPosition({0, 0, 0});
  EXPECT_FALSE(body->Contains({10.9f, 3.9f, 0}));
  unit->SetEuler({0, 0, 90});  // it lies on its back now
  // The offset (0, 1), doubled and turned, puts the centre at (-2, 0): x -4 to 0, y -1 to 1.
  EXPECT_TRUE(body->Contains({-3.9f, 0.9f, 0}));
  EXPECT_TRUE(Approximately(body->WorldSize(), {4, 2, 0}));
  body->SetEnabled(false);
  EXPECT_FALSE(body->Contains({-3.9f, 0.9f, 0}));

  auto* box = SceneObject::Create("Crate")->Add<BoxCollider>();
  box->SetCenter({1, 0, 0});
  EXPECT_TRUE(box->Contains({1.4f, 0.4f, 0.4f}));
  EXPECT_FALSE(box->Contains({1.4f, 0.4f, 0.6f}));
  EXPECT_TRUE(box->Covers({1.4f, 0.4f}));

  auto* card = SceneObject::Create("Card")->Add<BoxCollider>();
  card->Host()->SetLocalScale({0, 1, 1});
  EXPECT_FALSE(card->Covers({3, 0})) << "seen from its edge";
}

}  // namespace
}  // namespace engine
