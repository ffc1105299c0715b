#pragma once

#include "engine/scene/Component.h"

namespace game {

// Runs the jobs. It appears with the first one.
class JobManager final : public engine::Component {
 public:
  static JobManager* Instance();
  // The jobs stop where they stand and don't report their end.
  static void KillAllJobs() { Instance()->StopAllRoutines(); }
};

}  // namespace game
