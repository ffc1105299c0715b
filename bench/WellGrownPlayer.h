// What the server sends at the login of a player who has played for a year. Each part of the model adds what
// it reads, and the rows of its tables.
#pragma once

#include <filesystem>

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "data/ItemPrototype.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/scene/SceneObject.h"
#include "init.pb.h"

// The tables of the sample, with as many units, skins, pieces of equipment and relics as a grown game has.
inline std::string GrownTables() {
  using engine::Json;
  // The old folder is removed first, so that no table of an earlier run is left in it. Both paths
  // are relative: the benchmark has to start in the folder that holds build and sample.
  const std::string folder = "build/grown-tables";
  std::filesystem::remove_all(folder);
  std::filesystem::copy("sample/content/bundles/extra_gamedata", folder);
  // The rows go under a key that equals the table's name, which is also the name of the file.
  // Tables that are not written below stay as the sample has them.
  auto write = [&](const std::string& table, const Json& rows) {
    engine::Files::Write(folder + "/" + table + ".json", Json::NewObject({{table, rows}}).Write());
  };

  Json units = Json::NewList(), skins = Json::NewList(), equips = Json::NewList();
  for (int unit = 1; unit <= 200; ++unit) {
    std::string base = "unit" + std::to_string(unit);
    for (int star = 1; star <= 12; ++star) {
      Json row =
          Json::NewObject({{"id", base}, {"baseUnitID", unit}, {"race", unit % 5 + 1}, {"rarity", star}});
      // Star 1 keeps the bare id, and the higher stars point back to it: unit 7 becomes unit7,
      // then unit7_2 to unit7_12 with unit7 as their baseUnit.
      if (star > 1) row.Set("id", base + "_" + std::to_string(star)), row.Set("baseUnit", base);
      units.Add(row);
    }
    skins.Add(Json::NewObject({{"id", base}, {"skinIdList", std::vector{unit * 10 + 1, unit * 10 + 2}}}));
    // Equipment has the number of its unit, so that hero i of the player can wear equipment i.
    equips.Add(Json::NewObject({{"id", unit}, {"exclusiveType", 2}, {"exclusivePara", std::vector{unit}}}));
  }
  write("td_unit_data", units);
  write("td_unit_skin_data", skins);
  write("td_equip_data", equips);

  Json suits = Json::NewList(), relics = Json::NewList();
  for (int suit = 1; suit <= 5; ++suit) {
    suits.Add(Json::NewObject({{"id", suit}, {"suitnum", 5}}));
    // An id holds suit, relic and star in digits of their own: suit 3, relic 2, star 15 is 30215.
    // So none of the 375 rows share an id.
    for (int relic = 1; relic <= 5; ++relic)
      for (int star = 1; star <= 15; ++star)
        relics.Add(Json::NewObject({{"id", suit * 10000 + relic * 100 + star}, {"piece", star * 10}}));
  }
  write("td_relic_suit_data", suits);
  write("td_relic_data", relics);

  Json passes = Json::NewList();
  for (int season = 1; season <= 12; ++season)
    for (int level = 1; level <= 100; ++level)
      passes.Add(Json::NewObject({{"id", season * 1000 + level}, {"stage", season}, {"level", level}}));
  write("td_battle_pass_data", passes);
  return folder;
}

// Writes and loads the grown tables first, then fills the message with ids that fit them: units,
// equipment and items have to be found in the tables when the model is built from it.
inline ::Init WellGrownPlayer() {
  auto* bundles = engine::SceneObject::Create("bundles")->Add<game::AssetBundleManager>();
  bundles->OnInitAssetBundleInfo("extra_gamedata", engine::Bundle::Load(GrownTables()));
  game::DataTableManager::LoadConfigData();

  ::Init state;
  state.set_uid(10'000'000'000'001);
  state.set_playerlevel(80);
  state.set_name("Bastionar");
  // Even the largest count, 1006 * 1,000,000, still fits into an int of 32 bits.
  for (int resource : {1, 2, 3, 4, 1005, 1006}) {
    auto* added = state.add_resource();
    added->set_configid(resource);
    added->set_count(resource * 1'000'000);
  }
  // Hero i is unit i, while levels and stars go round at different lengths: hero 150 has level 51
  // and star 7.
  for (int i = 1; i <= 200; ++i) {
    auto* hero = state.add_hero();
    hero->set_uuid(700'000'000'000 + i);
    hero->set_configid("unit" + std::to_string(i));
    hero->set_herolevel(i % 100 + 1);
    hero->set_star(i % 12 + 1);
    hero->set_wearskin(2);
    hero->set_equipconfigid(i);
    state.add_heroid(i);
    auto* skins = state.add_heroskininfo();
    // Skins belong to the unit's text id, not to the hero's uuid. Both skins are owned, so that
    // skin 2, which the hero wears, is among them.
    skins->set_heroid(hero->configid());
    for (int skin : {1, 2}) skins->add_skinid(skin);
    auto* equip = state.add_equip();
    equip->set_configid(i);
    equip->set_level(i % 30 + 1);
  }
  for (int suit = 1; suit <= 5; ++suit) {
    for (int place = 1; place <= 5; ++place) {
      auto* relic = state.add_relic();
      relic->set_suitid(suit);
      relic->set_sequence(place);
      // Quality goes from 3 to 15 and so stays within the 15 stars that each relic has in the
      // tables.
      relic->set_quality(place * 3);
      relic->set_level(place * 20);
    }
  }
  for (int i = 0; i < 300; ++i) {
    auto* item = state.add_item();
    item->set_uuid(800'000'000'001 + i);
    // Starts again at the first row when the table has fewer than 300, so a config id can occur
    // twice while the uuid stays unique. The table must not be empty, because its size is the
    // divisor.
    item->set_configid(game::ItemDatas.At(i % game::ItemDatas.Size()).Id);
    item->set_count(i * 37);
  }
  for (int i = 0; i < 400; ++i) {
    auto* stage = state.add_story();
    // Ten chapters of five areas of eight stages, each won once: i = 137 is chapter 4, area 3,
    // stage 2.
    stage->set_chapterid(i / 40 + 1);
    stage->set_areaindex(i / 8 % 5 + 1);
    stage->set_stageindex(i % 8 + 1);
    stage->set_iswin(true);
    for (int star : {1, 1, 1}) stage->add_star(star);
  }
  for (int chapter = 1; chapter <= 10; ++chapter) {
    auto* received = state.add_storystarreward();
    received->set_chapterid(chapter);
    for (int number : {1, 2, 3, 4}) received->add_index(number);
  }
  for (int i = 0; i < 50; ++i) {
    auto* other = state.add_playerinfo();
    other->set_chapterid(i % 10 + 1);
    other->set_name("Player " + std::to_string(i));
  }
  for (int index : {1, 2, 3}) {
    auto* formation = state.add_formation();
    formation->set_index(index);
    // Formation 3 takes heroes 3, 6, 9 and so on to 18. All of them are among the 200 above, and
    // some stand in several formations.
    for (int i = 1; i <= 6; ++i) formation->add_herouuid(700'000'000'000 + i * index);
  }
  // The last season in the pass table. With 80 of its 100 levels received, some are still open.
  state.mutable_battletokeninfo()->set_period(12);
  for (int level = 1; level <= 80; ++level) state.mutable_battletokeninfo()->add_receiveid(level);
  for (int i = 1; i <= 20; ++i) state.add_advertinfo()->set_id(i);
  for (int i = 1; i <= 12; ++i) {
    auto* privilege = state.add_buffinfo();
    privilege->set_buffid(i);
    privilege->set_param(i);
  }
  return state;
}
