/*
 * Reads JSON templates into objects and checks what the reader settles by itself: references
 * filled from child names, errors for what is absent, and style values beneath a template's own. A
 * template passes through ReadTemplate, and in some tests on through Instantiate, AddChild or a
 * grid's Show, which put copies of it on a screen. What ReadTemplate returns belongs to the test,
 * which ends it with DestroyNow. An expected error is announced before the call that causes it.
 */
#include "engine/scene/Template.h"

#include "engine/core/Format.h"
#include "engine/io/Files.h"
#include "engine/testing/ScreenTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

namespace {

class TipScreen : public Component {
 public:
  Ref<Label> Body;
  Ref<Button> Close;
  int Closed = 0;
  void OnClose() { ++Closed; }
  FIELDS(Component, Body, Close)
  METHODS(Component, OnClose)
};
REGISTER(TipScreen)

class PriceTag : public Component {
 public:
  Ref<Label> Price, Name;
  // The template may leave out both, but only a Price that can't be found is reported; MAYBE lets
  // Name stay null in silence.
  FIELDS(Component, Price, MAYBE(Name))
};
REGISTER(PriceTag)

TEST_F(ScreenTest, AReferenceThatIsNotSetIsTheChildOfItsName) {
  // The Price inside Frame comes first in the text but lies one level deeper, so a plain
  // depth-first search would end at "far".
  SceneObject* tag = ReadTemplate("Tag", R"({ "PriceTag": {}, "children": [
      { "name": "Frame", "children": [{ "name": "Price", "Label": { "Text": "far" } }] },
      { "name": "Price", "Label": { "Text": "near" } } ] })");
  EXPECT_EQ(tag->Get<PriceTag>()->Price->Text(), "near");
  EXPECT_FALSE(tag->Get<PriceTag>()->Name);
  DestroyNow(tag);
  // The child does have the name Price, but it carries a Widget and no Label, so it can't fill a
  // Ref<Label>.
  ExpectError("template Tag, Tag PriceTag.Price: it is not set, and nothing below has this name");
  DestroyNow(ReadTemplate("Tag", R"({ "PriceTag": {}, "children": [{ "name": "Price", "Widget": {} }] })"));
}

TEST_F(ScreenTest, AMissingPictureIsAPinkBox) {
  ExpectError("template Banner, Banner Image.Texture: there is no 'Pictures/Sea'");
  SceneObject* original = ReadTemplate("Banner", R"({ "Image": { "Texture": "Pictures/Sea" } })");
  SceneObject* banner = Instantiate(original, Root::Create("Screen")->Host());
  Frame();
  Vector2 middle = OnScreen(banner);
  EXPECT_EQ(Pixel(middle.x, middle.y), (Color32{255, 0, 200}));
  DestroyNow(original);
}

TEST_F(ScreenTest, AListIsShownInOneCallAndUsesItsCellsAgain) {
  auto* shelf = SceneObject::Create("Shelf", Root::Create("Screen")->Host())->Add<Grid>();
  SceneObject* tag = ReadTemplate("Tag", R"({ "Widget": {}, "PriceTag": {}, "children": [
      { "name": "Price", "Label": {} } ] })");
  auto show = [&](std::vector<int> prices) {
    // The price is checked before the cell is written, so a throw leaves the cell's old text in
    // place.
    shelf->Show(prices, tag, [](PriceTag& cell, int price) {
      if (price < 0) throw ArgumentError("no price");
      cell.Price->SetText(std::to_string(price));
    });
    std::string seen;
    for (SceneObject* child : shelf->Host()->Children())
      if (child->IsActive())
        seen += child->Get<PriceTag>()->Price->Text() + "@" + ToText(child->LocalPosition().x) + " ";
    return seen;
  };
  EXPECT_EQ(show({5, 70, 9}), "5@0 70@200 9@400 ");
  SceneObject* first = shelf->Host()->Child(0);
  EXPECT_EQ(show({8}), "8@0 ");
  ExpectError("no price");
  // The error in the first cell doesn't stop the list: that cell keeps its 8 from the call before,
  // and 3 lands in the second.
  EXPECT_EQ(show({-1, 3}), "8@0 3@200 ");
  EXPECT_EQ(shelf->Host()->Child(0), first);
  EXPECT_EQ(show({}), "");
  DestroyNow(tag);
}

