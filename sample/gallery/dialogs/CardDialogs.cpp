#include "battle/sim/UnitEnums.h"
#include "data/CommonParam.h"
#include "features/bag/BuyKnapsackCountDialog.h"
#include "features/bag/ItemNumberSelectDialog.h"
#include "features/bag/ItemSelectDialog.h"
#include "features/bag/ItemUseDialog.h"
#include "features/gear/EquipHandBookDialog.h"
#include "features/gear/EquipSelectDialog.h"
#include "features/gear/EquipStrengthDialog.h"
#include "features/heroes/FragmentSynthesisDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/OneKeyUpgradeStarDialog.h"
#include "features/heroes/PromotePrototype.h"
#include "features/heroes/PromotionDetailDialog.h"
#include "features/heroes/PromotionSelectDialog.h"
#include "features/heroes/ReductionDetailDialog.h"
#include "features/heroes/UpgradeStarDialog.h"
#include "features/heroes/UpgradeSuccessDialog.h"
#include "gallery/DialogSample.h"
#include "model/ERewardType.h"
#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "reward.pb.h"

namespace gallery {

using namespace game;
using engine::Nobody;

namespace {

std::shared_ptr<HeroData> Oda() {
  return PlayerData::Get().GetPlayerHerosByConfigID("oda_01").at(0);
}

const DialogSample<KnapsackUnitDetailsDialog> details([](KnapsackUnitDetailsDialog& dialog) {
  dialog.OnInit(PlayerData::Get().HeroDic().Values(), 1);
});

const DialogSample<FragmentSynthesisDialog> splinters([](FragmentSynthesisDialog& dialog) {
  constexpr int ladle = 3003;
  dialog.OnInit(ladle);
});

const DialogSample<ItemNumberSelectDialog> oats([](ItemNumberSelectDialog& dialog) {
  constexpr int bagOfOats = 2015;
  dialog.SetData(bagOfOats);
});

const DialogSample<ItemSelectDialog> choices([](ItemSelectDialog& dialog) {
  CommonParam oats, stew;
  oats.Type = stew.Type = static_cast<int>(game::ERewardType::ItemType);
  oats.Num = stew.Num = 1;
  oats.Id = 2015;
  stew.Id = 2016;
  dialog.SetData({oats, stew}, 1, {Nobody, [](int) {}});
});

const DialogSample<ItemUseDialog> key([](ItemUseDialog& dialog) {
  constexpr int tavernKey = 4001;
  dialog.OnInit(tavernKey);
});

const DialogSample<BuyKnapsackCountDialog> room([](BuyKnapsackCountDialog&) {
  BuyKnapsackCountDialog::Open();
});

const DialogSample<EquipSelectDialog> gear([](EquipSelectDialog& dialog) { dialog.SetData(Oda()); });
const DialogSample<EquipHandBookDialog> windowBox([](EquipHandBookDialog& dialog) {
  dialog.InitEquipNode(2);
});
const DialogSample<EquipStrengthDialog> whetstone([](EquipStrengthDialog& dialog) {
  dialog.SetData(std::make_shared<EquipData>(5, 4, true), UnitType::Hero);
});

const DialogSample<UpgradeStarDialog> stars([](UpgradeStarDialog& dialog) { dialog.OnInit(Oda()); });
const DialogSample<OneKeyUpgradeStarDialog> pairs([](OneKeyUpgradeStarDialog& dialog) {
  dialog.OnInit(Race::human);
});
const DialogSample<UpgradeSuccessDialog> star([](UpgradeSuccessDialog& dialog) {
  dialog.OnInit(HeroData::CreateALocalHeroDataByConfigId({.HeroId = "gorrum_01", .Level = 11, .Star = 2}),
                {});
});

const DialogSample<ReductionDetailDialog> goingHome([](ReductionDetailDialog& dialog) {
  dialog.SetData(HeroData::CreateALocalHeroDataByConfigId({.HeroId = "gorrum_01", .Level = 11, .Star = 7}));
});

const DialogSample<PromotionDetailDialog> promotion([](PromotionDetailDialog& dialog) {
  constexpr int quill = 1002;
  dialog.SetData(PromoteDatas[quill]);
  dialog.ChooseMain(
      HeroData::CreateALocalHeroDataByConfigId({.HeroId = "slinger_01", .Level = 25, .Star = 1}));
});
const DialogSample<PromotionSelectDialog> choice([](PromotionSelectDialog& dialog) {
  dialog.SetData(PlayerData::Get().HeroDic().Values(), {.Title = "Promotion/Main"},
                 {Nobody, [](const auto&) {}});
});

}  // namespace

}  // namespace gallery
