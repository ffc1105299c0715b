#pragma once

#include <string>

#include "engine/io/Json.h"
#include "model/PlayerData.h"

namespace game {

// What the server doesn't know of a player stays on this device, under a name of its own: a LoginStep reads
// it, and whoever changes the record writes it.
class KeptOnDevice {
 public:
  // An empty object when there is none yet.
  static engine::Json Read(const PlayerData& player, const std::string& name);
  static void Write(const std::string& name, const engine::Json& record);  // of the present player
};

// A record on the device that nobody pays for: it is read and written by itself, each change a moment later.
//   const KeptRecord<MerchantTracking> stock("MerchantStock");
class AnyKeptRecord {
 public:
  AnyKeptRecord(const AnyKeptRecord&) = delete;

  static void ReadAll(PlayerData& player);
  static void WriteAll(PlayerData& player);

 protected:
  explicit AnyKeptRecord(const char* name);
  ~AnyKeptRecord() = default;

 private:
  virtual void FromJson(PlayerData& player, const engine::Json& record) const = 0;
  virtual engine::Json ToJson(PlayerData& player) const = 0;

  const char* const m_Name;
};

template <class T>
class KeptRecord final : AnyKeptRecord {
 public:
  explicit KeptRecord(const char* name) : AnyKeptRecord(name) {}

 private:
  void FromJson(PlayerData& player, const engine::Json& record) const override {
    player.Record<T>() = T::FromJson(record);
  }
  engine::Json ToJson(PlayerData& player) const override { return player.Record<T>().ToJson(); }
};

}  // namespace game
