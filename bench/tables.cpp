// How long it takes to load the design tables at full size: 161 documents, about 15 MB, against a bare parse
// of the same texts. The documents have the columns of the real rows, as their headers name them.
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <random>
#include <regex>

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "data/Table.h"
#include "engine/core/Static.h"
#include "engine/io/Json.h"
#include "engine/scene/SceneObject.h"
#include "foundation/FileUtils.h"

using engine::Json;
using game::AnyTable;

namespace {

// Invents the contents of all design tables. The sources under src tell the columns and which row
// type belongs to which document; from these come random rows, kept as texts for BareParse and
// written as files for the bundle. The folder bears the process number, so that two runs do not
// meet, and goes with the object.
class Documents {
 public:
  Documents() {
    std::filesystem::create_directories(Folder);
    // The path is relative, so the program has to be started where src lies. Files come in no
    // certain order, so the loop only collects, and the maps are joined afterwards.
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
      if (file.path().extension() == ".h") ReadColumns(file.path());
      if (file.path().filename() == "DesignTables.cpp") ReadTables(file.path());
    }
    for (size_t table = 0; table < AnyTable::All().size(); ++table) {
      const AnyTable& written = *AnyTable::All()[table];
      // From the document to the name of its table, as DesignTables.cpp has it, and from there to
      // the row type, as a header declares it. A name that is not found gives an empty type and so
      // rows without columns.
      const std::string& row = m_RowOfTable[m_TableOfDocument[written.Document]];
      // The number of rows falls with the remainder: table 0 gets 30000 / 20 = 1500, table 1 gets
      // 30000 / 57 = 526, and no table fewer than 159. As 37 and 169 have no common factor, the
      // remainders of 161 tables all differ.
      Json rows = Json::NewList();
      // A few tables are large, most are small.
      for (int id = 1; id <= static_cast<int>(30000 / (table * 37 % 169 + 20)); ++id)
        rows.Add(MakeRow(row, id));
      // simdjson reads a little past the end of a text, which is why the texts are kept in its
      // padded strings.
      Texts.emplace_back(Json::NewObject({{written.List, rows}}).Write());
      std::ofstream(Folder / (written.Document + std::string(".json"))) << std::string_view(Texts.back());
      m_Bytes += Texts.back().size();
    }
    std::printf("%zu documents, %.1f MB\n", Texts.size(), m_Bytes / 1e6);
  }
  ~Documents() { std::filesystem::remove_all(Folder); }

  std::vector<simdjson::padded_string> Texts;
  const std::filesystem::path Folder =
      std::filesystem::temp_directory_path() / ("tables" + std::to_string(getpid()));

 private:
  struct Column {
    std::string Type, Name;
  };

  void ReadColumns(const std::filesystem::path& header) {
    // The patterns go line by line and rely on the layout of the sources: a field has to be
    // indented by two spaces and stand on one line with its Read. Being static, they are compiled
    // once and not for each header.
    static const std::regex Struct(R"(^struct (\w+) : (\w+))"), Field(R"(^  (\S+) \w+ = Read\("(\w+)\")"),
        Table(R"(^extern Table<(\w+).*> (\w+);)");
    std::ifstream file(header);
    std::vector<Column>* columns = nullptr;
    std::smatch match;
    for (std::string line; std::getline(file, line);) {
      if (std::regex_search(line, match, Struct)) {
        // The fields that follow belong to this struct until the next one begins. The pointer
        // stays good, as a map does not move its entries when others are added.
        columns = &m_Columns[match[1]];
        // These rows get two columns from their base, which their own lines do not show.
        if (match[2].str().ends_with("BattlePrototype")) *columns = {{"int", "id"}, {"std::string", "stage"}};
      } else if (std::regex_search(line, match, Table)) {
        m_RowOfTable[match[2]] = match[1];
      } else if (columns && std::regex_search(line, match, Field)) {
        // "bool IsRecord = Read("isRecord", 0) == 1" is a number in the document.
        columns->push_back({line.find(" == ") == line.npos ? match[1].str() : "int", match[2]});
      }
    }
  }

