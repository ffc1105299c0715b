/*
 * Fills the settings page and passes each change on to the settings. The three lists work by
 * position: what the player chose is the index in the list, so the order in which OfferChoices
 * adds entries must agree with what the handlers make of it. OfferChoices runs at the start, on a
 * change of language, and after a refused speed, to put the old choice back. The toggles are set
 * once at the start, and their handlers store the state they then show.
 */
#include "features/settings/ConfigSubpage.h"

#include "battle/screen/SpeedToggleWidget.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Toggle.h"
#include "features/giftcodes/GiftCodeDialog.h"
#include "features/settings/HelpDialog.h"
#include "features/settings/PlayerSettingsUI.h"
#include "model/PlayerData.h"
#include "settings/LanguageKeyPrototype.h"
#include "settings/LanguageManager.h"
#include "settings/QualityUtils.h"
#include "settings/SettingUtil.h"
#include "startup/update/VersionManager.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// Replaces the entries by the translated terms and selects one. An index past the end selects
// nothing, as when the speeds were cut to two and chosen is 2.
void Offer(engine::ui::PopupList& list, const std::vector<std::string>& terms, int chosen) {
  list.Items.clear();
  for (const std::string& term : terms) list.Items.push_back(engine::Language::Text(term));
  if (chosen < std::ssize(list.Items)) list.SetValue(list.Items[chosen]);
}

}  // namespace

void ConfigSubpage::OnStart() {
  // The lists are filled before their handlers are bound, so this first filling can't count as a
  // choice of the player.
  OfferChoices();
  engine::Language::Changed() += engine::Bind<&ConfigSubpage::OfferChoices>(this);
  VisualQualitySelector->OnChange += engine::Bind<&ConfigSubpage::OnQuality>(this);
  PlaySpeedSelector->OnChange += engine::Bind<&ConfigSubpage::OnSpeed>(this);
  LanguageButton->OnChange += engine::Bind<&ConfigSubpage::OnLanguage>(this);

  NotificationSelector->SetValue(SettingUtil::GetSendNotifications());
  ShowUnitHpSelector->SetValue(SettingUtil::GetShowHPBarsAboveUnits());
  ShowDamagTextSelector->SetValue(SettingUtil::GetShowDamageText());
  VersionLabel->SetText(VersionManager::GetLocalBigVersion());
  GiftCode->SetActive(PlayerData::Get().IsShowGiftCode);
}

void ConfigSubpage::OnGiftCode() {
  DialogManager::PopDialog<GiftCodeDialog>();
}

void ConfigSubpage::OfferChoices() {
  // The order follows GameQualitySetting: the current level serves as index here, and OnQuality
  // casts the index back.
  Offer(*VisualQualitySelector,
        {"UI_DIALOG_OPTIONS_TOGGLE_VISUAL_QUALITY_LOW", "UI_DIALOG_OPTIONS_TOGGLE_VISUAL_QUALITY_MEDIUM",
         "UI_DIALOG_OPTIONS_TOGGLE_VISUAL_QUALITY_HIGH", "UI_DIALOG_OPTIONS_TOGGLE_VISUAL_QUALITY_MAX"},
        static_cast<int>(QualityUtils::CurrentQualityLevel()));
  std::vector<std::string> speeds{"UI_DIALOG_OPTIONS_TOGGLE_PLAY_SPEED_SLOW",
                                  "UI_DIALOG_OPTIONS_TOGGLE_PLAY_SPEED_MEDIUM",
                                  "UI_DIALOG_OPTIONS_TOGGLE_PLAY_SPEED_FAST"};
  // Offers no more speeds than the configuration has: with two in GameSpeeds, the fast one is
  // dropped.
  speeds.resize(std::min(speeds.size(), GameConfig::Get().GameSpeeds.size()));
  Offer(*PlaySpeedSelector, speeds, SpeedToggleWidget::FirstLevel());

  const LanguageManager& languages = *LanguageManager::Instance();
  // The list is filled even while it is hidden.
  LanguageButton->Host()->SetActive(GameConfig::Get().I18N.Enabled);
  LanguageButton->Items.clear();
  for (const LanguageKeyPrototype* language : languages.Languages())
    LanguageButton->Items.push_back(language->ShowText);
  LanguageButton->SetValue(LanguageManager::GetLanguageName(languages.CurLanguageKeyID()));
}

void ConfigSubpage::OnQuality(const std::string&) {
  QualityUtils::SetQualitySettings(static_cast<GameQualitySetting>(VisualQualitySelector->Chosen()));
}

void ConfigSubpage::OnSpeed(const std::string&) {
  const int chosen = PlaySpeedSelector->Chosen();
  // Nothing to store or refuse if the speed is the current one. This also ends the matter should
  // the reset by OfferChoices below arrive here as a change.
  if (chosen == SpeedToggleWidget::FirstLevel()) return;
  if (SpeedToggleWidget::IsFasterAllowed()) return SettingUtil::SetSpeedPreference(chosen);
  TipDialog::Show("WatchAD/ToGetThreeTimesPrivilege");
  // The list already shows the refused speed; filling it again selects the one still in force.
  OfferChoices();
}

void ConfigSubpage::OnLanguage(const std::string&) {
  LanguageManager& languages = *LanguageManager::Instance();
  // OfferChoices added the names in the order of Languages(), so the position finds the language;
  // at() throws if the two no longer match in length.
  languages.ChangeLanguage(*languages.Languages().at(LanguageButton->Chosen()));
}

void ConfigSubpage::OnNotifications() {
  SettingUtil::SetSendNotifications(NotificationSelector->Value());
}

void ConfigSubpage::OnUnitHp() {
  SettingUtil::SetShowHPBarsAboveUnits(ShowUnitHpSelector->Value());
}

void ConfigSubpage::OnDamageText() {
  SettingUtil::SetShowDamageText(ShowDamagTextSelector->Value());
}

void ConfigSubpage::OnHelpButtonPress() {
  DialogManager::PopDialog<HelpDialog>();
}

void ConfigSubpage::OnAccount() {
  DialogManager::PopDialog<PlayerSettingsUI>();
}

REGISTER(ConfigSubpage)

}  // namespace game
