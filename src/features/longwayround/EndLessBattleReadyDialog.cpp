/*
 * Shows the day's score as a place on a road, with the presents beside it and the ways to earn
 * points. Refresh reads today's record and fills the texts, the presents and the place, and
 * ShowPlace starts Walk when the place has changed. Claims go out as requests and leave the record
 * untouched here, so a present looks taken once the record says so and Refresh has run again.
 */
#include "features/longwayround/EndLessBattleReadyDialog.h"

#include "endless.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/challenges/ChallengeEntry.h"
#include "features/challenges/ChallengeReward.h"
#include "features/challenges/RaceBattleRankDialog.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/longwayround/EndLessModeRankPrototype.h"
#include "features/longwayround/EndLessModeRewardPrototype.h"
#include "features/longwayround/PlayerEndless.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// Travels in the same id field as a present's own Id, so no row should use 0.
constexpr int AllOfThem = 0;  // in place of a present

// The pointer can be null while today's data is not known. Refresh and OnRanks check it first, and
// SetData relies on the check in Refresh.
const std::shared_ptr<::EndlessInfo>& Today() {
  return PlayerData::Get().Record<PlayerEndless>().EndLessActivityData;
}

void Claim(int present) {
  EndlessRewardRequest request;
  request.set_id(present);
  GetEndlessRewardCommand.Send(request);
}

// Beside the road, with the points that it needs.
class EndLessPresent final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Item;
  engine::Ref<engine::ui::Label> Points;
  engine::Ref<engine::SceneObject> RedPoint, Large;
  FIELDS(Component, Item, Points, RedPoint, Large)

  void SetData(const EndLessModeRewardPrototype& row) {
    m_Id = row.Id;
    Large->SetActive(row.IsBigReward != 0);
    // The present is the same row for all players, but its contents depend on the group; the cell
    // shows just the first reward.
    const auto rewards = RewardManager::GetRewardDatas(RewardsOfGroup(row, Today()->endlessareaid()));
    if (!rewards.empty()) Item->SetData(rewards.front());
    const bool isTaken = std::ranges::count(Today()->rewardid(), row.Id) > 0;
    Item->SetReceived(isTaken);
    // Reaching the needed score exactly is enough: with 250 needed, a best score of 250 makes an
    // untaken present claimable. IsAnythingToClaim in EndlessBattles.cpp uses the same rule and
    // must agree with it.
    m_IsClaimable = !isTaken && Today()->maxscore() >= row.RewardNeedScore;
    Item->Glow->SetActive(m_IsClaimable);
    RedPoint->SetActive(m_IsClaimable);
    Item->SetClickCB({this, [this](BaseItemCell*) { OnClick(); }});
    Points->SetText(engine::ToText(row.RewardNeedScore, "n0"));
  }
  bool IsClaimable() const { return m_IsClaimable; }

  // The cell reacts to clicks in any condition, so the check here keeps taken and unreached
  // presents from sending a request.
  void OnClick() {
    if (m_IsClaimable) Claim(m_Id);
  }
  METHODS(Component, OnClick)

 private:
  int m_Id = 0;
  bool m_IsClaimable = false;
};

REGISTER(EndLessPresent)

std::vector<ChallengeReward> RankRewards(int group) {
  std::vector<ChallengeReward> rewards;
  for (const EndLessModeRankPrototype& row : EndLessModeRankDatas)
    rewards.push_back({.Text = RankText(row.RankPercent), .Rewards = RewardsOfGroup(row, group)});
  return rewards;
}

}  // namespace

void EndLessBattleReadyDialog::OnEnable() {
  AbstractDialog::OnEnable();
  Entry->SetBattle({BattleType::Endless});
}

