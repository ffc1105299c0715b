#pragma once

#include "engine/core/Callback.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class UILoopTitleGrid;

enum class GuildChangeBadgeType { None, BadgeBg, BadgeFg, Flag };

// Shows all badges, grounds or flags. The player's choice is told when he has confirmed it.
class GuildSeleteBadgeAndFlagDialog final : public GuildWindow {
 public:
  void OnInit(GuildChangeBadgeType type, int curKey, engine::Callback<void(int)> action);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<engine::ui::Sprite> Preview;
  engine::Ref<UILoopTitleGrid> Drawings;
  FIELDS(GuildWindow, Title, Preview, Drawings)

  void OnSureBtnClick();
  METHODS(GuildWindow, OnSureBtnClick)

  void Refresh() override;

  int CurKey() const { return m_CurKey; }
  void Choose(int key);

 private:
  GuildChangeBadgeType m_Type{};
  int m_CurKey = 0;
  engine::Callback<void(int)> m_Action;
};

}  // namespace game
