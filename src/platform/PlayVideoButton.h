#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// An advert begins, and ends: perhaps before the player has seen it all.
struct VideoStartedEvent {
  int AdId;
};
struct VideoEndedEvent {
  int AdId;
  bool Finished;
};
// How many adverts a player may watch a day has changed.
struct VideoQuotaUpdatedEvent {};

// Tells that number on a button of the older screens.
class PlayVideoButton final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> PlayButtonLabel;
  FIELDS(Component, PlayButtonLabel)

  void OnStart() override;

 private:
  void ShowQuota();
};

// Lies beside it on those screens. Its label stays as the template has it.
class VideoResetTimerWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> TimerLabel;
  FIELDS(Component, MAYBE(TimerLabel))
};

}  // namespace game
