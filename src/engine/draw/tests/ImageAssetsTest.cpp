/*
 * Writes small PNG, atlas, material and letters files into a package folder and checks what the
 * engine makes of them. Each test sets the folders first, then writes its files, and only then
 * looks anything up. One blank 64 x 32 picture serves throughout, so the expected numbers come
 * from the JSON beside it. Resources finds an asset by its path without an extension, and the
 * requested type picks the kind.
 */
#include "engine/draw/Atlas.h"
#include "engine/draw/Material.h"
#include "engine/draw/Png.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "engine/testing/EngineTest.h"
#include "engine/text/TextLayout.h"

namespace engine {

TEST_F(EngineTest, PicturesAtlasesAndMaterialsAreAssets) {
  Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()});
  std::vector<uint8_t> png = WritePng({64, 32, std::vector<Color32>(64 * 32)});
  std::string folder = Files::PackageFolder() + "/resources/UI/";
  Files::Write(folder + "Common.png", std::string(png.begin(), png.end()));
  Files::Write(folder + "Common.atlas",
               R"({"sprites": {"Button": {"pixels": [32, 0, 32, 32], "border": [8, 8, 8, 8]}}})");
  Files::Write(folder + "Glow.material",
               R"({"shader": "Image/GlowShader", "values": {"_GlowSize": 9, "_GlowColor": [1, 0, 0, 1],
                  "_MainTex": "UI/Common"}})");

  auto* atlas = Resources::Find<Atlas>("UI/Common");
  ASSERT_TRUE(atlas && atlas->Find("Button"));
  // Pixels become shares of the picture: x is 32 / 64 = 0.5, the width 32 / 64 = 0.5 and the
  // height 32 / 32 = 1.
  EXPECT_EQ(atlas->Find("Button")->UV(), Rect(0.5f, 0, 0.5f, 1));
  EXPECT_EQ(atlas->Find("Button")->Border, Vector4(8));
  auto* texture = Resources::Find<Texture>("UI/Common");
  // Compares pointers: the atlas has to share the one loaded texture.
  EXPECT_EQ(atlas->Texture(), texture);
  auto* sprite = Resources::Find<Sprite>("UI/Common");
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->Texture(), texture);

  auto* glow = Resources::Find<Material>("UI/Glow");
  ASSERT_TRUE(glow);
  EXPECT_EQ(glow->ShaderName(), "Image/GlowShader");
  EXPECT_EQ(glow->GetFloat("_GlowSize"), 9);
  EXPECT_EQ(glow->GetColor("_GlowColor"), Color(1, 0, 0));
  EXPECT_EQ(glow->MainTexture(), texture);
}

TEST_F(EngineTest, ADrawingIsFoundByItsNameAlone) {
  Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()});
  std::vector<uint8_t> png = WritePng({64, 32, std::vector<Color32>(64 * 32)});
  std::string folder = Files::PackageFolder() + "/drawn/art/";
  for (std::string name : {"icons", "figures/oda", "figures/quill"}) {
    Files::Write(folder + name + ".png", std::string(png.begin(), png.end()));
    Files::Write(folder + name + ".atlas", R"({"zoom": 2, "sprites": {"head": {"pixels": [0, 0, 64, 32]}}})");
  }
  Files::Write(folder + "drawings.txt", "gold art/icons\nhead art/figures/oda\nhead art/figures/quill\n");

  EXPECT_EQ(Atlas::WithDrawing("gold"), Resources::Find<Atlas>("art/icons"));
  EXPECT_EQ(Atlas::WithDrawing("quill/head"), Resources::Find<Atlas>("art/figures/quill"));
  // Two atlases list a head, so the bare name gives null; the last part of the atlas path in
  // front, as in quill/head, settles it.
  EXPECT_EQ(Atlas::WithDrawing("head"), nullptr);  // whose?
  // A zoom of 2 halves the pixels: 64 x 32 becomes 32 x 16.
  EXPECT_EQ(Atlas::WithDrawing("quill/head")->Find("head")->Size(), Vector2(32, 16));
}

TEST_F(EngineTest, PicturesCanBeTheLettersOfAFont) {
  Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()});
  std::vector<uint8_t> png = WritePng({64, 32, std::vector<Color32>(64 * 32)});
  std::string folder = Files::PackageFolder() + "/resources/Fonts/";
  Files::Write(folder + "Digits.png", std::string(png.begin(), png.end()));
  Files::Write(folder + "Digits.atlas", R"({"zoom": 2, "sprites": {
      "one": {"pixels": [0, 0, 16, 32]}, "two": {"pixels": [32, 0, 20, 32], "padding": [4, 0, 0, 0]}}})");
  Files::Write(folder + "Damage.letters", R"({"atlas": "Fonts/Digits", "em": 20, "baseLine": 4, "overlap": 2,
                                              "letters": {"1": "one", "2": "two"}})");

  Font* font = Font::Find("Fonts/Damage");
  EXPECT_EQ(font->PictureTexture(), Resources::Find<Texture>("Fonts/Digits"));
  auto layout = TextLayout::Of("12?", {.Font = font, .Size = 40});
  // Size 40 over an em of 20 scales by 2. The letters advance 16 / 2 - 2 = 6 and 20 / 2 + 4 - 2 =
  // 12: zoom halves the pixels but not the padding, and the overlap comes off each letter.
  EXPECT_NEAR(layout->PrintedSize().x, 2 * (6 + 12), 0.01f)
      << "it has no question mark, and takes none from others";
  TextMesh mesh = layout->Mesh({.OutlineWidth = 3}, 1);
  // Four corners for each of the two letters; the question mark adds none.
  ASSERT_EQ(mesh.Glyphs.size(), 8u);
  EXPECT_TRUE(mesh.Outline.empty()) << "it is in the pictures";
  // The second letter starts after the advance of 6, moves right by its padding of 4 and left by
  // half the overlap: 2 * 9 = 18.
  EXPECT_NEAR(mesh.Glyphs[4].Position.x, 2 * (6 + 4 - 1), 0.01f);
  EXPECT_EQ(mesh.Glyphs[5].Position.y - mesh.Glyphs[4].Position.y, 32);
  EXPECT_EQ(mesh.Glyphs[4].UV, Vector2(0.5f, 0));
}

}  // namespace engine
