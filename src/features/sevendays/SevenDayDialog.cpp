/*
 * Shows the first week as a jar that fills with each reward taken, and lets the player open the
 * box on top. Refresh derives everything from the week's record, so claims made in the panel and
 * the box's own command both show up through it. It also closes the dialog once the last claim is
 * made.
 */
#include "features/sevendays/SevenDayDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/sevendays/SevenDayPanel.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/ClosesWhenTaken.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"
#include "weekly.pb.h"

namespace game {

namespace {

const PlayerSevenDayTasks& Week() {
  return PlayerData::Get().Record<PlayerSevenDayTasks>();
}

const SevenDayBoxPrototype& Box() {
  // Unlike the lookup in IsBoxWaiting, this one has no answer for a missing row, so the round must
  // have a box. The door keeps the dialog shut while the round is 0.
  return SevenDayBoxDatas[Week().Round];
}

const FeatureDoor door("WeeklyReward", [] { DialogManager::PopDialog<SevenDayDialog>(); },
                       {.IsOnOffer = [] { return Week().Round != 0 && !Week().IsClose; },
                        .NotNow = "Error/TIPS/Jump"});

}  // namespace

void SevenDayDialog::OnEnable() {
  // Reset before the base class goes on, so that a dialog opened with nothing to take is not
  // closed at once.
  m_IsAnythingLeft = false;
  AbstractDialog::OnEnable();
}

void SevenDayDialog::Refresh() {
  // Of the jar's height: its ground, and where the box is with no reward taken and at the lid.
  constexpr float ground = 0.075f, lowest = 0.12f, highest = 0.66f;
  const int taken = Week().GetAllCompleteTaskNum(), needed = std::max(Box().RequiredTaskNum, 1);
  Count->SetText(engine::Format("{0} / {1}", taken, needed));
  const engine::Rect jar = Water->Area();
  engine::Rect water = jar;
  // Capped at 1, as more rewards can be taken than the box needs.
  const float full = std::min(static_cast<float>(taken) / static_cast<float>(needed), 1.f);
  // With 5 of 10 taken the water stands at 0.12 + 0.54 * 0.5 = 0.39 of the jar's height.
  water.Height *= lowest + (highest - lowest) * full;
  Water->Get<engine::ui::Mask>()->SetWindow(water);
  Surface->SetLocalPosition({0, water.Top(), 0});
  // The waves move with the surface, so their window is shifted back by the water's top and stays
  // fixed on the jar.
  Waves->SetWindow({jar.X, jar.Y + jar.Height * ground - water.Top(), jar.Width, jar.Height});
  OpenText->SetTerm(Week().IsBoxReward ? "OnReceived" : "SevenDays/Open");
  Open->SetEnabled(Week().IsBoxWaiting());
  const bool isAnythingLeft = Week().HasTaskCanGet() || Week().IsBoxWaiting();
  // Closes only on the change from something to take to nothing; the exchange stores the new state
  // for the next refresh.
  if (std::exchange(m_IsAnythingLeft, isAnythingLeft) && !isAnythingLeft) Get<ClosesWhenTaken>()->CloseSoon();
}

void SevenDayDialog::OnReceiveBox() {
  ReceiveBoxRewardRequest request;
  request.set_boxid(Box().Id);
  ReceiveBoxRewardCommand.Send(request);
}

void SevenDayDialog::OnClickBox() {
  DialogManager::PopDialog<RewardDialog>()->Preview(RewardManager::GetRewardDatas(Box().RewardId),
                                                    "UI/SEVENDAY/BoxName");
}

REGISTER(SevenDayDialog)

}  // namespace game
