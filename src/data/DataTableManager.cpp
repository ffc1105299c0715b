#include "data/DataTableManager.h"

#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/UnitAbilityCostPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/RowClass.h"
#include "engine/core/Clock.h"
#include "engine/core/Parallel.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "foundation/FileUtils.h"
#include "foundation/TLog.h"

namespace game {

// Each is defined by a DESIGN_ROW.
#define TABLE(name, number, Row, ...) const RowClass& RowClassOf(const Row*);
#define OLD_TABLE(name, number, list, Row, ...) const RowClass& RowClassOf(const Row*);
#include "data/DesignTables.inc"

// Where the rows of a table come from.
struct TableSource {
  const char* Document;
  const char* List;  // in the document
  AnyTable* Table;
  const RowClass* Rows;  // none if they are not in use
  Repeated Rule;
};

namespace {

constexpr const char* PendingClaimCalls = "_PendingClaimCalls_";

// What was read from a document. It stays for the rest of the run, because somebody may still hold its rows.
struct Version {
  size_t TextHash = 0;
  std::shared_ptr<const TableRows> Rows;
  std::exception_ptr Failure;
};

// The versions of each document, the present one last.
engine::Static<std::map<std::string, std::vector<Version>>> documents;

Version Read(const TableSource& source, std::string_view text, size_t hash) {
  auto rows = std::make_shared<TableRows>();
  Version version{hash, rows, nullptr};
  try {
    if (source.Rows) rows->Read(engine::Json::ParseOrEmpty(text)[source.List], *source.Rows, source.Rule);
  } catch (...) {
    version.Failure = std::current_exception();
  }
  return version;
}

}  // namespace

std::string DataTableManager::GetTDConfigFileName(TDConfig config) {
  switch (config) {
#define TABLE(name, ...) \
  case TDConfig::name:   \
    return "td_" #name "_data";
#define UNUSED_TABLE TABLE
#include "data/DesignTables.inc"
  }
  return "";
}

std::string DataTableManager::GetConfigFileName(Config config) {
  switch (config) {
#define OLD_TABLE(name, ...) \
  case Config::name:         \
    return "qm_" #name "_data";
#define UNUSED_OLD_TABLE OLD_TABLE
#include "data/DesignTables.inc"
  }
  return "";
}

void DataTableManager::LoadConfigData() {
  if (m_IsLoaded) throw engine::InvalidOperation("the design tables are loaded already");
  static_cast<DesignTables&>(*this) = {};  // a load that failed may have left some rows
  Load(Sources());
  m_IsLoaded = true;
}

void DataTableManager::ReloadConfigData() {
  std::vector<TableSource> sources = Sources();
  std::erase_if(sources, [&](const TableSource& source) {
    return source.Table != &Chests && source.Table != &LeagueDivisions && source.Table != &Abilities;
  });
  Load(sources);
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

std::vector<TableSource> DataTableManager::Sources() {
  return {
#define TABLE(name, number, Row, Key, container, rule)                                            \
  {"td_" #name "_data", "td_" #name "_data", &container, &RowClassOf(static_cast<Row*>(nullptr)), \
   Repeated::rule},
#define OLD_TABLE(name, number, list, Row, Key, container, rule) \
  {"qm_" #name "_data", list, &container, &RowClassOf(static_cast<Row*>(nullptr)), Repeated::rule},
#define UNUSED_TABLE(name, number) {"td_" #name "_data", "", &m_Unused, nullptr, Repeated::Append},
#define UNUSED_OLD_TABLE(name, number) {"qm_" #name "_data", "", &m_Unused, nullptr, Repeated::Append},
#include "data/DesignTables.inc"
  };
}

void DataTableManager::Load(const std::vector<TableSource>& sources) {
  engine::Stopwatch time = engine::Stopwatch::StartNew();
  std::vector<std::string_view> texts;
  std::vector<std::vector<Version>*> versions;
  for (const TableSource& source : sources) {
    texts.push_back(FileUtils::ReadTextFromExtraResource(source.Document));
    versions.push_back(&(*documents)[source.Document]);
  }
  engine::InParallel(static_cast<int>(sources.size()), [&](int i) {
    size_t hash = std::hash<std::string_view>()(texts[i]);
    if (versions[i]->empty() || versions[i]->back().TextHash != hash)
      versions[i]->push_back(Read(sources[i], texts[i], hash));
  });

  for (size_t i = 0; i < sources.size(); ++i) {
    const Version& version = versions[i]->back();
    sources[i].Table->Take(version.Rows, sources[i].Rule);
    if (!version.Failure) continue;
    TLog::ErrorFormat(LogTag::Default, "the design table {0} is faulty in row {1}", sources[i].Document,
                      version.Rows->FaultyRow());
    std::rethrow_exception(version.Failure);
  }
  CompleteUnits();
  TLog::InfoFormat(LogTag::Default, "Data loaded in {0:D} ms", time.ElapsedMilliseconds());
}

// What the rows of units get from other rows.
void DataTableManager::CompleteUnits() {
  for (const UnitPrototype& row : Units) {
    auto& unit = const_cast<UnitPrototype&>(row);
    unit.BaseUnitPrototype = unit.BaseUnit.empty() ? &row : Units.Find(unit.BaseUnit);
    const UnitAbilityCostPrototype* costs = UnitAbilityCosts.Find(unit.Id);
    unit.UnitAbilityCosts = costs ? costs->Cost : std::vector<int>();
  }
}

}  // namespace game
