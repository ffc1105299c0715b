#include "model/KeptOnDevice.h"

#include "engine/device/MainThreadQueue.h"
#include "engine/io/Preferences.h"
#include "model/PlayerData.h"

namespace game {

static std::string KeyOf(const PlayerData& player, const std::string& name) {
  return name + "_" + std::to_string(player.Uuid);
}

engine::Json KeptOnDevice::Read(const PlayerData& player, const std::string& name) {
  return engine::Json::ParseOrEmpty(engine::Preferences::Text(KeyOf(player, name)));
}

void KeptOnDevice::Write(const std::string& name, const engine::Json& record) {
  engine::Preferences::Set(KeyOf(PlayerData::Get(), name), record.Write());
  // At once, as the game may end at any moment; but a prize and the cards in it go together.
  engine::MainThreadQueue::Add({engine::Nobody, [] { engine::Preferences::Save(); }});
}

}  // namespace game
