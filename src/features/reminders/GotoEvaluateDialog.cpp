/*
 * Starts the store's review from a button and fetches the reward from the server on the first
 * click. GotoEvaluateClick notes a time half a second ahead, OnUpdate turns the button once that
 * has passed, and the next click then closes the dialog. Review runs beside this as a routine and
 * has no say in the reward.
 */
#include "features/reminders/GotoEvaluateDialog.h"

#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/device/services/StoreReview.h"
#include "engine/ui/Layout.h"
#include "evaluate.pb.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "settings/SettingUtil.h"
#include "ui/BaseItemCell.h"

namespace game {

using engine::StoreReview;

const Command<Nothing, GetEvaluateRewardResponse> GetEvaluateRewardCommand("evaluate.getEvaluateReward");

std::vector<int> GotoEvaluateDialog::Rewards() {
  constexpr int rewardRow = 6;
  const SystemPrototype* row = SystemDatas.Find(rewardRow);
  return row ? row->Para : std::vector<int>();
}

bool GotoEvaluateDialog::DoShow() {
  // State left from an earlier showing would make the first click close the dialog.
  m_CanClaimAt = 0;
  m_CanClaim = false;
  EvaluateButtonText->SetTerm("UI/Rate/Rate");
  BaseItemCell::ShowAll(*RewardNode, RewardManager::GetRewardDatas(Rewards()));
  return AbstractDialog::DoShow();
}

void GotoEvaluateDialog::GotoEvaluateClick() {
  if (m_CanClaim) return CloseDialog();
  constexpr int milliseconds = 500;
  // 0 means nothing was fetched yet, so an impatient second click doesn't fetch again. Clicked at
  // 10000, the button turns at 10500.
  if (m_CanClaimAt == 0) {
    m_CanClaimAt = TimeUtils::GetServerTimeMS() + milliseconds;
    GetEvaluateRewardCommand.Fetch();
  }
  // ReminderPopups reads this and then no longer offers the dialog after a battle.
  SettingUtil::SetPlayerInt(EPlayerSettingKey::Evaluated, 1);
  StartRoutine(Review());
}

engine::Routine GotoEvaluateDialog::Review() {
  // Shared with the callback, so the slot still exists if an answer comes after the routine is
  // gone.
  auto ticket = std::make_shared<std::optional<StoreReview::Ticket>>();
  StoreReview::Done keep = {engine::Nobody, [ticket](const auto& answer) { *ticket = answer; }};
  StoreReview::Get().RequestTicket(keep);
  while (!*ticket) co_await engine::NextFrame();
  if (!(*ticket)->Error.empty()) co_return LoggerHelper::Warning("No review: " + (*ticket)->Error);
  // Empties the slot, or the second wait would take the first answer for that of Launch.
  StoreReview::Ticket valid = *std::exchange(*ticket, std::nullopt);
  StoreReview::Get().Launch(valid, keep);
  while (!*ticket) co_await engine::NextFrame();
  if ((*ticket)->Error.empty()) co_return;
  CloseDialog();  // the player has done his part
}

void GotoEvaluateDialog::OnUpdate() {
  if (m_CanClaim || m_CanClaimAt == 0 || TimeUtils::IsAhead(m_CanClaimAt)) return;
  m_CanClaim = true;
  EvaluateButtonText->SetTerm("UI/Rate/Button");
}

REGISTER(GotoEvaluateDialog)

}  // namespace game
