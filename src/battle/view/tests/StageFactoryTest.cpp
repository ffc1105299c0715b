#include "battle/sim/Stage.h"
#include "battle/view/StageFactory.h"
#include "engine/draw/Camera.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "testing/GameTest.h"

namespace game {
namespace {

struct StageFactoryTest : GameTest {};

TEST_F(StageFactoryTest, EveryStageOfTheSampleIsBuilt) {
  auto stages = engine::Resources::FindAll<engine::TextAsset>("Stages");
  EXPECT_GE(stages.size(), 3u);
  for (engine::TextAsset* file : stages) {
    Stage stage(engine::Json::Parse(file->Text()));
    EXPECT_LT(stage.LeftTowerLoc.x, stage.RightTowerLoc.x);
    DestroyNow(StageFactory::BuildStage(stage, nullptr));
  }
}

TEST_F(StageFactoryTest, WhatIsFarFollowsTheCameraAndSomeOfItMoves) {
  engine::SceneObject* camera = engine::SceneObject::Create("Camera");
  camera->Add<engine::Camera>();
  camera->SetTag("ParallaxCamera");
  Stage stage(engine::Json::Parse(
      R"({ "name": "Moor", "bgLayers": [{ "name": "hills", "parallaxSpeed": 0.75, "animations": [
    { "templateName": "swan.object", "offset": { "x": 1, "y": 0 },
      "drift": true, "driftSpeed": { "x": 2, "y": 0 }, "driftRange": 20, "driftStart": 12 } ] }] })"));
  engine::SceneObject* hills = StageFactory::BuildStage(stage, nullptr)->Find("parallax - hills/hills");
  Frame(0);
  camera->SetPosition({4, 0, 0});
  RunSeconds(3);
  EXPECT_NEAR(hills->Position().x, 3, 1e-4);
  EXPECT_NEAR(hills->Child(0)->LocalPosition().x, 1 + 6, 0.01f);
  RunSeconds(2);
  EXPECT_NEAR(hills->Child(0)->LocalPosition().x, 1 + 10 - 20, 0.01f)
      << "it comes in again on the other side";
}

}  // namespace
}  // namespace game
