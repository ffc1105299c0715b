#pragma once

#include <memory>

#include "engine/core/EnumTable.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class MyInfoResponse;

namespace game {

class GuildFlagItem;
class PlayerIconCell;
class TabStrip;

// The tabs, and the pages below them.
ENUM(PlayerInfoPage, You, Battles, Settings, Films);

// Who the player is, what he has done, how he likes the game, and the films that he has seen.
class PlayerInfoDialog final : public AbstractDialog {
 public:
  void Show(const ::MyInfoResponse& statistics, PlayerInfoPage page);

  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> Pages, LineTemplate, FilmTemplate;
  engine::Ref<PlayerIconCell> Portrait;
  engine::Ref<engine::ui::ProgressBar> Experience;
  engine::Ref<engine::ui::Label> ExperienceText;
  engine::Ref<GuildFlagItem> Guild;
  engine::Ref<engine::Localizer> HistoryTitle;
  engine::Ref<engine::ui::Grid> AboutYou, AboutBattles, Videos;
  engine::Ref<engine::SceneObject> Defence, CardTemplate;  // who guards his place in the arena
  engine::Ref<engine::ui::Grid> Defenders;
  engine::Ref<engine::ui::Label> AverageMana;
  FIELDS(AbstractDialog, Tabs, Pages, LineTemplate, FilmTemplate, Portrait, Experience, ExperienceText, Guild,
         HistoryTitle, AboutYou, AboutBattles, Videos, Defence, CardTemplate, Defenders, AverageMana)

  void OnTab(int page);
  void OnClickIcon();
  void OnClickChangeNameBtn();
  void OnClickServeCodeBtn();
  METHODS(AbstractDialog, OnTab, OnClickIcon, OnClickChangeNameBtn, OnClickServeCodeBtn)

  void Refresh() override;

 private:
  void ShowPlayer();
  void ShowBattles();
  void ShowDefence();

  std::shared_ptr<const ::MyInfoResponse> m_Statistics;
};

}  // namespace game
