/*
 * Shows steps in a scrolling grid, with a cell for each step and cells for its prizes within it.
 * Show and Refresh hand the steps to the grid, and FillItem passes each prize on to a
 * TrackPrizeCell. A tap goes back the other way, through the callback bound in FillItem to
 * RewardTrack::Claim and from there to the one given to Show. Refresh leaves that callback as it
 * is, so Show has to come first.
 */
#include "ui/RewardTrack.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

class TrackPrizeCell final : public engine::Component {
 public:
  int Room = 1;  // for so many rewards
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::ui::Label> Condition;
  engine::Ref<engine::SceneObject> Claim, Lock, Check;
  FIELDS(Component, Room, Rewards, Condition, Claim, Lock, Check)

  void SetData(const TrackStep& step, const TrackPrize& prize, engine::Callback<> onClaim) {
    m_OnClaim = std::move(onClaim);
    const bool isClaimable = prize.State == PrizeState::Claimable;
    // A claimable prize has its own look wherever its step lies; otherwise the place decides.
    Get<engine::ui::Sprite>()->SetSpriteName(isClaimable                       ? "row-own"
                                             : step.Place == TrackPlace::Ahead ? "row"
                                                                               : "row-paper");
    const auto rewards = RewardManager::GetRewardDatas(prize.Rewards);
    // With Room 1 and three rewards, just the first is shown; with fewer rewards than Room, the
    // range ends at the last of them.
    const auto shown = std::min<ptrdiff_t>(Room, std::ssize(rewards));
    BaseItemCell::ShowAll(*Rewards, {rewards.begin(), rewards.begin() + shown});
    Claim->SetActive(isClaimable);
    Lock->SetActive(prize.State == PrizeState::NotBought);
    Check->SetActive(prize.State == PrizeState::Claimed);
    // Emptied for the other states, so that a cell filled again doesn't keep an old condition.
    Condition->SetText(prize.State == PrizeState::Locked ? step.Condition : "");
  }

  void OnClaim() { m_OnClaim(); }
  METHODS(Component, OnClaim)

 private:
  engine::Callback<> m_OnClaim;
};

class TrackStepCell final : public LoopGridBaseItem<TrackStep> {
 public:
  engine::Ref<engine::ui::Sprite> Pin;
  engine::Ref<engine::ui::Label> Mark;
  engine::Ref<engine::SceneObject> Prizes;  // one child for each
  FIELDS(Component, Pin, Mark, Prizes)

  void FillItem(const std::vector<TrackStep>& steps, int index) override {
    const TrackStep& step = steps[index];
    // Indexed by the value of TrackPlace: the order here must follow Ahead, Here, Behind.
    constexpr const char* pins[] = {"stage-locked", "stage-now", "stage-done"};
    Pin->SetSpriteName(pins[static_cast<int>(step.Place)]);
    Mark->SetText(step.Mark);
    // The template sets how many prizes fit. Children without a prize are hidden, and prizes
    // beyond the last child aren't shown.
    for (int i = 0; i < Prizes->ChildCount(); ++i) {
      const bool isThere = i < std::ssize(step.Prizes);
      Prizes->Child(i)->SetActive(isThere);
      if (isThere)
        Prizes->Child(i)->Get<TrackPrizeCell>()->SetData(
            step, step.Prizes[i], engine::Bind<&RewardTrack::Claim>(Host()->FindInParents<RewardTrack>()));
    }
  }
};

// Goes from the end to the start, so the first claimable step it meets is the last on the track.
// Without one it has noted the step marked Here, or returns 0, as for an empty list.
int Beginning(const std::vector<TrackStep>& steps) {
  int here = 0;
  for (int i = static_cast<int>(steps.size()) - 1; i >= 0; --i) {
    if (std::ranges::count(steps[i].Prizes, PrizeState::Claimable, &TrackPrize::State) > 0) return i;
    if (steps[i].Place == TrackPlace::Here) here = i;
  }
  return here;
}

}  // namespace

void RewardTrack::Show(std::vector<TrackStep> steps, engine::Callback<> onClaim) {
  m_OnClaim = std::move(onClaim);
  // Has to be found before the steps are moved into the grid.
  const int beginning = Beginning(steps);
  Grid->CreateScrollView<TrackStepCell>(std::move(steps));
  // With the step before it, so that one sees where it goes on.
  Grid->MoveToIndex(std::max(beginning - 1, 0));
}

void RewardTrack::Refresh(std::vector<TrackStep> steps) {
  Grid->RefreshData<TrackStepCell>(std::move(steps));
}

REGISTER(TrackPrizeCell)
REGISTER(TrackStepCell)
REGISTER(RewardTrack)

}  // namespace game
