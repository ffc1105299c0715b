#include "features/tutorials/TutorialsConditions.h"

#include "battle/screen/BottomHudButton.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "features/campaign/StarBox.h"
#include "model/ChapterData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

bool ProgressCondition::IsAt(int chapter, int area, int stage) const {
  BattleId wanted{BattleType::Story, chapter, area, stage};
  if (Stage.size() == 3) wanted = {BattleType::Story, Stage[0], Stage[1], Stage[2]};
  return PlayerData::Get().PlayerFarestBattleID() == wanted;
}

bool ProgressCondition::HasReached(int chapter, int area, int stage) {
  return PlayerData::Get().GetLevelById(chapter, area, stage) != nullptr;
}

bool ProgressCondition::HasWon(int chapter, int area, int stage) {
  auto level = PlayerData::Get().GetLevelById(chapter, area, stage);
  return level && level->IsWin;
}

bool ProgressCondition::IsChestDue(int chapter, int chest) {
  return StarBox{chapter, chest}.State() == StarBoxState::UnLock;
}

bool ProgressCondition::IsChestTaken(int chapter, int chest) {
  return StarBox{chapter, chest}.State() == StarBoxState::Received;
}

bool ProgressCondition::IsNothingOpen() {
  return !DialogManager::CurrentDialog();
}

ProgressCondition::Cards ProgressCondition::Owned(const std::string& card) {
  return PlayerData::Get().GetPlayerHerosByConfigID(card);
}

bool ProgressCondition::HasOne(std::initializer_list<std::string> cards) {
  return std::ranges::all_of(cards, [](const std::string& card) { return Owned(card).size() == 1; });
}

int ProgressCondition::CardCount() {
  return static_cast<int>(PlayerData::Get().HeroDic().Size());
}

int ProgressCondition::LevelOf(const std::string& card) {
  return Owned(card).at(0)->Level;
}

bool ProgressCondition::SquadHolds(std::initializer_list<std::string> cards) {
  auto squad = PlayerData::Get().Formation().ValueOr(1, nullptr);
  if (!squad) return false;
  return std::ranges::all_of(cards, [members = squad->AllMembers()](const std::string& card) {
    return std::ranges::count(members, card, &HeroData::HeroId) > 0;
  });
}

int64_t ProgressCondition::Keys() const {
  return PlayerData::Get().GetItemCount(Key);
}

namespace {

class TutorialsTrueCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override { return true; }
};
REGISTER(TutorialsTrueCondition)

// On the button of a feature: the player can go there.
class FeatureIsOpenCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler& handler) const override {
    return FeatureDoor::IsOpen(handler.Get<UnLockBtnItemComponent>()->Type);
  }
};
REGISTER(FeatureIsOpenCondition)

class LostBattleCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    const auto& last = StageManager::Instance()->LastBattle;
    return last && last->IsDecided() && !last->Win;
  }
};
REGISTER(LostBattleCondition)

// --- The first battles ---

int PlaceOf(const BaseTutorialsHandler& handler) {
  auto* card = handler.Host()->FindInParents<SpawnUnitButton>();
  return card ? card->UnitIndex : -1;
}

CONDITION(1001, IsAt(1, 1, 1))
CONDITION(1003, IsAt(1, 1, 1) && PlaceOf(handler) == 0)
CONDITION(9001, IsAt(1, 1, 2))
CONDITION(9003, IsAt(1, 1, 2) && PlaceOf(handler) == 1)
CONDITION(3001, IsAt(1, 1, 2) && IsChestDue(1, 0))

}  // namespace

}  // namespace game
