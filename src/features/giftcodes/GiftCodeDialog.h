#pragma once

#include "engine/ui/Widgets.h"
#include "giftCode.names.h"
#include "net/Command.h"
#include "ui/AbstractDialog.h"

namespace game {

extern const Command<ReceiveRewardRequest, ReceiveRewardResponse> GiftCodeCommand;

// The player types a code, and the server says what it is worth.
class GiftCodeDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::TextInput> InputText;
  FIELDS(AbstractDialog, InputText)

  void OnClickYes();
  METHODS(AbstractDialog, OnClickYes)

  void OnStart() override;
};

}  // namespace game
