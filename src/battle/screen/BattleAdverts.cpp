/*
 * Decides which adverts may be offered for a battle, and what follows once one has been watched.
 * The offers of mana and of pay both go through StageWithHelp and then IsThere, so they share the
 * limits on stage, number of battles and views. The constants in the unnamed namespace pair advert
 * ids with their follow-ups, and a red point with the full pot.
 */
#include "battle/screen/BattleAdverts.h"

#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/PausedDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "model/ChapterData.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "platform/ADPrototype.h"
#include "platform/AdvertRewards.h"
#include "platform/PlayerAdverts.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/RedPointSystem.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

constexpr int PrivilegeOfPay = 3, PrivilegeOfMana = 4;

// None for other battles, and for the last stage of an area, which is won without help.
std::shared_ptr<LevelData> StageWithHelp(const BattleId& battle) {
  constexpr int last = 5;
  // Callers have to test the result for null before they look at the stage.
  if (battle.Type != BattleType::Story || battle.StageId == last) return nullptr;
  return PlayerData::Get().GetLevelById(battle.ChapterId, battle.AreaId, battle.StageId);
}

// Once the stage was fought often enough, until he has watched it as often as he may today.
bool IsThere(int adId, const LevelData& stage) {
  constexpr size_t battles = 2;  // a place in the parameters
  const ADPrototype* row = FindADPrototypeByAdId(adId);
  // The size is checked before the place is read. If the parameter there is 3, a stage fought
  // twice has no offer yet, and one fought three times has.
  return row && row->RewardParams.size() > battles && stage.BattleCount >= row->RewardParams[battles] &&
         !PlayerData::Get().Record<PlayerAdverts>().IsUsedUp(adId);
}

const AdvertFollowUp taken({BattleAdverts::FullPot, BattleAdverts::MorePay}, [](const AdvertReward&) {
  TipDialog::Show("Battle/Ready/Agreed");
  // The dialog may be closed by now; then the tip is all that happens.
  if (auto* ready = DialogManager::FindDialog<BattleReadyDialog>()) ready->OnHelped();
});

const AdvertFollowUp byItself({BattleAdverts::PlayByItself}, [](const AdvertReward&) {
  SettingUtil::SetPlayerInt(EPlayerSettingKey::PlayerAi, 1);
});

const AdvertFollowUp again({BattleAdverts::StartOver}, [](const AdvertReward&) {
  const BattleInstance* battle = StageManager::FindBattle();
  // The battle may have ended while the advert ran, and then nothing is begun anew.
  if (!battle || !battle->IsRunning) return;
  if (auto* dialog = DialogManager::FindDialog<PausedDialog>()) dialog->CloseDialog();
  StageManager::Instance()->ReStartGame(StageManager::Instance()->InstanceID);
});

const RedPointCondition freePot(RedPointFunctionBranch::IsHasMaxEnergyAd, [] {
  PlayerData& player = PlayerData::Get();
  return BattleAdverts::IsFullPotOffered(player.PlayerFarestBattleID()) &&
         player.Record<PlayerAdverts>().IsFirstTime(BattleAdverts::FullPot);
});

}  // namespace

bool BattleAdverts::IsFullPotOffered(const BattleId& battle) {
  auto stage = StageWithHelp(battle);
  // Whoever has the privilege already begins such a stage with a full pot, so the advert would add
  // nothing.
  return stage && !stage->IsWin && !PrivilegeData::IsAnyActive({PrivilegeOfMana}) && IsThere(FullPot, *stage);
}

bool BattleAdverts::IsMorePayOffered(const BattleId& battle) {
  auto stage = StageWithHelp(battle);
  // One star that is still 0 is enough to refuse. As the stage must be won here and not won for
  // the full pot, the two are not offered together for the same stage.
  return stage && stage->IsWin && !std::ranges::count(stage->Star, 0) &&
         !PrivilegeData::IsAnyActive({PrivilegeOfPay}) && IsThere(MorePay, *stage);
}

bool BattleAdverts::IsStartOverOffered(const BattleId& battle) {
  // StageWithHelp is not asked, so this holds for the last stage of an area, too, and after any
  // number of battles.
  return battle.Type == BattleType::Story && FindADPrototypeByAdId(StartOver) &&
         !PlayerData::Get().Record<PlayerAdverts>().IsUsedUp(StartOver);
}

bool BattleAdverts::BeginsWithFullPot(const BattleId& battle) {
  auto stage = StageWithHelp(battle);
  // Daily battles need no record of the stage. In the story the privilege stops counting once the
  // stage is won, and does not count where StageWithHelp gives null.
  bool isHelped = battle.Type == BattleType::DailyStory || (stage && !stage->IsWin);
  return isHelped && PrivilegeData::IsAnyActive({PrivilegeOfMana});
}

int BattleAdverts::RateOfPay() {
  return PrivilegeData::IsAnyActive({PrivilegeOfPay}) ? 2 : 1;
}

}  // namespace game
