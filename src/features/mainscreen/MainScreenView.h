#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class StageScrollView;

// Where the player is at home.
class MainScreenState final : public AbstractGameState {
 public:
  MainScreenState() : AbstractGameState("home_screen", "MainScreenView", "MainScreenTopHud") {}
};

// The world of a chapter with its stages, and the ways to the chapters beside it.
class MainScreenView final : public AbstractUIView {
 public:
  engine::Ref<engine::AudioClip> Music;
  engine::Ref<StageScrollView> StageContainer;
  engine::Ref<engine::SceneObject> Signs;  // what chapter this is, and the ways out of it
  engine::Ref<engine::Localizer> ChapterName;
  engine::Ref<engine::SceneObject> PreviousBtn, NextStageBtn;
  engine::Ref<engine::SceneObject> NextHint;  // shown when the player may go on, or lacks only a level
  engine::Ref<engine::SceneObject> NextGlow;  // he has the stars for it, too
  engine::Ref<engine::Localizer> NextHintText;
  FIELDS(AbstractUIView, Music, StageContainer, Signs, ChapterName, PreviousBtn, NextStageBtn, NextHint,
         NextGlow, NextHintText)

  void OnPreviousChapter();
  void OnNextChapter();
  METHODS(AbstractUIView, OnPreviousChapter, OnNextChapter)

  engine::AudioClip* MenuMusic() const override { return Music; }
  void Activate(AbstractGameState*) override;
  void OnShow() override;
  void Refresh() override;
  void OnCovered(bool isCovered) override;
  void Cleanup(AbstractGameState*) override;

 private:
  // Scrolls to the last stage that he has reached on it.
  void LocateToFarestChapterID();
  void ShowWayOn();

  int m_Chapter = 0;  // the one on show
};

}  // namespace game
