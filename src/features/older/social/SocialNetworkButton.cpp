/*
 * Two buttons that answer each tap with a refusal. SocialNetworkButton picks its words by asking
 * IsOffered about the network in its field; InviteToSocialButton has a single answer and also puts
 * the hand away.
 */
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/scene/Component.h"
#include "features/older/social/FriendsManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// The general network switch comes first: without it, a network's own setting doesn't count.
bool IsOffered(SocialNetworkType network) {
  const GameConfig& settings = GameConfig::Get();
  switch (network) {
    case SocialNetworkType::Facebook:
      return settings.NetworkEnabled && settings.Facebook.Enabled;
    case SocialNetworkType::GooglePlay:
      return settings.NetworkEnabled && settings.GooglePlay.Enabled;
    case SocialNetworkType::None:
      return false;
  }
  // Reached only by a value outside the three enumerators.
  return false;
}

// Would connect the player with a network. So far none answers.
class SocialNetworkButton final : public engine::Component {
 public:
  SocialNetworkType NetworkType = SocialNetworkType::None;
  FIELDS(Component, NetworkType)

  void OnClick() {
    TipDialog::Refuse(IsOffered(NetworkType) ? "UI_SOCIAL_OFFLINE" : "UI_ERROR_FEATURE_UNAVAILABLE");
  }
  METHODS(Component, OnClick)
};

// Would invite friends from there, or send them something.
class InviteToSocialButton final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Hand;  // see PlayerProfileDialog::PointAt
  FIELDS(Component, Hand)

  void OnInvite() {
    // PointAt has switched the hand on; the tap it asked for ends it.
    Hand->SetActive(false);
    TipDialog::Refuse("UI_ERROR_FEATURE_UNAVAILABLE");
  }
  METHODS(Component, OnInvite)
};

REGISTER(SocialNetworkButton)
REGISTER(InviteToSocialButton)

}  // namespace

}  // namespace game
