#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// For developers: the servers on which they may test, and tokens for the accounts there. The configuration
// names them: "CONFIG_OF_TEST_SERVERS = 10.0.0.1:9933, 10.0.0.2:9933;".
class TestLoginPanel final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::PopupList> ServerList;
  engine::Ref<engine::ui::TextInput> IP, Port, AID, Token;
  FIELDS(AbstractDialog, ServerList, IP, Port, AID, Token)

  void OnClickGetToken();
  METHODS(AbstractDialog, OnClickGetToken)

  bool DoShow() override;
  void OnStart() override;

 private:
  void OnClickServer(const std::string& server);
  engine::Routine GetToken();
};

}  // namespace game
