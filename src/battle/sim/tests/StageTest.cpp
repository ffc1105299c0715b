#include "battle/sim/Stage.h"

#include "engine/io/Json.h"
#include "engine/scene/BoxCollider.h"
#include "engine/testing/EngineTest.h"

namespace game {
namespace {

using engine::Json;
using engine::Vector2;

struct StageTest : engine::EngineTest {
  static Stage Read(const char* text) { return Stage(Json::Parse(text)); }
};

TEST_F(StageTest, WhatIsAbsentReadsAsUsual) {
  Stage empty = Read("{}");
  EXPECT_EQ(empty.LeftTowerLoc, Vector2(0));
  EXPECT_TRUE(empty.BGLayers.empty());

  Stage stage = Read(R"({ "bgLayers": [{ "sprites": [
    { "spriteName": "reed", "drift": true, "driftSpeed": { "x": 1 }, "tileCountX": 4, "rotateSpeed": 5 } ] }] })");
  const StageLayer& layer = stage.BGLayers.at(0);
  const LayerSprite& reed = layer.Sprites.at(0);
  EXPECT_EQ(layer.ParallaxSpeed, 0.5f);
  EXPECT_EQ(reed.DriftSpeed, Vector2(1, 0));
  EXPECT_EQ(reed.DriftRange, 0);
  EXPECT_EQ(reed.TileCountX, 1) << "it is not tiled";
  EXPECT_EQ(reed.RotateSpeed, 0) << "it does not turn";
  EXPECT_EQ(reed.Tint, engine::Color());
}

TEST_F(StageTest, AFaultyDescriptionIsRefused) {
  for (const char* faulty : {R"({ "leftTower": 3 })", R"({ "bgLayers": {} })", R"({ "bgLayers": [7] })",
                             R"({ "bgLayers": [{ "drift": true, "driftWrap": "wrap" }] })",
                             R"({ "bgLayers": [{ "layerTint": "red" }] })"})
    EXPECT_ANY_THROW(Read(faulty)) << faulty;
}

TEST_F(StageTest, WhatIsWrittenReadsTheSame) {
  Stage stage;
  stage.Name = "Moor";
  StageLayer& layer = stage.FGLayers.emplace_back();
  layer.LayerTint = {1, 0.5f, 0};
  layer.DelayConstruction = true;
  layer.DelayConstructionTime = 2;
  LayerSprite& sprite = layer.Sprites.emplace_back();
  sprite.SpriteName = "reed";
  sprite.Offset = {0.03f, 0};  // nobody sees that
  sprite.Tiled = true;
  sprite.TileCountX = 4;
  sprite.Rotate = true;
  sprite.RotateWrapMode = DriftWrapMode::Clamp;
  sprite.MinimumQuality = 2;
  stage.AmbientSfx.emplace_back().WellName = "Frog.object";

  std::string text = stage.ToJson().Write();
  Stage read = Read(text.c_str());
  const LayerSprite& readSprite = read.FGLayers.at(0).Sprites.at(0);
  EXPECT_EQ(read.LeftTowerLoc, Vector2(-7, -1.8f));
  EXPECT_EQ(read.FGLayers[0].LayerTint, layer.LayerTint);
  EXPECT_EQ(read.FGLayers[0].DelayConstructionTime, 2);
  EXPECT_EQ(readSprite.Offset, Vector2(0));
  EXPECT_EQ(readSprite.TileCountX, 4);
  EXPECT_EQ(readSprite.RotateRange, 90);
  EXPECT_EQ(readSprite.RotateWrapMode, DriftWrapMode::Clamp);
  EXPECT_FALSE(readSprite.PassesQualityTest(1));
  EXPECT_EQ(read.AmbientSfx.at(0).MaxTimeBetweenPlay, 10);
  EXPECT_EQ(read.ToJson().Write(), text);
}

TEST_F(StageTest, TheRulesKnowItsExtentAndItsAreas) {
  Stage stage = Read(R"({ "leftEdge": -2, "rightEdge": 4, "activeAreas": [
    { "Id": "ford", "offset": { "x": 3, "y": 0 }, "scale": { "x": 4, "y": 2 } },
    { "Id": "ford" }, { "Id": "bog", "enabled": false } ] })");
  EXPECT_FLOAT_EQ(stage.Bounds().X, -21.2f);
  EXPECT_FLOAT_EQ(stage.Bounds().Right(), 23.2f);
  EXPECT_FLOAT_EQ(stage.ScreensWide(), (6 + 19.2f) / 19.2f);

  EXPECT_FALSE(stage.FindAreaById("ford")->Collider());
  stage.BuildActiveAreas(nullptr);
  const engine::BoxCollider2D* ford = stage.FindAreaById("ford")->Collider();
  EXPECT_TRUE(ford->Covers({4.9f, 0.9f}));
  EXPECT_FALSE(ford->Covers({5.1f, 0}));
  EXPECT_FALSE(stage.FindAreaById("bog")->Collider()->IsOn());
  EXPECT_FALSE(stage.FindAreaById("Ford"));
}

}  // namespace
}  // namespace game
