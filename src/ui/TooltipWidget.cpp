/*
 * Places tooltips and fills them with text or rewards. PointAt works from the size that the board
 * has at that moment, so Init, which fits the board to its text, has to come before it.
 */
#include "ui/TooltipWidget.h"

#include "engine/core/Class.h"
#include "engine/ui/DesignArea.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"

namespace game {

using engine::Vector3;

namespace {

constexpr float WindowMargin = 24;
constexpr float TailHeight = 26;
constexpr float CornerWidth = 60;  // no tail there

}  // namespace

void TooltipWidget::PointAt(Vector3 worldPosition, float worldHeight) {
  engine::SceneObject* space = Host()->Parent();
  Vector3 thing = space->ToLocal(worldPosition);
  // From the middle of the thing to the middle of the board: for a thing 80 high and a board of
  // 200 it is 40 + 26 + 100 = 166.
  float way = worldHeight / space->WorldScale().y / 2 + TailHeight + Board->Height() / 2;
  engine::Vector2 room = engine::ui::DesignArea::WindowSize() / 2.f - WindowMargin;
  bool isAbove = thing.y + way + Board->Height() / 2 <= room.y;
  // A board wider than the window would give a negative limit and cross the bounds of clamp; 0
  // centres it instead.
  float side = std::max(room.x - Board->Width() / 2, 0.f);
  Vector3 place(std::clamp(thing.x, -side, side), thing.y + (isAbove ? way : -way), 0);
  Host()->SetLocalPosition(place);

  // Where the window's edge has pushed the board aside, the tail moves back towards the thing, but
  // stops before the corners.
  float tailSide = Board->Width() / 2 - CornerWidth;
  float edge = (Board->Height() + TailHeight) / 2;
  Tail->SetLocalPosition({std::clamp(thing.x - place.x, -tailSide, tailSide), isAbove ? -edge : edge, 0});
  Tail->SetLocalScale({1, isAbove ? -1 : 1, 1});
}

void TextTooltipWidget::Init(const std::string& term, std::vector<engine::TextParameter> parameters) {
  ContentsLabel->Parameters = std::move(parameters);
  ContentsLabel->SetTerm(term);
  Board->SetHeight(HeightWithoutText + ContentsLabel->Get<engine::ui::Label>()->Height());
}

void RewardTooltipWidget::OnInit(const std::vector<RewardData>& rewards) {
  RewardGrid->Show(rewards, ItemTemplate,
                   [](BaseItemCell& cell, const RewardData& reward) { cell.SetData(reward); });
}

REGISTER(TextTooltipWidget)
REGISTER(TitleAndTextTipWidget)
REGISTER(RewardTooltipWidget)

}  // namespace game
