#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Older letters have a text of their own, or the term of one.
std::string TextOrTerm(const std::string& text);

// One of the older letters. Whoever has read it throws it away.
class MailPlainTextDialog final : public AbstractDialog {
 public:
  void LoadMessage(const std::string& id);

  engine::Ref<engine::ui::Label> TitleLabel, DescriptionLabel;
  FIELDS(AbstractDialog, TitleLabel, DescriptionLabel)

  void DeleteMessage();
  METHODS(AbstractDialog, DeleteMessage)

 private:
  std::string m_MessageId;
};

}  // namespace game
