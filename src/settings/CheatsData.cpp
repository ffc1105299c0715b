#include "settings/CheatsData.h"

#include "data/GameConfig.h"
#include "engine/device/Device.h"

namespace game {

bool CheatsData::IsCheatable() {
  return engine::Device::Known().IsDeveloperBuild && GameConfig::Get().CheatsEnabled;
}

}  // namespace game
