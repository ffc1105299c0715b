#pragma once

#include <map>
#include <string>

#include "data/ResourceType.h"
#include "engine/core/EnumTable.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

enum class LocKey : int;

ENUM(ToastLength, Long, Normal, Short);

// A short notice that disturbs nobody:
//   GlassPaneManager::QueueToast(engine::Make<PlainToast>(text));
class AbstractToast : public engine::Counted {
 public:
  ToastLength Length = ToastLength::Long;
  std::string Icon;  // a drawing; "" for none
  std::string TextContent;

  // While it waits for its turn: whether it takes over what another one tells.
  virtual bool OfferMerge(const AbstractToast&) { return false; }
  // Just before it is shown.
  virtual void PrepareToPresent() {}
};

class PlainToast : public AbstractToast {
 public:
  explicit PlainToast(std::string text) { TextContent = std::move(text); }
};

// One of the older texts, with its tokens.
class LocKeyToast final : public PlainToast {
 public:
  explicit LocKeyToast(LocKey key, const std::map<std::string, std::string>& tokens = {});
};

// "+500 gold". Several of one kind become one.
class ResourceAcquiredToast final : public AbstractToast {
 public:
  ResourceAcquiredToast(LocKey resourceName, std::string icon, int64_t quantity);

  bool OfferMerge(const AbstractToast& toast) override;
  void PrepareToPresent() override;

 private:
  const LocKey m_ResourceName;
  int64_t m_Quantity;
};

class ToastUtils {
 public:
  // Gold, gems and energy; others don't tell.
  static void SendResourceReceived(ResourceType type, int64_t amount);
  static void SendXPReceived(int64_t amount);
  static void SendSPReceived(int64_t amount);
  static void SendVPReceived(int64_t amount);
};

// Shows one toast, and leaves.
class ToastWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Widget> Board;
  engine::Ref<engine::ui::Label> Text;
  engine::Ref<engine::ui::Sprite> Icon;
  FIELDS(Component, Board, Text, Icon)

  void Init(AbstractToast& toast);

 private:
  engine::Routine ShowFor(float seconds);
};

}  // namespace game
