/*
 * Works out what a unit card shows, costs and may do next, and writes it to JSON and back. Prices
 * and the level cap come from the row that Prototype() picks, so CardLocked changes many of the
 * answers. The Can... methods only ask; the Process... steps neither check nor take the price, so
 * the caller has to pay first. A change of rarity also drops the star counts that the player's
 * UnitInventory has cached.
 */
#include "model/UnitInventoryItem.h"

#include "battle/sim/UnitPrototype.h"
#include "data/EscalatingCost.h"
#include "data/GameConfig.h"
#include "foundation/EventManager.h"
#include "foundation/RandomUtil.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace game {

namespace {

float RandomWeight() {
  return static_cast<float>(RandomUtil::NextDouble());
}

}  // namespace

UnitInventoryItem::UnitInventoryItem(const UnitPrototype* unit, int level, int64_t uuid)
    : Uuid(uuid),
      Level(level),
      FinalCost(unit->BaseSpawnCost),
      BuyRandomWeightK(RandomWeight()),
      m_Prototype(unit) {}

const UnitPrototype* UnitInventoryItem::Prototype() const {
  const UnitPrototype* base = CardLocked ? m_Prototype->BaseUnitPrototype() : nullptr;
  return base ? base : m_Prototype;
}

// A locked card counts as rarity 0. The step up from rarity r therefore costs Eval(r), and
// unlocking is the step that costs Eval(0).
int UnitInventoryItem::Rarity() const {
  return CardLocked ? 0 : m_Prototype->Rarity;
}

int UnitInventoryItem::MaxLevel() const {
  return Prototype()->MaxLevel;
}

// --- Collecting ---

void UnitInventoryItem::AddCards(int quantity) {
  CardCount += quantity;
  const std::vector<float>& drifts = GameConfig::Get().UnitStarUnlockBuySliderRand;
  // Rarities beyond the end of the list use its last entry.
  float drift = drifts.empty() ? 0 : drifts[std::min(static_cast<size_t>(Rarity()), drifts.size() - 1)];
  // One random draw is scaled by the whole quantity: with a drift of 0.02, five cards move the
  // weight by at most 0.1. The clamp keeps it from 0 to 1.
  BuyRandomWeightK = std::clamp(
      BuyRandomWeightK + RandomUtil::Range(-drift, drift) * static_cast<float>(quantity), 0.f, 1.f);
}

// Adds the prices of the steps already taken. With prices of 10 and 20, a card of rarity 2 with 3
// cards left gives 33.
int UnitInventoryItem::CumulativeCardCount() const {
  int count = CardCount;
  if (const EscalatingCost* prices = Prototype()->EvolveCost())
    for (int rarity = 0; rarity < Rarity(); ++rarity) count += prices->Eval(rarity);
  return count;
}

int UnitInventoryItem::CalcPotentialRarity() const {
  const EscalatingCost* prices = Prototype()->EvolveCost();
  // Pays step after step on copies. From rarity 0, 35 cards at prices of 10, 20 and 40 pay for two
  // steps and leave 5, so the answer is 2.
  int rarity = Rarity(), cards = CardCount;
  while (prices && rarity < MaxRarity && cards >= prices->Eval(rarity)) cards -= prices->Eval(rarity++);
  return std::min(rarity, MaxRarity);
}

int UnitInventoryItem::CalcUnlockCost() const {
  const EscalatingCost* prices = Prototype()->EvolveCost();
  // Without a price list the answer is -1, which CanPay() refuses. Evolving and upgrading cost 0
  // in that case.
  return CardLocked && prices ? prices->Eval(0) : -1;
}

int UnitInventoryItem::CalcEvolveCost() const {
  const EscalatingCost* prices = Prototype()->EvolveCost();
  if (Rarity() >= MaxRarity) return -1;
  return prices ? prices->Eval(Rarity()) : 0;
}

int UnitInventoryItem::CalcUpgradeCost() const {
  const EscalatingCost* prices = Prototype()->UpgradeCost();
  if (Level >= MaxLevel()) return -1;
  // Prices count from 0 and levels from 1, so the step from level 1 costs Eval(0).
  return prices ? prices->Eval(Level - 1) : 0;
}

ResourceType UnitInventoryItem::CalcEvolveResourceType() const {
  const EscalatingCost* prices = Prototype()->EvolveCost();
  return prices ? prices->Currency : ResourceType::none;
}

ResourceType UnitInventoryItem::CalcUpgradeResourceType() const {
  const EscalatingCost* prices = Prototype()->UpgradeCost();
  return prices && Level < MaxLevel() ? prices->Currency : ResourceType::none;
}

