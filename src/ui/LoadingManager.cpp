#include "ui/LoadingManager.h"

#include "engine/scene/Template.h"
#include "foundation/Managers.h"

namespace game {

int LoadingManager::ShowLoading(LoadingType type, float delay) {
  m_Jobs.push_back({++m_LastHandler, type, delay});
  if (!m_LoadingScreen && ScreenRoot) m_LoadingScreen = engine::Instantiate("UI/LoadingScreen", ScreenRoot);
  Changed();
  return m_LastHandler;
}

void LoadingManager::HideLoading(int handler) {
  if (std::erase_if(m_Jobs, [&](const LoadJob& job) { return job.Handler == handler; })) Changed();
}

void LoadingManager::HideLoading(LoadingType type) {
  if (std::erase_if(m_Jobs, [&](const LoadJob& job) { return job.Type == type; })) Changed();
}

MANAGER(LoadingManager)

}  // namespace game
