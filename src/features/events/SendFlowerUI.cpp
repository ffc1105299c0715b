/*
 * Draws the event panel on which two characters compete for flowers, and sends what the player
 * gives or claims. SendFlowerUI redraws everything in Refresh: it hands the tables' rows to a cell
 * for each character and each reward, then sets the bar and the basket. The numbers come from the
 * flower record of the SendFlowerActivity, read again at each use, so the cells keep no copy of
 * them. Clicks send commands, and a routine fetches the votes again and again while drawing is
 * left to Refresh.
 */
#include "activity_flowers.pb.h"
#include "activity_list.pb.h"
#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/bag/ItemNumberSelectDialog.h"
#include "features/events/ActivityCommands.h"
#include "features/events/FlowerLevelPrototype.h"
#include "features/events/FlowerPKPrototype.h"
#include "features/events/FlowerTimesPrototype.h"
#include "features/events/FlowerWinInfoDialog.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardManager.h"
#include "model/UnitSkinPrototype.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const ::ActivityFlowerInfo& Flowers() {
  return PlayerData::Get().Record<PlayerActivities>().Of(ActivityTag::SendFlowerActivity).flowerinfo();
}

// What this player gave, summed over the characters he has an entry for. The votes of GetNPCFlower
// come from another list and are not part of it.
int GetPlayerTotalFlowerCount() {
  int count = 0;
  for (const ::ActivityFlowerIntimacy& one : Flowers().intimacy()) count += one.totalflowercount();
  return count;
}

// One without an entry counts as having no votes, so the cells and the basket can be drawn before
// the first vote.
int GetNPCFlower(int id) {
  for (const ::ValentinePkInfo& votes : Flowers().info())
    if (votes.id() == id) return votes.count();
  return 0;
}

// The total is compared first: a row for 15 flowers is Locked at 12 whatever the received list
// says. At 15 it turns Claimable, and stays so until its id is in that list.
PrizeState GetRewardState(const FlowerTimesPrototype& row) {
  if (GetPlayerTotalFlowerCount() < row.Times) return PrizeState::Locked;
  return std::ranges::count(Flowers().receivedlist(), row.Id) > 0 ? PrizeState::Claimed
                                                                  : PrizeState::Claimable;
}

bool HasReward() {
  return FlowerTimesDatas.FindFirst(
      [](const FlowerTimesPrototype& row) { return GetRewardState(row) == PrizeState::Claimable; });
}

// Constructing it registers the panel with the hub. The name must equal that of the panel's
// object, as the hub shows the panel whose name matches.
const EventPanel panel(ActivityTag::SendFlowerActivity, {"Flowers", "event-flower-quarrel", &HasReward});

// One of the two who quarrel.
class FlowerNPCItem final : public engine::Component {
 public:
  // Selects the row of FlowerPKDatas, the votes and the intimacy, and is sent with the flowers.
  // The two cells must differ in it.
  int ID = 1;
  engine::Ref<engine::ui::Sprite> Portrait, Flower;
  engine::Ref<engine::Localizer> Name, Level;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Label> Exp, Votes, Owned;
  FIELDS(Component, ID, Portrait, Flower, Name, Level, Bar, Exp, Votes, Owned)

  void SetData() {
    const FlowerPKPrototype& row = FlowerPKDatas[ID];
    const Price flower = row.VoteItem;
    Flower->SetSpriteName(flower.Icon());
    Owned->SetText(engine::Format("× {0:n0}", flower.Owned()));
    Votes->SetText(engine::Format("{0:n0}", GetNPCFlower(ID)));
    // Without skins for this row, the portrait and the name stay as they were.
    if (const UnitSkinPrototype* skins = FindUnitSkinPrototype(row.ShowSkin)) {
      // The position in the list counted from 1: the second skin gives 1 + 1 = 2.
      const auto number = std::ranges::find(skins->SkinIdList, row.ShowSkin) - skins->SkinIdList.begin() + 1;
      Portrait->SetSpriteName(skins->Skin(static_cast<int>(number)).Icon + "-large");
      Name->SetTerm(Units[skins->Id].LocKey);
    }
    // The player may have no entry for this character yet. Then level, bar and text are left
    // untouched.
    for (const ::ActivityFlowerIntimacy& one : Flowers().intimacy())
      if (one.id() == ID) ShowFriendship(one);
  }

