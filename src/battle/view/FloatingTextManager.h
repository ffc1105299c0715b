#pragma once

#include "engine/core/EnumTable.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace game {

ENUM(TextType, Dealt, Suffered, Gained, Text);

class FlyingTextWidget;

// Numbers and short words that rise from the fighters: damage, what was healed, "Lucky!". It stands on the
// object below which they appear, and they are used again.
//   FloatingTextManager::Float("148", place, TextType::Dealt, 1.5f);
class FloatingTextManager final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> TextTemplate;
  FIELDS(Component, TextTemplate)

  // A word is a term in the player's language. Outside of a battle nothing is shown.
  static void Float(const std::string& text, engine::Vector3 place, TextType type, float size = 1);

  void OnEnable() override;
  void OnDisable() override;

 private:
  // Numbers of quick blows stand above each other.
  void MakeRoom(FlyingTextWidget* text);

  std::vector<engine::Ref<FlyingTextWidget>> m_Texts;  // the newest one is the last
};

// One of them. It jumps up to its size, rises, and fades.
class FlyingTextWidget final : public engine::Component {
 public:
  void Init(const std::string& text, TextType type, float size);
  // How far it would have to rise so that both can be read; 0 when they can.
  float RiseAbove(const FlyingTextWidget& other) const;
  void MoveUp(float way);

  void OnLateUpdate() override;

 private:
  engine::Vector3 m_Start{0};
  float m_Time = 0, m_Size = 1;
};

}  // namespace game
