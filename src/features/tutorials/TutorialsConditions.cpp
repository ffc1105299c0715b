/*
 * Answers the questions by which lessons decide whether their moment has come, from the player's
 * data, the open window and the objects around the handler that asks. The helpers of
 * ProgressCondition come first, for conditions that derive from it or are made by the CONDITION
 * macros; below them stand ready conditions, registered so that assets can name them. The
 * manager's triggers ask through BaseTutorialsCondition::Check, which turns a standard exception
 * from Holds into a no. The conditions keep nothing between two questions but the fields of their
 * asset.
 */
#include "features/tutorials/TutorialsConditions.h"

#include "battle/sim/UnitEnums.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/StarBox.h"
#include "features/draws/PlayerDrawCards.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/OneKeyUpgradeStarDialog.h"
#include "features/tutorials/TutorialsManager.h"
#include "model/ChapterData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/HeroIconItem.h"
#include "ui/RedPointSystem.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

// The arguments are the usual stage, and a Stage of exactly three numbers replaces them: with
// Stage {1, 2, 4}, IsAt(1, 1, 3) asks for chapter 1, area 2, stage 4. A list of another length is
// ignored. Equality is asked, so the answer is no again once the player gets farther.
bool ProgressCondition::IsAt(int chapter, int area, int stage) const {
  BattleId wanted{BattleType::Story, chapter, area, stage};
  if (Stage.size() == 3) wanted = {BattleType::Story, Stage[0], Stage[1], Stage[2]};
  return PlayerData::Get().PlayerFarestBattleID() == wanted;
}

// A level that isn't found counts as not open. Stage has no say here, as the method is static.
bool ProgressCondition::IsOpen(int chapter, int area, int stage) {
  auto level = PlayerData::Get().GetLevelById(chapter, area, stage);
  return level && !level->IsWin;
}

// A box is in one state at a time, so this and IsChestTaken can both be no, but not both yes.
bool ProgressCondition::IsChestDue(int chapter, int chest) {
  return StarBox{chapter, chest}.State() == StarBoxState::UnLock;
}

bool ProgressCondition::IsChestTaken(int chapter, int chest) {
  return StarBox{chapter, chest}.State() == StarBoxState::Received;
}

bool ProgressCondition::IsNothingOpen() {
  return !DialogManager::CurrentDialog();
}

int ProgressCondition::CardCount() {
  return static_cast<int>(PlayerData::Get().HeroDic().Size());
}

std::vector<ProgressCondition::Card> ProgressCondition::Owned(const std::string& card) {
  return PlayerData::Get().GetPlayerHerosByConfigID(card);
}

// Two copies of a card give a no just as none does. An empty list of names gives a yes.
bool ProgressCondition::HasOneOfEach(Names cards) {
  return std::ranges::all_of(cards, [](const std::string& card) { return Owned(card).size() == 1; });
}

// Of several copies the first one counts. Without one, at(0) throws, which Check turns into a no;
// elsewhere the caller must know that the card is owned.
int ProgressCondition::LevelOf(const std::string& card) {
  return Owned(card).at(0)->Level;
}

// No squad under key 1 is a no, whatever the names. Members are compared by HeroId, so it doesn't
// matter which copy of a card has joined.
bool ProgressCondition::SquadHolds(Names cards) {
  auto squad = PlayerData::Get().Formation().ValueOr(1, nullptr);
  if (!squad) return false;
  return std::ranges::all_of(cards, [members = squad->AllMembers()](const std::string& card) {
    return std::ranges::count(members, card, &HeroData::HeroId) > 0;
  });
}

// Goes through IsAt, so a Stage in the asset moves this question too. Exactly 30 are enough, 29
// are not.
bool ProgressCondition::HasSplinters() const {
  constexpr int enough = 30;
  return IsAt(1, 1, 3) && PlayerData::Get().GetItemCount(Splinter) >= enough;
}

int64_t ProgressCondition::Keys() const {
  return PlayerData::Get().GetItemCount(Key);
}

// Looks downward from the handler for a cell, while ShownDetails looks upward for the dialog
// around it. Both give null when there is none, which Is accepts.
ProgressCondition::Card ProgressCondition::ShownCard(const BaseTutorialsHandler& handler) {
  auto* icon = handler.Host()->FindInTree<HeroIconItem>();
  return icon ? PlayerData::Get().GetPlayerHero(icon->Uuid()) : nullptr;
}

ProgressCondition::Card ProgressCondition::ShownDetails(const BaseTutorialsHandler& handler) {
  auto* details = handler.Host()->FindInParents<KnapsackUnitDetailsDialog>();
  return details ? details->Hero() : nullptr;
}

// Both bounds belong to the range: 2 and 2 fit level 2 alone, 2 and AnyLevel fit 2 to 999. No card
// is a no.
bool ProgressCondition::Is(const Card& card, const std::string& name, int lowest, int highest) {
  return card && card->HeroId == name && card->Level >= lowest && card->Level <= highest;
}

namespace {

class TutorialsTrueCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override { return true; }
};
REGISTER(TutorialsTrueCondition)

