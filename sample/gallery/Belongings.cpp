#include "gallery/Belongings.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/heroes/Reduction.h"
#include "init.pb.h"
#include "model/EquipPrototype.h"
#include "model/PlayerData.h"
#include "model/PlayerDataKey.h"
#include "model/RelicPrototype.h"
#include "model/UnitCardPrototype.h"

namespace gallery {

using namespace game;

void OwnSomeOfEverything() {
  PlayerData& player = PlayerData::Get();
  constexpr int wellKnown = 25;
  player.SetPlayerLevel(player.PlayerOldLevel = wellKnown, 0);
  int64_t uuid = 1'000'000;
  auto add = [&](const UnitPrototype& unit, int level, int star) {
    ::Hero card;
    card.set_uuid(++uuid);
    card.set_configid(unit.Id);
    card.set_herolevel(level);
    card.set_star(star);
    card.set_wearskin(1);
    player.UpdateHero(card);
  };
  for (const UnitPrototype& unit : Units) {
    if (unit.BaseUnitPrototype() != &unit) continue;  // the same one with more stars
    add(unit, 8, 1);
    add(unit, 1, 1);
    if (unit.UnitType == UnitType::Hero) add(unit, 15, Reduction::LowestStar);
  }
  for (const ItemPrototype& row : ItemDatas) {
    ::Item item;
    item.set_uuid(++uuid);
    item.set_configid(row.Id);
    item.set_count(3 + row.Id % 40);
    player.UpdateItem(item);
  }
  for (const UnitCardPrototype& row : UnitCardDatas) {
    ::ChooseBox box;
    box.set_configid(row.Id);
    box.set_count(2);
    player.HandleChooseBoxData(box);
  }
  for (const EquipPrototype& piece : EquipDatas) {
    ::EquipInfo equip;
    equip.set_configid(piece.Id);
    equip.set_level(piece.Id);
    player.UpdateEquip(equip);
  }
  for (const RelicPrototype& row : RelicDatas) {
    if (row.Quality != 1) continue;
    ::RelicInfo relic;
    relic.set_suitid(row.Suit);
    relic.set_sequence(row.Sequence);
    relic.set_piece(row.Piece + 3);
    player.UpdateRelic(relic);
  }
  for (const ResourcePrototype& row : ResourceDatas) {
    if (row.Id == static_cast<int>(PlayerDataKey::Physical)) continue;  // full already
    ::Resource resource;
    resource.set_configid(row.Id);
    resource.set_count(12'000);
    player.SetPlayerDataByKey(resource);
  }
  Messages<::OtherPlayerInfo> others;
  for (const char* name : {"Tilda Tallow", "Bram Underhill", "Wim Oarlock"}) {
    ::OtherPlayerInfo& other = *others.Add();
    other.set_chapterid(1);
    other.set_areaid(2);
    other.set_stageid(3);
    other.set_name(name);
    other.set_icon(others.size() + 1);
    other.set_level(others.size() + 3);
    other.set_avatarframeid(1);
  }
  player.Record<PlayerStoryMap>().OnUpdateOhterPlyaerInfo(others);
}

}  // namespace gallery
