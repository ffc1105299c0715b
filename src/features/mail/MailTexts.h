#pragma once

#include <string>

#include "protocol/MessageNames.h"

namespace engine::ui {
class Label;
}

namespace game {

// What a letter says, in the player's language.
struct MailTexts {
  explicit MailTexts(const ::PlayerMail& mail);

  // As it was written: only texts of the game's own may have markup.
  void Show(engine::ui::Label& label, const std::string& text) const;

  bool IsWritten;  // by somebody, not one of the game's own
  std::string Title, Content, Sender;
  std::string Icon;  // who sends it; empty when nobody knows
};

}  // namespace game
