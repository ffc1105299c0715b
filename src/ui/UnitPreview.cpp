#include "ui/UnitPreview.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/factory/UnitFactory.h"
#include "battle/view/UIAnimatedSkeletonWidget.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/TransformExtensions.h"

namespace game {

// Its shadow stays on the ground.
static void LowerFigure(engine::SkeletonAnimation& animation, float by) {
  animation.OnPosed += {engine::Nobody, [by](engine::SkeletonAnimation* posed) {
                          engine::Skeleton& skeleton = *posed->Skeleton();
                          const int figure = skeleton.FindBone("figure");
                          if (figure >= 0) skeleton.Pose(figure).Origin.y -= by;
                        }};
}

void AddUnitPreview(engine::SceneObject* parent, const UnitPrototype& unit, const std::string& skin,
                    float fliesLowerBy) {
  if (!parent) return;  // what it was for has just closed
  const std::string name = unit.BaseUnitId() + skin;
  if (parent->ChildCount() == 1 && parent->Child(0)->Name() == name) return;
  TransformExtensions::DestroyAllChildren(parent);
  engine::SceneObject* model = UnitFactory::CreateModel(unit, skin);
  if (!model) return;
  model->SetName(name);
  model->Get<engine::SkeletonRenderer>()->SortingOrder = 1;
  if (unit.MovementType == MoveType::sky) LowerFigure(*model->Get<engine::SkeletonAnimation>(), fliesLowerBy);
  auto* figure = parent->GetOrAdd<UIAnimatedSkeletonWidget>();
  figure->MinIdleTime = 2;
  figure->MaxIdleTime = 7;
  figure->Show(model);
}

}  // namespace game
