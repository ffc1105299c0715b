/*
 * Steps through the configured game speeds and asks TimeManager for the chosen one. A battle
 * starts with the stored preference if a privilege allows it, otherwise with level 0. Each click
 * that is let through goes one level up and stores it.
 */
#include "battle/screen/SpeedToggleWidget.h"

#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "foundation/TimeManager.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "settings/SettingUtil.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// Up to here the button is hidden, as newcomers have enough to look at.
constexpr int LastStageWithout = 4;

}  // namespace

bool SpeedToggleWidget::IsFasterAllowed() {
  constexpr int adverts = 1, pass = 11;
  return PrivilegeData::IsAnyActive({adverts, pass});
}

int SpeedToggleWidget::FirstLevel() {
  const int count = static_cast<int>(GameConfig::Get().GameSpeeds.size());
  // The inner max keeps the upper bound from falling below 0 when no speeds are configured, as
  // std::clamp needs ordered bounds.
  return IsFasterAllowed() ? std::clamp(SettingUtil::GetSpeedPreference(), 0, std::max(count - 1, 0)) : 0;
}

void SpeedToggleWidget::OnStart() {
  Reset();
  Host()->SetActive(!StageManager::FindBattle()->Id.IsOneOfTheFirst(LastStageWithout));
}

void SpeedToggleWidget::Reset() {
  Apply(FirstLevel());
}

void SpeedToggleWidget::OnClick() {
  // The refusal comes before Apply, so neither the speed nor the stored preference changes.
  if (m_Level == 0 && !IsFasterAllowed()) return TipDialog::Show("WatchAD/ToGetThreeTimesPrivilege");
  Apply(m_Level + 1);
  SettingUtil::SetSpeedPreference(static_cast<int>(m_Level));
}

void SpeedToggleWidget::Apply(size_t level) {
  const std::vector<float>& speeds = GameConfig::Get().GameSpeeds;
  if (speeds.empty()) return;
  // Past the last speed it begins again: with two speeds, level 2 becomes 0. OnClick stores this
  // wrapped level.
  m_Level = level % speeds.size();
  TimeManager::RequestTimeScale(this, speeds[m_Level]);
  Label->SetText(engine::Format("×{0:0.##}", speeds[m_Level]));
}

REGISTER(SpeedToggleWidget)

}  // namespace game
