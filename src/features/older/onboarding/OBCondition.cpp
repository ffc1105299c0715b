/*
 * Decides whether a condition of a scripted lesson is met. Ask reads the present state from the
 * player's records, the views and the battle; Check reacts to a piece of news, and CheckOrAsk
 * turns to Ask when the news is of another type. The answer stays in m_IsMet until it is worked
 * out again or Reset, so Met may lag behind the state. LogicalOr and LogicalNot hand the news on
 * to their parts and combine the answers.
 */
#include "features/older/onboarding/OBCondition.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "features/older/quests/QuestTracking.h"
#include "features/oldmaps/MapTracking.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "ui/AbstractUIView.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"

namespace game {

namespace {

using enum OBConditionType;
using Card = std::shared_ptr<UnitInventoryItem>;

template <class T>
T& Record() {
  return PlayerData::Get().Record<T>();
}

template <class T>
bool IsExactly(const T* shown, const std::string& className) {
  // Takes the exact class of the object: one derived from the named class does not match, and
  // neither does null.
  return shown && ShortClassName(typeid(*shown)) == className;
}

// --- The older cards ---

std::vector<Card> FindCards(const UnitQuery& query) {
  return Record<UnitInventory>().FindUnits(query.Selector, query.Id, query.MinRarity, query.MinLevel);
}

std::vector<Card> FindCardsInArmy(const UnitQuery& query) {
  std::vector<Card> cards = FindCards(query);
  // Without a current squad every card is dropped, so no condition about the army can be met.
  const auto army = Record<PlayerSquads>().CurrentPlayerSquad();
  std::erase_if(cards, [&](const Card& card) { return !army || !army->ContainsUnit(*card->Prototype()); });
  return cards;
}

// False for an empty list. The steps are tested with showAlert false, since this is only a
// question and not a tap by the player.
bool CanAny(const std::vector<Card>& cards, bool (UnitInventoryItem::*step)(bool showAlert) const) {
  return std::ranges::any_of(cards, [=](const Card& card) { return (*card.*step)(false); });
}

// --- Battles ---

const BattleInstance* RunningBattle() {
  // A battle that exists but is not running counts as none.
  const BattleInstance* battle = StageManager::FindBattle();
  return battle && battle->IsRunning ? battle : nullptr;
}

// More than, not at least: with a count of 3 only the fourth unit meets it.
bool HasMoreUnits(const engine::Pin<ArmyInstance>& army, float count) {
  return RunningBattle() && static_cast<float>(army->Units().size()) > count;
}

// A life of exactly leftShare is enough. The share must be on the same scale as LifeAsPercent.
bool IsTowerDamaged(float leftShare) {
  const UnitInstance* tower = RunningBattle() ? StageManager::Instance()->EnemyArmy->TowerUnit() : nullptr;
  return tower && tower->LifeAsPercent() <= leftShare;
}

// On the old maps; none where it is not unfolded.
const BattleSave* FindBattle(const std::string& id) {
  // Entries without a prototype are passed over. The result points into the record itself, so it
  // is for use at once and not for keeping.
  for (const MapSave& map : Record<MapTracking>().Maps)
    for (const BattleSave& battle : map.Battles)
      if (battle.Prototype && battle.Prototype->Id == id) return &battle;
  return nullptr;
}

}  // namespace

// Whether there is enough of what the player has.
void OBCondition::Ask() {
  // At least: an amount of 5 is met by 5. A float holds whole numbers exactly only up to
  // 16,777,216, so larger sums are compared rounded.
  const auto isEnough = [this](auto amount) { return static_cast<float>(amount) >= m_Amount; };
  const PlayerData& player = PlayerData::Get();
  const BattleSave* battle = nullptr;
  switch (m_Type) {
    case WidgetAvailable:
      m_IsMet = AvailableForOnboarding::FindWidget(m_Id);
      return;
    case NoDialogShowing:
      m_IsMet = !DialogManager::IsDialogShowing();
      return;
    case OBStepComplete:
      m_IsMet = Record<OnboardTracking>().IsStepComplete(m_Id);
      return;
    case OBStepInProgress:
      m_IsMet = OnboardTracking::IsStepInProgress(m_Id);
      return;
    case CheckOnline:
      m_IsMet = true;
      return;
    case CheckValidCohort:
      m_IsMet = false;
      return;
    case BattleComplete:
      battle = FindBattle(m_Id);
      m_IsMet = battle && battle->Has(GateObjective::Victory);
      return;
    case BattleUnlockSeen:
      battle = FindBattle(m_Id);
      m_IsMet = battle && battle->UnlockSeen;
      return;
    // Not the plain opposite of BattleComplete: a battle that is not found meets neither of them.
    case BattleNotComplete:
      battle = FindBattle(m_Id);
      m_IsMet = battle && !battle->Has(GateObjective::Victory);
      return;
    case HasUnitMatching:
      m_IsMet = !FindCards(m_Units).empty();
      return;
    // Counts only cards that are not locked: of five matching cards with two locked, three count.
    // HasUnitMatching above takes locked ones too.
    case HasNumberOfUnits:
      m_IsMet = isEnough(std::ranges::count(FindCards(m_Units), false, &UnitInventoryItem::CardLocked));
      return;
    case HasUnitInArmyMatching:
      m_IsMet = !FindCardsInArmy(m_Units).empty();
      return;
    case CanUpgradeUnitMatching:
      m_IsMet = CanAny(FindCards(m_Units), &UnitInventoryItem::CanUpgrade);
      return;
    case CanUpgradeUnitInArmyMatching:
      m_IsMet = CanAny(FindCardsInArmy(m_Units), &UnitInventoryItem::CanUpgrade);
      return;
    case CanUnlockUnitMatching:
      m_IsMet = CanAny(FindCards(m_Units), &UnitInventoryItem::CanUnlock);
      return;
    case CanEvolveUnitMatching:
      m_IsMet = CanAny(FindCards(m_Units), &UnitInventoryItem::CanEvolve);
      return;
    case CanEvolveUnitInArmyMatching:
      m_IsMet = CanAny(FindCardsInArmy(m_Units), &UnitInventoryItem::CanEvolve);
      return;
    // Asks the whole inventory; the query in m_Units plays no part here.
    case CanRevealUnitMatching:
      m_IsMet = Record<UnitInventory>().ReturnRevealable();
      return;
    case BattlesSinceUpgraded:
      m_IsMet = isEnough(Record<PlayerHistoryTracking>().GetTrackedInfo(TrackedInfoKey::BattlesSinceUpgrade));
      return;
    case BattlesSinceUnlockedWithUnlockable:
      m_IsMet = isEnough(
          Record<PlayerHistoryTracking>().GetTrackedInfo(TrackedInfoKey::BattlesSinceUnlockWithUnlockable));
      return;
    // For screens and dialogs m_Id holds the name of a class, not of a widget.
    case ViewingScreen:
      m_IsMet = IsExactly(GameStateManager::GetCurrentView(), m_Id);
      return;
    case ViewingDialog:
      m_IsMet = IsExactly(DialogManager::CurrentDialog(), m_Id);
      return;
    case PlayerLevelAtLeast:
      m_IsMet = isEnough(player.PlayerLevel());
      return;
    case PlayerLevelAtMost:
      m_IsMet = static_cast<float>(player.PlayerLevel()) <= m_Amount;
      return;
    case StarLevelAtLeast:
      m_IsMet = isEnough(Record<UnitInventory>().StarCount());
      return;
    case CurrentGemsAtLeast:
      m_IsMet = isEnough(player.GetAmount(PlayerDataKey::Diamond));
      return;
    case CurrentGoldAtLeast:
      m_IsMet = isEnough(player.GetAmount(PlayerDataKey::Gold));
      return;
    // Without an id any running battle will do.
    case InBattle:
      m_IsMet = RunningBattle() && (m_Id.empty() || RunningBattle()->Prototype.Id == m_Id);
      return;
    case EnemyTowerDamaged:
      m_IsMet = IsTowerDamaged(m_Amount);
      return;
    case PlayerUnitsSpawned:
      m_IsMet = HasMoreUnits(StageManager::Instance()->PlayerArmy, m_Amount);
      return;
    case EnemyUnitsSpawned:
      m_IsMet = HasMoreUnits(StageManager::Instance()->EnemyArmy, m_Amount);
      return;
    // Needs the constructor that takes a test, as the others leave m_Test null.
    case GenericStateCondition:
      m_IsMet = m_Test();
      return;
    case HasQuestTaskRewardToClaim:
      m_IsMet = Record<QuestTracking>().HasUnclaimed();
      return;
    case AllMapChestsCollected:
      // Maps without a chest do not stand in the way, and with no maps at all the condition is
      // met.
      m_IsMet = std::ranges::none_of(Record<MapTracking>().Maps, [](const MapSave& map) {
        return map.RewardChest() && !map.RewardClaimed;
      });
      return;
    // These keep the answer they have. The two logical ones are worked out in Check, from their
    // parts.
    case Any:
    case LogicalOr:
    case LogicalNot:
    case WidgetRemoved:
    case WidgetInteraction:
    case LostBattle:
    case QuitBattle:
    case WonBattle:
      return;  // only the news tells
  }
}

void OBCondition::Check(const OBStepConditionMetEvent& news) {
  switch (m_Type) {
    case LogicalOr:
    case LogicalNot:
      // Every part hears the news before any answer is taken, so none misses it because an earlier
      // part is already met.
      for (OBCondition& part : m_Parts) part.CheckOrAsk(news);
      // With one part met, any_of is true: LogicalOr gives true == true and is met, LogicalNot
      // gives true == false and is not. With none met it is the other way round, so LogicalNot
      // means that not one of its parts holds.
      m_IsMet = std::ranges::any_of(m_Parts, &OBCondition::Met) == (m_Type == LogicalOr);
      return;
    case WidgetRemoved:
    case WidgetInteraction:
    case LostBattle:
    case QuitBattle:
    case WonBattle:
      // News of the same type with another id takes the answer back: after WonBattle for the right
      // battle, a win in another one makes it false. News of other types changes nothing.
      if (news.Type == m_Type) m_IsMet = news.Id == m_Id;
      return;
    default:
      // The news is only the occasion here. Its id is ignored, and the state itself is asked.
      if (news.Type == m_Type) Ask();
  }
}

void OBCondition::CheckOrAsk(const OBStepConditionMetEvent& news) {
  // The logical ones count as meant by any news, because Ask would leave them unanswered.
  const bool isMeant = news.Type == m_Type || m_Type == LogicalOr || m_Type == LogicalNot;
  isMeant ? Check(news) : Ask();
}

// The parts must forget as well, or an old win kept in one of them would meet the whole again at
// the next news.
void OBCondition::Reset() {
  m_IsMet = false;
  for (OBCondition& part : m_Parts) part.Reset();
}

}  // namespace game
