#include "features/familymatters/RaceActivityBattleLevelDialog.h"

#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/UnitEnums.h"
#include "camp.pb.h"
#include "data/AssetBundleManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/challenges/RaceBattleRankDialog.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/squad/EditSquadView.h"
#include "foundation/TransformExtensions.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/InTurn.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

std::vector<RewardData> RewardsOf(int camp, int floor) {
  return BattleMode::Of(BattleType::CampChallenge).Rewards({BattleType::CampChallenge, camp, floor});
}

// Who speaks for a family.
struct Speaker {
  const char *Portrait, *Words;
};

Speaker SpeakerOf(Race race) {
  switch (race) {
    case Race::orc:
      return {"hero-gorrum-large", "Family/Orc"};
    case Race::elf:
      return {"tower-heronspire-large", InTurn({"Family/Elf", "Family/Elf2", "Family/Elf3", "Family/Elf4",
                                                "Family/Elf5", "Family/Elf6"})};
    case Race::evil:
      return {"tower-chimneyhill-large",
              InTurn({"Family/Evil", "Family/Evil2", "Family/Evil3", "Family/Evil4"})};
    default:
      return {"hero-oda-large", "Tutorials/Family"};
  }
}

// A floor on the way: won, the next one, or still ahead.
class RaceActivityBattleLevelButton final : public engine::Component {
 public:
  int LevelId = -1;
  engine::Ref<engine::SceneObject> Done, Now, Ahead;
  engine::Ref<engine::ui::Label> Number;
  engine::Ref<BaseItemCell> Reward;
  FIELDS(Component, LevelId, Done, Now, Ahead, Number, Reward)

  void SetData(int camp, int next) {
    Done->SetActive(LevelId < next);
    Now->SetActive(LevelId == next);
    Ahead->SetActive(LevelId > next);
    Number->SetText(engine::ToText(LevelId));
    const auto rewards = RewardsOf(camp, LevelId);
    Reward->Host()->SetActive(LevelId >= next && !rewards.empty());
    if (!rewards.empty()) Reward->SetData(rewards.front());
  }

  void OnClick() {
    if (Now->IsActive()) Host()->FindInParents<RaceActivityBattleLevelDialog>()->OnPlay();
  }
  METHODS(Component, OnClick)
};

REGISTER(RaceActivityBattleLevelButton)

}  // namespace

void RaceActivityBattleLevelDialog::OnInit(int campId) {
  m_Camp = campId;
  m_Floor = 0;
  const Race race = PlayerCamps::RaceOfCamp(campId);
  RaceIcon->SetSpriteName(UIUtils::GetRaceIconBayRce(race));
  RaceTip->SetParameter("Value", engine::Language::Text(UIUtils::GetTermByRace(race)));
  const auto [portrait, words] = SpeakerOf(race);
  Portrait->SetSpriteName(portrait);
  Speech->SetTerm(words);
  RefreshSoon();
}

BattleId RaceActivityBattleLevelDialog::Battle() const {
  return {BattleType::CampChallenge, m_Camp, m_Floor, 0};
}

void RaceActivityBattleLevelDialog::Refresh() {
  const ::CampInfo* camp = PlayerData::Get().Record<PlayerCamps>().FindCamp(m_Camp);
  if (!camp) return;
  BattlesLeft->SetText(BattleMode::Of(BattleType::CampChallenge).Note(Battle()));
  ApplyStyle(*BattleButton, WhyNotFight(Battle()).ButtonStyle("button-main"));
  if (std::exchange(m_Floor, camp->camplevel()) == camp->camplevel()) return;
  ShowStage(m_Floor);
  const auto rewards = RewardsOf(m_Camp, m_Floor);
  RewardsTitle->SetActive(!rewards.empty());
  BaseItemCell::ShowAll(*Rewards, rewards);
}

// Once all are won, the last ones stay in view.
void RaceActivityBattleLevelDialog::ShowStage(int floor) {
  constexpr int floorsInView = 5;
  const int part = (std::min(floor, PlayerCamps::TopCampFloor()) - 1) / floorsInView + 1;
  TransformExtensions::DestroyAllChildren(Stage);
  const auto* stage = AssetBundleManager::FindTemplate(
      "extra_mainstage",
      engine::Format("TowerStage_{0}{1:00}", static_cast<int>(PlayerCamps::RaceOfCamp(m_Camp)), part));
  if (!stage) return;
  for (auto* button : engine::Instantiate(stage, Stage)->GetAllInTree<RaceActivityBattleLevelButton>())
    button->SetData(m_Camp, floor);
}

void RaceActivityBattleLevelDialog::OnRanks() {
  DialogManager::PopDialog<RaceBattleRankDialog>()->OnInit(m_Camp);
}

void RaceActivityBattleLevelDialog::OnSquad() {
  DialogManager::ForceDialog<EditSquadView>()->OnInit(Battle(), 1);
}

void RaceActivityBattleLevelDialog::OnPlay() {
  if (PlayerData::Get().Record<PlayerCamps>().IsAllWon(m_Camp)) {
    WhyNotFight(Battle()).Tell();
    return;
  }
  DialogManager::ForceDialog<BattleReadyDialog>()->OnInit(Battle());
}

REGISTER(RaceActivityBattleLevelDialog)

}  // namespace game