  void OnSendBtnClick() {
    const Price flower = FlowerPKDatas[ID].VoteItem;
    // Whoever can't pay for a flower stops here, before the picker opens.
    if (flower.WhyNotPay().Tell()) return;
    constexpr int limit = 74, usualLimit = 10;
    // The most that can be given at once comes from the system table, or is 10 where the table has
    // no such row.
    const int atMost = SystemDatas.Contains(limit) ? SystemPara(limit) : usualLimit;
    // Takes the id by value and nothing of this component, so it can still run when the panel is
    // gone.
    auto give = [id = ID](int count) {
      ActivityFlowerSendFlowerRequest request;
      request.set_id(id);
      request.set_count(count);
      SendFlowerCommand.Send(request, {engine::Nobody, [](const ActivityFlowerSendFlowerResponse&) {
                                         engine::PlaySound("reward.lands");
                                       }});
    };
    DialogManager::PopDialog<ItemNumberSelectDialog>()->SetData(flower.Id, atMost, "Events/Flowers/Give",
                                                                {engine::Nobody, give});
  }
  void OnBoxClick() { DialogManager::PopDialog<FlowerWinInfoDialog>()->SetData(ID); }
  METHODS(Component, OnSendBtnClick, OnBoxClick)

 private:
  void ShowFriendship(const ::ActivityFlowerIntimacy& one) {
    // A row that needs 0 marks the highest level. It gets a full bar and no numbers, which also
    // avoids a division by zero. With 8 of 20 the bar stands at 0.4.
    const int needed = FlowerLevelDatas[one.level()].Exp;
    const bool isHighest = needed == 0;
    Level->SetTerm(isHighest ? "UI/FlowerActivity/LevelMax" : "UI/FlowerActivity/IntimacyLevel");
    Level->SetParameter("A1", engine::ToText(one.level()));
    Exp->SetText(isHighest ? "" : engine::Format("{0:n0} / {1:n0}", one.exp(), needed));
    Bar->SetValue(isHighest ? 1 : static_cast<float>(one.exp()) / static_cast<float>(needed));
  }
};

// A reward for so many flowers, whoever got them.
class TimesRewardItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Times;
  engine::Ref<BaseItemCell> Reward;
  FIELDS(Component, Times, Reward)

  void SetData(const FlowerTimesPrototype& row) {
    Times->SetText(engine::ToText(row.Times));
    ShowPrize(*Reward, row.Reward, GetRewardState(row));
    // Keeps the address of the row, so SetData must be given the row of the table itself and not a
    // temporary copy.
    Reward->SetClickCB({engine::Nobody, [row = &row](BaseItemCell*) { OnClick(*row); }});
  }

 private:
  // The state is worked out at the click, not taken from the drawing, since flowers or claims may
  // have come in between. A request is sent for a claimable row only; a locked one shows a
  // preview.
  static void OnClick(const FlowerTimesPrototype& row) {
    if (GetRewardState(row) == PrizeState::Claimed) return TipDialog::Show("UI/Knapsack/Info/BagTypeTips1");
    if (GetRewardState(row) == PrizeState::Locked)
      return DialogManager::PopDialog<RewardDialog>()->Preview(RewardManager::GetRewardDatas(row.Reward),
                                                               "UI/Activity/RewardPreview");
    ActivityFlowerGetRewardRequest request;
    request.set_id(row.Id);
    GetFlowerRewardCommand.Send(request);
  }
};

