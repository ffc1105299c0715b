#include "battle/screen/BottomHudButton.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Toggle.h"
#include "features/heroes/FragmentSynthesisDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/squad/EditSquadView.h"
#include "features/tutorials/TutorialsConditions.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "platform/PlayerAdverts.h"

namespace game {

namespace {

// --- The first two battles ---

int PlaceOf(const BaseTutorialsHandler& handler) {
  auto* card = handler.Host()->FindInParents<SpawnUnitButton>();
  return card ? card->UnitIndex : -1;
}

CONDITION(1001, IsAt(1, 1, 1))
CONDITION(1003, IsAt(1, 1, 1) && PlaceOf(handler) == 0)
CONDITION(9001, IsAt(1, 1, 2))
CONDITION(9003, IsAt(1, 1, 2) && PlaceOf(handler) == 1)
CONDITION(3001, IsAt(1, 1, 2) && IsChestDue(1, 0))

// --- The first cards: a draw with the key, the squad, the first levels ---

class StarterCondition : public ProgressCondition {
 protected:
  bool HasTwoCards() const {
    return IsAt(1, 1, 2) && CardCount() == 2 && HasOneOfEach({Footman, Tower}) && SquadHolds({Footman}) &&
           Keys() == 1;
  }
  bool HasThreeCards() const {
    return IsAt(1, 1, 2) && CardCount() == 3 && HasOneOfEach({Footman, Swordsman, Tower}) &&
           SquadHolds({Footman, Swordsman});
  }
  bool HasLearner(int lowest, int highest) const {
    return HasThreeCards() && Keys() == 0 && LevelOf(Swordsman) >= lowest && LevelOf(Swordsman) <= highest;
  }
};

CONDITION_OF(StarterCondition, 4001, IsNothingOpen() && HasTwoCards())
CONDITION_OF(StarterCondition, 4001_1, HasTwoCards())
CONDITION_OF(StarterCondition, 4002, HasTwoCards())
CONDITION_OF(StarterCondition, 4003, HasThreeCards() && Keys() == 0)
CONDITION_OF(StarterCondition, 4007, HasLearner(1, 4))
CONDITION_OF(StarterCondition, 4008, HasLearner(1, 4) && Is(ShownCard(handler), Swordsman, 1, 1))
CONDITION_OF(StarterCondition, 4009, HasLearner(5, AnyLevel))
CONDITION_OF(StarterCondition, 7001, IsNothingOpen() && HasLearner(5, AnyLevel))
CONDITION_OF(StarterCondition, 7002, HasThreeCards())
CONDITION(5001, IsAt(1, 1, 2) && CardCount() == 3 && HasOneOfEach({Swordsman, Footman, Tower}) &&
                    !SquadHolds({Swordsman}))
CONDITION(5003, IsAt(1, 1, 2) && CardCount() == 3 && HasOneOfEach({Knight, Footman, Tower}) &&
                    engine::World::Find<EditSquadView>() && SquadHolds({Knight, Footman}))

// --- From 1-3 on: splinters, chests, adverts, the first hero ---

// Of the window around it; 0 is none.
int ShownSplinter(const BaseTutorialsHandler& handler) {
  auto* dialog = handler.Host()->FindInParents<FragmentSynthesisDialog>();
  return dialog && dialog->Item() ? dialog->Item()->Id : 0;
}

// Cards rise by ten levels at once.
bool IsTenChosen(const BaseTutorialsHandler& handler) {
  auto* details = handler.Host()->FindInParents<KnapsackUnitDetailsDialog>();
  auto* choice = details ? details->Host()->FindInTree<engine::ui::Toggle>() : nullptr;
  return choice && choice->Value();
}

// By the battle's card that it belongs to.
std::string CalledUnit(const BaseTutorialsHandler& handler) {
  auto* card = handler.Host()->FindInParents<SpawnUnitButton>();
  return card ? StageManager::Instance()->PlayerArmy->UnitPrototype(card->UnitIndex)->BaseUnitId() : "";
}

class SquadCondition : public ProgressCondition {
 protected:
  bool HasFourCards() const {
    return CardCount() == 4 && HasOneOfEach({Footman, Swordsman, Tower, Archer}) && HoldsSoldiers();
  }
  bool HasFiveCards() const {
    return CardCount() == 5 && HasOneOfEach({Footman, Swordsman, Tower, Archer, Hero}) && HoldsSoldiers() &&
           SquadHolds({Hero});
  }
  bool HasAllSoldiers() const {
    return CardCount() >= 5 && !Owned(Footman).empty() && !Owned(Swordsman).empty() &&
           !Owned(Tower).empty() && !Owned(Archer).empty() && HoldsSoldiers();
  }
  bool HoldsSoldiers() const { return SquadHolds({Footman, Swordsman, Archer}); }
  bool IsBetween3And5() const { return IsAt(1, 1, 3) || IsAt(1, 1, 4) || IsAt(1, 1, 5); }

