#pragma once

#include "engine/device/services/SignIn.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The player's account: how he is known, where else he can sign in, and what this device keeps of him.
class PlayerSettingsUI final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Label> AccountNumber, Time;
  engine::Ref<engine::Localizer> State, NetworkState;
  engine::Ref<engine::SceneObject> Link, Network, LinkNetwork;
  FIELDS(AbstractDialog, AccountNumber, Time, State, NetworkState, Link, Network, LinkNetwork)

  void OnLink();
  void OnLinkNetwork();
  void OnMail();
  void OnTerms();
  void OnPrivacy();
  // Asks first.
  void OnForgetSquads();
  METHODS(AbstractDialog, OnLink, OnLinkNetwork, OnMail, OnTerms, OnPrivacy, OnForgetSquads)

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  void LinkTo(engine::SignIn::Provider provider);
  engine::Routine Bind(engine::SignIn::Provider provider);
  // Once he has heard that he has one there.
  engine::Routine PlayOtherAccount(engine::SignIn::Provider provider);
};

}  // namespace game