  void ReadTables(const std::filesystem::path& source) {
    // The document is the key and the table's name the value, the other way round than in the
    // macro.
    static const std::regex Table(R"(DESIGN_TABLE\((\w+), "(\w+)\")");
    std::ifstream file(source);
    std::smatch match;
    for (std::string line; std::getline(file, line);)
      if (std::regex_search(line, match, Table)) m_TableOfDocument[match[2]] = match[1];
  }

  // From 0 to below - 1; below must not be 0.
  int Number(int below) { return static_cast<int>(m_Random() % below); }

  // Whatever is its key is a different one in each row.
  Json MakeRow(const std::string& type, int id) {
    Json row = Json::NewObject();
    for (const Column& column : m_Columns[type]) row.Set(column.Name, MakeValue(column.Type, id));
    return row;
  }

  // Calls itself for the elements of a list, and MakeRow for a type that is itself a known struct,
  // which becomes a nested object. What is left, such as numbers, gets the id.
  Json MakeValue(const std::string& type, int id) {
    if (type.starts_with("std::vector<")) {
      Json list = Json::NewList();
      // Cuts off the 12 characters of "std::vector<" and the closing bracket: of the 16 in
      // "std::vector<int>" the 3 of "int" remain. A list has none to four elements, and their ids
      // differ.
      for (int i = Number(5); i > 0; --i) list.Add(MakeValue(type.substr(12, type.size() - 13), id + i));
      return list;
    }
    if (type == "bool") return Number(2) == 1;
    if (type == "float") return Number(20000) / 1000.f;
    if (type == "std::string") return "icon_or_name_" + std::to_string(id);
    return m_Columns.contains(type) ? MakeRow(type, id) : Json(id);
  }

  std::map<std::string, std::vector<Column>> m_Columns;
  std::map<std::string, std::string> m_RowOfTable, m_TableOfDocument;
  // Seeded with a constant, so that the same sources give the same documents in each run.
  std::mt19937 m_Random{1};
  size_t m_Bytes = 0;
};

// Made at the first call, which the benchmarks do before their timing starts or while it is
// paused.
Documents& AllDocuments() {
  static Documents documents;
  return documents;
}

void BareParse(benchmark::State& state) {
  const auto& texts = AllDocuments().Texts;
  // One parser for all texts, so that its buffers are used again and not allocated for each.
  simdjson::dom::parser parser;
  for (auto _ : state)
    for (const simdjson::padded_string& text : texts)
      benchmark::DoNotOptimize(parser.parse(text).value_unsafe());
}
BENCHMARK(BareParse)->Unit(benchmark::kMillisecond)->UseRealTime();

// The texts are in memory, nothing was read before.
void StartAnew() {
  // Comes first, because it clears the state that the lines below set up again.
  engine::StaticBase::ResetAll();
  auto* bundles = engine::SceneObject::Create("bundles")->Add<game::AssetBundleManager>();
  bundles->OnInitAssetBundleInfo("extra_gamedata", engine::Bundle::Load(AllDocuments().Folder));
  // Reads each document once in advance, so that Load measures the making of the tables and not
  // the disk.
  for (const AnyTable* table : AnyTable::All()) game::FileUtils::ReadTextFromExtraResource(table->Document);
}

void Load(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    StartAnew();
    state.ResumeTiming();
    game::DataTableManager::LoadConfigData();
  }
}
BENCHMARK(Load)->Unit(benchmark::kMillisecond)->UseRealTime();

// The first load happens outside the loop; timed are only loads that meet the same texts again.
void LoadAgainUnchanged(benchmark::State& state) {
  StartAnew();
  game::DataTableManager::LoadConfigData();
  for (auto _ : state) game::DataTableManager::LoadConfigData();
}
BENCHMARK(LoadAgainUnchanged)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
