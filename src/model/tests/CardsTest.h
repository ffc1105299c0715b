/*
 * A fixture that writes small tables as JSON into the test's folder and logs a player in from a
 * server message. Tests add their own tables with Write() and fill State before the first Login(),
 * which loads the tables. After that, a changed State and another Login() act as a later message
 * for the same player.
 */
#pragma once

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/io/Files.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "testing/GameTest.h"

namespace game {

// A player of a small game of cards, with tables of its own.
class CardsTest : public GameTest {
 protected:
  CardsTest() {
    // Oda is a hero with three stars, Wall and Imp are soldiers, Keep is a tower.
    Write("td_unit_data", R"(
      {"id": "oda", "baseUnitID": 1, "unitType": "Hero", "race": "human", "collectable": true, "maxLevel": 3,
       "baseLife": 101, "baseDps": 10, "baseAttackRate": 1.5, "lifeLevelCurve": "steep", "summonLevel": 2,
       "baseSpawnCost": 100},
      {"id": "oda2", "baseUnit": "oda", "baseUnitID": 1, "rarity": 2, "unitType": "Hero", "race": "human",
       "collectable": true, "maxLevel": 4, "baseLife": 200, "baseDps": 20, "baseAttackRate": 1.5},
      {"id": "oda3", "baseUnit": "oda", "baseUnitID": 1, "rarity": 3, "unitType": "Hero", "race": "human",
       "collectable": true, "maxLevel": 5, "baseLife": 300, "baseDps": 30, "baseAttackRate": 1.5},
      {"id": "wall", "baseUnitID": 2, "race": "human", "collectable": true, "maxLevel": 3, "starUnlock": 2},
      {"id": "imp", "baseUnitID": 3, "race": "evil", "collectable": true, "maxLevel": 3, "starUnlock": 3},
      {"id": "keep", "baseUnitID": 4, "unitType": "Tower", "race": "human", "maxLevel": 3})");
    // Oda at level 2 takes the second value of "steep": 101 x 1.5 is 151.5 life.
    Write("td_level_curve_data", R"({"id": "steep", "value": [1, 1.5]}, {"id": "slow", "value": [1, 1.2]})");
    Write("td_system_data",
          R"({"id": 11, "para": [4]}, {"id": 12, "para": [2]}, {"id": 42, "para": [5, 12]})");
  }

  // The rows of a table; before the login.
  void Write(const std::string& table, const std::string& rows) {
    // Writing a table again replaces all its rows, so a test that brings its own units loses Oda
    // and the others.
    engine::Files::Write(m_Folder + "/" + table + ".json", "{\"" + table + "\": [" + rows + "]}");
  }

  PlayerData& Login() {
    // Once there is a player the tables stay as they are; only State is applied again.
    if (!DataManager::NativePlayerData()) {
      AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_gamedata", engine::Bundle::Load(m_Folder));
      DataTableManager::LoadConfigData();
      State.set_uid(7);
    }
    EXPECT_TRUE(DataManager::Instance()->BuildNativerPlayer(State));
    return PlayerData::Get();
  }

  static ::Hero Card(int64_t uuid, const std::string& unit, int level = 1, int star = 1) {
    ::Hero card;
    card.set_uuid(uuid);
    card.set_configid(unit);
    card.set_herolevel(level);
    card.set_star(star);
    card.set_wearskin(1);
    return card;
  }

  ::Init State;

 private:
  // Set before the constructor's body runs, which already writes into it.
  const std::string m_Folder = TestFolder() + "/tables";
};

}  // namespace game
