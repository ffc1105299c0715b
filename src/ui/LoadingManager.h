#pragma once

#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"
#include "foundation/Singleton.h"

namespace game {

ENUM(LoadingType, MSG = 1, CHANGE_SCENE, CONNECT_SERVER, JOIN_GAME, OPEN_WND, SERVER_INFO,
     GUILDBATTLE_RESLOAD = 10, POST_INIT_DATA = 12, SDK_PROGRESS, LOAD_AD, WAIT_AD_AWARD, PAYMENT);

// What the player has to wait for. As long as there is anything, the loading screen keeps him from playing.
class LoadingManager final : public Singleton<LoadingManager> {
 public:
  struct LoadJob {
    int Handler;
    LoadingType Type;
    float Delay;  // in seconds, before the spinner shows
  };

  // What is over sooner would only flicker.
  static constexpr float UsualDelay = 0.4f;
  // The answer, from 1 on, ends this one job.
  int ShowLoading(LoadingType type, float delay = UsualDelay);
  void HideLoading(int handler);
  void HideLoading(LoadingType type);

  bool IsLoading() const { return !m_Jobs.empty(); }
  // Oldest first.
  const std::vector<LoadJob>& GetLoading() const { return m_Jobs; }
  // For the loading screen, which is made with the first job.
  engine::Event<> Changed;
  engine::Ref<engine::SceneObject> ScreenRoot;

 private:
  engine::Ref<engine::SceneObject> m_LoadingScreen;
  std::vector<LoadJob> m_Jobs;
  int m_LastHandler = 0;
};

// Keeps the player waiting for as long as it exists.
class Loading {
 public:
  explicit Loading(LoadingType type, float delay = LoadingManager::UsualDelay)
      : m_Handler(LoadingManager::Instance()->ShowLoading(type, delay)) {}
  ~Loading() {
    if (LoadingManager* manager = LoadingManager::Instance()) manager->HideLoading(m_Handler);
  }
  Loading(const Loading&) = delete;

 private:
  const int m_Handler;
};

}  // namespace game
