#pragma once

#include <string>

class PlayerMail;

namespace engine::ui {
class Label;
}

namespace game {

// What a letter says, in the player's language.
struct MailTexts {
  explicit MailTexts(const ::PlayerMail& mail);

  // Texts of the game's own may have markup, and shrink to fit. Others are shown as they were written, as far
  // as there is room.
  void Show(engine::ui::Label& label, const std::string& text) const;

  bool IsWritten;  // by somebody, not one of the game's own
  std::string Title, Content, Sender;
  std::string Icon;  // who sends it; empty when nobody knows
};

}  // namespace game
