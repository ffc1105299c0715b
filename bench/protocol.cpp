// What it costs to receive a well-grown player's initial state, against parsing its bare bytes.
#include <benchmark/benchmark.h>

#include <functional>
#include <string>
#include <unordered_map>

#include "WellGrownPlayer.h"
#include "base.pb.h"
#include "protocol/Messages.h"

namespace {

// The baseline: the bytes are made before the loop, so that only parsing is timed, into a fresh
// message each round.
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

// Goes the whole way of a received message: the outer Response is read, its type URL picks the
// handler, and the handler reads the packed Init, so there are two parses and a lookup in each
// round.
void EnvelopeAndDispatch(benchmark::State& state) {
  int heroes = 0;
  std::unordered_map<std::string, std::function<void(const google::protobuf::Any&)>> handlers;
  // The key must be exactly what PackFrom writes as type URL, since at() throws for an unknown
  // one.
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
  // Counts the envelope's bytes too, a few more than BareParse has.
  state.SetBytesProcessed(state.iterations() * bytes.size());
}
BENCHMARK(EnvelopeAndDispatch);

}  // namespace

BENCHMARK_MAIN();
