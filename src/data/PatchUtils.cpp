/*
 * Keeps the list of patches and applies them to loaded documents and settings. DigestPatchFiles or
 * LoadCachedPatchData fills the list; ApplyPatches then parses each patch and hands it to the
 * caller, who passes it to the Patch functions for the documents at hand. The document functions
 * return nothing and take their Json by value, so they count on copies of a Json referring to the
 * same value.
 */
#include "data/PatchUtils.h"

#include "data/GameConfig.h"
#include "engine/core/EnumTable.h"
#include "engine/core/Static.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "foundation/FileUtils.h"
#include "foundation/LoggerHelper.h"
#include "foundation/StringUtils.h"

namespace game {

using engine::Json;
using engine::Preferences;

namespace {

constexpr const char* PatchSourceFile = "patch.set";
constexpr const char* CacheKey = "_PatchData_";

// What entries for the settings may be called. The setting itself knows its type.
ENUM(SettingEntry, GameConfigAttributeBoolean, GameConfigAttributeInt, GameConfigAttributeLong,
     GameConfigAttributeFloat, GameConfigAttributeDouble, GameConfigAttributeString,
     GameConfigAttributeIntArray, GameConfigAttributeFloatArray, GameConfigAttributeStringArray,
     GameConfigAttributeStringArray2D);

struct Patches {
  std::vector<std::string> Files;  // names of resources in "Patches/"
  std::vector<std::string> Texts;  // whole documents
};
engine::Static<Patches> patches;

// The first row with the id wins; an empty Json, which tests as false, means there is none.
Json FindRow(const Json& rows, const std::string& idColumn, const std::string& id) {
  for (const Json& row : rows)
    if (row.Text(idColumn) == id) return row;
  return {};
}

// Members of the patch replace those of the row whole, without merging lists or objects.
// "_removed" lists members to drop: { "price": 3, "_removed": ["icon"] } sets price and deletes
// icon. The patch's members are taken in their order.
void PatchRow(Json row, const Json& patchRow) {
  for (const auto& [name, value] : patchRow.Members()) {
    if (name != "_removed") {
      row.Set(name, value);
      continue;
    }
    for (const std::string& removed : patchRow.Texts(name)) row.Remove(removed);
  }
}

Json PatchSheet(const Json& sheet, const Json& patchSheet, const std::string& idColumn) {
  // Collects the rows in a new list, so that appending does not lengthen the sheet while it is
  // being patched.
  Json rows = Json::NewList();
  for (const Json& row : sheet) rows.Add(row);
  for (const Json& patchRow : patchSheet["patches"]) {
    // The search covers rows appended by this loop, so a second patch row with a new id changes
    // the first instead of adding a duplicate.
    if (Json row = FindRow(rows, idColumn, patchRow.Text(idColumn)))
      PatchRow(row, patchRow);
    else
      rows.Add(patchRow);
  }

  // Deletion comes last and therefore also drops rows that the patch itself has changed or added.
  std::vector<std::string> deleted = patchSheet.Texts("deletedkeys");
  Json kept = Json::NewList();
  for (const Json& row : rows)
    if (!StringUtils::AnyMatching(deleted, row.Text(idColumn), true)) kept.Add(row);
  return kept;
}

void PatchSheets(Json document, const Json& sheets, const std::string& idColumn) {
  // A sheet that the document lacks, or that is not a list, is passed over: patches cannot add
  // sheets.
  for (const auto& [name, patchSheet] : sheets.Members())
    if (document[name].IsList()) document.Set(name, PatchSheet(document[name], patchSheet, idColumn));
}

}  // namespace

void PatchUtils::ApplyPatches(engine::FunctionRef<void(const Json& patch)> apply) {
  auto applyText = [&](const std::string& name, const std::string& text) {
    // Covers both parsing and the caller's function. What a patch changed before it failed stays
    // changed.
    try {
      apply(Json::ParseOrEmpty(text));
    } catch (...) {
      LoggerHelper::Error("The patch " + name + " failed: " + engine::Describe(std::current_exception()));
    }
  };
  // Files come before cached texts, so where both change the same value the text wins.
  for (const std::string& file : patches->Files)
    applyText(file, FileUtils::ReadTextFromResource("Patches/" + file));
  for (const std::string& text : patches->Texts) applyText("from the cache", text);
  // Whatever a patch says.
  GameConfig::Change().EnergyFull = 5;
}

void PatchUtils::PatchGameData(Json gameData, const Json& patch) {
  PatchSheets(std::move(gameData), patch["gamedata"], "id");
}

void PatchUtils::PatchStoreData(Json storeData, const Json& patch) {
  PatchSheets(std::move(storeData), patch["storedata"], "id");
}

void PatchUtils::PatchLocData(Json locData, const Json& patch) {
  PatchSheets(std::move(locData), patch["locdata"], "locKey");
}

void PatchUtils::PatchGameConfig(const Json& patch) {
  for (const Json& entry : patch["gameconfig"]) {
    // The type only decides whether the entry is considered; other types are passed over without a
    // log entry. A value of the wrong kind throws out of the loop, and the later entries of this
    // patch are not applied.
    if (!engine::FindEnum<SettingEntry>(entry.Text("type"))) continue;
    if (!GameConfig::Set(entry.Text("key"), entry))
      LoggerHelper::Error("There is no setting " + entry.Text("key"));
  }
}

// Clears the texts as well as the files, then overwrites the stored cache, so texts cached earlier
// are gone. A line "a,b" names two files.
void PatchUtils::DigestPatchFiles() {
  *patches = {};
  for (const std::string& line : StringUtils::ContentLines(FileUtils::ReadTextFromResource(PatchSourceFile)))
    for (const std::string& name : engine::Split(line, ",")) patches->Files.push_back(name);
  CachePatchData();
}

void PatchUtils::CachePatchData() {
  Json cache = Json::NewObject({{"patch-files", patches->Files}, {"patch-jsons", patches->Texts}});
  Preferences::Set(CacheKey, cache.Write());
}

void PatchUtils::LoadCachedPatchData() {
  Json cache = Json::ParseOrEmpty(Preferences::Text(CacheKey));
  // A part that the cache lacks leaves the current list as it is. The names must match those in
  // CachePatchData.
  if (cache.Has("patch-files")) patches->Files = cache.Texts("patch-files");
  if (cache.Has("patch-jsons")) patches->Texts = cache.Texts("patch-jsons");
}

}  // namespace game
