/*
 * Writes an army as JSON and builds it again, in one of two forms. An army with cards is written
 * card by card, with its support beside them; one without is written as its prototype, and
 * ReadArmy tells them apart by the key "cards". Fragments belong to the battle, not to the army,
 * so writing and reading cards both need a present battle. Zeros and empty lists are left out, and
 * the reading side relies on missing keys giving just these.
 */
#include "battle/report/RecordedArmy.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "model.pb.h"
#include "model/PlayerArmy.h"
#include "model/RelicData.h"
#include "model/RelicSuitData.h"
#include "model/UnitInventoryItem.h"

namespace game {

using engine::Json;

namespace {

// --- Cards ---

// What is 0 or empty reads the same without being there.
void Set(Json& json, const char* name, const Json& value) {
  // Meant for lists and numbers only: a list is judged by its size, anything else by its numeric
  // value.
  bool isEmpty = value.IsList() ? value.Size() == 0 : value.AsDouble() == 0;
  if (!isEmpty) json.Set(name, value);
}

Json WriteCard(const UnitInventoryItem& card) {
  auto splinter = StageManager::FindBattle()->GetPickupItem(card.Uuid, PickupType::UnitFragment);
  Json json = Json::NewObject({{"unit", card.Prototype()->Id}, {"level", card.Level}, {"uuid", card.Uuid}});
  Set(json, "skin", card.SkinID);
  Set(json, "skins", card.SkinIDList);
  Set(json, "gear", card.WearEquipId);
  Set(json, "gearLevel", card.WearEquipLevel);
  Set(json, "splinter", splinter.id);
  Set(json, "chance", splinter.Probability);
  return json;
}

std::shared_ptr<UnitInventoryItem> ReadCard(const Json& json) {
  const UnitPrototype* unit = Units.Find(json.Text("unit"));
  if (!unit) throw engine::EngineException("there is no unit " + json.Text("unit"));
  // The uuid has to be the recorded one, because the battle keeps the fragment of a card under it.
  auto card = std::make_shared<UnitInventoryItem>(unit, json.Int("level"), json.Long("uuid"));
  card->SkinID = json.Int("skin");
  card->SkinIDList = json.Ints("skins");
  card->WearEquipId = json.Int("gear");
  card->WearEquipLevel = json.Int("gearLevel");
  // Set leaves the key out when the id is 0, so a card without it adds no fragment to the battle.
  if (json.Has("splinter"))
    StageManager::FindBattle()->AddUnitFragment(card->Uuid, {json.Int("splinter"), json.Float("chance")});
  return card;
}

// --- What stands by them ---

using Helps = std::vector<ArmySupport::Help>;
// WriteArmy and ReadArmy both walk this table, so a further list of helps needs only a line here.
// The names are keys in the recordings; after a change, older ones would lose that list without an
// error.
constexpr std::pair<const char*, Helps ArmySupport::*> HelpLists[] = {
    {"auras", &ArmySupport::Auras},
    {"guildTechs", &ArmySupport::GuildTechs},
    {"gvgBuffs", &ArmySupport::GvGBuffs},
    {"battleBuffs", &ArmySupport::BattleBuffs}};

// Of each relic its suit, its place, its stars and its level.
Json WriteRelics(const RelicSuits& suits) {
  // The four numbers have no names, and ReadRelics takes them by place: suit 1, place 2, three
  // stars and level 5 give [1, 2, 3, 5]. Relics of quality 0 are skipped.
  Json relics = Json::NewList();
  for (const auto& [id, suit] : suits)
    for (const auto& [place, relic] : suit->RelicDic)
      if (relic->Quality > 0) relics.Add(std::vector{id, place, relic->Quality, relic->Level});
  return relics;
}

RelicSuits ReadRelics(const Json& json) {
  // The relics pass through the message type that BuildRelicSuits takes, so the suits are put
  // together there and not here.
  Messages<::RelicInfo> relics;
  for (const Json& relic : json) {
    ::RelicInfo& info = *relics.Add();
    info.set_suitid(relic.At(0).AsInt());
    info.set_sequence(relic.At(1).AsInt());
    info.set_quality(relic.At(2).AsInt());
    info.set_level(relic.At(3).AsInt());
  }
  return BuildRelicSuits(relics);
}

}  // namespace

Json WriteArmy(const ArmyInstance& army) {
  if (army.UnitsDatas().empty()) return army.Prototype.ToJson();
  Json cards = Json::NewList();
  // The order of the cards is kept, for ReadArmy adds them one after another.
  for (const auto& card : army.UnitsDatas()) cards.Add(WriteCard(*card));
  Json json = Json::NewObject({{"places", army.SlotCount()}, {"cards", cards}});
  const ArmySupport& support = army.Support();
  for (const auto& [name, list] : HelpLists) {
    Json helps = Json::NewList();
    for (const auto& [id, number] : support.*list) helps.Add(std::vector{id, number});
    Set(json, name, helps);
  }
  Set(json, "relics", WriteRelics(support.Relics));
  Set(json, "environment", support.Environment);
  return json;
}

engine::Pin<ArmyInstance> ReadArmy(const Json& json, bool isPlayer) {
  // The key alone decides, so the JSON of a prototype must not have one named "cards".
  if (!json.Has("cards")) return engine::Make<ArmyInstance>(engine::ReadRow<ArmyPrototype>(json), isPlayer);
  const int places = json.Int("places");
  PlayerArmy formation(0, places);
  // Depends on the kind of the present battle, which therefore has to be built before its armies
  // are read; the enemy's cards never get this flag.
  const bool isEverybodyASoldier = isPlayer && StageManager::FindBattle()->Id.IsGuildRogulike();
  for (const Json& card : json["cards"]) formation.TryAddToArmy(ReadCard(card), isEverybodyASoldier);
  ArmySupport support{.Relics = ReadRelics(json["relics"]), .Environment = json.Ints("environment")};
  for (const auto& [name, list] : HelpLists)
    for (const Json& help : json[name]) (support.*list).push_back({help.At(0).AsInt(), help.At(1).AsInt()});
  return engine::Make<ArmyInstance>(formation, isPlayer, std::move(support), places);
}

}  // namespace game
