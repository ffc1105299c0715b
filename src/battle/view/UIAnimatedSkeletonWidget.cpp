/*
 * Shows a skeleton figure on a screen and lets it alternate between idling and fidgeting. Show
 * puts the figure in place and sorts its animations by name, Begin picks one at random, and
 * OnUpdate calls Begin again once m_NextAnimationAt has passed. Play cuts in with a chosen
 * animation, which counts as a fidget, so idling follows.
 */
#include "battle/view/UIAnimatedSkeletonWidget.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/ui/Element.h"

namespace game {

void UIAnimatedSkeletonWidget::OnStart() {
  if (SkeletonTemplate) Show(engine::Instantiate(SkeletonTemplate.Get(), Host()));
}

void UIAnimatedSkeletonWidget::Show(engine::SceneObject* figure) {
  figure->SetParent(Host(), engine::Keep::LocalPlacement);
  figure->SetLayerOfTree(Host()->Layer());
  m_IdleAnims.clear();
  m_FidgetAnims.clear();
  // Until Begin or Play changes this, OnUpdate leaves the figure alone; without an idle animation
  // Begin changes nothing.
  m_Mode = Mode::None;
  m_Animation = figure->FindInTree<engine::SkeletonAnimation>(engine::Include::Inactive);
  if (!m_Animation) return;
  for (const auto& animation : m_Animation->Skeleton()->Data().Animations()) {
    if (engine::StartsWith(animation.Name, "Idle", engine::Case::Ignored))
      m_IdleAnims.push_back(animation.Name);
    else if (engine::StartsWith(animation.Name, "Fidget", engine::Case::Ignored))
      m_FidgetAnims.push_back(animation.Name);
  }
  Begin(Mode::Idle);
  // Done at once, so that the figure has the screen's alpha before the next OnLateUpdate.
  Fade();
}

void UIAnimatedSkeletonWidget::OnUpdate() {
  if (m_Mode == Mode::None || !m_Animation || engine::Clock::RealTime() < m_NextAnimationAt) return;
  // Without fidgets, one idle animation follows another.
  bool fidgets = m_Mode == Mode::Idle && !m_FidgetAnims.empty();
  Begin(fidgets ? Mode::Fidget : Mode::Idle);
}

void UIAnimatedSkeletonWidget::OnLateUpdate() {
  Fade();
}

// With the screen that it stands on.
void UIAnimatedSkeletonWidget::Fade() {
  const auto* around = Host()->FindInParents<engine::ui::Element>();
  if (m_Animation && around) m_Animation->Skeleton()->Tint.A = around->FinalAlpha();
}

void UIAnimatedSkeletonWidget::Begin(Mode mode) {
  const std::vector<std::string>& choice = mode == Mode::Idle ? m_IdleAnims : m_FidgetAnims;
  if (choice.empty()) return;
  engine::Random& random = engine::Random::Shared();
  const std::string& animation = random.Pick(choice);
  if (mode == Mode::Fidget) {
    Play(animation);
    return;
  }
  m_Mode = mode;
  m_Animation->Loop = true;
  m_Animation->SetAnimationName(animation);
  m_NextAnimationAt = engine::Clock::RealTime() + random.Range(MinIdleTime, MaxIdleTime);
}

bool UIAnimatedSkeletonWidget::Play(const std::string& animation) {
  if (!m_Animation || !m_Animation->Skeleton()->Data().FindAnimation(animation)) return false;
  m_Mode = Mode::Fidget;
  m_Animation->Loop = false;
  m_Animation->SetAnimationName(animation);
  // Track 0 is read for the animation just named, so this must come after SetAnimationName. One
  // that lasts 1.5 seconds gives way to idling 1.5 seconds from now.
  m_NextAnimationAt = engine::Clock::RealTime() + m_Animation->FindTrack(0)->Animation->Duration;
  return true;
}

REGISTER(UIAnimatedSkeletonWidget)

}  // namespace game