// Two people, one question: who gets more flowers?
class SendFlowerUI final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> People, Basket, Rules;
  engine::Ref<engine::ui::Grid> TimesRewards;
  engine::Ref<engine::SceneObject> TimesRewardTemplate;
  engine::Ref<engine::ui::ProgressBar> Progress;
  engine::Ref<engine::Localizer> FlowerCount, ReachMinTimes;
  FIELDS(Refreshed, People, Basket, Rules, TimesRewards, TimesRewardTemplate, Progress, FlowerCount,
         ReachMinTimes)

  void OnRules() { Rules->SetActive(true); }
  void OnCloseRules() { Rules->SetActive(false); }
  METHODS(Refreshed, OnRules, OnCloseRules)

  void OnEnable() override {
    OnCloseRules();
    Refresh();
    StartRoutine(FollowVotes());
  }

  void Refresh() override {
    // Every child of People must carry a FlowerNPCItem, as the result is used unchecked.
    for (int i = 0; i < People->ChildCount(); ++i) People->Child(i)->Get<FlowerNPCItem>()->SetData();
    std::vector<const FlowerTimesPrototype*> rows;
    for (const FlowerTimesPrototype& row : FlowerTimesDatas) rows.push_back(&row);
    // The greatest number comes first, so the reward that is easiest to reach is the last child.
    // The table itself keeps its order, which PartOfRewards needs.
    std::ranges::stable_sort(rows, std::greater(), &FlowerTimesPrototype::Times);
    TimesRewards->Show(rows, TimesRewardTemplate,
                       [](TimesRewardItem& item, const FlowerTimesPrototype* row) { item.SetData(*row); });
    const int given = GetPlayerTotalFlowerCount();
    Progress->SetValue(PartOfRewards(given));
    FlowerCount->SetParameter("A1", engine::ToText(given));
    // The requirement of row 1 is used for both characters, and is compared with what the player
    // gave to them together.
    ReachMinTimes->SetTerm(given < FlowerPKDatas[1].RequireVoteNum ? "UI/FlowerActivity/WinReward/Tips2"
                                                                   : "UI/FlowerActivity/WinReward/Tips1");
    MoveBasket();
  }

 private:
  // Each reward has as much of the bar as the others.
  static float PartOfRewards(int given) {
    // Adds up how far each step between two rewards is done. With rewards at 5, 15 and 30 flowers
    // and 10 given, that is 1 + 5/10 + 0 = 1.5 steps of 3, half of the bar. The rows must ascend
    // by Times, because each one is measured from the one before.
    float steps = 0;
    int reached = 0;
    for (const FlowerTimesPrototype& row : FlowerTimesDatas) {
      // At least 1, so that two rows with the same number don't divide by zero.
      const int needed = std::max(row.Times - reached, 1);
      steps += std::clamp(static_cast<float>(given - reached) / static_cast<float>(needed), 0.f, 1.f);
      reached = row.Times;
    }
    return steps / static_cast<float>(std::max(FlowerTimesDatas.Size(), 1));
  }

  // To whoever leads.
  void MoveBasket() {
    constexpr float farthest = 90, pixelsForAll = 2000;
    // The ids are fixed: 1 stands at the left, 2 at the right, and a positive lead moves the
    // basket to the right.
    const auto left = static_cast<float>(GetNPCFlower(1)), right = static_cast<float>(GetNPCFlower(2));
    // The lead is a share of all votes. 490 against 510 gives 20 / 1000 = 0.02, which is 40
    // pixels; from 0.045 on the basket stays at its farthest, 90. Without votes it is divided by 1
    // and the basket rests in the middle.
    const float lead = (right - left) / std::max(left + right, 1.f);
    Basket->SetLocalPosition({std::clamp(lead * pixelsForAll, -farthest, farthest), 0, 0});
  }

  engine::Routine FollowVotes() {
    constexpr float first = 1, next = 10;
    // The first fetch follows soon after the panel opens, the later ones every ten seconds. The
    // loop has no end of its own.
    for (float seconds = first;; seconds = next) {
      co_await engine::RealSeconds(seconds);
      GetFlowePKInfoCommand.Fetch();
    }
  }
};

REGISTER(FlowerNPCItem)
REGISTER(TimesRewardItem)
REGISTER(SendFlowerUI)

}  // namespace

}  // namespace game