// In a list, where others may have the same to say.
class FirstToSpeakCondition final : public BaseTutorialsCondition {
  // ExecuteAction enters a handler as speaking before its tasks run, so the next one in the list
  // that asks already gets a no.
  bool Holds(const BaseTutorialsHandler&) const override { return !TutorialsManager::IsSpeaking(); }
};
REGISTER(FirstToSpeakCondition)

// On the button of a feature: the player can go there.
class FeatureIsOpenCondition final : public BaseTutorialsCondition {
 public:
  std::string Feature;  // instead of the button's own
  FIELDS(BaseTutorialsCondition, Feature)

 private:
  bool Holds(const BaseTutorialsHandler& handler) const override {
    // The button is looked up only when Feature is empty; with a Feature given, the handler may
    // stand on something else.
    return FeatureDoor::IsOpen(Feature.empty() ? handler.Get<UnLockBtnItemComponent>()->Type : Feature);
  }
};
REGISTER(FeatureIsOpenCondition)

// A red point of this kind shines on the way to it.
class HasNewsCondition : public BaseTutorialsCondition {
 public:
  RedPointFunctionBranch News{};
  std::vector<int> FromStage{1, 1, 1};  // earlier there is enough to learn
  FIELDS(BaseTutorialsCondition, News, FromStage)

 protected:
  bool Holds(const BaseTutorialsHandler&) const override {
    // Fewer than three numbers make at() throw, so such an asset gets a no and an error in the
    // log.
    const BattleId first{BattleType::Story, FromStage.at(0), FromStage.at(1), FromStage.at(2)};
    // Holds from that stage onward, unlike IsAt, which fits one stage only.
    return PlayerData::Get().PlayerFarestBattleID().Number() >= first.Number() && RedPointSystem::Holds(News);
  }
};
REGISTER(HasNewsCondition)

// In the gallery, for a first meeting. Whoever has taken one knows where they are.
class FirstGiftWaitsCondition final : public HasNewsCondition {
  bool Holds(const BaseTutorialsHandler& handler) const override {
    return PlayerData::Get().ReceiveHeroIdList().empty() && HasNewsCondition::Holds(handler);
  }
};
REGISTER(FirstGiftWaitsCondition)

// Somebody could get the first of all stars.
class NobodyHasStarsCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    using enum Race;
    // One card above one star is enough for a no. The pairs are searched last, when the feature is
    // open and no such card exists, and the first race with a pair settles it.
    return FeatureDoor::IsOpen("UPGRADE") &&
           std::ranges::none_of(PlayerData::Get().HeroDic().Values(),
                                [](const auto& card) { return card->Star > 1; }) &&
           std::ranges::any_of(std::array{human, orc, elf, evil, ice},
                               [](Race race) { return !OneKeyUpgradeStarDialog::FindPairs(race).empty(); });
  }
};
REGISTER(NobodyHasStarsCondition)

// A hero of another kind than the one who comes along to battles.
class HeroWaitsCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    // Without a squad, or without a hero in it, any hero card will do. Otherwise HeroId must
    // differ, so a second copy of the same hero doesn't count.
    auto squad = PlayerData::Get().Formation().ValueOr(1, nullptr);
    auto present = squad ? squad->Hero() : nullptr;
    return std::ranges::any_of(PlayerData::Get().HeroDic().Values(), [&](const auto& card) {
      return card->IsHero() && (!present || card->HeroId != present->HeroId);
    });
  }
};
REGISTER(HeroWaitsCondition)

// At the Back Door. Who has found the way alone needs no finger that shows it.
class NobodyHasKnockedCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    constexpr int firstPool = 1;
    return FeatureDoor::IsOpen("DrawCard") &&
           PlayerData::Get().Record<PlayerDrawCards>().GetDrawCardData(firstPool).DrawCount == 0;
  }
};
REGISTER(NobodyHasKnockedCondition)

// Stars open the first box of the story.
class StarBoxIsDueCondition final : public ProgressCondition {
  bool Holds(const BaseTutorialsHandler&) const override { return IsChestDue(1, 0); }
};
REGISTER(StarBoxIsDueCondition)

class FirstChapterIsDoneCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    // Chapter 1 must still be the current one: after the move to the next the answer is no, though
    // the first is done.
    return PlayerData::Get().CurChapterID == 1 && MainStageManager::CanPlayerGotoNextChapter();
  }
};
REGISTER(FirstChapterIsDoneCondition)

// Nobody has been trained, though there is gold for it. Who joins later may bring levels along.
class NeedsTrainingCondition final : public ProgressCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    constexpr BattleId third{BattleType::Story, 1, 1, 3};  // earlier there is enough to learn
    // Cards with an UnlockStage are passed over. Each other card must be at level 1 and free to
    // rise, so levels 1, 1 and 2 give a no.
    return PlayerData::Get().PlayerFarestBattleID().Number() >= third.Number() &&
           std::ranges::all_of(PlayerData::Get().HeroDic().Values(), [](const Card& card) {
             return !card->UnitProto->UnlockStage.empty() || (card->Level == 1 && !LevelUp::WhyNotRise(*card));
           });
  }
};
REGISTER(NeedsTrainingCondition)

}  // namespace

}  // namespace game