  static bool IsFreeAdvert(int advert) {
    return PlayerData::Get().Record<PlayerAdverts>().IsFirstTime(advert);
  }
  // No squad has taken the hero along, and the first one has no other.
  static bool IsDeployable(const Card& hero) {
    return PlayerData::Get().GetSquadIndex(hero->Uuid) < 1 &&
           !PlayerData::Get().Formation().ValueOr(1, nullptr)->Hero();
  }
  static bool IsAutoPlayBought() {
    constexpr int autoPlay = 2;
    auto privilege = PlayerData::Get().GetPrivilegeData(autoPlay);
    return privilege && privilege->IsPrivilegeActive();
  }
};

CONDITION_OF(SquadCondition, 10001, IsAt(1, 1, 3) && IsChestDue(1, 1))
CONDITION_OF(SquadCondition, 10002, HasSplinters())
CONDITION_OF(SquadCondition, 10005, HasSplinters() && ShownSplinter(handler) == Splinter)
CONDITION_OF(SquadCondition, 10009,
             IsAt(1, 1, 3) && IsNothingOpen() && HasFourCards() && LevelOf(Archer) <= 4)
CONDITION_OF(SquadCondition, 10099, Is(ShownCard(handler), Archer, 1, 5))
CONDITION_OF(SquadCondition, 10014, Is(ShownDetails(handler), Archer, 1, 8) && !IsTenChosen(handler))
CONDITION_OF(SquadCondition, 10100, Is(ShownDetails(handler), Archer, 1, 8) && IsTenChosen(handler))
CONDITION_OF(SquadCondition, 10101, Is(ShownDetails(handler), Archer, 5, AnyLevel))
CONDITION_OF(SquadCondition, 11001,
             IsBetween3And5() && IsFreeAdvert(1) && IsNothingOpen() && IsChestTaken(1, 1))
CONDITION_OF(SquadCondition, 11002, IsBetween3And5() && IsChestTaken(1, 1))
CONDITION_OF(SquadCondition, 11004,
             IsAt(1, 1, 3) && IsNothingOpen() && HasFourCards() && LevelOf(Archer) >= 5)
CONDITION_OF(SquadCondition, 11006, IsAt(1, 1, 3) && HasFourCards() && LevelOf(Archer) >= 5)
CONDITION_OF(SquadCondition, 13001, IsAt(1, 1, 4) && IsChestDue(1, 2))
CONDITION_OF(SquadCondition, 14001,
             PlayerData::Get().PlayerLevel() >= 3 && IsNothingOpen() && HasOneOfEach({Hero}) &&
                 LevelOf(Hero) == 1 && CardCount() <= 18)
CONDITION_OF(SquadCondition, 14005,
             Is(ShownDetails(handler), Hero, 3, 3) && IsDeployable(ShownDetails(handler)))
CONDITION_OF(SquadCondition, 14006, Is(ShownCard(handler), Hero, 3, 3) && IsDeployable(ShownCard(handler)))
CONDITION_OF(SquadCondition, 15001, IsAt(1, 1, 4) && IsNothingOpen() && IsFreeAdvert(3) && HasFiveCards())
CONDITION_OF(SquadCondition, 15002, IsAt(1, 1, 4) && HasFiveCards())
CONDITION_OF(SquadCondition, 15099,
             IsAt(1, 1, 4) && IsNothingOpen() && !IsFreeAdvert(3) && CardCount() == 5 &&
                 HasOneOfEach({Footman, Swordsman, Tower, Archer}) && HoldsSoldiers() && SquadHolds({Hero}))
CONDITION_OF(SquadCondition, 15005, IsAt(1, 1, 4) && CalledUnit(handler) == Hero)
CONDITION_OF(SquadCondition, 16001, IsAt(1, 1, 4) && HasFiveCards() && IsChestDue(1, 3))
CONDITION_OF(SquadCondition, 16003, IsAt(1, 1, 4) && HasFiveCards() && Keys() >= 1)
CONDITION_OF(SquadCondition, 16004, IsAt(1, 1, 4) && HasFiveCards() && Keys() >= 1)
CONDITION_OF(SquadCondition, 17001,
             IsAt(1, 1, 4) && !IsOpen(1, 1, 4) && CardCount() == 6 &&
                 PlayerData::Get().TotalStar() >= PlayerData::Get().UnLockNextChapterNeedStar())

// --- 1-5 and 1-6, and the battle that plays by itself ---

CONDITION_OF(SquadCondition, 16011, IsAt(1, 1, 5) && IsNothingOpen() && IsOpen(1, 1, 5) && HasAllSoldiers())
CONDITION_OF(SquadCondition, 16012, IsAt(1, 1, 5) && IsOpen(1, 1, 5) && HasAllSoldiers())
CONDITION_OF(SquadCondition, 31001, IsAt(1, 1, 6) && IsNothingOpen() && IsOpen(1, 1, 6) && HasAllSoldiers())
CONDITION_OF(SquadCondition, 31002,
             IsAt(1, 1, 5) && IsOpen(1, 1, 5) && HasAllSoldiers() &&
                 HasOneOfEach({Footman, Swordsman, Tower, Archer, Hero}) && SquadHolds({Hero}))
CONDITION_OF(SquadCondition, 31003,
             IsAt(1, 1, 5) && IsOpen(1, 1, 5) && IsAutoPlayBought() && HasAllSoldiers())
CONDITION_OF(SquadCondition, 31004,
             IsAt(1, 1, 5) && StageManager::FindBattle() && StageManager::FindBattle()->Id.Number() == 10105)

}  // namespace

}  // namespace game
