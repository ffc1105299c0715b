/*
 * Declares the window for managing one member; SetData must name him before there is anybody to
 * show.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class PlayerIconCell;

// What the player may do with a member of lower rank.
class GuildManageDialog final : public GuildWindow {
 public:
  void SetData(int64_t member);

  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::ui::Grid> Buttons;
  engine::Ref<engine::SceneObject> Appoint, Dismiss, Transfer;
  FIELDS(GuildWindow, Player, Buttons, Appoint, Dismiss, Transfer)

  void OnAppoint();
  void OnDismiss();
  void OnTransfer();
  void OnKick();
  METHODS(GuildWindow, OnAppoint, OnDismiss, OnTransfer, OnKick)

  void ShowGuild(const ::GuildHallInfo&) override;

 private:
  void GiveJob(int job);

  // An id instead of a pointer, because GuildManager::UpdateGuildInfo replaces the whole hall and
  // its members with it.
  int64_t m_Member = 0;
};

}  // namespace game
