#include "server/Players.h"

#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"

namespace server {

using engine::Files;
using engine::Json;

namespace {
constexpr int64_t FirstAid = 10001;
constexpr const char* NewPlayerFile = "sample/server/new-player.json";
}  // namespace

Players::Players(std::string saveFile) : m_SaveFile(std::move(saveFile)) {
  if (m_SaveFile.empty() || !Files::Exists(m_SaveFile)) return;
  std::string text = Files::Read(m_SaveFile);
  try {
    for (const auto& [aid, saved] : Json::Parse(text).Members()) {
      auto number = engine::ParseNumber<int64_t>(aid);
      m_Players[number] = std::make_unique<Player>(*this, number, saved);
    }
  } catch (const engine::Exception& damage) {
    m_Players.clear();
    Files::Write(m_SaveFile + ".damaged", text);
    engine::Console::Warning("The players start anew, since " + m_SaveFile + " is damaged (" + damage.what() +
                             "). It is kept as " + m_SaveFile + ".damaged.");
  }
}

Player* Players::Find(int64_t aid) {
  auto found = m_Players.find(aid);
  return found == m_Players.end() ? nullptr : found->second.get();
}

Player* Players::FindByDevice(const std::string& deviceId) {
  for (const auto& [aid, player] : m_Players)
    if (player->DeviceId == deviceId) return player.get();
  return nullptr;
}

std::vector<Player*> Players::Everybody() const {
  std::vector<Player*> everybody;
  for (const auto& [aid, player] : m_Players) everybody.push_back(player.get());
  return everybody;
}

Player& Players::Add(const std::string& deviceId) {
  int64_t aid = m_Players.empty() ? FirstAid : m_Players.rbegin()->first + 1;
  auto& player = m_Players[aid];
  player = std::make_unique<Player>(*this, aid, Json::Parse(Files::Read(NewPlayerFile)));
  player->DeviceId = deviceId;
  return *player;
}

void Players::Save() const {
  if (m_SaveFile.empty()) return;
  Json all = Json::NewObject();
  for (const auto& [aid, player] : m_Players) all.Set(std::to_string(aid), player->Save());
  Files::Write(m_SaveFile, all.WriteIndented());
}

}  // namespace server
