/*
 * Chooses the chests that the store offers and keeps them on the device with their price steps. A
 * visit on a new day replaces them, and so does a saved chest that the table no longer has. The
 * choice is drawn by weight, without the racial chests that were there before and without two that
 * share a tag. Within GachaTracking, Chests means its own entries; elsewhere here it is the table.
 */
#include "features/older/chests/GachaTracking.h"

#include "data/GameConfig.h"
#include "data/PickByWeight.h"
#include "engine/core/Text.h"
#include "features/older/OlderPrice.h"
#include "features/older/chests/ChestPrototype.h"
#include "foundation/StringUtils.h"
#include "foundation/TimeUtils.h"
#include "model/KeptOnDevice.h"

namespace game {

using engine::Json;

static const KeptRecord<GachaTracking> kept("ChestStore");

// An unknown id leaves Chest at none, which Validate looks for.
ChestEntry::ChestEntry(const Json& saved)
    : Chest(Chests.Find(saved.Text("ch"))), CostIndex(saved.Int("in")) {}

Json ChestEntry::ToJson() const {
  return Chest ? Json::NewObject({{"ch", Chest->Id}, {"in", CostIndex}}) : Json::NewObject();
}

Price ChestEntry::Price() const {
  // Needs a chest, so Validate has to come before it on loaded entries.
  return OlderPrice(Chest->CostId, CostIndex);
}

// --- The store ---

void GachaTracking::Validate() {
  // One entry without a chest is enough to replace them all, and the price steps of the others are
  // lost with them.
  if (Chests.empty() || std::ranges::count(Chests, nullptr, &ChestEntry::Chest) > 0) ResetChests();
}

void GachaTracking::OnVisited() {
  // The order matters: a refresh sets HasUnseen, which then clears HadBoughtRecently, and only
  // after that does the visit count the chests as seen. Without new chests, the mark of a purchase
  // outlasts the visit.
  if (!TimeUtils::IsOneDay(LastRefresh)) OnPeriodicRefresh();
  if (HasUnseen) HadBoughtRecently = false;
  HasUnseen = false;
  Validate();
}

void GachaTracking::OnPeriodicRefresh() {
  LastRefresh = TimeUtils::GetServerTimeMS();
  HasUnseen = true;
  ResetChests();
}

void GachaTracking::ResetChests() {
  // Gathered before the entries are cleared. The pointers lead to rows of the table, not to the
  // entries, so they outlive them. Only a chest's first tag is looked at.
  std::vector<const ChestPrototype*> ofPeoples;
  for (const ChestEntry& entry : Chests)
    if (entry.Chest && !entry.Chest->Tags.empty() &&
        engine::ToLower(entry.Chest->Tags.front()).starts_with("racial"))
      ofPeoples.push_back(entry.Chest);
  Chests.clear();
  // New entries start at price step 0.
  for (const ChestPrototype* chest : RewardChestUtils::PickGachaChests(ofPeoples)) Chests.emplace_back(chest);
}

Json GachaTracking::ToJson() const {
  // While the feature is off, an empty object is written in place of the chests, and reading gives
  // a fresh record.
  if (!GameConfig::Get().Gacha.Enabled) return Json::NewObject();
  Json chests = Json::NewList();
  for (const ChestEntry& entry : Chests) chests.Add(entry.ToJson());
  return Json::NewObject({{"tr", chests},
                          {"HasUnseen", HasUnseen},
                          {"BuyRecently", HadBoughtRecently},
                          {"refreshed", LastRefresh}});
}

GachaTracking GachaTracking::FromJson(const Json& saved) {
  if (!GameConfig::Get().Gacha.Enabled) return {};
  // The values go by the order of the fields in the class, so moving a field there means moving it
  // here.
  return {saved.ListOf<ChestEntry>("tr"), saved.Bool("HasUnseen"), saved.Bool("BuyRecently"),
          saved.Long("refreshed")};
}

// --- Choosing ---

const ChestPrototype* RewardChestUtils::PickChest(const std::vector<std::string>& chestIds) {
  std::vector<const ChestPrototype*> chests;
  // Ids that the table doesn't know take no part in the draw.
  for (const std::string& id : chestIds)
    if (const ChestPrototype* chest = Chests.Find(id)) chests.push_back(chest);
  return PickByWeight(std::move(chests), &ChestPrototype::Weight);
}

std::vector<const ChestPrototype*> RewardChestUtils::PickGachaChests(
    const std::vector<const ChestPrototype*>& chestsToIgnore) {
  std::vector<const ChestPrototype*> candidates = GetStoreChests(), picked;
  std::erase_if(candidates, [&](const ChestPrototype* chest) {
    return std::ranges::count(chestsToIgnore, chest) > 0 || std::ranges::count(chest->Tags, "offer") > 0;
  });
  for (int i = 0; i < GameConfig::Get().Gacha.ChestCount; ++i) {
    const ChestPrototype* chest = PickByWeight(candidates, &ChestPrototype::Weight);
    // Out of candidates: the store then has fewer than ChestCount.
    if (!chest) break;
    picked.push_back(chest);
    // After a chest tagged "big" and "racial", all others with either tag are out. The chest
    // itself is compared too, because one without tags would match nothing and could be drawn
    // again.
    std::erase_if(candidates, [=](const ChestPrototype* other) {
      return other == chest || StringUtils::AnyMatching(other->Tags, chest->Tags);
    });
  }
  return picked;
}

}  // namespace game
