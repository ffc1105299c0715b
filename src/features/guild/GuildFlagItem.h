#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// The badge of a guild, from the template Guild/Badge. With a Button that calls OnClick it tells about that
// guild.
class GuildFlagItem final : public engine::Component {
 public:
  void SetData(int badgeId, int badgeBgId, int64_t guildId = 0);

  engine::Ref<engine::ui::Sprite> Badge, BadgeBg;
  FIELDS(Component, Badge, BadgeBg)

  // Of the player's own guild he knows enough.
  void OnClick();
  METHODS(Component, OnClick)

 private:
  int64_t m_Guild = 0;
};

}  // namespace game
