#pragma once

#include <memory>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class PlayerInfoRequest;
class PlayerInfoResponse;

namespace game {

class GuildFlagItem;
class PlayerIconCell;
class TabStrip;
enum class FormationType : int;

// The tabs of the window.
enum class OtherPlayerPage { Person = 1, Battles };

// A visitors' book, open at another player: who he is, what he has done, and one of his squads.
class OtherPlayerInfoDialog final : public AbstractDialog {
 public:
  // Looks him up first.
  static void Open(const ::PlayerInfoRequest& who);

  void Show(const ::PlayerInfoResponse& player, FormationType squad);

  engine::Ref<TabStrip> Tabs;
  engine::Ref<PlayerIconCell> Portrait;
  engine::Ref<engine::ui::Label> PlayerName, GuildName;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<engine::Localizer> Number;
  engine::Ref<engine::ui::Grid> About;
  engine::Ref<engine::SceneObject> LineTemplate;
  engine::Ref<engine::SceneObject> Squad, PawnTemplate;
  engine::Ref<engine::SceneObject> Duel;  // not with oneself
  FIELDS(AbstractDialog, Tabs, Portrait, PlayerName, GuildName, Badge, Number, About, LineTemplate, Squad,
         PawnTemplate, Duel)

  void OnTab(int page);
  void OnDuel();
  METHODS(AbstractDialog, OnTab, OnDuel)

 private:
  void ShowSquad();

  std::shared_ptr<const ::PlayerInfoResponse> m_ResponseData;
  FormationType m_FormationType{};
};

}  // namespace game
