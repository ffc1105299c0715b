#include "ui/RewardDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"

namespace game {

void RewardDialog::SetData(const std::vector<RewardData>& rewards, RewardDisplay display) {
  if (auto earlier = std::exchange(m_OnFinish, std::move(display.OnFinish))) earlier();
  m_MayCloseAt = engine::Clock::GameTime() + display.ForceShowTime;
  Title->SetTerm(display.TitleTips.empty() ? "UI/Common/Congratulations" : display.TitleTips);
  Rewards->Show(rewards, ItemTemplate,
                [](BaseItemCell& cell, const RewardData& reward) { cell.SetData(reward); });
}

void RewardDialog::OnCloseDialog() {
  if (engine::Clock::GameTime() >= m_MayCloseAt) DestroyDialog();
}

void RewardDialog::DoHide() {
  if (auto finished = std::exchange(m_OnFinish, nullptr)) finished();
}

REGISTER(RewardDialog)

}  // namespace game
