#include "battle/screen/BattleHint.h"

#include "battle/screen/BottomHudButton.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "foundation/TimeManager.h"

namespace game {

namespace {

constexpr int LastStageWithHints = 4;
constexpr float Patience = 5;  // seconds that a button may be ready

bool HasAnEnemyCrossed() {
  constexpr float middle = 0;
  return StageManager::Instance()->EnemyArmy->CalcUnitCount([](const UnitInstance& unit) {
    return unit.IsAliveAndViewable() && unit.PositionX() < middle;
  }) > 0;
}

bool IsWorthAWord(const BottomHudButton& button) {
  return button.IsReady() && !(button.IsForQuietTimes() && HasAnEnemyCrossed());
}

// A tower falls: nobody can help any more.
bool IsDecided() {
  const StageManager& stage = *StageManager::Instance();
  return std::ranges::any_of(std::array{stage.PlayerArmy->TowerUnit(), stage.EnemyArmy->TowerUnit()},
                             [](const UnitInstance* tower) { return !tower || tower->Life() <= 0; });
}

}  // namespace

void BattleHint::OnStart() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (battle && battle->Id.IsOneOfTheFirst(LastStageWithHints))
    for (auto* button : Host()->Parent()->GetAllInTree<BottomHudButton>())
      if (!button->HintTerm().empty()) m_Buttons.emplace_back(button);
  PointAt(nullptr);
}

void BattleHint::OnUpdate() {
  BottomHudButton* chosen = m_Buttons.empty() || IsDecided() ? nullptr : Choose();
  // What was pressed happens in the battle's next step: it must go on before it waits for another button.
  const bool isPressed = m_IsHalted && chosen != m_Shown;
  if (chosen != m_Shown) PointAt(chosen);
  if (chosen) PlaceBeside(*chosen);  // always, as the window may change
  bool isHalting = chosen && !isPressed && chosen->IsUrgent() && HasAnEnemyCrossed() &&
                   std::find(m_Guided.begin(), m_Guided.end(), chosen) == m_Guided.end();
  // Who has used it once needs no more words.
  Bubble->SetActive(chosen && (isHalting || chosen->Uses() == 0));
  if (isHalting == m_IsHalted) return;
  m_IsHalted = isHalting;
  if (isHalting)
    TimeManager::RequestTimeScale(this, 0);
  else
    TimeManager::RemoveTimeScale(this);
}

BottomHudButton* BattleHint::Choose() {
  // While the battle waits, a button that was pressed is still ready.
  const bool isNew = m_IsHalted || m_UsesBefore == 0;
  if (m_Shown && isNew && IsWorthAWord(*m_Shown) && m_Shown->Uses() == m_UsesBefore) return m_Shown;
  if (m_Shown && m_IsHalted) m_Guided.push_back(m_Shown);
  // Somebody has to hold the road before anything else is taught.
  const bool isNobodyCalled =
      std::ranges::all_of(m_Buttons, [](const auto& each) { return each->Uses() == 0; });
  BottomHudButton* known = nullptr;
  for (const auto& button : m_Buttons) {
    bool isGuided = std::find(m_Guided.begin(), m_Guided.end(), button.Get()) != m_Guided.end();
    bool isUrgent = !isGuided && button->IsUrgent() && HasAnEnemyCrossed();
    if (!IsWorthAWord(*button) || (button->ReadyFor() <= Patience && !isUrgent)) continue;
    if (isNobodyCalled && !button->IsUrgent()) continue;
    if (button->Uses() == 0 || isUrgent) return button;
    if (!known) known = button;
  }
  return known;
}

void BattleHint::PointAt(BottomHudButton* button) {
  m_Shown = button;
  Hand->SetActive(button);
  if (!button) return;
  m_UsesBefore = button->Uses();
  Text->SetTerm(button->HintTerm());
}

void BattleHint::PlaceBeside(const BottomHudButton& button) {
  // It points from the side of the screen's middle, or from above where another button lies there.
  const engine::Vector3 place = button.Host()->LocalPosition();
  const float side = place.x < 0 ? -1.f : 1.f;
  const bool isFromAbove = std::ranges::any_of(m_Buttons, [&](const auto& other) {
    constexpr float room = 260;
    const float way = (place.x - other->Host()->LocalPosition().x) * side;
    return way > 0 && way < room;
  });
  Hand->SetLocalPosition(place +
                         (isFromAbove ? engine::Vector3(0, 200, 0) : engine::Vector3(-185 * side, 40, 0)));
  Hand->SetLocalEuler({0, 0, isFromAbove ? -90 * side : -4 * side});
  Hand->SetLocalScale({side, 1, 1});
  Bubble->SetLocalPosition(place +
                           engine::Vector3((isFromAbove ? -290 : -430) * side, isFromAbove ? 220 : 130, 0));
  Paper->SetLocalScale({-side, 1, 1});
}

REGISTER(BattleHint)

}  // namespace game
