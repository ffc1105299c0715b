#pragma once

#include <vector>

#include "engine/ui/Widgets.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/AbstractDialog.h"

namespace game {

class ADBtnItem;
class BaseItemCell;
class RewardShelf;

// What the player has won, in a cell for each reward. RewardManager opens it.
class RewardDialog final : public AbstractDialog {
 public:
  void SetData(std::vector<RewardData> rewards, RewardDisplay display = {});
  // What there is to win: nothing is taken.
  void Preview(std::vector<RewardData> rewards, const std::string& title);
  // A usual amount holds nobody up: it floats over what he does, and goes by itself.
  static void ShowInPassing(std::vector<RewardData> rewards, engine::Callback<> onFinish);

  engine::Ref<engine::SceneObject> Curtain;
  engine::Ref<engine::ui::Sprite> Board;
  engine::Ref<engine::Localizer> Title;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<RewardShelf> Rewards;
  engine::Ref<engine::SceneObject> Confetti;  // not for a few coins
  // Nettlewick has counted them.
  engine::Ref<engine::SceneObject> Speech;
  engine::Ref<engine::Localizer> SpeechText;
  engine::Ref<engine::SceneObject> TakeIt;
  engine::Ref<ADBtnItem> ThreeTimes;  // as much gold
  engine::Ref<engine::ui::Grid> Few;  // in place of the board, in passing
  FIELDS(AbstractDialog, Curtain, Board, Title, View, Rewards, Confetti, Speech, SpeechText, TakeIt,
         ThreeTimes, Few)

  void OnCloseDialog();
  METHODS(AbstractDialog, OnCloseDialog)
  // There is nothing left to take.
  void OnThreeTimesGiven();

  void OnBackPressed() override { OnCloseDialog(); }
  // However it closes, the one who waits for it goes on.
  void DoHide() override { Finish(); }
  void OnUpdate() override;
  bool IsFloating() const override { return m_IsInPassing; }

 private:
  void Finish();
  void SetInPassing(bool isInPassing);
  void SetPreview(bool isPreview);
  void Pass();
  void FlyToCounters() const;
  std::vector<BaseItemCell*> Cells() const;
  // The rewards appear one after another.
  float AllLandedSeconds() const;
  float RevealSeconds() const;
  int CountLanded(float seconds) const;
  void ShowReveal(float seconds);

  std::vector<RewardData> m_Rewards;  // that the player has won
  bool m_IsInPassing = false;
  bool m_IsPreview = false;
  bool m_IsThree = false;
  engine::Callback<> m_OnFinish;
  double m_MayCloseAt = 0;  // in real time, as a battle behind it may stand still
  float m_Seconds = 0;      // since it was filled
};

}  // namespace game
