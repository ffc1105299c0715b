#include "features/draws/NewHeroGetDialog.h"
#include "gallery/DialogSample.h"
#include "model/ERewardType.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "platform/AdTipsDialog.h"
#include "startup/StartBox.h"
#include "ui/MessageDialog.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace gallery {

using namespace game;

const DialogSample<RewardDialog> rewards([](RewardDialog& dialog) {
  using Kind = game::ERewardType;
  dialog.SetData({RewardData(Kind::ResourceType, 2, 2400), RewardData(Kind::ItemType, 6103, 3),
                  RewardData(Kind::ItemType, 2003, 5), RewardData(Kind::ItemType, 107, 2),
                  RewardData(Kind::ResourceType, 3, 60), RewardData(Kind::TailorUnit, 103, 1),
                  RewardData(Kind::Equip, 2, 1)});
});

const DialogSample<NewHeroGetDialog> newHero([](NewHeroGetDialog& dialog) {
  dialog.SetDataByUUID(PlayerData::Get().HeroDic().Values().back()->Uuid);
  dialog.ShowAll();
});

const DialogSample<TipDialog> tip([](TipDialog& dialog) { dialog.ShowTerm("Error/29", 100); });

const DialogSample<TipManagerDialog> question([](TipManagerDialog& dialog) {
  dialog.Show(MessageBoxShowBtnType::TWO, "UI/ExitGame");
});

const DialogSample<StartBox> start([](StartBox& box) {
  box.StartRoutine(StartBox::Ask(StartProblem::Maintenance));
});
const DialogSample<MessageDialog> message([](MessageDialog& dialog) {
  dialog.SetData(SystemTipType::CheckVersion, "1.1.0");
});

const DialogSample<AdTipsDialog> advert([](AdTipsDialog& dialog) { dialog.OnInit(4); });

}  // namespace gallery
