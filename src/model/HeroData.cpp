/*
 * Builds cards from server messages or from local descriptions, ties each to its table row at its
 * star, and works out skins, equipment, bonuses and occupation from there. A card with Uuid 0 is
 * temporary and carries its own equipment level, skins and relics; for other cards these are
 * looked up in PlayerData when asked, so the answers follow the player's present state. UnitProto
 * depends on HeroId and Star, and Update renews it whenever the star changes.
 */
#include "model/HeroData.h"

#include "battle/sim/RelicAbilityPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Numbers.h"
#include "foundation/LoggerHelper.h"
#include "model.pb.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/SkinData.h"
#include "model/UnitInventoryItem.h"
#include "model/UnitSkinPrototype.h"
#include "model/UpgradeStarPrototype.h"

namespace game {

namespace {

// Stands in for a unit that the tables don't know: neither hero, tower nor soldier.
const UnitPrototype* UnknownUnit() {
  static const UnitPrototype unit = [] {
    UnitPrototype unknown;
    unknown.UnitType = UnitType();
    return unknown;
  }();
  // The same object each time, so Unit() can recognise it by its address.
  return &unit;
}

const UnitPrototype* FindUnit(const std::string& heroId, int star) {
  const UnitPrototype* unit = Units.Find(heroId);
  if (const UnitPrototype* atStar = FindUnitPrototype(unit, star)) return atStar;
  LoggerHelper::Error("there is no unit " + heroId + " with star " + std::to_string(star));
  return unit ? unit : UnknownUnit();
}

// The first of these that keeps the card busy.
HeroOccupyType FindOccupation(const HeroData& hero, std::initializer_list<HeroOccupyType> types) {
  PlayerData& player = PlayerData::Get();
  // The order of the list is the priority: a card that is busy in two ways reports the one listed
  // first. The lock is read from the card itself, the others from the registered tests.
  for (HeroOccupyType type : types) {
    bool isBusy =
        type == HeroOccupyType::Lock ? hero.IsLock : HeroOccupation::IsBusy(type, player, hero.Uuid);
    if (isBusy) return type;
  }
  return HeroOccupyType::None;
}

}  // namespace

std::shared_ptr<HeroData> HeroData::BuildAHeroData(const ::Hero& card) {
  // Uuid 0 has to be refused here, as it would turn a card of the player's into a temporary one.
  const char* fault = card.uuid() <= 0          ? "harbingerData.Uuid <= 0"
                      : card.configid().empty() ? "harbingerData.configId <= 0"
                                                : nullptr;
  if (!fault) return std::make_shared<HeroData>(card);
  LoggerHelper::Error(std::string("Try Build HarbingerData but Proto Data Invalid. ") + fault);
  return nullptr;
}

// FindUnit gets the member HeroId, since the parameter has been moved from by then. HeroId must
// therefore stay declared before UnitProto.
HeroData::HeroData(int64_t uuid, std::string heroId, int level, int star)
    : UniqueData(BaseType::Hero, 0, uuid),
      HeroId(std::move(heroId)),
      Level(level),
      Star(star),
      UnitProto(FindUnit(HeroId, star)) {}

HeroData::HeroData(const ::Hero& card)
    : HeroData(card.uuid(), card.configid(), card.herolevel(), card.star()) {
  // The star is set already, so this doesn't look the unit up a second time; it fills in the lock,
  // the equipment and the skin.
  Update(card);
}

void HeroData::Update(const ::Hero& card) {
  // Must come before Star is overwritten, as it compares the old star with the new one.
  if (Star != card.star()) UnitProto = FindUnit(HeroId, card.star());
  Level = card.herolevel();
  Star = card.star();
  IsLock = card.lock();
  WearEquipConfigId = card.equipconfigid();
  WearSkin = SkinOrFirst(card.wearskin());
  // True only when a skin number was too high. With three skins, 5 becomes 1 and is logged, while
  // 0 also becomes 1 but passes silently, as 1 isn't below 0.
  if (WearSkin < card.wearskin())
    LoggerHelper::Error(HeroId +
                        " 服务器存储的ID 在本地的皮肤表内找不到 使用默认的ID==1的皮肤: the table lacks the "
                        "skin, so it wears the first");
}

std::shared_ptr<HeroData> HeroData::CreateALocalHeroDataByConfigId(LocalHero hero) {
  // With new, because make_shared can't reach the private constructor.
  std::shared_ptr<HeroData> card(new HeroData(0, std::move(hero.HeroId), hero.Level, hero.Star));
  // A tower keeps skin 1, whatever was asked for.
  if (!card->IsTower()) card->WearSkin = card->SkinOrFirst(hero.WearSkin);
  card->WearEquipConfigId = hero.EquipId;
  card->m_EquipLevel = hero.EquipLevel;
  card->m_SkinIds = std::move(hero.SkinIds);
  card->m_Relics = std::move(hero.Relics);
  return card;
}

std::shared_ptr<HeroData> HeroData::CreateALocalHeroDataByConfigId(const ::BattleHero& hero,
                                                                   std::shared_ptr<const RelicSuits> relics) {
  return CreateALocalHeroDataByConfigId({.HeroId = hero.configid(),
                                         .Level = hero.level(),
                                         .Star = hero.star(),
                                         .WearSkin = hero.skinid(),
                                         .EquipId = hero.wearequip().configid(),
                                         .EquipLevel = hero.wearequip().level(),
                                         .SkinIds = {hero.skinidlist().begin(), hero.skinidlist().end()},
                                         .Relics = std::move(relics)});
}

// --- Its unit ---

bool HeroData::IsHero() const {
  return UnitProto->UnitType == UnitType::Hero;
}

bool HeroData::IsTower() const {
  return UnitProto->UnitType == UnitType::Tower;
}

bool HeroData::IsSolider() const {
  return UnitProto->UnitType == UnitType::Unit;
}

int HeroData::MaxLevel() const {
  return UnitProto->MaxLevel;
}

int HeroData::MaxStar() {
  const auto& stars = UpgradeStarDatas;
  // Reads the last row, so this is the highest star only as long as the table is in ascending
  // order. An empty table gives 0.
  return stars.IsEmpty() ? 0 : stars.At(stars.Size() - 1).Id;
}

int HeroData::Attack() const {
  return engine::RoundToInt(UnitProto->AttackDamage(Level));
}

int HeroData::HP() const {
  return engine::RoundToInt(UnitProto->Life(Level));
}

int HeroData::SummonLevel() const {
  return Level + UnitProto->SummonLevel;
}

int HeroData::SpawnCost() const {
  const auto suit = RelicSuit();
  return UnitProto->BaseSpawnCost +
         (suit ? suit->StarHelp(ERelicType::REDUCE_UNIT_COST, static_cast<int>(UnitProto->UnitType)) : 0);
}

std::shared_ptr<UnitInventoryItem> HeroData::Unit() const {
  if (UnitProto == UnknownUnit()) return nullptr;
  return std::make_shared<UnitInventoryItem>(UnitProto, Level, Uuid);
}

// --- Skins ---

const UnitSkinPrototype* HeroData::UnitSkinPrototype() const {
  return UnitSkinDatas.Find(UnitProto->BaseUnitId());
}

int HeroData::SkinOrFirst(int skin) const {
  const auto* skins = UnitSkinPrototype();
  // With three skins, 3 stays 3, while 0 and 4 become 1. A unit without a row of skins also gets
  // 1.
  return skins && skin >= 1 && skin <= static_cast<int>(skins->SkinIdList.size()) ? skin : 1;
}

std::string HeroData::NowWearSkinName() const {
  const auto* skins = UnitSkinPrototype();
  // Unsigned on purpose of the test below: skin 1 gives place 0, and skin 0 wraps to a huge number
  // that fails the comparison, so one test covers both ends.
  size_t place = static_cast<size_t>(WearSkin) - 1;
  return skins && place < skins->SkinResNameList.size() ? skins->SkinResNameList[place] : "";
}

std::string HeroData::HeroIcon() const {
  const auto* skins = UnitSkinPrototype();
  return skins ? skins->Skin(WearSkin).Icon : UnitProto->HeadIcon;
}

// --- Equipment ---

std::vector<int> HeroData::CanWearEquipList() const {
  std::vector<int> equips;
  for (const EquipPrototype& equip : EquipDatas) {
    // Type 1 restricts equipment to kinds of units, type 2 to single units by their base number.
    // With another type the wearer stays 0 and the row is left out.
    int wearer = equip.ExclusiveType == 1   ? static_cast<int>(UnitProto->UnitType)
                 : equip.ExclusiveType == 2 ? UnitProto->IntBaseUnitId
                                            : 0;
    if (wearer != 0 && std::ranges::count(equip.ExclusivePara, wearer) > 0) equips.push_back(equip.Id);
  }
  return equips;
}

std::shared_ptr<EquipData> HeroData::EquipData() const {
  std::vector<int> equips = CanWearEquipList();
  if (equips.empty()) return nullptr;
  // A temporary card never asks for the player's equipment: what it wears has the level it was
  // created with, and if it wears nothing, the first suitable row is shown at level 0.
  if (IsTemp()) {
    if (WearEquipConfigId != 0)
      return std::make_shared<game::EquipData>(WearEquipConfigId, m_EquipLevel, true);
    return std::make_shared<game::EquipData>(equips.front(), 0);
  }

  const PlayerData& player = PlayerData::Get();
  int shown = WearEquipConfigId;
  if (shown == 0) {
    // Wearing nothing, it shows the first suitable equipment that the player owns, or else the
    // first suitable row. One that he doesn't own appears at level 0.
    auto owned =
        std::ranges::find_if(equips, [&](int equip) { return player.GetEquipData(equip) != nullptr; });
    shown = owned == equips.end() ? equips.front() : *owned;
  }
  auto equip = player.GetEquipData(shown);
  return equip ? equip : std::make_shared<game::EquipData>(shown, 0);
}

// --- What raises its attributes ---

float HeroData::GetSkinAttrRateByType(const game::UnitSkinPrototype* skins, HeroDataKey attribute,
                                      int skinIndex) {
  if (!skins || skinIndex < 2 || skinIndex > 4) return 0;  // everybody has the first one
  SkinLook skin = skins->Skin(skinIndex);
  float rate = 0;
  // The shorter of the two lists sets the limit, so an attribute without a percentage is skipped.
  // An attribute listed twice counts twice.
  for (size_t i = 0; i < std::min(skin.Attributes.size(), skin.Percents.size()); ++i)
    if (skin.Attributes[i] == static_cast<int>(attribute)) rate += skin.Percents[i];
  return rate;
}

// All skins that the owner has count, not only the one that is worn.
float HeroData::GetSkinAttrAddPercent(HeroDataKey attribute) const {
  std::vector<int> owned = m_SkinIds;
  // Both conditions are needed: a card of another player who has no skins comes with relics, and
  // so isn't given the skins of this player.
  if (owned.empty() && !m_Relics)  // a card of the player's
    if (auto skins = PlayerData::Get().GetSkinDataById(UnitProto->BaseUnitId())) owned = skins->SkinIDList;
  float rate = 0;
  for (int skin : owned) rate += GetSkinAttrRateByType(UnitSkinPrototype(), attribute, skin);
  return rate;
}

std::shared_ptr<RelicSuitData> HeroData::RelicSuit() const {
  // Suits go by race, so a card gets help from the one suit of its own race.
  const RelicSuits& suits = m_Relics ? *m_Relics : PlayerData::Get().RelicSuitDic();
  return suits.ValueOr(static_cast<int>(UnitProto->Race), nullptr);
}

// Of their levels, and of their stars.
float HeroData::GetRelicAttrAddPercent(HeroDataKey attribute) const {
  const auto suit = RelicSuit();
  if (!suit) return 0;
  const int stars = suit->StarHelp(ERelicType::UNIT_ATTR_ADD_RATE, static_cast<int>(attribute));
  // The tables count in thousandths: 30 from levels and 20 from stars make 50, which is 0.05.
  return static_cast<float>(suit->GetTotalAttack(attribute) + stars) / 1000;
}

float HeroData::GetEquipAttrAddPercent(HeroDataKey attribute) const {
  // Asks first whether something is worn, because EquipData() also answers with equipment that the
  // card merely could wear, and that must not raise anything.
  auto equip = WearEquipConfigId != 0 ? EquipData() : nullptr;
  return equip ? equip->GetEquipAttrRate(attribute) : 0;
}

float HeroData::GetTotalAttrAddPercent(HeroDataKey attribute) const {
  // The three shares are added, not multiplied: 0.05, 0.05 and 0.1 make 0.2.
  return GetEquipAttrAddPercent(attribute) + GetRelicAttrAddPercent(attribute) +
         GetSkinAttrAddPercent(attribute);
}

// --- What keeps it busy ---

HeroOccupyType HeroData::GetHeroOccupyType() const {
  using enum HeroOccupyType;
  return FindOccupation(
      *this, {AirShip, OfferReward, Lock, Formation_Mian, Formation_JingJiChangFangyu, Formation_GuildPvp});
}

HeroOccupyType HeroData::GetHeroAllOccupyType() const {
  using enum HeroOccupyType;
  // Not simply a longer list than the one above: it adds squads such as Formation_JingJiChang but
  // leaves out Formation_GuildPvp.
  return FindOccupation(
      *this, {AirShip, OfferReward, Lock, Formation_Mian, Formation_JingJiChang, Formation_JingJiChangFangyu,
              Formation_JiHanZhiDi, Formation_ZhanXingTa, Formation_YouAnZhiMen});
}

}  // namespace game
