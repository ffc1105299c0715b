/*
 * Shows today's chapters as tabs and, for the chosen one, the battles left, the rewards, the
 * heroes used and one of the enemies. OnInit goes through WhenTodayIsKnown because Show reads
 * DailyActivityData without a test for null. Show builds the tabs and then calls OnChangeTab
 * itself to fill in the rest.
 */
#include "features/todaystrouble/DailyBattleDialog.h"

#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "dailyStory.pb.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/challenges/ModeCommands.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/TabStrip.h"
#include "ui/UnitPreview.h"

namespace game {

static const PlayerDailyStories& Stories() {
  return PlayerData::Get().Record<PlayerDailyStories>();
}

static BattleId DailyBattle(int chapter) {
  return {BattleType::DailyStory, chapter, 0, 0};
}

void DailyBattleDialog::OnInit() {
  WhenTodayIsKnown(Stories().DailyActivityData, GetDailyStoryInfoCommand,
                   engine::Bind<&DailyBattleDialog::Show>(this));
}

void DailyBattleDialog::Show() {
  // The end of the countdown leads back to OnInit, not to Show, so the new day's data is asked for
  // in the same way as at the start.
  TimerLabel->ShowUntil(Stories().DailyActivityData->nextresettime(),
                        engine::Bind<&DailyBattleDialog::OnInit>(this));
  std::vector<Tab> tabs;
  for (const ::DailyStoryInfo& chapter : Stories().DailyActivityData->dailystoryinfo()) {
    const int id = chapter.chapterid();
    // Only the number left counts here: a chapter gets the check mark whether its battles were won
    // or lost.
    const bool isFinished = Stories().DailyBattlesLeft(id) == 0;
    tabs.push_back({id, BattleMode::Of(BattleType::DailyStory).Title(DailyBattle(id)),
                    isFinished ? "check-on" : DailyPveDatas[id].UIIcon});
  }
  // Without tabs there is no first one to fall back on in front().
  if (tabs.empty()) return;
  // The chosen tab stays chosen while its chapter is still there today. With chapters 3 and 5
  // today and 4 chosen before, 3 is opened.
  const bool isKnown = Stories().FindDailyStory(Chapters->Chosen());
  Chapters->Show(tabs, isKnown ? Chapters->Chosen() : tabs.front().Id);
  OnChangeTab(Chapters->Chosen());
}

void DailyBattleDialog::OnChangeTab(int chapter) {
  const BattleMode::Traits& mode = BattleMode::Of(BattleType::DailyStory);
  const int left = Stories().DailyBattlesLeft(chapter);
  BattleBtnDes->SetTerm(left > 0 ? "UI/Activity/FunnyBattle" : "UI/Task/Tip/Finished");
  BattlesLeft->SetText(mode.Note(DailyBattle(chapter)));
  BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(DailyPveDatas[chapter].StarsRewards));

  // Cards the player no longer has are left out, so EmptyNode can show even when the server lists
  // heroes for this chapter.
  std::vector<RewardData> used;
  if (const ::DailyStoryInfo* today = Stories().FindDailyStory(chapter))
    for (int64_t uuid : today->herouuid())
      if (PlayerData::Get().GetPlayerHero(uuid))
        used.emplace_back(ERewardType::HeroType, 0, 1).HeroUUID = uuid;
  BaseItemCell::ShowAll(*HeroesUsed, used);
  EmptyNode->SetActive(used.empty());

  auto enemies = mode.Enemies(DailyBattle(chapter));
  // The first hero among the enemies is shown, or the first enemy if there is no hero. An empty
  // list leaves the preview alone.
  auto leader = std::ranges::find_if(enemies, &HeroData::IsHero);
  if (leader == enemies.end()) leader = enemies.begin();
  if (leader != enemies.end()) AddUnitPreview(UnitRoot, *(*leader)->UnitProto, (*leader)->NowWearSkinName());
}

void DailyBattleDialog::OnBattleBtnClick() {
  const BattleId battle = DailyBattle(Chapters->Chosen());
  // The refusal is told before the next dialog is opened, and that dialog gets the very battle
  // that was tested.
  if (WhyNotFight(battle).Tell()) return;
  DialogManager::ForceDialog<BattleReadyDialog>()->OnInit(battle);
}

REGISTER(DailyBattleDialog)

}  // namespace game
