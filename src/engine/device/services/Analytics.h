#pragma once

#include <map>
#include <variant>

#include "engine/device/services/FakeService.h"

namespace engine {

// Services that are told what players do, and answer nothing.

class Analytics {
 public:
  using Parameters = std::vector<std::pair<std::string, std::variant<int64_t, double, std::string>>>;
  using Texts = std::map<std::string, std::string>;

  static Analytics& Get();

  virtual void LogEvent(const std::string& name, const Parameters& parameters = {}) = 0;
  virtual void StartSession(const std::string& key) = 0;
  virtual void StopSession() = 0;
  // For play tests: the entry's "name" tells what happened.
  virtual void TrackPlaytest(const Texts& entry) = 0;

 protected:
  ~Analytics() = default;
};

// Which advertisement a player came from, and what that brought.
class Attribution {
 public:
  enum class Environment { Sandbox, Production };

  static Attribution& Get();

  virtual void Start(const std::string& token, Environment environment) = 0;
  virtual void LogEvent(const std::string& name, const Analytics::Texts& parameters) = 0;

 protected:
  ~Attribution() = default;
};

class CrashReports {
 public:
  static CrashReports& Get();

  virtual void Report(const std::string& name, const std::string& reason, const std::string& stack) = 0;

 protected:
  ~CrashReports() = default;
};

// How fakes record an event: its name, then "key=value" each, with texts in quotes.
std::vector<std::string> ToWords(const std::string& name, const Analytics::Parameters& parameters);

class FakeAnalytics final : public Analytics, public FakeService {
 public:
  static FakeAnalytics& Get();

  void LogEvent(const std::string& name, const Parameters& parameters) override;
  void StartSession(const std::string& key) override;
  void StopSession() override;
  void TrackPlaytest(const Texts& entry) override;
};

class FakeAttribution final : public Attribution, public FakeService {
 public:
  static FakeAttribution& Get();

  void Start(const std::string& token, Environment environment) override;
  void LogEvent(const std::string& name, const Analytics::Texts& parameters) override;
};

class FakeCrashReports final : public CrashReports, public FakeService {
 public:
  static FakeCrashReports& Get();

  void Report(const std::string& name, const std::string& reason, const std::string& stack) override;
};

}  // namespace engine
