/*
 * Holds up the start until consent is stored. Ask watches the setting that OnAgree writes, not the
 * dialog itself, so closing the dialog in another way wouldn't let the start go on.
 */
#include "startup/AdSureDialog.h"

#include "engine/core/Class.h"
#include "engine/io/Preferences.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "settings/SettingUtil.h"
#include "startup/update/VersionManager.h"
#include "ui/DialogManager.h"
#include "ui/OpenPage.h"

namespace game {

engine::Routine AdSureDialog::Ask() {
  if (SettingUtil::GetAdPolicy()) co_return;
  DialogManager::PopDialog<AdSureDialog>();
  while (!SettingUtil::GetAdPolicy()) co_await engine::NextFrame();
}

void AdSureDialog::OnCreate() {
  Version->SetText(VersionManager::GetLocalBigVersion());
  // Each paragraph begins with its heading.
  std::vector<std::string> lines = engine::Split(engine::Language::Text("Ad_Policy_Desc"), "\n");
  // An empty line would use up a label and shift all later paragraphs by one.
  std::erase(lines, "");
  std::vector<engine::ui::Label*> labels = Points->GetAllInTree<engine::ui::Label>();
  // Labels and lines are paired in tree order; surplus lines are dropped and surplus labels keep
  // their text.
  for (size_t i = 0; i < std::min(labels.size(), lines.size()); ++i) labels[i]->SetText(lines[i]);
}

void AdSureDialog::OnAgree() {
  SettingUtil::SetAdPolicy(1);
  engine::Preferences::Save();
  DestroyDialog();
}

void AdSureDialog::OnPrivacy() {
  OpenPrivacyPolicy();
}

void AdSureDialog::OnTerms() {
  OpenTermsOfService();
}

REGISTER(AdSureDialog)

}  // namespace game
