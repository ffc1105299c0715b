#pragma once

#include "engine/scene/Component.h"

namespace game {

// A part of the screen that shows what the player has: a dialog, a screen, a top bar, or one thing on them.
// It says in Refresh how it looks now, and listens to nothing:
//   void MailDialog::Refresh() { Letters->Show(PlayerData::Get().Record<PlayerMail>().Letters, …); }
class Refreshed : public engine::Component {
 public:
  // Called before the next picture, once, when it has appeared and whenever something of the player's has
  // changed (PlayerNews). Where he has scrolled and what he has chosen stays as it is.
  virtual void Refresh() {}
  // Has Refresh called before the next picture, after a change of its own.
  void RefreshSoon();
  // Whether what it shows depends on the time, too: then it is called at least once a second.
  virtual bool IsTimed() const { return false; }

  // Whoever overrides it calls it, or Refresh.
  void OnEnable() override { RefreshSoon(); }

 private:
  friend class Refresher;
  int64_t m_Seen = 0;  // the news that it shows
};

}  // namespace game
