#pragma once

#include <vector>

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"

namespace game {

struct RewardData;

// A board with an explanation, and a tail that points at what it explains.
class TooltipWidget : public engine::Component {
 public:
  engine::Ref<engine::ui::Widget> Board;
  engine::Ref<engine::SceneObject> Tail;
  FIELDS(Component, Board, Tail)

  // Stands above or below a thing of this size, where there is room, and inside the window.
  void PointAt(engine::Vector3 worldPosition, float worldHeight = 0);
};

class TextTooltipWidget : public TooltipWidget {
 public:
  engine::Ref<engine::Localizer> ContentsLabel;
  float HeightWithoutText = 0;  // of the board
  FIELDS(TooltipWidget, ContentsLabel, HeightWithoutText)

  // A text that is final already shows itself.
  void Init(const std::string& term, std::vector<engine::TextParameter> parameters = {});
};

class TitleAndTextTipWidget final : public TextTooltipWidget {
 public:
  engine::Ref<engine::Localizer> Title;
  FIELDS(TextTooltipWidget, Title)
};

class RewardTooltipWidget final : public TooltipWidget {
 public:
  engine::Ref<engine::ui::Grid> RewardGrid;
  engine::Ref<engine::SceneObject> ItemTemplate;
  FIELDS(TooltipWidget, RewardGrid, ItemTemplate)

  void OnInit(const std::vector<RewardData>& rewards);
};

}  // namespace game