TEST_F(ScreenTest, ADialogComesFromATemplate) {
  SceneObject* tip = ReadTemplate("Tip", R"({
    "layer": "Popup", "Panel": { "Depth": 7, "IsClipping": true, "ClipSize": [900, 500] },
    "TipScreen": {},
    "children": [
      { "name": "Body", "position": [0, 100, 0],
        "Label": { "Text": "Not enough gold", "FontSize": 40, "Overflow": "GrowHeight", "Width": 200 } },
      { "name": "Close", "position": [0, -100, 0], "Widget": { "Width": 300, "Color": "FF8000" },
        "BoxCollider": {}, "Button": { "Calls": ["OnClose"] } } ] })");
  SceneObject* shown = AddChild(Root::Create("Screen")->Host(), tip);
  auto* screen = shown->Get<TipScreen>();
  // Sizes are right before any frame.
  EXPECT_EQ(screen->Body->Width(), 200);
  // One line at size 20 is 25 high (see the style test), so one at size 40 is about 50; more than
  // 80 means that the text has wrapped at width 200.
  EXPECT_GT(screen->Body->Height(), 80);
  EXPECT_EQ(screen->Close->Get<Widget>()->Width(), 300);
  EXPECT_EQ(shown->Get<Panel>()->Depth(), 7);
  Frame();
  Click(screen->Close->Host());
  EXPECT_EQ(screen->Closed, 1);

  // A live object can be copied too, with what code has written.
  screen->Body->SetText("Enough");
  screen->Body->SetOverflow(TextOverflow::FreeSize);
  auto* copy = Instantiate(screen, shown->Parent());
  EXPECT_EQ(copy->Body->Text(), "Enough");
  EXPECT_EQ(copy->Body->Width(), screen->Body->Width());
  // References inside the copied tree lead to the copy's own children, not back to those of the
  // original.
  EXPECT_NE(copy->Body, screen->Body);
  DestroyNow(tip);
}

TEST_F(ScreenTest, AStyleGivesFieldsThatTheTemplateMayChange) {
  Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()});
  // Title builds on Plain and replaces its size 20 with 46; the template then replaces Title's
  // text and Plain's bold. The file has to exist before ReadTemplate looks up the style.
  Files::Write(Files::PackageFolder() + "/resources/UI/Style.json", R"({
    "colors": { "Ink": "102030" },
    "styles": { "Plain": { "FontSize": 20, "Color": "Ink", "IsBold": true },
                "Title": { "Style": "Plain", "FontSize": 46, "Text": "?" } } })");
  SceneObject* sign =
      ReadTemplate("Sign", R"({ "Label": { "Text": "Ferry", "Style": "Title", "IsBold": false } })");
  auto* label = sign->Get<Label>();
  EXPECT_EQ(label->FontSize(), 46);
  EXPECT_EQ(label->Color(), Color(Color32{0x10, 0x20, 0x30, 255}));
  EXPECT_FALSE(label->IsBold());
  EXPECT_EQ(label->Text(), "Ferry");
  // A style applied later overwrites what is there, so 46 becomes 20, and the height follows
  // inside the call.
  ApplyStyle(*label, "Plain");
  EXPECT_EQ(label->FontSize(), 20);
  EXPECT_EQ(label->Height(), 25);
  ExpectError("there is no style 'Titel'");
  ApplyStyle(*label, "Titel");
  DestroyNow(sign);
}

}  // namespace

}  // namespace engine::ui
