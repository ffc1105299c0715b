#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

enum class FormationType : int;

// Another player in a list: his portrait in its frame, his name and his level. A tap on it shows who he is.
class PlayerIconCell final : public engine::Component {
 public:
  PlayerIconCell();
  // An icon of -1 is the game master's. With a number of 0, a tap shows nobody.
  void SetData(int iconId, int frameId, int64_t uuid);
  // Who has level 999 is no player, and shows none.
  void SetNameAndLevel(const std::string& playerName, int playerLevel);
  void SetName(const std::string& playerName);
  // Of somebody who may live on another server: it takes more to find him.
  void SetAccount(int64_t aid, int serverId);

  engine::Ref<engine::ui::Sprite> Icon, AvatarBgIcon, AvatarFgIcon;
  engine::Ref<engine::ui::Label> NameLabel, PlayerLevel;
  engine::Ref<engine::SceneObject> Shield;  // behind the level
  FormationType Squad;                      // the one with which he is shown then
  FIELDS(Component, Icon, AvatarBgIcon, AvatarFgIcon, NameLabel, PlayerLevel, Shield, Squad)

  void OnClick();
  METHODS(Component, OnClick)

  int64_t PlayerUuid() const { return m_PlayerUuid; }

 private:
  int64_t m_PlayerUuid = 0, m_Aid = 0;
  int m_ServerId = 0;
  std::optional<engine::Color> m_NameColor;
};

}  // namespace game
