#pragma once

#include "engine/scene/Component.h"

namespace game {

// A short note that floats over everything and removes itself: TipDialog::New()->ShowTerm("Error/3", 1).
class TipDialog final : public engine::Component {
 public:
  static TipDialog* New();

  // In the player's language, for so many seconds of real time.
  void ShowTerm(const std::string& term, float seconds);

  const std::string& Text() const { return m_Text; }

 private:
  engine::Routine RemoveLater(float seconds);

  std::string m_Text;
};

}  // namespace game
