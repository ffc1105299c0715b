/*
 * Provides the buttons that the developer dialogs share, and the door that leads to such a dialog.
 * ShowActions fills a grid with one button for each action, while DeveloperDoor opens a dialog by
 * its name and hides itself when cheats are not allowed.
 */
#include "features/developer/DeveloperButton.h"

#include "engine/core/Class.h"
#include "engine/io/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "settings/CheatsData.h"
#include "ui/DialogManager.h"

namespace game {

void ShowActions(engine::ui::Grid& list, const std::vector<DeveloperAction>& actions) {
  list.Show(actions, engine::Resources::Find<engine::SceneObject>("Developer/Action"),
            [](engine::ui::Button& button, const DeveloperAction& action) {
              button.Text->SetText(action.Label);
              // The action is a plain function without an object behind it, hence Nobody as its
              // owner.
              button.OnClick.Set({engine::Nobody, action.Do});
            });
}

namespace {

// The way to a dialog for developers. Nobody else sees it.
class DeveloperDoor final : public engine::Component {
 public:
  // Set from outside as a field, so one component can serve for different dialogs.
  std::string Dialog;
  FIELDS(Component, Dialog)

  void OnClick() { DialogManager::PopDialog(Dialog); }
  METHODS(Component, OnClick)

  void OnStart() override { Host()->SetActive(CheatsData::IsCheatable()); }
};

REGISTER(DeveloperDoor)

}  // namespace

}  // namespace game
