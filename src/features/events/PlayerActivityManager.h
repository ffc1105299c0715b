#pragma once

#include "foundation/Singleton.h"

class ActivityListResponse;

namespace game {

// The activities that run at present.
class PlayerActivityManager final : public Singleton<PlayerActivityManager> {
 public:
  // Asks the server for them until it answers.
  void OnInitActivity(engine::Callback<> loaded);

 private:
  engine::Routine AskUntilLoaded();
  void OnLoaded(const ::ActivityListResponse& reply);

  engine::Callback<> m_Loaded;  // none once they have come
};

}  // namespace game
