/*
 * Builds the lasting root object with its tagged places, managers and effect panes, and finally
 * hands it to LoadingManager as the root for its screen.
 */
#include "ui/GameScreen.h"

#include "engine/draw/Layers.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Root.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"
#include "ui/LoadingManager.h"

namespace game {

using engine::SceneObject;

void MakeGameScreen() {
  SceneObject* screen = engine::ui::Root::Create("Screen")->Host();
  engine::World::KeepAcrossScenes(screen);
  auto add = [&](const char* name, const char* layer) {
    SceneObject* place = SceneObject::Create(name, screen);
    // Other code finds a place by this tag: AbstractGameState::View looks for "FrameParent".
    // Renaming a place means changing such lookups too, or the views have no parent and aren't
    // made.
    place->SetTag(name);
    place->SetLayer(engine::Layers::Number(layer));
    return place;
  };
  add("FrameParent", "UI");
  add("UIHudParent", "OverTopUI");
  SceneObject* dialogs = add("Dialogs", "Dialog");
  dialogs->Add<DialogManager>()->DialogRoot = dialogs;
  add("DialogHudParent", "OverDialog");
  screen->Add<GameStateManager>();
  engine::Instantiate("UI/GlassPane", screen);
  engine::Instantiate("UI/TransitionEffects", screen);
  engine::Instantiate("UI/TouchEffects", screen);
  // A movie covers everything but the button that skips it.
  engine::Layers::Declare("OverLoading", "Loading");
  engine::Instantiate("UI/MovieScreen", screen)->SetName("VideoUIRoot");
  LoadingManager::Instance()->ScreenRoot = screen;
}

}  // namespace game
