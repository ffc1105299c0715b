/*
 * Holds one fake for each of three services and hands it out both as the interface and as the
 * fake, so callers and tests meet the same object. The methods send nothing: they turn their
 * arguments into words and pass them to Record.
 */
#include "engine/device/services/Analytics.h"

#include "engine/core/Static.h"

namespace engine {

namespace {

Static<FakeAnalytics> analytics;
Static<FakeAttribution> attribution;
Static<FakeCrashReports> crashReports;

}  // namespace

// An event "buy" with count 3, price 2.5 and item "gold" gives the words buy, count=3,
// price=2.50000 and item="gold". The forced decimal point keeps a double of 2 apart from an
// integer 2.
std::vector<std::string> ToWords(const std::string& name, const Analytics::Parameters& parameters) {
  std::vector<std::string> words{name};
  for (const auto& [key, value] : parameters) {
    std::ostringstream word;
    word << key << '=';
    if (auto* text = std::get_if<std::string>(&value))
      word << '"' << *text << '"';
    else if (auto* integer = std::get_if<int64_t>(&value))
      word << *integer;
    else
      word << std::showpoint << std::get<double>(value);
    words.push_back(word.str());
  }
  return words;
}

Analytics& Analytics::Get() {
  return *analytics;
}
FakeAnalytics& FakeAnalytics::Get() {
  return *analytics;
}
Attribution& Attribution::Get() {
  return *attribution;
}
FakeAttribution& FakeAttribution::Get() {
  return *attribution;
}
CrashReports& CrashReports::Get() {
  return *crashReports;
}
FakeCrashReports& FakeCrashReports::Get() {
  return *crashReports;
}

void FakeAnalytics::LogEvent(const std::string& name, const Parameters& parameters) {
  Record("LogEvent", ToWords(name, parameters));
}

void FakeAnalytics::StartSession(const std::string& key) {
  Record("StartSession", {key});
}

void FakeAnalytics::StopSession() {
  Record("StopSession");
}

void FakeAnalytics::TrackPlaytest(const Texts& entry) {
  // Each pair of the map converts to a parameter holding text, so the values all come out in
  // quotes.
  Record("TrackPlaytest", ToWords("entry", {entry.begin(), entry.end()}));
}

void FakeAttribution::Start(const std::string& token, Environment environment) {
  Record("Start", {token, environment == Environment::Production ? "production" : "sandbox"});
}

void FakeAttribution::LogEvent(const std::string& name, const Analytics::Texts& parameters) {
  Record("LogEvent", ToWords(name, {parameters.begin(), parameters.end()}));
}

void FakeCrashReports::Report(const std::string& name, const std::string& reason, const std::string& stack) {
  Record("Report", {name, reason, stack});
}

}  // namespace engine
