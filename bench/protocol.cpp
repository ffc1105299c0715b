// What it costs to receive a well-grown player's initial state, against parsing its bare bytes.
#include <benchmark/benchmark.h>

#include <functional>
#include <string>
#include <unordered_map>

#include "base.pb.h"
#include "init.pb.h"
#include "protocol/Messages.h"

namespace {

::Init WellGrownPlayer() {
  ::Init init;
  init.set_uid(10'000'000'000'001);
  init.set_playerlevel(80);
  init.set_name("Bastionar");
  for (int i = 1; i <= 200; ++i) {
    auto* hero = init.add_hero();
    hero->set_uuid(700'000'000'000 + i);
    hero->set_configid(std::to_string(100'000 + i));
    hero->set_herolevel(i % 100 + 1);
    hero->set_star(i % 12 + 1);
    hero->set_wearskin(1);
    init.add_heroid(100 + i);
  }
  for (int i = 1; i <= 300; ++i) {
    auto* item = init.add_item();
    item->set_uuid(800'000'000'000 + i);
    item->set_configid(5000 + i);
    item->set_count(i * 37);
  }
  for (int i = 0; i < 400; ++i) {
    auto* stage = init.add_story();
    stage->set_chapterid(i / 40 + 1);
    stage->set_areaindex(i / 8 % 5 + 1);
    stage->set_stageindex(i % 8 + 1);
    stage->set_iswin(true);
    for (int star : {1, 2, 3}) stage->add_star(star);
  }
  return init;
}

void BareParse(benchmark::State& state) {
  const std::string bytes = WellGrownPlayer().SerializeAsString();
  for (auto _ : state) {
    ::Init init;
    if (!init.ParseFromString(bytes)) state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(init.hero_size());
  }
  state.SetBytesProcessed(state.iterations() * bytes.size());
}
BENCHMARK(BareParse);

void EnvelopeAndDispatch(benchmark::State& state) {
  int heroes = 0;
  std::unordered_map<std::string, std::function<void(const google::protobuf::Any&)>> handlers;
  handlers["type.googleapis.com/Init"] = [&](const auto& detail) {
    heroes += game::ReadMessage<::Init>(detail).hero_size();
  };

  ::Response response;
  response.set_seqid(1);
  response.set_status(true);
  response.mutable_detail()->PackFrom(WellGrownPlayer());
  const std::string bytes = response.SerializeAsString();
  for (auto _ : state) {
    auto received = game::ReadMessage<::Response>(bytes);
    handlers.at(received.detail().type_url())(received.detail());
  }
  benchmark::DoNotOptimize(heroes);
  state.SetBytesProcessed(state.iterations() * bytes.size());
}
BENCHMARK(EnvelopeAndDispatch);

}  // namespace

BENCHMARK_MAIN();
