#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

class UnitInstance;
enum class TextType : int;
struct DamageInstance;
struct DamageResult;

// What the player deals and suffers, as numbers above who was hit. Soldiers strike so often that their blows
// are added up for each stretch of the road; heroes, lucky blows and towers have numbers of their own.
class DamageNumbers final : public engine::Component {
 public:
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

  static engine::Vector3 AboveHead(const UnitInstance& unit);

 private:
  void OnDamage(const DamageInstance& damage, const DamageResult& result);
  static void Show(float amount, TextType type, engine::Vector3 place, float size);

  struct Sum {
    float Amount = 0;
    double Since = 0;  // in game time
    engine::Vector3 Place{0};
  };
  std::map<std::pair<TextType, int>, Sum> m_Sums;  // by stretch of the road
};

}  // namespace game
