#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"
#include "settings/LocKey.h"
#include "ui/GlassPaneManager.h"
#include "ui/ToolTipHandler.h"
#include "ui/TooltipWidget.h"

namespace gallery {

using game::GlassPaneManager;

namespace {

// Explains itself while it is held.
SceneObject* AddThing(SceneObject* page, const std::string& icon, Vector2 place, int resource) {
  SceneObject* thing = AddSprite(page, icon, place, {110, 110})->Host();
  thing->Add<engine::BoxCollider>();
  auto* handler = thing->Add<game::ToolTipHandler>();
  handler->ToolTipKeyTitle = "Resource/" + std::to_string(resource);
  handler->ToolTipKeyText = handler->ToolTipKeyTitle + "/Description";
  return thing;
}

}  // namespace

// What lies in front of all dialogs: toasts, tooltips, speech, the hand of tutorials.
void FillFloats(SceneObject* page) {
  engine::Instantiate("UI/GlassPane", page);
  GlassPaneManager* pane = GlassPaneManager::Instance();
  AddThing(page, "icon-gold", {-860, 400}, 2);
  SceneObject* gems = AddThing(page, "icon-gems", {860, 400}, 3);
  AddThing(page, "icon-stamina", {-860, -300}, 4);
  pane->ShowTitleAndTextTooltip("Resource/3", "Resource/3/Description", gems->Position())
      ->PointAt(gems->Position(), 0.2f);

  auto toast = [] { game::ToastUtils::SendResourceReceived(game::ResourceType::gold, 500); };
  AddButton(page, "Toast", {-400, -300})->OnClick += toast;
  toast();
  auto* speech = AddButton(page, "Speech", {0, -300});
  speech->OnClick += {pane, [pane] { pane->ShowOnScreenText(game::LocKey::UI_ERROR_INSUFFICIENT_CARDS); }};
  pane->ShowOnScreenText(game::LocKey::UI_ERROR_INSUFFICIENT_CARDS);
  pane->HighlightUI(speech->Host(), 0, {0.6f, -0.4f, 0});
}

}  // namespace gallery
