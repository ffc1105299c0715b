#pragma once

#include <vector>

#include "ui/Refreshed.h"

namespace engine::ui {
class Label;
}

namespace game {

class AbstractDialog;
class IHudParent;
class ResTopItem;

// The bar along the top of the screen: title, the way back, what the player owns. A dialog or a game state
// names its template, and shows it while it is on top.
class AbstractTopHud : public Refreshed {
 public:
  // From the bundle of the top bars, switched off, below the object with that tag. None when there is no such
  // template or object.
  static AbstractTopHud* Make(const std::string& templateName, const std::string& parentTag);

  virtual void ShowHud(IHudParent* parent) = 0;
  // A game state that is left waits for this.
  virtual engine::Routine HideHud(IHudParent* parent);
  // The way back; for a game state the device's back key comes here, too.
  virtual void OnBackButton() {}
  METHODS(Component, OnBackButton)

  void OnEnable() override;
};

// Only a way back: it closes whatever dialog is on top.
class DialogPlainTopHud : public AbstractTopHud {
 public:
  void ShowHud(IHudParent*) override {}
  void OnBackButton() override;
};

class DialogPlainTopHudPopup final : public DialogPlainTopHud {};

// A way back out of the dialog that it was last shown for.
class NormalBackTopHud : public AbstractTopHud {
 public:
  void ShowHud(IHudParent* parent) override;
  void OnBackButton() override;

 protected:
  engine::Ref<AbstractDialog> m_Dialog;
};

// A way back that ends the dialog for good: the next dialog of its class is made anew. That one chooses whose
// counts stand beside it.
class CommonTopHudNew final : public NormalBackTopHud {
 public:
  std::vector<engine::Ref<ResTopItem>> TopItems;
  FIELDS(NormalBackTopHud, TopItems)

  // By item, from the left; counters without one are hidden. A tap leads to that group of the shop, if any.
  void SetResItem(const std::vector<int>& itemIds, int shopGroup = 0);
  void OnBackButton() override;
};

class RightAlignedResourceTopHud final : public NormalBackTopHud {
 public:
  engine::Ref<engine::ui::Label> TitleLabel, TitleShadowLabel;
  FIELDS(NormalBackTopHud, TitleLabel, TitleShadowLabel)

  void SetTitle(const std::string& title);
};

}  // namespace game
