#include "features/goodmorning/LanternItem.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Format.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "ui/UnitPreview.h"

namespace game {

void LanternItem::Show(PrizeState state, int day, int daysLeft, const std::vector<int>& rewardIds) {
  m_Day = day;
  Waiting->SetActive(state == PrizeState::Locked);
  Lit->SetActive(state == PrizeState::Claimable);
  Burning->SetActive(state == PrizeState::Claimed);
  Day->Host()->SetActive(state != PrizeState::Claimable);
  Day->SetParameter("var", engine::ToText(day));
  DaysLeft->SetTerm(daysLeft == 1 ? "UI/SignIn/Tomorrow" : "UI/SignIn/AfterOneDay");
  DaysLeft->SetParameter("var", engine::ToText(daysLeft));

  const auto rewards = RewardManager::GetRewardDatas(rewardIds);
  const bool isThere = state != PrizeState::Claimed && !rewards.empty();
  for (engine::SceneObject* part : {Icon->Host(), Figure.Get(), Count->Host()}) part->SetActive(isThere);
  if (!isThere) return;
  const RewardLook look = RewardHandler::LookOf(rewards.front());
  const UnitPrototype* somebody = Units.Find(look.Unit);
  if (somebody && somebody->UnitType == UnitType::Tower) somebody = nullptr;  // too tall for a lantern
  Figure->SetActive(somebody);
  if (somebody) AddUnitPreview(Figure, *somebody, look.Skin);
  Icon->SetSpriteName(somebody ? "" : look.Icon.empty() ? look.Portrait : look.Icon);
  Count->SetText(look.IsCounted ? engine::Format("{0:n0}", rewards.front().Count) : "");
  Tip->ToolTipKeyTitle = look.Name;
  Tip->ToolTipKeyText = look.Description;
}

}  // namespace game
