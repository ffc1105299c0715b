/*
 * Shows the player's climb: the floors around the next one, a marker on the whole way, a speech,
 * and a reward that can still be had in time. All of these go by the server's last answer, read
 * through Progress. OnInit resets m_Level, so that the following Refresh builds the list, the
 * marker and the speech; after that they are rebuilt only when the level changes, while the goal
 * and its remaining time are renewed on each Refresh. The cells ask the BattleMode of the tower
 * for rewards, price and enemies.
 */
#include "features/stairs/ClimbingTowerDialog.h"

#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/challenges/RaceBattleRankDialog.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/stairs/PlayerTower.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "features/stairs/TowerChallengeRewardPrototype.h"
#include "foundation/TimeUtils.h"
#include "foundation/TransformExtensions.h"
#include "foundation/VideoManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "rank.pb.h"
#include "settings/SettingUtil.h"
#include "tower.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/UILoopTitleGrid.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

// TowerActivityData must be set. Refresh checks that itself, while OnInit leaves it to whoever
// opens the dialog.
const ::TowerInfoResponse& Progress() {
  return *PlayerData::Get().Record<PlayerTower>().TowerActivityData;
}

bool IsInCellar(int floor) {
  return floor > PlayerTower::TopFloor();
}

// With a top floor of 500, floor 503 is shown as 3.
int ShownNumber(int floor) {
  return IsInCellar(floor) ? floor - PlayerTower::TopFloor() : floor;
}

// The number of rows is the last floor as long as the ids run from 1 without a gap.
int LastFloor() {
  return static_cast<int>(TowerChallengeBattleDatas.Size());
}

// Marks a line that shows a bare room. Real floors count from 1, so it can't be taken for one.
constexpr int emptyFloor = 0;

// A floor, and who waits there.
class ClimbingTowerDialogInfoCell final : public LoopGridBaseItem<int> {
 public:
  engine::Ref<engine::ui::Sprite> Room;
  engine::Ref<engine::SceneObject> Inside, Shade, Done, Now;
  engine::Ref<engine::SceneObject> TowerRoot, HeroRoot, Shield;
  engine::Ref<engine::ui::Label> Name, Level, Stars;
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<CostCell> Price;
  FIELDS(Component, Room, Inside, Shade, Done, Now, TowerRoot, HeroRoot, Shield, Name, Level, Stars, Reward,
         Price)

  void FillItem(const std::vector<int>& floors, int index) override {
    const int floor = m_Floor = floors[index];
    const int next = Progress().level();
    // Goes by the player's level and not by this floor, so that the empty line gets the right room
    // too. ShowFloors never mixes tower and cellar in one list.
    Room->SetSpriteName(IsInCellar(next) ? "stairs-floor-cellar" : "stairs-floor");
    Inside->SetActive(floor != emptyFloor);
    if (floor == emptyFloor) return;
    Name->SetText(ClimbingTowerDialog::FloorName(floor));
    Now->SetActive(floor == next);
    Done->SetActive(floor < next);
    Shade->SetActive(floor > next);
    Shield->SetActive(floor >= next);

    const BattleMode::Traits& mode = BattleMode::Of(BattleType::Tower);
    const auto rewards = mode.Rewards(Battle());
    Reward->Host()->SetActive(floor >= next && !rewards.empty());
    if (!rewards.empty()) Reward->SetData(rewards.front());
    Price->SetData(mode.Price(Battle()));
    ShowNeeds(TowerChallengeBattleDatas[floor].MeantFor);
    ShowEnemies(mode.Enemies(Battle()));
  }

  void OnBattle() { DialogManager::ForceDialog<BattleReadyDialog>()->OnInit(Battle()); }
  METHODS(Component, OnBattle)

 private:
  BattleId Battle() const {
    return {BattleType::Tower, m_Floor, TowerChallengeBattleDatas[m_Floor].StaminaCost, 0};
  }
  // The squad that it takes. The levels of who waits there say less: some come alone, others with half a
  // village.
  void ShowNeeds(const std::vector<int>& levelAndStars) {
    // Anything but a pair of level and stars counts as no advice. This hides the Shield that
    // FillItem has set before, so it has to run after that.
    if (levelAndStars.size() != 2) return Shield->SetActive(false);
    Level->SetText(engine::ToText(levelAndStars[0]));
    Stars->SetText(engine::ToText(levelAndStars[1]));
    Stars->Host()->Parent()->SetActive(levelAndStars[1] > 1);
  }
  void ShowEnemies(const std::vector<std::shared_ptr<HeroData>>& enemies) {
    // A cell can be filled again for another floor, and the figures of the last one would
    // otherwise stand among the new ones.
    for (engine::SceneObject* place : {TowerRoot.Get(), HeroRoot.Get()})
      TransformExtensions::DestroyAllChildren(place);
    for (const auto& enemy : enemies) {
      if (enemy->IsSolider()) continue;
      engine::SceneObject* place = enemy->IsTower() ? TowerRoot : HeroRoot;
      AddUnitPreview(place, *enemy->UnitProto);
      Light(*place);
    }
  }
  // All floors but the next one lie in the dusk.
  void Light(engine::SceneObject& place) const {
    const engine::Color dusk(0.6f, 0.55f, 0.7f);
    auto* figure = place.FindInTree<engine::SkeletonRenderer>();
    if (figure && m_Floor != Progress().level()) figure->Light = dusk;
  }

