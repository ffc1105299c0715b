#include "features/arena/PvpBattleEndDialog.h"

#include "arena.pb.h"
#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaPvpBattleMainDialogRankCell.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerIconPrototype.h"
#include "model/AddUp.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/InTurn.h"

namespace game {

void PvpBattleEndDialog::ShowLeague(int level) {
  Emblem->SetSpriteName("league-" + engine::ToText(level));
  LeagueName->SetTerm(ArenaDatas[level].RankName);
}

void PvpBattleEndDialog::ShowChange(const char* term, int64_t value) {
  BottomTip->Host()->Parent()->SetActive(*term);
  BottomTip->SetTerm(term);
  BottomTip->SetParameter("Value", engine::ToText(value));
}

void PvpBattleEndDialog::ShowRanks(const ::BattleEndResponse& reply, int ownRank, const char* ownWord,
                                   int rivalRank, const char* rivalWord) {
  PlayerData& player = PlayerData::Get();
  ::ArenaRankInfo own;
  own.set_uid(player.Uuid);
  own.set_name(player.Nickname());
  own.set_icon(player.PlayerIcon);
  own.set_avatarframeid(player.Record<PlayerAvatarFrames>().AvatarFrameId);
  own.set_level(player.PlayerLevel());
  own.set_rank(ownRank);
  own.set_score(reply.newarenascore());  // shown at the top only: below it, this is a place
  Own->Show(own, ownWord);

  const auto& arena = player.Record<ArenaPvPBattleManager>();
  // At the top points count, and only the server knows the places that they lead to.
  for (const auto& plank : {Own, Rival}) plank->Place->Host()->SetActive(!arena.IsAtTop());
  const auto& rival = arena.Rival.Player;
  for (engine::SceneObject* part : {Rival->Host(), Face->Host(), Speech->Host()->Parent()})
    part->SetActive(rival != nullptr);
  if (!rival) return;
  ::ArenaRankInfo moved = *rival;
  moved.set_rank(rivalRank);
  // What one player wins, the other loses.
  if (!ArenaPvPBattleManager::IsRobot(rival->uid()))
    moved.set_score(rival->score() - reply.newarenascore() + reply.oldarenascore());
  Rival->Show(moved, rivalWord);
  Face->SetSpriteName(PlayerIconDatas[rival->icon()].Icon);
  if (!arena.FindInLeague(rival->uid())) HideRanks();
}

void PvpBattleEndDialog::HideRanks() {
  for (const auto& plank : {Own, Rival}) {
    plank->Place->Host()->SetActive(false);
    plank->Points->Host()->Parent()->SetActive(false);
  }
}

void PvpBattleEndDialog::ShowRewards(const ::BattleEndResponse& reply) {
  BaseItemCell::ShowAll(*Rewards, AddUp(RewardManager::GetRewardData(reply.reward())));
}

void PvpBattleEndDialog::OnReceiveBtnClick() {
  LeaveBattle();
}

// Where a scarecrow lands that stood at `from`: on the next rank that no player holds, or the one that the
// player has left.
static int NextOfStraw(int from, int left) {
  const auto& ranks = PlayerData::Get().Record<ArenaPvPBattleManager>().State->ranklist();
  const auto next = std::ranges::find_if(ranks, [from](const ::ArenaRankInfo& entry) {
    return entry.rank() > from && ArenaPvPBattleManager::IsRobot(entry.uid());
  });
  return next == ranks.end() ? left : std::min(next->rank(), left);
}

// The player's record still tells how he stood before.
void PvpBattleWinDialog::OnInit(const ::BattleEndRequest& report, const ::BattleEndResponse& reply) {
  const auto& arena = PlayerData::Get().Record<ArenaPvPBattleManager>();
  const ::ArenaInfo& before = arena.MyArenaInfo();
  const bool isPromotion = report.isupgradearena();
  ShowLeague(before.level() + (isPromotion ? 1 : 0));
  TopTip->SetTerm(isPromotion ? "Arena/RankLevel/PromotionSuccess" : "Arena/WarReport/AttackSuccess");

  const int oldScore = reply.oldarenascore(), newScore = reply.newarenascore();
  if (arena.IsAtTop())
    ShowChange("Arena/RankLevel/RankIntegralUp", newScore - oldScore);
  else if (isPromotion)
    ShowChange("Arena/RankLevel/PromotionUp");
  else if (oldScore > newScore)
    ShowChange("Arena/RankLevel/RankUp", oldScore - newScore);
  else
    ShowChange("");

  // Two players swap their ranks.
  const int ownRank = arena.IsAtTop() ? before.rank() : newScore;
  const bool hasClimbed = !arena.IsAtTop() && oldScore > newScore;
  const bool isStraw = ArenaPvPBattleManager::IsRobot(arena.Rival.Uid);
  const int rivalRank = !arena.Rival.Player ? 0
                        : !hasClimbed       ? arena.Rival.Player->rank()
                        : isStraw           ? NextOfStraw(newScore, oldScore)
                                            : oldScore;
  ShowRanks(reply, ownRank, "Arena/You", rivalRank, "Arena/Wet");
  Speech->SetTerm(InTurn({"Arena/Slipped", "Arena/Slipped2", "Arena/Slipped3"}));
  ShowRewards(reply);
}

REGISTER(PvpBattleWinDialog)

void PvpBattleFailDialog::OnInit(const ::BattleEndResponse& reply) {
  const auto& arena = PlayerData::Get().Record<ArenaPvPBattleManager>();
  ShowLeague(arena.MyArenaInfo().level());
  const BattleInstance* battle = StageManager::FindBattle();
  const bool isTimeUp = battle && HasTimeDecided(*battle);
  TopTip->SetTerm(isTimeUp ? "UI_DIALOG_PVP_LOSE_TIME_IS_UP" : "Arena/WarReport/AttackFail");
  if (arena.IsAtTop())
    ShowChange("Arena/RankLevel/RankIntegralDown", reply.oldarenascore() - reply.newarenascore());
  else
    ShowChange("");
  const int ownRank = arena.MyArenaInfo().rank();
  const int rivalRank = arena.Rival.Player ? arena.Rival.Player->rank() : 0;
  ShowRanks(reply, ownRank, "Arena/Wet", rivalRank, "Arena/You");
  // The loser lies below in the picture, so his rank can't be the better one there.
  if (rivalRank >= ownRank) HideRanks();
  Speech->SetTerm(isTimeUp ? "Arena/TimeIsUp" : InTurn({"Arena/Pushed", "Arena/Pushed2", "Arena/Pushed3"}));
  ShowRewards(reply);
}

REGISTER(PvpBattleFailDialog)

}  // namespace game
