/*
 * Switches between the pages of the window and leads on to the map and the guesses; SetData
 * selects tab 1 before it shows that page.
 */
#include "features/guildwar/GvGScheduleDialog.h"

#include "engine/core/Class.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GvGGuessDialog.h"
#include "features/guildwar/GvGMainDialog.h"
#include "ui/DialogManager.h"
#include "ui/TabStrip.h"

namespace game {

void GvGScheduleDialog::SetData() {
  constexpr int first = 1;
  Tabs->Show(Tabs->Tabs, first);
  OnTab(first);
}

void GvGScheduleDialog::OnTab(int page) {
  // Tabs count from 1 and children from 0, so page 2 shows Child(1) and hides the others.
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page - 1);
}

void GvGScheduleDialog::OnMap() {
  // A map that is already showing is not entered a second time; closing this window is enough.
  if (auto* map = DialogManager::FindDialog<GvGMainDialog>(); map && map->IsShowing()) return CloseDialog();
  GvGMainDialog::Enter();
}

void GvGScheduleDialog::OnGuess() {
  DialogManager::PopDialog<GvGGuessDialog>()->SetData();
}

REGISTER(GvGScheduleDialog)

}  // namespace game
