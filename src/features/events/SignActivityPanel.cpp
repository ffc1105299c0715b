/*
 * Draws the page of the sign activity that is chosen in the hub: its picture, its texts and a
 * lantern for each day. The page asks the hub for the id at each Refresh and gives it, with a day
 * counted from 1, to the cells. A cell takes its state from the player's record and its present
 * from the table, and remembers both numbers for its buttons.
 */
#include "activity.pb.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/events/ActivityCommands.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "features/events/SevendayRewardPrototype.h"
#include "features/goodmorning/LanternItem.h"
#include "model/PlayerData.h"
#include "platform/AdTipsDialog.h"

namespace game {

namespace {

class SevendayRewardMainDialogRightInfoRewardCell final : public LanternItem {
 public:
  engine::Ref<engine::SceneObject> Missed;  // it waits for an advert
  engine::Ref<engine::ui::Sprite> Better;   // a star, when there is more than usual in it
  FIELDS(LanternItem, Missed, Better)

  void OnInit(int id, int day) {
    // The activity must be in the record, as the result is used unchecked. The page makes sure of
    // it before it calls this.
    const auto& info = *PlayerData::Get().Record<PlayerSignActivity>().Activities().Find(id);
    const RewardReceiveState state = info.StateOf(day);
    m_Present = {id, day};
    // A missed day is passed as Locked, too, and gets its own look below. The third number is the
    // days still to wait: day 5 seen on day 3 gives 2, and a past day gives a negative one.
    Show(state == RewardReceiveState::Receive     ? PrizeState::Claimable
         : state == RewardReceiveState::OnReceive ? PrizeState::Claimed
                                                  : PrizeState::Locked,
         day, day - info.LoginDay, {SevendayRewardDatas[id].Rewards[day - 1]});
    Missed->SetActive(state == RewardReceiveState::Not);
    // Must come after Show, which has just set up the lantern: a missed day has nothing to wait
    // for.
    if (Missed->IsActive()) Waiting->SetActive(false);
    ShowQuality(SevendayRewardDatas[id].RewardQuality, day);
  }

  void OnClaim() {
    ReceiveSignRequest request;
    request.set_id(m_Present.Id);
    request.set_day(m_Present.Day);
    ReceiveSignActivityRewardCommand.Send(request);
  }
  void OnAd() {
    constexpr int missedPresent = 15;
    AdTipsDialog::Ask(missedPresent, m_Present.Parameter());
  }
  METHODS(LanternItem, OnClaim, OnAd)

 private:
  void ShowQuality(const std::vector<int>& qualities, int day) {
    constexpr float size = 20, more = 14;  // each step above what is usual
    // A day without an entry counts as quality 1, which is 0 above the usual and shows no star.
    // Quality 3 is 2 above, so the star measures 20 + 2 * 14 = 48.
    const int above = (day <= std::ssize(qualities) ? qualities[day - 1] : 1) - 1;
    Better->Host()->SetActive(above > 0 && !Burning->IsActive());
    Better->SetSize(size + more * static_cast<float>(above), size + more * static_cast<float>(above));
  }

  MissedPresent m_Present;
};

class SevendayRewardMainDialogRightInfo final : public Refreshed {
 public:
  engine::Ref<engine::ui::Sprite> Picture;
  engine::Ref<engine::Localizer> Name, Desc;
  engine::Ref<engine::SceneObject> Lanterns;  // one for each day
  FIELDS(Refreshed, Picture, Name, Desc, Lanterns)

  void Refresh() override {
    const int id = Host()->FindInParents<SevendayRewardMainDialog>()->CurLeftCell().Id;
    // The chosen event may be of another kind, or gone from the record. The page then stays as it
    // is, and no cell looks for a missing activity.
    if (!PlayerData::Get().Record<PlayerSignActivity>().Activities().Contains(id)) return;
    const SevendayRewardPrototype& row = SevendayRewardDatas[id];
    Picture->SetSpriteName(row.Icon);
    Name->SetTerm(row.Name);
    Desc->SetTerm(row.Desc);
    for (int i = 0; i < Lanterns->ChildCount(); ++i) {
      // Lanterns beyond the list of rewards are hidden; day i + 1 belongs to child i.
      const bool isThere = i < std::ssize(row.Rewards);
      Lanterns->Child(i)->SetActive(isThere);
      if (isThere) Lanterns->Child(i)->Get<SevendayRewardMainDialogRightInfoRewardCell>()->OnInit(id, i + 1);
    }
  }
};

REGISTER(SevendayRewardMainDialogRightInfoRewardCell)
REGISTER(SevendayRewardMainDialogRightInfo)

}  // namespace

}  // namespace game
