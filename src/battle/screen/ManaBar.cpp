/*
 * Shows the mana of the player's army as a bar with equally long parts, one for each cap in the
 * army's ResourceRate. Each update compares the bar's width, the present pot and the whole mana
 * with what was shown last, and lays out, moves the limit or rewrites the number where they
 * differ; the fill itself glides on every update. A new layout also makes the pot be shown again.
 */
#include "battle/screen/ManaBar.h"

#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace game {

namespace {

// Each pot has a part of the same length, whatever it holds.
float PartOfBar(const ResourceRatePrototype& pots, float mana) {
  // With caps of 50, 100 and 200, a mana of 125 lies a quarter into the third part: (2 + 25 / 100)
  // / 3 = 0.75.
  float below = 0;
  for (size_t i = 0; i < pots.Cap.size(); ++i) {
    auto cap = static_cast<float>(pots.Cap[i]);
    if (mana < cap)
      return (static_cast<float>(i) + (mana - below) / (cap - below)) / static_cast<float>(pots.Cap.size());
    below = cap;
  }
  return 1;
}

}  // namespace

void ManaBar::OnStart() {
  const ArmyInstance& army = *StageManager::Instance()->PlayerArmy;
  m_Pots = army.ResourceRate ? static_cast<int>(army.ResourceRate->Cap.size()) : 0;
  // Without pots there is no ResourceRate to draw from, and LayOut would divide by zero.
  if (m_Pots == 0) Host()->SetActive(false);
}

void ManaBar::LayOut() {
  m_Width = Fill->Width();
  // No pot has this index, so OnUpdate calls ShowPot next and places the limit anew for this
  // width.
  m_Pot = -1;
  // Places count from the bar's middle. At a width of 300 with three pots, the boards lie at -100,
  // 0 and 100, the rings at -50 and 50.
  float part = m_Width / static_cast<float>(m_Pots), left = -m_Width / 2;
  constexpr float dropBesideBar = 23;
  Drop->SetLocalPosition({left - dropBesideBar, Drop->LocalPosition().y, 0});
  for (int i = 0; i < Boards->ChildCount(); ++i) {
    Boards->Child(i)->SetLocalPosition({left + part * (static_cast<float>(i) + 0.5f), 0, 0});
    Boards->Child(i)->Get<engine::ui::Widget>()->SetWidth(part - 4);
    Rings->Child(i)->SetLocalPosition({left + part * static_cast<float>(i + 1), 0, 0});
    Rings->Child(i)->SetActive(i + 1 < m_Pots);
  }
}

void ManaBar::ShowPot(int pot) {
  m_Pot = pot;
  for (int i = 0; i < Boards->ChildCount(); ++i) Boards->Child(i)->SetActive(i > pot && i < m_Pots);
  Limit->SetText(std::to_string(StageManager::Instance()->PlayerArmy->CurrentResourceCap()));
  // The number stands at the end of the present pot's part, or, where a slim window leaves no room there, at
  // the end of the bar.
  constexpr float coveredByDrop = 46, beforeRing = 18;
  const float whole = Fill->Width();
  float end = whole * static_cast<float>(pot + 1) / static_cast<float>(m_Pots) - beforeRing;
  if (end < Limit->Width() + coveredByDrop) end = whole - beforeRing;
  Limit->Host()->SetLocalPosition({end - whole / 2, 0, 0});
}

void ManaBar::OnUpdate() {
  const ArmyInstance& army = *StageManager::Instance()->PlayerArmy;
  if (Fill->Width() != m_Width) LayOut();
  if (army.CurrentResourceIndex != m_Pot) ShowPot(army.CurrentResourceIndex);
  constexpr float swiftness = 12;
  // At 60 frames a second a fifth of the gap closes each frame; the limit of 1 keeps a long frame
  // from overshooting.
  m_Shown += (army.CurrentResources - m_Shown) * std::min(engine::Clock::FrameTime() * swiftness, 1.f);
  Fill->SetDrawRegion({0, 0, PartOfBar(*army.ResourceRate, m_Shown), 1});

  int mana = engine::FloorToInt(army.CurrentResources);
  if (mana == m_ShownMana) return;
  Value->SetText(std::to_string(mana));
  // The number jumps when it reaches a new ten, as from 39 to 40, but not when it falls or is
  // first shown.
  if (mana / 10 > m_ShownMana / 10 && m_ShownMana >= 0) {
    auto* jump = engine::TweenScale::Begin(Value->Host(), 0.15f, engine::Vector3(1));
    jump->From = engine::Vector3(1.12f);
  }
  m_ShownMana = mana;
}

REGISTER(ManaBar)

}  // namespace game
