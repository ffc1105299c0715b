/*
 * Plays one animated model as part of an effect and keeps it in step with the effect's clock.
 * Show() must be called before the first late update, which uses the effect and the description
 * without a check. Each late update asks the effect for the element's moment, makes the model once
 * that moment has come, and then places and colours it afresh.
 */
#include "battle/view/VfxModel.h"

#include "battle/view/CompiledVfx.h"
#include "engine/core/Console.h"
#include "engine/draw/Renderer.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

void VfxModel::Show(const CompiledVfx* effect, const VfxAnimation& element, int sortingOrder) {
  m_Effect = effect;
  m_Element = &element;
  m_SortingOrder = sortingOrder;
}

void VfxModel::OnLateUpdate() {
  VfxMoment moment = m_Effect->MomentOf(*m_Element);
  if (moment.Time < 0) return;
  // Before its time nothing is loaded. If loading fails, m_Model stays empty, hence the second
  // check.
  if (!m_Model) AddModel();
  if (!m_Model) return;
  // The length is known only after AddModel(), so it is filled in here, before the moment is
  // handed on.
  moment.AnimationLength = m_Length;
  m_Model->SetActive(m_Element->IsShown(moment));
  VfxPlacement place = m_Element->Placement(moment);
  // This goes on the host and not on the model, so that it scales the model's offset as well as
  // its size.
  Host()->SetLocalScale(engine::Vector3(m_Element->Unfrozen(m_Effect->Host()->WorldScale()), 1));
  m_Model->SetLocalPosition(engine::Vector3(place.Offset, 0));
  m_Model->SetLocalEuler({0, 0, place.Angle});
  m_Model->SetLocalScale(engine::Vector3(place.Scale, 1));
  Colour(moment);
}

void VfxModel::Colour(const VfxMoment& moment) {
  auto tint = [&](engine::Gradient VfxPalette::*color) {
    return m_Element->Tint(m_Effect->Description(), moment, color);
  };
  const engine::Color primary = tint(&VfxPalette::PrimaryTint), secondary = tint(&VfxPalette::SecondaryTint),
                      tertiary = tint(&VfxPalette::TertiaryTint);
  // Skeletons take all three tints as properties of their material; other renderers have a single
  // colour at most and get the primary one.
  for (auto* renderer : m_Model->GetAllInTree<engine::Renderer>()) {
    if (dynamic_cast<engine::SkeletonRenderer*>(renderer)) {
      renderer->Properties.SetColor("_PrimaryColor", primary);
      renderer->Properties.SetColor("_SecondaryColor", secondary);
      renderer->Properties.SetColor("_TertiaryColor", tertiary);
    } else if (engine::Color* color = renderer->Tint()) {
      *color = primary;
    }
  }
}

void VfxModel::AddModel() {
  const std::string& file = m_Element->AnimTemplateName;
  std::string path = file.substr(0, file.rfind('.'));
  auto* original = engine::Resources::Find<engine::SceneObject>(path);
  if (!original) {
    engine::Console::Mistake("an effect has no model '" + path + "'");
    // Switched off, it reports the missing model once and not in each frame.
    return SetEnabled(false);
  }
  m_Model = engine::Instantiate(original, Host());
  m_Model->SetLayerOfTree(Host()->Layer());
  for (auto* renderer : m_Model->GetAllInTree<engine::Renderer>()) renderer->SortingOrder = m_SortingOrder;
  m_Length = Begin(m_Model);
}

float VfxModel::Begin(engine::SceneObject* model) const {
  auto* player = model->FindInTree<engine::SkeletonAnimation>(engine::Include::Inactive);
  const auto* track = player ? player->FindTrack(0) : nullptr;
  if (!track) return 0;
  // Keeps both divisions below away from zero.
  constexpr float shortest = 0.03f;
  float duration = track->Animation->Duration;
  if (m_Element->OverideAnimationParams) {
    // An animation of 0.5 seconds in an effect of 2 runs at 0.25, and the length returned is then
    // 0.5 / 0.25 = 2 seconds.
    player->TimeScale = m_Element->ScaleAnimScaleToLifespan
                            ? duration / std::max(m_Effect->Description().Lifespan, shortest)
                            : m_Element->AnimScale;
    player->Play(0, player->AnimationName(), m_Element->Looping);
  }
  // Backwards it has no length: then the effect's counts.
  return player->TimeScale < 0 ? 0 : duration / std::max(player->TimeScale, shortest);
}

}  // namespace game
