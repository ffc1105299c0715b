#include "data/DataTableManager.h"

#include "battle/sim/AbilityPrototype.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Parallel.h"
#include "engine/core/Text.h"
#include "engine/io/Preferences.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/league/DivisionPrototype.h"
#include "foundation/FileUtils.h"
#include "foundation/LoggerHelper.h"

namespace game {

namespace {

constexpr const char* PendingClaimCalls = "_PendingClaimCalls_";

void Load(const std::vector<AnyTable*>& tables, AnyTable::Absent absentRows) {
  engine::Stopwatch time = engine::Stopwatch::StartNew();
  std::vector<std::string_view> texts;
  for (AnyTable* table : tables) texts.push_back(FileUtils::ReadTextFromExtraResource(table->Document));
  std::vector<std::string> faults(tables.size());
  engine::InParallel(static_cast<int>(tables.size()),
                     [&](int i) { faults[i] = tables[i]->Read(texts[i], absentRows); });
  for (size_t i = 0; i < tables.size(); ++i)
    if (!faults[i].empty())
      LoggerHelper::Error(
          engine::Format("the design table {0} is faulty in {1}", tables[i]->Document, faults[i]));
  LoggerHelper::Info(engine::Format("Data loaded in {0} ms", time.ElapsedMilliseconds()));
}

}  // namespace

void DataTableManager::LoadConfigData() {
  Load(AnyTable::All(), AnyTable::Absent::Go);
}

void DataTableManager::ReloadConfigData() {
  Load({&Chests, &LeagueDivisions, &Abilities}, AnyTable::Absent::Stay);
}

std::vector<std::string> DataTableManager::GetPendingClaimCalls() {
  std::vector<std::string> claimIds = engine::Split(engine::Preferences::Text(PendingClaimCalls), ",");
  std::erase(claimIds, "");
  return claimIds;
}

void DataTableManager::SavePendingClaimCalls(const std::vector<std::string>& claimIds) {
  engine::Preferences::Set(PendingClaimCalls, engine::Join(claimIds, ","));
  engine::Preferences::Save();
}

}  // namespace game
