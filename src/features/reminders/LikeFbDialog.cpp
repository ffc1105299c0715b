#include "features/reminders/LikeFbDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"

namespace game {

void LikeFbDialog::OnLike() {
  CloseDialog();
  engine::Device::OpenAddress(GameConfig::Get().Facebook.PageURL);
}

REGISTER(LikeFbDialog)

}  // namespace game
