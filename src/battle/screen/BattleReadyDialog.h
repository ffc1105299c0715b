#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class Countdown;
class ResTopItem;
class TabStrip;
struct FormationData;

// Before a battle: who meets whom, what there is to win, and what it costs. Each mode tells its part by a
// BattleMode.
//   DialogManager::PopDialog<BattleReadyDialog>()->OnInit(battle);
class BattleReadyDialog final : public AbstractDialog {
 public:
  void OnInit(const BattleId& id);
  const BattleId& CurBattleId() const { return m_BattleId; }

  engine::Ref<engine::Localizer> Title, Speech;
  engine::Ref<engine::Localizer> Rule;  // what is different in this battle, in plain words
  engine::Ref<engine::Localizer> MeantFor;
  engine::Ref<engine::ui::Label> m_LevelLabel;  // "2-14", or how many battles are left
  engine::Ref<Countdown> TimerLabel;            // until there are new ones
  engine::Ref<engine::ui::Sprite> Scenery;
  // A place for the tower, one for the hero, then those for soldiers.
  engine::Ref<engine::SceneObject> MyTeam, EnemyTeam;
  engine::Ref<engine::SceneObject> MyCrowd;  // in place of the player's team, where many soldiers come along
  engine::Ref<engine::SceneObject> Unknown;  // in place of an enemy who is not to be seen
  engine::Ref<TabStrip> Squads;
  engine::Ref<engine::SceneObject> m_FormationTipsObj;  // nobody comes along
  engine::Ref<engine::SceneObject> m_RedPointTips;      // somebody stronger sits at home
  engine::Ref<engine::Localizer> Purse;                 // for how many levels there is gold
  engine::Ref<engine::SceneObject> m_StarParentObj;
  engine::Ref<engine::ui::Grid> m_RewardGrid;
  engine::Ref<engine::Localizer> Conditions;  // what is said in place of rewards, or beside them
  engine::Ref<engine::ui::Button> Battle;
  engine::Ref<engine::SceneObject> m_SkipBattleBtn;
  engine::Ref<engine::SceneObject> m_MaxAdBtn, m_GiftAdBtn;  // a full pot of mana, or more pay, for an advert
  engine::Ref<CostCell> Price, SweepPrice;
  // How much there is of what the battle costs. That of stamina also tells when there will be more.
  engine::Ref<ResTopItem> Stamina, Tickets;
  FIELDS(AbstractDialog, Title, Speech, Rule, MeantFor, m_LevelLabel, TimerLabel, Scenery, MyTeam, EnemyTeam,
         MyCrowd, Unknown, Squads, m_FormationTipsObj, m_RedPointTips, Purse, m_StarParentObj, m_RewardGrid,
         Conditions, Battle, m_SkipBattleBtn, m_MaxAdBtn, m_GiftAdBtn, Price, SweepPrice, Stamina, Tickets)

  void OnPlayBtnClick();
  void OnSkipBattleBtnClick();
  void OnMaxAdBtnClick();
  void OnGiftBtnClick();
  void OnArrayingBtnClick();
  void OnPurseClick();
  void OnSquad(int index);
  METHODS(AbstractDialog, OnPlayBtnClick, OnSkipBattleBtnClick, OnMaxAdBtnClick, OnGiftBtnClick,
          OnArrayingBtnClick, OnPurseClick, OnSquad)

  // The player has the help of an advert. If it was offered on his way into the battle, he goes on.
  void OnHelped();

  void Refresh() override;
  void DialogCheck(bool isOnTop) override;

 private:
  void ShowConditions();
  void ShowStage();
  void ShowRewards();
  void ShowStars();
  bool CanSweep() const;
  void ShowSweep();
  void ShowPrices();
  void ShowSquad();
  void ShowPurse();
  int LevelOfEnemies() const;  // the highest one
  void ShowTimeLeft(int64_t renewedAt);
  void OfferAdvert(int adId, engine::Callback<> declined = {});
  void OnStarBattle();
  const FormationData& Formation() const;

  BattleId m_BattleId{BattleType::BattleInvalid};
  bool m_IsOnTheWay = false;
};

}  // namespace game
