// How long it takes to read all design tables: 169 documents, about 15 MB, into typed rows.
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <random>

#include "engine/core/Parallel.h"
#include "engine/io/Json.h"

using engine::Json;

namespace {

struct Param {
  explicit Param(const Json& json) : Type(json.Int("type")), Id(json.Int("id")), Count(json.Int("num")) {}
  int Type, Id, Count;
};

// A row made mostly of texts, with a nested list. It owns its strings and so can outlive the
// document.
struct Item {
  explicit Item(const Json& json)
      : Id(json.Int("id")),
        Type(json.Int("type")),
        SubType(json.Int("subtype")),
        Name(json.Text("name")),
        Description(json.Text("desc")),
        Icon(json.Text("icon")),
        Params(json.Texts("para")),
        Quality(json.Int("qualityLevel")),
        Choices(json.ListOf<Param>("selectPara")),
        Price(json.Int("price")) {}
  int Id, Type, SubType;
  std::string Name, Description, Icon;
  std::vector<std::string> Params;
  int Quality;
  std::vector<Param> Choices;
  int Price;
};

// A wide row made mostly of numbers, each of which is looked up by its name.
struct Unit {
  explicit Unit(const Json& json) : Id(json.Text("id")), Name(json.Text("name")), Icon(json.Text("icon")) {
    static constexpr const char* IntNames[] = {"race",      "quality",  "spawnCost",  "cooldown", "maxLevel",
                                               "starLevel", "position", "unlockType", "unlockId", "armorType",
                                               "hitCount",  "order",    "cardId",     "skinId"};
    static constexpr const char* FloatNames[] = {"life",       "lifeGrowth",     "attack",    "attackGrowth",
                                                 "attackRate", "attackRange",    "critOdds",  "critDamage",
                                                 "tenacity",   "damageAddition", "moveSpeed", "scale"};
    // The loops run over the names, so the lists must not be longer than Ints and Floats: a
    // fifteenth int name would write past the array.
    for (size_t i = 0; i < std::size(IntNames); ++i) Ints[i] = json.Int(IntNames[i]);
    for (size_t i = 0; i < std::size(FloatNames); ++i) Floats[i] = json.Float(FloatNames[i]);
    Template = json.Text("template");
    Skills = json.Ints("skills");
    Steps = json.Floats("steps");
    Cost = json.ListOf<Param>("cost");
  }
  std::string Id, Name, Icon, Template;
  int Ints[14];
  float Floats[12];
  std::vector<int> Skills;
  std::vector<float> Steps;
  std::vector<Param> Cost;
};

// Makes up the documents once, in memory. Names, Texts and m_Texts have the same order, so one
// index finds a table in all three. Even tables hold units and odd ones items, which ReadRows
// relies on.
class Tables {
 public:
  Tables() {
    size_t bytes = 0;
    for (int table = 0; table < 169; ++table) {
      // A few tables are large, most are small.
      int rows = static_cast<int>(15200 / (table + 20.0));
      std::string name = "td_table" + std::to_string(table) + "_data";
      Json list = Json::NewList();
      for (int id = 1; id <= rows; ++id) list.Add(table % 2 ? ItemRow(id) : UnitRow(id));
      m_Texts.emplace_back(Json::NewObject({{name, list}}).Write());
      Names.push_back(name);
      bytes += m_Texts.back().size();
    }
    // The views point into m_Texts, which owns the memory and must not change from here on. Behind
    // the end of each view there is still the padding of simdjson.
    for (const simdjson::padded_string& text : m_Texts) Texts.push_back(text);
    std::printf("%zu documents, %.1f MB\n", Texts.size(), bytes / 1e6);
  }

  std::vector<std::string> Names;
  std::vector<std::string_view> Texts;
  const std::vector<simdjson::padded_string>& Padded() const { return m_Texts; }

 private:
  // From 0 to below - 1; below must not be 0.
  int Number(int below) { return static_cast<int>(m_Random() % below); }
  // From 0 to 19.999, in steps of a thousandth.
  float Fraction() { return Number(20000) / 1000.f; }
  std::string Key(const char* start) { return start + std::to_string(Number(100000)); }

  Json Params() {
    Json list = Json::NewList();
    // Between no and three entries, so empty lists occur too. The number is drawn once, before the
    // first round.
    for (int i = Number(4); i > 0; --i)
      list.Add(Json::NewObject({{"type", Number(18)}, {"id", Number(40000)}, {"num", Number(500)}}));
    return list;
  }

