#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class BattleUpdate;
class RewardList;

namespace game {

class DamageLedger;
struct HeroData;

// After a defeat: how close it was, and what would help.
class BattleFailDialog final : public AbstractDialog {
 public:
  void SetData(const ::BattleUpdate& report, const ::RewardList& rewards);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<engine::SceneObject> m_StarNodeObj;  // what there was to win
  engine::Ref<engine::ui::ProgressBar> TowerLife;  // of the enemy
  engine::Ref<engine::Localizer> TowerLifeText;
  engine::Ref<engine::ui::Sprite> TowerPortrait;
  engine::Ref<DamageLedger> Ledger;  // of those who have won
  engine::Ref<engine::Localizer> SpeechText;
  engine::Ref<engine::ui::Grid> Pay;  // for the attempt
  engine::Ref<engine::SceneObject> MoneyTemplate;
  engine::Ref<engine::ui::Grid> m_btnsNode;  // a paper for each piece of advice
  engine::Ref<engine::SceneObject> m_upStarBtn, m_upLevelBtn, m_tasksBtn, m_drawBtn;
  engine::Ref<engine::ui::Grid> Ways;  // home, or into the same battle
  engine::Ref<engine::SceneObject> ReStartBtn;
  engine::Ref<engine::ui::Label> CostText;  // of another try, in stamina
  FIELDS(AbstractDialog, Title, m_StarNodeObj, TowerLife, TowerLifeText, TowerPortrait, Ledger, SpeechText,
         Pay, MoneyTemplate, m_btnsNode, m_upStarBtn, m_upLevelBtn, m_tasksBtn, m_drawBtn, Ways, ReStartBtn,
         CostText)

  void BTN_BackToMainScreen();
  void RestartBattle();
  void OnClickGoToUpStarBtn();
  void OnClickGoToUpLevelBtn();
  void OnClickGoToTasksBtn();
  void OnClickGoToShopBtn();
  METHODS(AbstractDialog, BTN_BackToMainScreen, RestartBattle, OnClickGoToUpStarBtn, OnClickGoToUpLevelBtn,
          OnClickGoToTasksBtn, OnClickGoToShopBtn)

  void OnBackPressed() override { BTN_BackToMainScreen(); }
  bool DoShow() override;

 private:
  void ExplainDefeat();
  void ShowTowerLife(const ::BattleUpdate& report);
  void ShowAdvice();
  void ShowWhoIsBehind(const HeroData& behind);
};

}  // namespace game
