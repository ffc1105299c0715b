#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class BattleEndRequest;
class BattleEndResponse;

namespace game {

class ArenaPvpBattleMainDialogRankCell;

// After a battle in the arena: the ranks or points of both now, and the rewards.
class PvpBattleEndDialog : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> TopTip, BottomTip;
  engine::Ref<engine::ui::Sprite> Emblem;
  engine::Ref<engine::Localizer> LeagueName;
  engine::Ref<ArenaPvpBattleMainDialogRankCell> Own, Rival;
  engine::Ref<engine::ui::Layout> Rewards;
  engine::Ref<engine::ui::Sprite> Face;  // the rival has something to say
  engine::Ref<engine::Localizer> Speech;
  FIELDS(AbstractDialog, TopTip, BottomTip, Emblem, LeagueName, Own, Rival, Rewards, Face, Speech)

  void OnReceiveBtnClick();
  METHODS(AbstractDialog, OnReceiveBtnClick)

  void OnBackPressed() override { OnReceiveBtnClick(); }

 protected:
  void ShowLeague(int level);
  // Below the league's name; without a term, nothing.
  void ShowChange(const char* term, int64_t value = 0);
  // Those of two leagues stay hidden.
  void ShowRanks(const ::BattleEndResponse& reply, int ownRank, const char* ownWord, int rivalRank,
                 const char* rivalWord);
  void HideRanks();
  void ShowRewards(const ::BattleEndResponse& reply);
};

class PvpBattleWinDialog final : public PvpBattleEndDialog {
 public:
  void OnInit(const ::BattleEndRequest& report, const ::BattleEndResponse& reply);
};

class PvpBattleFailDialog final : public PvpBattleEndDialog {
 public:
  void OnInit(const ::BattleEndResponse& reply);
};

}  // namespace game
