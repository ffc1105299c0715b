/*
 * Ties the daily event to the battles through one BattleMode, made of the functions below. They
 * share the DailyEventsManager record: enemies, rules and rewards come from its CurrentEvent, the
 * squad is its EventArmy. Prepare uses up the chosen pickup, Update books the outcome, and Return
 * hands over the chest that a victory left owing. The BattleId goes unread, as there is one event
 * at a time, and CurrentEvent is taken to exist.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/scene/Battle.h"
#include "features/older/dailyevents/DailyEventDialog.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "features/older/dailyevents/EventLoseDialog.h"
#include "features/older/dailyevents/PickupInventory.h"
#include "features/relics/MonsterRelics.h"
#include "foundation/EventManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PlayerDataKey.h"
#include "model/RewardData.h"
#include "reward.pb.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

DailyEventsManager& Manager() {
  return PlayerData::Get().Record<DailyEventsManager>();
}

// Made anew on each call from the player's present level, so the enemies keep pace with him. They
// wear no relics.
std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId&) {
  std::vector<std::shared_ptr<HeroData>> cards;
  for (const auto& [unit, level, star] : Manager().CurrentEvent->Enemies(PlayerData::Get().PlayerLevel()))
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = unit, .Level = level, .Star = star, .Relics = NoRelics()}));
  return cards;
}

PickupInventory& Pickups() {
  return PlayerData::Get().Record<PickupInventory>();
}

bool MayJoin(const BattleId&, const HeroData& card) {
  return Manager().IsThisUnitAllowed(*card.UnitProto);
}

// Takes over the ids only, so the Room that the manager gave its army stays. There is nothing to
// wait for: the callback, which may be empty, is called at once.
void SaveSquad(const BattleId&, const FormationData& squad, engine::Callback<> saved) {
  Manager().EventArmy->HeroIDS = squad.HeroIDS;
  if (saved) saved();
}

// The player has it as soon as they fight.
class EquippedPickup final : public engine::Object {
 public:
  // Nobody holds this object: it listens from here on and destroys itself at the next start of a
  // battle.
  explicit EquippedPickup(PickupType type) : m_Type(type) {
    EventManager::AddListener<&EquippedPickup::OnGameStarted>(this);
  }

 private:
  void OnGameStarted(const GameStartedEvent& event) {
    // It goes whatever battle starts, but only one of the event gets the pickup. So a choice left
    // over from a battle that never began can't turn up in a later one.
    if (event.Battle->Id.Type == DailyEventType) StageManager::Instance()->PickUp(m_Type, 0);
    Destroy(this);
  }

  const PickupType m_Type;
};

void Prepare(const BattleId&, ArmySupport&, ArmySupport&) {
  // The command carries a plain pointer; the event's row owns the rates and has to outlive it.
  if (const ResourceRatePrototype* pots = Manager().CurrentEvent->evtResourceRate.get())
    engine::Battle::Current()->Command(
        {engine::Nobody, [pots] { StageManager::Instance()->PlayerArmy->ResourceRate = pots; }});
  // The exchange empties the choice, so one pickup serves one battle. The event's dialog chooses
  // afresh when it is next shown.
  if (auto pickup = std::exchange(Manager().PickupEquippedForEvent, {}))
    new EquippedPickup(*pickup);  // until then it keeps itself
}

// The cards in the chest come beside them.
std::vector<RewardData> Rewards(const BattleId&) {
  const EventBattlePrototype& battle = *Manager().CurrentEvent->eventBattle;
  std::vector<RewardData> rewards;
  // Amounts of 0 are left out: 20 experience, 500 gold and no gems make two rewards, not three.
  auto add = [&](ERewardType type, PlayerDataKey key, int amount) {
    if (amount > 0) rewards.emplace_back(type, static_cast<int>(key), amount);
  };
  add(ERewardType::PlayerExp, PlayerDataKey::PlayerExp, battle.RewardExperiencePoint);
  add(ERewardType::ResourceType, PlayerDataKey::Gold, battle.RewardGold);
  add(ERewardType::ResourceType, PlayerDataKey::Diamond, battle.RewardGems);
  return rewards;
}

// The squad must rest after a defeat as after a victory. A victory costs no life. A defeat takes
// one of the event's lives first, and only at 0 a ChallengeLife from the inventory: with one life
// left, the first defeat brings Lives to 0, the second uses up a found one.
void Update(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  Manager().ApplyCooldownToArmy();
  Manager().IsChestOwed = report.iswin();
  Manager().SuccessfulAttempts += report.iswin();
  if (report.iswin()) return;
  if (Manager().Lives > 0)
    --Manager().Lives;
  else
    Pickups().ConsumeInventoryItem(PickupType::ChallengeLife);
}

void ShowEnd(const ::BattleEndRequest& report, const ::BattleEndResponse& reply) {
  if (report.iswin())
    DialogManager::QueueDialog<BattleWinDialog>()->SetData(report.battleupdate(), reply.reward());
  else
    DialogManager::QueueDialog<EventLoseDialog>()->SetData(reply.reward());
}

// The chest is queued ahead of the dialog. That dialog calls OpenChest again when it shows, but by
// then the flag is cleared and nothing comes twice.
void Return(const BattleId&) {
  Manager().OpenChest();
  DialogManager::QueueDialog<DailyEventDialog>();
}

// Squad gives out the manager's own army by reference, so a change made through it is at once a
// change in the record.
const BattleMode dailyEvent(DailyEventType,
                            {.Rules = {.Row = [](const BattleId&) -> const AbstractBattlePrototype* {
                               return Manager().CurrentEvent->eventBattle.get();
                             }},
                             .Title = [](const BattleId&) { return Manager().CurrentEvent->Title; },
                             .Enemies = &Enemies,
                             .Rewards = &Rewards,
                             .MayJoin = &MayJoin,
                             .StaysHome = "UI_DAILY_CHALLENGE_UNIT_COOLDOWN",
                             .Squad = [](const BattleId&) -> FormationData& { return *Manager().EventArmy; },
                             .SaveSquad = &SaveSquad,
                             .Prepare = &Prepare,
                             .End = &Update,
                             .ShowEnd = &ShowEnd,
                             .Return = &Return});

}  // namespace

}  // namespace game
