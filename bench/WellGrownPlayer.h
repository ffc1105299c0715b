// What the server sends at the login of a player who has played for a year. Each part of the model adds what
// it reads, with rows of the sample's tables.
#pragma once

#include "battle/sim/UnitPrototype.h"
#include "data/DataTableManager.h"
#include "data/ItemPrototype.h"
#include "engine/io/Bundle.h"
#include "engine/scene/SceneObject.h"
#include "init.pb.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"

inline ::Init WellGrownPlayer() {
  auto* bundles = engine::SceneObject::Create("bundles")->Add<game::AssetBundleManager>();
  bundles->OnInitAssetBundleInfo("extra_gamedata",
                                 engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
  game::GameManager::OnInitStaticDataTableManager();
  const game::DataTableManager& tables = *game::GameManager::DataTableManager();

  ::Init state;
  state.set_uid(10'000'000'000'001);
  state.set_playerlevel(80);
  state.set_name("Bastionar");
  for (int resource : {1, 2, 3, 4, 1005, 1006}) {
    auto* added = state.add_resource();
    added->set_configid(resource);
    added->set_count(resource * 1'000'000);
  }
  for (int i = 0; i < 200; ++i) {
    auto* hero = state.add_hero();
    hero->set_uuid(700'000'000'001 + i);
    hero->set_configid(tables.Units.At(i % tables.Units.Size()).Id);
    hero->set_herolevel(i % 100 + 1);
    hero->set_star(i % 12 + 1);
    hero->set_wearskin(1);
    state.add_heroid(100 + i);
  }
  for (int i = 0; i < 300; ++i) {
    auto* item = state.add_item();
    item->set_uuid(800'000'000'001 + i);
    item->set_configid(tables.ItemDatas.At(i % tables.ItemDatas.Size()).Id);
    item->set_count(i * 37);
  }
  for (int i = 0; i < 400; ++i) {
    auto* stage = state.add_story();
    stage->set_chapterid(i / 40 + 1);
    stage->set_areaindex(i / 8 % 5 + 1);
    stage->set_stageindex(i % 8 + 1);
    stage->set_iswin(true);
    for (int star : {1, 1, 1}) stage->add_star(star);
  }
  for (int i = 1; i <= 12; ++i) {
    auto* privilege = state.add_buffinfo();
    privilege->set_buffid(i);
    privilege->set_param(i);
  }
  return state;
}
