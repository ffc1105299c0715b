/*
 * Builds toasts for the queue and shows them. The senders in ToastUtils queue an amount as a
 * ResourceAcquiredToast, and OfferMerge can add further amounts of the same resource to it. Its
 * text is made in PrepareToPresent, which ToastWidget::Init calls before it reads text and icon,
 * so the sum is what gets shown. Init then fits the board and starts ShowFor, at whose end the
 * widget destroys itself.
 */
#include "ui/Toast.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

namespace {

constexpr float Margin = 90, IconSpace = 46;  // beside the text; half of what the icon takes
constexpr float LeaveSeconds = 0.5f, LeaveWay = 120;

float SecondsOf(ToastLength length) {
  const auto& settings = GameConfig::Get().Toasts;
  switch (length) {
    case ToastLength::Long:
      return settings.WaitLong;
    case ToastLength::Normal:
      return settings.WaitNormal;
    // Short, and whatever else may come.
    default:
      return settings.WaitShort;
  }
}

void Send(LocKey resourceName, const char* icon, int64_t amount) {
  GlassPaneManager::QueueToast(engine::Make<ResourceAcquiredToast>(resourceName, icon, amount));
}

}  // namespace

LocKeyToast::LocKeyToast(LocKey key, const std::map<std::string, std::string>& tokens) : PlainToast("") {
  // The tokens are shared by all texts, so they are set right before the text is fetched, and the
  // finished text is kept.
  for (const auto& [name, value] : tokens) I18NManager::SetToken(name, value);
  TextContent = GameManager::GetText(key);
}

ResourceAcquiredToast::ResourceAcquiredToast(LocKey resourceName, std::string icon, int64_t quantity)
    : m_ResourceName(resourceName), m_Quantity(quantity) {
  Icon = std::move(icon);
}

// True means that the other's amount is now in this one: 50 gold offered 30 more becomes 80.
// Another kind of toast or another resource is refused and changes nothing.
bool ResourceAcquiredToast::OfferMerge(const AbstractToast& toast) {
  auto* other = dynamic_cast<const ResourceAcquiredToast*>(&toast);
  if (!other || other->m_ResourceName != m_ResourceName) return false;
  m_Quantity += other->m_Quantity;
  return true;
}

void ResourceAcquiredToast::PrepareToPresent() {
  // Waits until the toast is shown, as the quantity may grow until then and another toast may set
  // the same tokens.
  I18NManager::SetToken("item", GameManager::GetText(m_ResourceName));
  I18NManager::SetToken("amount", engine::ToText(m_Quantity, "n0"));
  TextContent = GameManager::GetText(LocKey::TOAST_RESOURCE_RECEIVED);
}

void ToastUtils::SendResourceReceived(ResourceType type, int64_t amount) {
  // A type other than these three sends no toast.
  if (type == ResourceType::gold) Send(LocKey::RSRC_NAME_GOLD, "icon-gold", amount);
  if (type == ResourceType::gem) Send(LocKey::RSRC_NAME_GEM, "icon-gems", amount);
  if (type == ResourceType::energy) Send(LocKey::RSRC_NAME_ENERGY, "icon-stamina", amount);
}

void ToastUtils::SendXPReceived(int64_t amount) {
  Send(LocKey::RSRC_NAME_XP, "icon-experience", amount);
}

void ToastUtils::SendSPReceived(int64_t amount) {
  // Without an icon, so Init leaves no space for one.
  Send(LocKey::RSRC_NAME_SP, "", amount);
}

void ToastUtils::SendVPReceived(int64_t amount) {
  Send(LocKey::RSRC_NAME_VP, "", amount);
}

void ToastWidget::Init(AbstractToast& toast) {
  toast.PrepareToPresent();
  Text->SetText(toast.TextContent);
  Icon->SetSpriteName(toast.Icon);
  float iconSpace = toast.Icon.empty() ? 0 : IconSpace;
  // A text 200 wide with an icon gives 146, and a board of 472. The text moves 46 to the right and
  // the icon's middle goes to -100, so that both together are centred. Without an icon the board
  // is 380 and the text stays in the middle.
  float halfWidth = Text->PrintedSize().x / 2 + iconSpace;
  Board->SetWidth(2 * (halfWidth + Margin));
  Text->Host()->SetLocalPosition({iconSpace, 0, 0});
  Icon->Host()->SetLocalPosition({iconSpace - halfWidth, 2, 0});
  StartRoutine(ShowFor(SecondsOf(toast.Length)));
}

// In game time: the player doesn't miss it in a pause.
engine::Routine ToastWidget::ShowFor(float seconds) {
  co_await engine::Seconds(seconds);
  engine::ui::TweenAlpha::Begin(Host(), LeaveSeconds, 0);
  engine::TweenPosition::Begin(Host(), LeaveSeconds,
                               Host()->LocalPosition() + engine::Vector3(0, LeaveWay, 0));
  // As long as the two tweens take, so that the widget isn't destroyed halfway through them.
  co_await engine::Seconds(LeaveSeconds);
  Destroy(Host());
}

REGISTER(ToastWidget)

}  // namespace game