  int m_Floor = 0;
};

REGISTER(ClimbingTowerDialogInfoCell)

// The first that can still be reached in time, or claimed.
const TowerChallengeRewardPrototype* FindGoal() {
  // The order of the table decides which one is first. LimitTime is multiplied by 1000 to match
  // starttime, and widened before that: from 2,147,484 on, the product would no longer fit into 32
  // bits.
  return TowerChallengeRewardDatas.FindFirst([](const TowerChallengeRewardPrototype& goal) {
    return std::ranges::count(Progress().receiveid(), goal.Id) == 0 &&
           TimeUtils::IsAhead(Progress().starttime() + int64_t{goal.LimitTime} * 1000);
  });
}

}  // namespace

std::string ClimbingTowerDialog::FloorName(int floor) {
  return engine::Language::Text("UI/ClimbingTower/Tips4", {{"Layer", engine::ToText(ShownNumber(floor))}});
}

void ClimbingTowerDialog::OnInit() {
  m_Level = 0;
  RefreshSoon();
  PlayMovie();
}

// Once, when the player comes to the cellar.
void ClimbingTowerDialog::PlayMovie() {
  const char* movie = "TowerTransform";
  // The setting is written only by the callback that goes along with the movie. Where there is no
  // clip it stays 0, and a later visit to the same floor tries again.
  if (Progress().level() != PlayerTower::TopFloor() + 1 || SettingUtil::GetPlayerTowerMovie() != 0) return;
  if (VideoManager::GetVideoClip(movie))
    VideoManager::Instance()->PlayVideo(movie, {engine::Nobody, [] { SettingUtil::SetPlayerTowerMovie(1); }});
}

void ClimbingTowerDialog::Refresh() {
  if (!PlayerData::Get().Record<PlayerTower>().TowerActivityData) return;
  // The exchange hands back the old level and stores the new one, so the three calls below already
  // find the current floor in m_Level.
  if (std::exchange(m_Level, Progress().level()) != Progress().level()) {
    ShowFloors();
    ShowWay();
    ShowSpeech();
  }
  ShowGoal();
}

// Some below the next one and some above it. In the cellar the way leads down.
void ClimbingTowerDialog::ShowFloors() {
  constexpr int behind = 3, ahead = 6, enoughForTheView = 6;
  const bool isInCellar = IsInCellar(m_Level);
  const int lowest = isInCellar ? PlayerTower::TopFloor() + 1 : 1;
  const int highest = isInCellar ? LastFloor() : PlayerTower::TopFloor();
  const int end = std::min(m_Level + ahead, highest);
  std::vector<int> floors;
  // With a top floor of 500, level 50 gives floors 47 to 56. Near the end the list reaches further
  // back to fill the view: level 499 gives 495 to 500. At level 2 it starts at 1.
  for (int floor = std::max(std::min(m_Level - behind, end - enoughForTheView + 1), lowest); floor <= end;
       ++floor)
    floors.push_back(floor);
  // A cellar without any floors gives an empty list, which must not be asked for its front.
  const bool isTopInView = isInCellar ? floors.empty() || floors.front() == lowest : end == highest;
  // Lines run from the top of the screen down. Floors of the tower therefore need falling numbers,
  // while those of the cellar already lead down as they rise.
  if (!isInCellar) std::ranges::reverse(floors);
  if (isTopInView) floors.insert(floors.begin(), emptyFloor);  // behind the title
  // Once the last floor is won, m_Level lies beyond the list, and the last floor is looked for
  // instead. Reversing and inserting both move the lines, so this has to come after them.
  const auto next = static_cast<int>(std::ranges::find(floors, std::min(m_Level, end)) - floors.begin());
  Floors->CreateScrollView<ClimbingTowerDialogInfoCell>(std::move(floors));

  // The view begins at the floor that was won, and glides to the next one.
  ShowLine(next);
  const engine::Vector3 there = View->Host()->LocalPosition();
  // The floor just won is one line further down in the tower, but one line further up in the
  // cellar.
  ShowLine(isInCellar ? next - 1 : next + 1);
  constexpr float strength = 15;
  View->SpringTo(there, strength);
}

