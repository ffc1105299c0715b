/*
 * Fills one cell with a tier's division, places, move, chest and reward. The two text helpers put
 * their value into a token of I18NManager and then fetch the text that uses it, so the token has
 * to be set first.
 */
#include "features/older/league/LbTierRewardWidget.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/older/RewardIconQuantityPair.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/league/DivisionPrototype.h"
#include "features/older/league/DivisionTierPrototype.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"

namespace game {

namespace {

// "Place 1-3"
std::string RankText(const DivisionTierPrototype& tier) {
  // A tier for a single place shows one number: 1 to 1 gives "1", 1 to 3 gives "1-3".
  I18NManager::SetToken("rk", tier.RangeStart == tier.RangeEnd
                                  ? engine::ToText(tier.RangeStart)
                                  : engine::Format("{0}-{1}", tier.RangeStart, tier.RangeEnd));
  return GameManager::GetText("UI_LB_TIER_REWARD");
}

// "Goes up to Dry"
std::string MoveText(const DivisionTierPrototype& tier) {
  const DivisionPrototype* after = tier.DivisionAfter();
  // Empty too when the move leads past the last division, such as one up from rank 1 when no
  // division has rank 0.
  if (tier.DivisionMove == 0 || !after) return "";
  I18NManager::SetToken("div", engine::Language::Text(after->LocKey));
  return GameManager::GetText(tier.DivisionMove > 0 ? "UI_DIVISION_CHANGE_PROMOTE"
                                                    : "UI_DIVISION_CHANGE_DEMOTE");
}

}  // namespace

void LbTierRewardWidget::Init(const DivisionTierPrototype& tier) {
  const DivisionPrototype& division = LeagueDivisions[tier.DivisionId];
  Trophy->SetSpriteName(division.Icon);
  Division->SetTerm(division.LocKey);
  RankLabel->SetText(RankText(tier));
  MoveLabel->SetText(MoveText(tier));
  const ChestPrototype* chest = Chests.Find(tier.ChestId);
  // The tier may name no known chest; the icon is then hidden. Setting it both ways matters when a
  // cell is filled again with another tier.
  Chest->Host()->SetActive(chest);
  if (chest) Chest->SetSpriteName(chest->Template);
  // An amount of 0 or less hides the reward.
  Reward->Host()->SetActive(tier.RewardAmount > 0);
  Reward->Init(tier.RewardType, tier.RewardAmount, tier.RewardArg);
}

REGISTER(LbTierRewardWidget)

}  // namespace game
