/*
 * Stores JSON records in the preferences, separately for each player. Records written by hand go
 * through KeptOnDevice; those that register as AnyKeptRecord are read at the first login and then
 * written by RecordKeeper about once a second, and also on pause and on quit.
 */
#include "model/KeptOnDevice.h"

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/io/Preferences.h"
#include "foundation/Managers.h"
#include "model/DataManager.h"
#include "model/LoginStep.h"
#include "ui/TipDialog.h"

namespace game {

using engine::Preferences;

static std::string KeyOf(const PlayerData& player, const std::string& name) {
  // For example MerchantStock_42 for player 42, so that players on one device don't share records.
  return name + "_" + std::to_string(player.Uuid);
}

engine::Json KeptOnDevice::Read(const PlayerData& player, const std::string& name) {
  return engine::Json::ParseOrEmpty(Preferences::Text(KeyOf(player, name)));
}

void KeptOnDevice::Write(const std::string& name, const engine::Json& record) {
  Preferences::Set(KeyOf(PlayerData::Get(), name), record.Write());
  // Saved right after this call, as the game may end at any moment; not inside it, so that a prize and the
  // cards in it are saved together.
  engine::MainThreadQueue::Add({engine::Nobody, [] { Preferences::Save(); }});
}

// --- By itself ---

namespace {

// Filled while the program starts.
std::vector<const AnyKeptRecord*>& Records() {
  static std::vector<const AnyKeptRecord*> records;
  return records;
}

// Reading has to come before the first WriteAll, which would replace what is stored with the fresh
// records in memory.
const LoginStep readAll(LoginStep::FirstLogin,
                        [](PlayerData& player, const ::Init&) { AnyKeptRecord::ReadAll(player); });

class RecordKeeper final : public Singleton<RecordKeeper> {
 public:
  void OnUpdate() override {
    constexpr double seconds = 1;
    if (engine::Clock::RealTime() < m_NextTime) return;
    m_NextTime = engine::Clock::RealTime() + seconds;
    Write();
    TellFullDisk();
  }
  void OnPause(bool isPaused) override {
    // Doesn't wait for the next second, as a paused game may never resume.
    if (isPaused) Write();
  }
  void OnQuit() override { Write(); }

 private:
  static void Write() {
    if (PlayerData* player = DataManager::NativePlayerData()) AnyKeptRecord::WriteAll(*player);
  }

  // Once: the game goes on without.
  void TellFullDisk() {
    // Before there is a player the flag stays untouched, so the tip isn't lost but comes after the
    // login.
    if (!DataManager::NativePlayerData()) return;
    // Shows the tip only when the state turns from working to failed, not at each later check.
    const bool isKnown = std::exchange(m_IsFull, Preferences::HasFailed());
    if (m_IsFull && !isKnown) TipDialog::Refuse("Tip/DiskFull");
  }

  double m_NextTime = 0;
  bool m_IsFull = false;
};

MANAGER(RecordKeeper)

}  // namespace

AnyKeptRecord::AnyKeptRecord(const char* name) : m_Name(name) {
  // Keeps the bare address, so a record must live as long as the program, as a constant at
  // namespace scope does.
  Records().push_back(this);
}

void AnyKeptRecord::ReadAll(PlayerData& player) {
  for (const AnyKeptRecord* record : Records())
    if (Preferences::Has(KeyOf(player, record->m_Name)))
      engine::Guarded([&] { record->FromJson(player, KeptOnDevice::Read(player, record->m_Name)); });
}

void AnyKeptRecord::WriteAll(PlayerData& player) {
  for (const AnyKeptRecord* record : Records())
    Preferences::Set(KeyOf(player, record->m_Name), record->ToJson(player).Write());
}

}  // namespace game
