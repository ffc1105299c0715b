/*
 * Shows the level pass as a track of steps and lets the player begin it, buy its second row and
 * claim rewards. Steps() is rebuilt from the table and the player's record for Init, Refresh and
 * ClaimAll, so no reward state is kept here. The buttons only start a request, a payment or
 * another feature.
 */
#include "features/passes/LevelRewardDialog.h"

#include "battleToken.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/passes/LevelPassPrototype.h"
#include "features/passes/PassCommands.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/shop/Recharge.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/TakeAll.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardTrack.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

constexpr const char* TravelPass = "STORYPASS";  // its door

const PlayerLevelPass& Pass() {
  return PlayerData::Get().Record<PlayerLevelPass>();
}

// The pass is on offer until both rows of the whole table are taken; a player without the second
// row therefore keeps seeing it.
const FeatureDoor door("LEVELPASS", [] { DialogManager::PopDialog<LevelRewardDialog>()->Init(); },
                       {.IsOnOffer = [] { return !Pass().IsPlayerReceiveAll(LevelPassDatas.Size()); }});

// Keeps the table's order, one step for each row, because ClaimAll turns a step's index back into
// a row.
std::vector<TrackStep> Steps() {
  const int level = PlayerData::Get().PlayerLevel();
  std::vector<TrackStep> steps;
  for (const LevelPassPrototype& row : LevelPassDatas) {
    TrackStep& step = steps.emplace_back();
    step.Mark = engine::ToText(row.RequiredPlayerLevel);
    const bool isReached = row.RequiredPlayerLevel <= level;
    // Whoever has reached it, and bought the second row, only has to begin.
    step.Condition = isReached ? engine::Language::Text("Pass/Level/Once")
                               : engine::Language::Text("Pass/Level/At", {{"A1", step.Mark}});
    step.Place = isReached ? TrackPlace::Behind : TrackPlace::Ahead;
    step.Prizes = {{row.NormalReward, Pass().GetRewardState(row, false)},
                   {row.HighReward, Pass().GetRewardState(row, true)}};
  }
  // Needs the Place of every step, so it comes after the loop.
  MarkPlace(steps);
  return steps;
}

void ClaimAll() {
  std::vector<int> ids;
  // ClaimableOf gives indexes, while the request wants Ids: place 0 stands for the first row,
  // whatever its Id. Without room in the bag the list is empty.
  for (const int place : ClaimableOf(Steps())) ids.push_back(LevelPassDatas.At(place).Id);
  TakeAll(ReceiveLevelPassCommand, &ReceiveBattleLevelTokenRewardRequest::set_id, ids);
}

}  // namespace

void LevelRewardDialog::Init() {
  Track->Show(Steps(), {this, &ClaimAll});
}

void LevelRewardDialog::Refresh() {
  const std::string level = engine::ToText(PlayerData::Get().PlayerLevel());
  You->SetParameter("A1", level);
  Level->SetText(level);
  // Offer and Buy never show together: first the player begins, then he can buy the second row,
  // and with both done neither is left.
  Offer->SetActive(!Pass().IsDiamond);
  Cost->SetData(PlayerLevelPass::PriceToBegin());
  Buy->SetActive(Pass().IsDiamond && !Pass().IsRecharge);
  // OnBuy makes the same test, so the text matches what the button does: lead to the other pass,
  // or charge the price shown.
  const bool isSoldWithTravelPass = FeatureDoor::IsOpen(TravelPass);
  BuyText->Get<engine::Localizer>()->SetTerm(isSoldWithTravelPass ? "UI/LevelPass/ActivateStoryPass" : "");
  if (!isSoldWithTravelPass) BuyText->SetText(PriceOfRecharge(PlayerLevelPass::Product));
  Track->Refresh(Steps());
}

void LevelRewardDialog::OnBegin() {
  const Price price = PlayerLevelPass::PriceToBegin();
  // Stops before the question is asked when the price can't be paid. The command goes out only
  // from the dialog's callback.
  if (price.WhyNotPay().Tell()) return;
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "Pass/Level/BeginNow",
                                                     {engine::Nobody, [] { BuyLevelPassCommand.Send(); }},
                                                     nullptr, {{"A1", engine::ToText(price.Amount, "n0")}});
}

void LevelRewardDialog::OnBuy() {
  if (FeatureDoor::IsOpen(TravelPass)) return FeatureDoor::Enter(TravelPass);
  StartRecharge(PlayerLevelPass::Product);
}

REGISTER(LevelRewardDialog)

}  // namespace game