void EndLessBattleReadyDialog::Refresh() {
  if (!Today()) return;
  Group->SetTerm(EndLessModeDatas[Today()->endlessareaid()].GroupName);
  TodayScore->SetParameter("Value", engine::ToText(Today()->maxscore(), "n0"));
  ShowScores();
  ShowPlace(Today()->maxscore());

  int claimable = 0;
  // The children are fixed places that rows are laid into by position. Surplus children are
  // hidden, and rows beyond the last child are not shown.
  for (int i = 0; i < Presents->ChildCount(); ++i) {
    const bool isThere = i < EndLessRewardsModeDatas.Size();
    Presents->Child(i)->SetActive(isThere);
    if (!isThere) continue;
    auto* present = Presents->Child(i)->Get<EndLessPresent>();
    present->SetData(EndLessRewardsModeDatas.At(i));
    claimable += present->IsClaimable();
  }
  // Appears from two claimable presents on; a single one can be clicked itself.
  ClaimAll->SetActive(claimable > 1);
}

// By rules of {seconds for each step, points for each step}, and of {points for a soldier, for a hero}.
void EndLessBattleReadyDialog::ShowScores() const {
  // Row 1 holds the scoring rules for all groups, and the battle's own scoring reads the same row.
  const EndLessModePrototype& battle = EndLessModeDatas[1];
  // The order must match the children of Scores, which are taken by position.
  const std::vector<int>* rules[] = {&battle.BaseTimeScore, &battle.ExtraTimeScore, &battle.UnitScore};
  for (int i = 0; const std::vector<int>* rule : rules) {
    engine::SceneObject* line = Scores->Child(i++);
    // A rule needs two numbers, or its line is hidden. A time rule of {10, 5} puts 10 into the
    // text and "+5" beside it.
    line->SetActive(rule->size() > 1);
    if (rule->size() < 2) continue;
    line->Find("Text")->Get<engine::Localizer>()->SetParameter("A1", engine::ToText(rule->at(0)));
    line->Find("Points")->Get<engine::ui::Label>()->SetText("+" + engine::ToText(rule->at(1)));
  }
}

void EndLessBattleReadyDialog::ShowPlace(int64_t score) {
  constexpr float pointsBetween = 125;
  // A score of 300 gives place 2.4, and the last point of Way is the limit. Converting the size to
  // float before subtracting matters: an empty Way then gives -1, which equals the initial
  // m_Place, so no walk starts.
  const float place = std::min(static_cast<float>(score) / pointsBetween, static_cast<float>(Way.size()) - 1);
  // The target is stored before the walk begins, so refreshing with an unchanged score doesn't
  // start it again. The first time, the old value of -1 is raised to 0 and the walk begins at the
  // start of the road.
  const float before = std::exchange(m_Place, place);
  if (before != place) StartRoutine(Walk(std::max(before, 0.f), place));
}

engine::Routine EndLessBattleReadyDialog::Walk(float from, float to) {
  constexpr float seconds = 0.9f;
  // Goes from 0 to 1 in 0.9 seconds of frame time, capped so that a long frame can't carry her
  // past the target.
  for (float done = 0;; done = std::min(done + engine::Clock::FrameTime() / seconds, 1.f)) {
    const float place = from + (to - from) * done;
    const auto last = static_cast<size_t>(place);
    // At the last point there is no next one, so it serves as its own neighbour.
    const engine::Vector3& next = Way[std::min(last + 1, Way.size() - 1)];
    // Place 2.4 lies four tenths of the way from Way[2] to Way[3].
    Here->SetLocalPosition(Way[last] + (next - Way[last]) * (place - static_cast<float>(last)));
    // Tested after the move, so the end position is set before the routine stops.
    if (done >= 1) co_return;
    co_await engine::NextFrame();
  }
}

void EndLessBattleReadyDialog::OnClaimAll() {
  Claim(AllOfThem);
}

void EndLessBattleReadyDialog::OnRanks() {
  if (!Today()) return;
  DialogManager::PopDialog<RaceBattleRankDialog>()->OnInit(PlayerEndless::RankingOf(*Today()),
                                                           RankRewards(Today()->endlessareaid()));
}

REGISTER(EndLessBattleReadyDialog)

}  // namespace game
