#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class GuildFlagItem;

// Two frames in which the player goes through signs and grounds, and the badge that they make, from the
// template Guild/BadgeChoice.
class GuildBadgeChoice final : public engine::Component {
 public:
  void SetData(int badge, int ground);
  int Badge() const { return m_Badge; }
  int Ground() const { return m_Ground; }

  engine::Ref<GuildFlagItem> Whole;
  engine::Ref<engine::ui::Sprite> Sign, SignGround;
  engine::Ref<engine::SceneObject> PreviousBadge, NextBadge, PreviousGround, NextGround;
  engine::Ref<engine::SceneObject> Thread;  // with the needle, which runs once around what is new
  FIELDS(Component, Whole, Sign, SignGround, PreviousBadge, NextBadge, PreviousGround, NextGround, Thread)

  void OnPreviousBadge() { SetData(m_Badge - 1, m_Ground); }
  void OnNextBadge() { SetData(m_Badge + 1, m_Ground); }
  void OnPreviousGround() { SetData(m_Badge, m_Ground - 1); }
  void OnNextGround() { SetData(m_Badge, m_Ground + 1); }
  void OnChooseBadge();
  void OnChooseGround();
  METHODS(Component, OnPreviousBadge, OnNextBadge, OnPreviousGround, OnNextGround, OnChooseBadge,
          OnChooseGround)

 private:
  int m_Badge = 1, m_Ground = 1;
};

}  // namespace game
