/*
 * Owns everybody on the server, players and inhabitants alike, in one map by aid, and keeps them
 * in a single JSON file together with the shared records. The constructor loads the file first and
 * then adds the inhabitants it lacks, each from a made-up saved state, so that one Player
 * constructor serves all. Later changes stay in memory until Save writes the whole file anew.
 * Attempt wraps work that may fail halfway and puts the records back.
 */
#include "server/Players.h"

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"

namespace server {

using engine::Files;
using engine::Json;

namespace {
constexpr int64_t FirstAid = 10001;
constexpr const char* NewPlayerFile = "sample/server/new-player.json";
constexpr const char* Shared = "shared";

// The saved state with which an inhabitant begins.
Json Arrival(const Inhabitant& person) {
  const Json& row = person.Row;
  Json cards = Json::NewList(), squad = Json::NewList();
  for (const std::string& card : row.Texts("squad")) {
    // Numbered from 1 in the order of the row, so that a squad of three cards becomes {1, 2, 3}
    // and the formation refers to exactly these cards.
    const int uuid = cards.Size() + 1;
    cards.Add(Json::NewObject({{"uuid", uuid},
                               {"configId", card},
                               {"heroLevel", row.Int("cardLevel")},
                               {"star", row.Int("stars")},
                               {"wearSkin", 1}}));
    squad.Add(uuid);
  }
  const std::vector<int> stage = row.Ints("stage");
  Json state = Json::NewObject(
      {{"name", row.Text("name")},
       {"icon", row.Int("icon")},
       {"avatarFrameId", row.Int("frame")},
       {"playerLevel", row.Int("level")},
       {"hero", cards},
       {"formation", Json::NewList({Json::NewObject({{"index", 1}, {"heroUuid", squad}})})},
       {"story",
        Json::NewList({Json::NewObject(
            {{"chapterId", stage.at(0)}, {"areaIndex", stage.at(1)}, {"stageIndex", stage.at(2)}})})}});
  // The same shape as Player::Save gives, but with the records only; the constructor takes its
  // defaults for the rest.
  return Json::NewObject(
      {{"kept", Json::NewObject({{"Init", state}, {"PlayerInfoResponse", row["profile"]}})}});
}

}  // namespace

Players::Players(std::string saveFile) : m_SaveFile(std::move(saveFile)) {
  Load();
  for (const auto& [aid, person] : Inhabitant::All()) {
    // Makes an empty entry for an aid that the file didn't have. One that was loaded stays as it
    // is, so an inhabitant keeps his progress over a restart.
    auto& player = m_Players[aid];
    if (!player) player = std::make_unique<Player>(*this, aid, Arrival(person));
  }
}

void Players::Load() {
  if (m_SaveFile.empty() || !Files::Exists(m_SaveFile)) return;
  std::string text = Files::Read(m_SaveFile);
  try {
    for (const auto& [aid, saved] : Json::Parse(text).Members()) {
      // This key is no number, so it has to be caught before the parsing below, which would take
      // the file for damaged.
      if (aid == Shared) {
        m_Shared.Load(saved);
        continue;
      }
      auto number = engine::ParseNumber<int64_t>(aid);
      m_Players[number] = std::make_unique<Player>(*this, number, saved);
    }
  } catch (const engine::Exception& damage) {
    // Some may have been loaded before the damage showed. Both are emptied, so that nobody goes on
    // with half a file.
    m_Players.clear();
    m_Shared = {};
    // Set aside now, because the next Save overwrites the file itself.
    Files::Write(m_SaveFile + ".damaged", text);
    engine::Console::Warning("The players start anew, since " + m_SaveFile + " is damaged (" + damage.what() +
                             "). It is kept as " + m_SaveFile + ".damaged.");
  }
}

Player* Players::Find(int64_t aid) {
  auto found = m_Players.find(aid);
  return found == m_Players.end() ? nullptr : found->second.get();
}

Player* Players::FindByKey(const std::string& key) {
  // Players without a sign-in have "" there, so an empty key would find the first of them.
  if (key.empty()) return nullptr;
  for (const auto& [aid, player] : m_Players)
    if (player->DeviceId == key || player->SignIn == key) return player.get();
  return nullptr;
}

std::vector<Player*> Players::All() const {
  std::vector<Player*> all;
  for (const auto& [aid, player] : m_Players) all.push_back(player.get());
  return all;
}

// No number returns, even after the player has deleted the file: his device still knows what the old one was
// taught. So they go with the clock, in seconds. Where nothing is kept, each server gives the same ones.
int64_t Players::NewAid() const {
  constexpr int64_t second = 1'000'000'000;
  const int64_t next = std::max(FirstAid, m_Players.rbegin()->first + 1);
  // Without a file, 10001 or one more than the highest aid. With one, the seconds of the clock
  // win, and a second player within the same second gets the next number.
  return m_SaveFile.empty() ? next : std::max(next, engine::Clock::WallTime() / second);
}

Player& Players::Add(const std::string& deviceId) {
  const int64_t aid = NewAid();
  auto& player = m_Players[aid];
  player = std::make_unique<Player>(*this, aid, Json::Parse(Files::Read(NewPlayerFile)));
  player->DeviceId = deviceId;
  return *player;
}

void Players::Attempt(const std::function<void()>& work) {
  // Covers the kept records and the waiting pushes. Other fields, such as Orders or DeviceId, are
  // not part of a snapshot.
  const KeptRecords::Snapshot shared = m_Shared.Remember();
  std::vector<std::pair<Player*, Player::Snapshot>> before;
  for (Player* player : All()) before.emplace_back(player, player->Remember());
  try {
    work();
  } catch (...) {
    m_Shared.GoBackTo(shared);
    for (const auto& [player, snapshot] : before) player->GoBackTo(snapshot);
    throw;
  }
}

void Players::Save() const {
  if (m_SaveFile.empty()) return;
  Json all = Json::NewObject();
  for (const auto& [aid, player] : m_Players) all.Set(std::to_string(aid), player->Save());
  all.Set(Shared, m_Shared.Save());
  try {
    Files::Write(m_SaveFile, all.WriteIndented());
  } catch (const engine::InputOutputError& failure) {
    engine::Console::Error("The players are not saved: " + failure.Message());
  }
}

}  // namespace server
