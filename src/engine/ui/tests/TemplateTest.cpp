#include "engine/scene/Template.h"

#include "engine/testing/ScreenTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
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

TEST_F(ScreenTest, ADialogComesFromATemplate) {
  SceneObject* tip = ReadTemplate("Tip", R"({
    "layer": "Popup", "Panel": { "Depth": 7, "IsClipping": true, "ClipSize": [900, 500] },
    "TipScreen": { "Body": "Body", "Close": "Close" },
    "children": [
      { "name": "Body", "position": [0, 100, 0],
        "Label": { "Text": "Not enough gold", "FontSize": 40, "Overflow": "GrowHeight", "Width": 200 } },
      { "name": "Close", "position": [0, -100, 0], "Widget": { "Width": 300, "Color": "FF8000" },
        "BoxCollider": {}, "Button": { "Calls": [ { "Target": ".", "Method": "OnClose" } ] } } ] })");
  SceneObject* shown = AddChild(Root::Create("Screen")->Host(), tip);
  auto* screen = shown->Get<TipScreen>();
  // Sizes are right before any frame.
  EXPECT_EQ(screen->Body->Width(), 200);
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
  EXPECT_NE(copy->Body, screen->Body);
  DestroyNow(tip);
}

}  // namespace

}  // namespace engine::ui