bool UnitInventoryItem::CanUnlock(bool showAlert) const {
  return CardLocked && FindUnitPrototype(m_Prototype, 1) && CanPay(CalcUnlockCost(), showAlert);
}

bool UnitInventoryItem::CanEvolve(bool showAlert) const {
  return !CardLocked && !StarLocked && Rarity() < MaxRarity && FindUnitPrototype(m_Prototype, Rarity() + 1) &&
         CanPay(CalcEvolveCost(), showAlert);
}

bool UnitInventoryItem::CanUpgrade(bool) const {
  PlayerData& player = PlayerData::Get();
  ResourceType currency = CalcUpgradeResourceType();
  // A card can't rise above its player's level: with a cap of 10 and a player of level 4, it stops
  // at 4. The cost is asked for only below the cap, so it isn't the -1 of CalcUpgradeCost().
  return !CardLocked && !StarLocked && Level < std::min(MaxLevel(), player.PlayerLevel()) &&
         currency != ResourceType::unit && PlayerData::CanConsumeResource(currency, CalcUpgradeCost());
}

// The price of a higher rarity.
bool UnitInventoryItem::CanPay(int amount, bool showAlert) const {
  // Negative means that there is no such step, not that it is free.
  if (amount < 0) return false;
  ResourceType currency = CalcEvolveResourceType();
  if (currency != ResourceType::unit) return PlayerData::CanConsumeResource(currency, amount);
  if (CardCount >= amount) return true;
  if (showAlert)
    EventManager::QueueEvent(InsufficientUnitsEvent{m_Prototype->BaseUnitId(), amount - CardCount});
  return false;
}

void UnitInventoryItem::ProcessUnlock() {
  // A second call must not draw a new weight.
  if (!CardLocked) return;
  CardLocked = false;
  OnRarityChanged();
}

void UnitInventoryItem::ProcessEvolve() {
  // Each rarity is a row of its own, so the card rises by pointing to the next row.
  if (const UnitPrototype* next = FindUnitPrototype(m_Prototype, Rarity() + 1)) m_Prototype = next;
  OnRarityChanged();
}

void UnitInventoryItem::OnRarityChanged() {
  BuyRandomWeightK = RandomWeight();
  PlayerData::Get().Record<UnitInventory>().InvalidateStarCount();
}

// --- Fatigue ---

bool UnitInventoryItem::IsFatigued() const {
  return TimeUtils::GetServerDateTime().Ticks() < FatigueEnds;
}

void UnitInventoryItem::ResetFatigue() {
  FatigueEnds = 0;
  LastSquadIndex = 0;
}

// --- As it is saved: what has its usual value is left out ---

engine::Json UnitInventoryItem::ToJson() const {
  // The id is that of m_Prototype. Prototype() would give the base row for a locked card, and its
  // own row would be lost.
  engine::Json json =
      engine::Json::NewObject({{"id", m_Prototype->Id}, {"level", Level}, {"cnt", CardCount}});
  if (LastViewedCardCount != CardCount) json.Set("vcnt", LastViewedCardCount);
  if (StarLocked) json.Set("slck", 1);
  if (CardLocked) json.Set("clck", 1);
  if (FatigueEnds > 0) json.Set("fat", std::to_string(FatigueEnds));
  if (LastSquadIndex > 0) json.Set("sqi", LastSquadIndex);
  json.Set("brwk", BuyRandomWeightK);
  return json;
}

std::shared_ptr<UnitInventoryItem> UnitInventoryItem::FromJson(const engine::Json& json) {
  const UnitPrototype* unit = Units.Find(json.Text("id"));
  if (!unit) return nullptr;
  auto card = std::make_shared<UnitInventoryItem>(unit, json.Int("level"));
  card->CardCount = json.Int("cnt");
  // Has to follow the line above: a missing "vcnt" means that the player has seen the present
  // count.
  card->LastViewedCardCount = json.Int("vcnt", card->CardCount);
  card->StarLocked = json.Int("slck") == 1;
  card->CardLocked = json.Int("clck") == 1;
  card->FatigueEnds = json.Long("fat");
  card->LastSquadIndex = json.Int("sqi");
  // A missing weight reads as -1, fails the range check and leaves the random one from the
  // constructor.
  float weight = json.Float("brwk", -1);
  if (weight >= 0 && weight <= 1) card->BuyRandomWeightK = weight;
  return card;
}

}  // namespace game
