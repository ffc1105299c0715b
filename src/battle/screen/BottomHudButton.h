#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Widgets.h"

namespace engine::ui {
class RadialFill;
}

namespace game {

class ArmyInstance;
enum class PlayerMoveKind : int;
struct UnitPrototype;

// A card or a button at the lower edge of a battle. It shows whether it can be used: a shade turns like a
// clock while it waits, and the drop with its price fills with the mana that is saved. A press that comes too
// early is refused.
class BottomHudButton : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Card;  // rises when it is ready
  float RisesBy = 0;
  engine::Ref<engine::ui::Label> Price;
  engine::Ref<engine::ui::Sprite> Saved;  // over the empty drop
  engine::Ref<engine::ui::RadialFill> Wait;
  engine::Ref<engine::ui::Label> Seconds;
  engine::Ref<engine::SceneObject> Shade, Glow, Lock;
  FIELDS(Component, Card, RisesBy, Price, MAYBE(Saved), Wait, MAYBE(Seconds), Shade, MAYBE(Glow), MAYBE(Lock))

  void OnStart() override;
  void OnUpdate() override;
  void OnClick();
  METHODS(Component, OnClick)

  bool IsReady() const { return m_IsReady; }
  float ReadyFor() const;              // seconds
  int Uses() const { return m_Uses; }  // by the player, also if the battle has not come to it yet
  // What a newcomer has to know when enemies come near.
  virtual bool IsUrgent() const { return true; }
  // The lesson about it waits until no enemy is near.
  virtual bool IsForQuietTimes() const { return false; }
  // Whether a press makes this move.
  virtual bool Does(PlayerMoveKind kind, float value) const = 0;

 protected:
  struct State {
    float Price = 0;
    float Wait = 0, WholeWait = 0;  // seconds
    bool IsPossible = true;         // apart from these
  };
  virtual State Ask(ArmyInstance& army) const = 0;
  // For the whole battle.
  virtual bool IsLocked(const ArmyInstance&) const { return false; }
  virtual std::string PriceText(int price) const { return std::to_string(price); }
  virtual void Use() = 0;
  // What is said while the finger rests on it, as terms.
  void Explain(const std::string& title, const std::string& text);

 private:
  void ShowReady(bool isReady);
  void ShowPrice(float price, float mana);
  void ShowWait(const State& state);

  int m_Uses = 0;
  bool m_IsLocked = false, m_IsReady = false;
  double m_ReadySince = 0, m_NextLook = 0;
  int m_ShownPrice = -1, m_ShownSeconds = -1;
  float m_Ground = 0;  // where the card lies while it is not ready
};

// Calls a soldier or the hero.
class SpawnUnitButton final : public BottomHudButton {
 public:
  int UnitIndex = 0;  // of its place in the army; the hero's is the one behind the soldiers
  engine::Ref<engine::ui::Sprite> Portrait, Frame;
  FIELDS(BottomHudButton, UnitIndex, Portrait, MAYBE(Frame))

  void OnStart() override;
  void OnUpdate() override;
  // Only the first card is urgent: any soldier stops an enemy, and one card is enough to learn it.
  bool IsUrgent() const override { return UnitIndex == 0; }
  bool Does(PlayerMoveKind kind, float value) const override;

 protected:
  State Ask(ArmyInstance& army) const override;
  void Use() override;

 private:
  void ShowCard(const UnitPrototype& unit);

  const UnitPrototype* m_Shown = nullptr;
};

// The trick of the player's tower. It strikes where the mark lies on the road.
class TowerAbilityButton final : public BottomHudButton {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Title;
  FIELDS(BottomHudButton, Icon, Title)

  void OnStart() override;
  bool Does(PlayerMoveKind kind, float value) const override;

 protected:
  State Ask(ArmyInstance& army) const override;
  bool IsLocked(const ArmyInstance& army) const override;
  void Use() override;
};

// What the equipment of the player's tower can do, once in a battle. Without such equipment it isn't there.
class PickupTrigger final : public BottomHudButton {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  FIELDS(BottomHudButton, Icon)

  void OnStart() override;
  void OnUpdate() override;
  bool Does(PlayerMoveKind kind, float value) const override;

 protected:
  State Ask(ArmyInstance& army) const override;
  std::string PriceText(int) const override { return ""; }
  void Use() override;

 private:
  float m_TowerLife = 0;  // when last looked at
};

// Enlarges the pot of mana.
class UpgradeResourceButton final : public BottomHudButton {
 public:
  engine::Ref<engine::ui::Label> Gain;  // what the next pot brings more, each second
  FIELDS(BottomHudButton, Gain)

  void OnStart() override;
  void OnUpdate() override;
  bool IsUrgent() const override;
  bool IsForQuietTimes() const override { return !IsUrgent(); }
  bool Does(PlayerMoveKind kind, float value) const override;

 protected:
  State Ask(ArmyInstance& army) const override;
  bool IsLocked(const ArmyInstance& army) const override;
  std::string PriceText(int price) const override;
  void Use() override;

 private:
  void ShowPots(const ArmyInstance& army);

  std::pair<int, float> m_Pot{-1, 0};  // the present one, and what it brings each second
};

}  // namespace game
