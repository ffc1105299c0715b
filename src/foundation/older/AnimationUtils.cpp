/*
 * Poses a ClipPlayer or plays one of its clips to the end on unscaled time, with the player's own
 * time setting put back afterwards.
 */
#include "foundation/older/AnimationUtils.h"

namespace game {

using engine::ClipPlayer;

void AnimationUtils::Reset(ClipPlayer* animation) {
  animation->Stop();
  animation->Play();
  animation->Sample();
  animation->Stop();
}

engine::Routine AnimationUtils::StartPlayUnscaled(engine::Ref<ClipPlayer> animation, std::string clipName,
                                                  engine::Callback<> onComplete) {
  // A clip that the player doesn't have counts as ended, so the wait is over at once. A looped
  // clip stays under way until something stops it.
  auto isUnderWay = [&] {
    const engine::ClipState* state = animation->Find(clipName);
    return state && state->IsPlaying &&
           (state->Clip->Wrap == engine::WrapMode::Loop || state->Time < state->Length());
  };
  bool ignoredTimeScale = std::exchange(animation->IgnoreTimeScale, true);
  animation->Rewind(clipName);
  animation->Play(clipName);
  while (isUnderWay()) co_await engine::NextFrame();
  animation->IgnoreTimeScale = ignoredTimeScale;
  co_await engine::NextFrame();
  if (onComplete) onComplete();
}

}  // namespace game