  Json ItemRow(int id) {
    // The draws in a braced list run from left to right, so the same seed gives the same row with
    // any compiler.
    return Json::NewObject({{"id", id},
                            {"type", Number(20)},
                            {"subtype", Number(9)},
                            {"name", Key("item_name_")},
                            {"desc", Key("item_description_")},
                            {"icon", Key("icon_")},
                            {"para", std::vector{Key(""), Key("unit_")}},
                            {"qualityLevel", Number(6)},
                            {"selectPara", Params()},
                            {"price", Number(9000)}});
  }

  Json UnitRow(int id) {
    // The row's number at the end keeps the id unique, even when Key draws the same number twice.
    Json row =
        Json::NewObject({{"id", Key("unit_") + "_" + std::to_string(id)}, {"name", Key("unit_name_")}});
    for (const char* name : {"race", "quality", "spawnCost", "cooldown", "maxLevel", "starLevel", "position",
                             "unlockType", "unlockId", "armorType", "hitCount", "order", "cardId", "skinId"})
      row.Set(name, Number(300));
    for (const char* name : {"life", "lifeGrowth", "attack", "attackGrowth", "attackRate", "attackRange",
                             "critOdds", "critDamage", "tenacity", "damageAddition", "moveSpeed", "scale"})
      row.Set(name, Fraction());
    row.Set("icon", Key("icon_"));
    row.Set("template", Key("Units/unit_"));
    row.Set("skills", std::vector{Number(9999), Number(9999), Number(9999)});
    row.Set("steps", std::vector{Fraction(), Fraction(), Fraction(), Fraction()});
    row.Set("cost", Params());
    return row;
  }

  // A fixed seed, so that all runs measure the same texts.
  std::mt19937 m_Random{1};
  std::vector<simdjson::padded_string> m_Texts;
};

// Made on the first call and kept until the program ends, so that all benchmarks read the same
// documents.
Tables& AllTables() {
  static Tables tables;
  return tables;
}

void BareParse(benchmark::State& state) {
  // One parser for all texts keeps its buffers, and each parse overwrites the document before.
  // That makes this the lower bound for Parse, which returns a Json for each text. Errors are not
  // checked, as the texts were written by Json itself.
  simdjson::dom::parser parser;
  for (auto _ : state)
    for (const simdjson::padded_string& text : AllTables().Padded())
      benchmark::DoNotOptimize(parser.parse(text).value_unsafe());
}
BENCHMARK(BareParse)->Unit(benchmark::kMillisecond)->UseRealTime();

void Parse(benchmark::State& state) {
  for (auto _ : state)
    for (std::string_view text : AllTables().Texts) benchmark::DoNotOptimize(Json::ParseOrEmpty(text));
}
BENCHMARK(Parse)->Unit(benchmark::kMillisecond)->UseRealTime();

void ParseOnAllCores(benchmark::State& state) {
  // Hands over all texts in one call, where Parse goes through them one by one.
  for (auto _ : state) benchmark::DoNotOptimize(Json::ParseOrEmpty(AllTables().Texts));
}
// Real time, because the processor time of the main thread would leave out what other threads do.
BENCHMARK(ParseOnAllCores)->Unit(benchmark::kMillisecond)->UseRealTime();

// One of the two lists stays empty, depending on whether the table's number is odd.
struct Table {
  std::vector<Item> Items;
  std::vector<Unit> Units;
};

std::vector<Table> ReadRows(const std::vector<Json>& documents) {
  // Has its full size before the threads start: each of them writes only to the element of its own
  // index, so no lock is needed.
  std::vector<Table> tables(documents.size());
  engine::InParallel(static_cast<int>(documents.size()), [&](int i) {
    const std::string& name = AllTables().Names[i];
    if (i % 2)
      tables[i].Items = documents[i].ListOf<Item>(name);
    else
      tables[i].Units = documents[i].ListOf<Unit>(name);
  });
  return tables;
}

void RowsOfParsed(benchmark::State& state) {
  // Parsed before the loop, so that only the reading of rows is timed.
  std::vector<Json> documents = Json::ParseOrEmpty(AllTables().Texts);
  for (auto _ : state) benchmark::DoNotOptimize(ReadRows(documents));
}
BENCHMARK(RowsOfParsed)->Unit(benchmark::kMillisecond)->UseRealTime();

void ParseAndReadRows(benchmark::State& state) {
  // Documents and rows are temporary, so the time includes freeing both in each round.
  for (auto _ : state) benchmark::DoNotOptimize(ReadRows(Json::ParseOrEmpty(AllTables().Texts)));
}
BENCHMARK(ParseAndReadRows)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

BENCHMARK_MAIN();
