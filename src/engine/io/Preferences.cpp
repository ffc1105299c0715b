/*
 * Keeps typed values in a map in memory and writes them to one JSON file. The store loads that
 * file when it is made; Get and Put then work on the map alone. A change sets a due time, which
 * SaveSoon compares with the clock before it calls Save. Save writes nothing while another process
 * holds the lock, and after a failure it sets a later due time.
 */
#include "engine/io/Preferences.h"

#include <sys/file.h>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/OpenFile.h"

namespace engine {

namespace {

// Kept as {"ints": {"Device_3": 1}, "floats": {}, "texts": {}}: the kind of a value is part of it.
class Store {
 public:
  std::map<std::string, std::variant<int, float, std::string>> Values;
  bool IsChanged = false;
  bool HasFailed = false;
  std::optional<double> SaveAt;  // real time
  bool AreSomebodyElses = false;

  Store() {
    if (!Files::Exists(Path())) return;
    // Read outside the try block, so that the text is at hand for the copy. The copy is needed
    // because the next Save replaces the file. Groups that were read before the fault stay in
    // Values.
    std::string text = Files::Read(Path());
    try {
      Json groups = Json::Parse(text);
      for (const auto& [key, value] : groups.StrictObject("ints").Members()) Values[key] = value.AsInt();
      for (const auto& [key, value] : groups.StrictObject("floats").Members()) Values[key] = value.AsFloat();
      for (const auto& [key, value] : groups.StrictObject("texts").Members()) Values[key] = value.AsText();
    } catch (const Exception& error) {
      Console::Error("the preferences are damaged, and kept as " + Path() + ".damaged: " + error.Message());
      Files::Write(Path() + ".damaged", text);
    }
  }

  void Claim() {
    // The lock file can only be made in a folder that exists.
    Files::MakeFolder(Files::PersistentFolder());
    // The lock is tried without waiting. Only EWOULDBLOCK means that another one has it; after any
    // other error this process goes on saving.
    m_Lock.emplace(Path() + ".lock", OpenFile::For::Writing);
    // Some network drives know no locks.
    AreSomebodyElses = flock(m_Lock->Number(), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  }

  void Changed() {
    constexpr double seconds = 1;  // what changes together is written together
    IsChanged = true;
    // The first change sets the time and later ones leave it, so that steady changes can't put off
    // the writing: changes at 5.0, 5.4 and 5.9 are due at 6.0.
    if (!SaveAt) SaveAt = Clock::RealTime() + seconds;
  }

  void Save() {
    Json ints = Json::NewObject(), floats = Json::NewObject(), texts = Json::NewObject();
    // A variant holds one kind at a time, so just one of the three conditions is met for each
    // entry.
    for (const auto& [key, value] : Values) {
      if (auto* number = std::get_if<int>(&value)) ints.Set(key, *number);
      if (auto* number = std::get_if<float>(&value)) floats.Set(key, *number);
      if (auto* text = std::get_if<std::string>(&value)) texts.Set(key, *text);
    }
    Files::Write(Path(),
                 Json::NewObject({{"ints", ints}, {"floats", floats}, {"texts", texts}}).WriteIndented());
    // Reached only when the writing did not throw; otherwise the changes still count as unsaved.
    IsChanged = false;
  }

 private:
  static std::string Path() { return Files::PersistentFolder() + "/preferences.json"; }

  // Stays open after Claim, because closing the descriptor would give up the lock.
  std::optional<OpenFile> m_Lock;
};
Static<Store> store;

template <class T>
T Get(const std::string& key) {
  auto entry = store->Values.find(key);
  if (entry == store->Values.end()) return {};
  auto* value = std::get_if<T>(&entry->second);
  return value ? *value : T{};
}

template <class T>
void Put(const std::string& key, T value) {
  auto [entry, isNew] = store->Values.try_emplace(key, value);
  // An equal value causes no writing. The comparison is between variants, so that the kind counts,
  // too: a float 1 in place of an int 1 is a change.
  if (!isNew && entry->second == decltype(entry->second)(value)) return;
  entry->second = std::move(value);
  store->Changed();
}

}  // namespace

int Preferences::Int(const std::string& key) {
  return Get<int>(key);
}
float Preferences::Float(const std::string& key) {
  return Get<float>(key);
}
std::string Preferences::Text(const std::string& key) {
  return Get<std::string>(key);
}
bool Preferences::Has(const std::string& key) {
  return store->Values.contains(key);
}

void Preferences::Set(const std::string& key, int32_t value) {
  Put(key, value);
}
void Preferences::Set(const std::string& key, float value) {
  Put(key, value);
}
void Preferences::Set(const std::string& key, std::string value) {
  Put(key, std::move(value));
}

void Preferences::Delete(const std::string& key) {
  // A key that was not there causes no writing.
  if (store->Values.erase(key)) store->Changed();
}

// Where no lock can be made, as on a full disk, the game starts all the same.
void Preferences::Claim() {
  try {
    store->Claim();
  } catch (const InputOutputError& error) {
    Console::Warning("the preferences are not locked: " + error.Message());
  }
}

bool Preferences::AreSomebodyElses() {
  return store->AreSomebodyElses;
}

void Preferences::SaveSoon() {
  if (store->SaveAt && Clock::RealTime() >= *store->SaveAt) Save();
}

void Preferences::Save() {
  // Cleared before the early return, or else SaveSoon would come here in each frame once the time
  // is over. A later change sets it again.
  store->SaveAt.reset();
  if (!store->IsChanged || store->AreSomebodyElses) return;
  try {
    store->Save();
    store->HasFailed = false;
  } catch (const InputOutputError& error) {
    constexpr double secondsUntilNextTry = 10;
    // The changes are still marked, so the next try writes them: after a failure at 100, it comes
    // at 110. Changes in between do not move it.
    store->SaveAt = Clock::RealTime() + secondsUntilNextTry;
    // Only the first failure in a row is reported; a successful save lets the next one be reported
    // again.
    if (!std::exchange(store->HasFailed, true))
      Console::Error("the preferences are not saved: " + error.Message());
  }
}

bool Preferences::HasFailed() {
  return store->HasFailed;
}

}  // namespace engine