void ClimbingTowerDialog::ShowLine(int line) const {
  const float view = View->ViewArea().Height, hidden = View->ContentBox().Height - view;
  const float before = (static_cast<float>(line) + 0.5f) * Floors->CellHeight - view / 2;
  View->SetProgress({0, hidden > 0 ? std::clamp(before / hidden, 0.f, 1.f) : 0});
}

void ClimbingTowerDialog::ShowWay() {
  const bool isInCellar = IsInCellar(m_Level);
  Night->SetActive(isInCellar);
  Tower->Host()->SetActive(!isInCellar);
  Cellar->Host()->SetActive(isInCellar);
  const int top = PlayerTower::TopFloor();
  // The share of the way, measured from its foot. With a top floor of 500 and a last one of 600,
  // floor 250 gives 0.5 and floor 525 gives 0.75, as the cellar is counted downwards. Past the
  // last floor it turns negative, hence the clamp below.
  const float part = isInCellar
                         ? 1 - static_cast<float>(m_Level - top) / static_cast<float>(LastFloor() - top)
                         : static_cast<float>(m_Level) / static_cast<float>(top);
  const engine::ui::Widget& way = isInCellar ? *Cellar : *Tower;
  const float foot = way.Host()->LocalPosition().y - way.Height() / 2;
  TransformExtensions::SetLocalY(Here->Host()->Parent(), foot + std::clamp(part, 0.f, 1.f) * way.Height());
  PlayerData& player = PlayerData::Get();
  Here->SetData(player.PlayerIcon, player.Record<PlayerAvatarFrames>().AvatarFrameId, player.Uuid);
  Here->SetName("");
}

// What is ahead, or else what he always says.
void ClimbingTowerDialog::ShowSpeech() {
  constexpr int highUp = 300;
  const int top = PlayerTower::TopFloor(), camps = PlayerTower::FloorThatOpensTheCamps();
  const bool isBelowCamps = m_Level < camps;
  Speech->SetParameter("Layer", engine::ToText(isBelowCamps ? camps : top));
  // If the camps open at 40 and the tower ends at 500, level 39 names floor 40, levels 40 to 300
  // bring the usual words, 301 to 500 use the term for high up, and from 501 on it is the
  // cellar's.
  Speech->SetTerm(isBelowCamps                         ? "UI/ClimbingTower/Tips3"
                  : m_Level > highUp && m_Level <= top ? "UI/ClimbingTower/Tips6"
                  : IsInCellar(m_Level)                ? "Stairs/Cellar"
                                                       : "Tutorials/Stairs");
}

void ClimbingTowerDialog::ShowGoal() {
  const TowerChallengeRewardPrototype* goal = FindGoal();
  Goal->SetActive(goal);
  if (!goal) return;
  const int64_t end = Progress().starttime() + int64_t{goal->LimitTime} * 1000;
  GoalText->SetParameter("Layer", engine::ToText(ShownNumber(goal->RequiredFloor)));
  GoalText->SetParameter("Timer", DurationText(TimeUtils::GetLeftTimeFromServer(end)));
  // The level is the next floor to fight, so a goal of floor 10 is reached at level 11. OnClaim
  // applies the same test.
  const bool isReached = m_Level > goal->RequiredFloor;
  Claim->SetActive(isReached);
  const auto rewards = RewardManager::GetRewardDatas(goal->Rewards);
  GoalReward->Host()->SetActive(!rewards.empty());
  if (rewards.empty()) return;
  GoalReward->SetData(rewards.front());
  GoalReward->Glow->SetActive(isReached);
}

void ClimbingTowerDialog::OnClaim() {
  // Looked up afresh, because the goal on show may have run out since the last Refresh. FindGoal
  // then moves on to another one, which the player may not have reached.
  const TowerChallengeRewardPrototype* goal = FindGoal();
  if (!goal || goal->RequiredFloor >= Progress().level()) return;  // its time is over
  ReceiveTowerLevelRewardRequest request;
  request.set_index(goal->Id);
  ReceiveTowerLevelRewardCommand.Send(request);
}

void ClimbingTowerDialog::OnRanks() {
  DialogManager::PopDialog<RaceBattleRankDialog>()->OnInit(::TOWER_RANK);
}

REGISTER(ClimbingTowerDialog)

}  // namespace game
