#pragma once

#include <string>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The servers are being updated: the way out of the game, or to its page with the news.
class MessageExtraDialog final : public AbstractDialog {
 public:
  // What the publisher says about it.
  void SetData(const std::string& content);

  engine::Ref<engine::ui::Label> Title, SubTitle, Content, BtnDes;
  FIELDS(AbstractDialog, Title, SubTitle, Content, BtnDes)

  void OnYesClick();
  void OpenFacebook();
  METHODS(AbstractDialog, OnYesClick, OpenFacebook)
};

}  // namespace game
