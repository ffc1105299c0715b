#pragma once

#include <optional>

#include "features/older/onboarding/OnboardStep.h"
#include "settings/LocKey.h"

namespace game {

// Points at a widget until the player taps it.
class HighlightClickableUI final : public OnboardScript {
 public:
  struct Options {
    float Delay = 0;  // seconds
    std::optional<LocKey> Text{};
    TextBubble::Align Align = TextBubble::Align::Center;
    bool PausesGame = false;
    bool NeedsBattle = false;
    bool BlocksInput = true;
    const char* OrWidget = "";  // he may tap this one instead
  };
  HighlightClickableUI(const char* widget, Options options) : m_Widget(widget), m_Options(options) {}

 private:
  engine::Routine OnExecute() override;

  const std::string m_Widget;
  const Options m_Options;
};

// Points at a widget and explains it, until the player has read that. A battle stands still meanwhile.
class HighlightAndExplain final : public OnboardScript {
 public:
  HighlightAndExplain(const char* widget, LocKey text, const char* reports)
      : m_Widget(widget), m_Text(text), m_Reports(reports) {}

 private:
  engine::Routine OnExecute() override;

  const std::string m_Widget;
  const LocKey m_Text;
  const std::string m_Reports;
};

// Other steps are done with this one, or begin anew.
class MarkStepsComplete final : public OnboardScript {
 public:
  explicit MarkStepsComplete(std::vector<engine::Pin<OnboardStep>> steps) : m_Steps(std::move(steps)) {}
  bool IsSkippable() const override { return false; }

 private:
  engine::Routine OnExecute() override;

  const std::vector<engine::Pin<OnboardStep>> m_Steps;
};
class ResetSteps final : public OnboardScript {
 public:
  explicit ResetSteps(std::vector<engine::Pin<OnboardStep>> steps) : m_Steps(std::move(steps)) {}
  bool IsSkippable() const override { return false; }

 private:
  engine::Routine OnExecute() override;

  const std::vector<engine::Pin<OnboardStep>> m_Steps;
};

// Several scripts side by side.
class OBMultiTask final : public OnboardScript {
 public:
  explicit OBMultiTask(std::vector<engine::Pin<OnboardScript>> scripts) : m_Scripts(std::move(scripts)) {}

 private:
  engine::Routine OnExecute() override;
  void OnPaused(bool isPaused) override;

  const std::vector<engine::Pin<OnboardScript>> m_Scripts;
};

}  // namespace game
