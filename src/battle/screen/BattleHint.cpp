/*
 * Teaches the buttons of the battle one at a time. OnStart collects the buttons that have a hint,
 * and of these the lessons not yet taught; in later battles both lists stay empty and the hand
 * stays hidden. Each update drops the lessons whose button was used, chooses at most one button,
 * and moves hand and bubble beside it. m_Shown and m_IsSlow remember the last state, so that the
 * words and the time scale are touched only when something changes.
 */
#include "battle/screen/BattleHint.h"

#include "battle/screen/BottomHudButton.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "foundation/TimeManager.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

constexpr int LastStageWithHints = 4;
constexpr float Patience = 5;  // seconds that a button may be ready

bool HasAnEnemyCrossed() {
  constexpr float middle = 0;
  // An enemy at x = -10 has crossed, one at exactly 0 has not.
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
  // A tower that is missing counts as fallen.
  return std::ranges::any_of(std::array{stage.PlayerArmy->TowerUnit(), stage.EnemyArmy->TowerUnit()},
                             [](const UnitInstance* tower) { return !tower || tower->Life() <= 0; });
}

// What a player has been taught, or has done himself, is kept.
bool IsTaught(const BottomHudButton& button) {
  return SettingUtil::GetPlayerString(EPlayerSettingKey::BattleLessons).find(button.HintTerm() + ";") !=
         std::string::npos;
}

void MarkTaught(const BottomHudButton& button) {
  if (IsTaught(button)) return;
  const std::string known = SettingUtil::GetPlayerString(EPlayerSettingKey::BattleLessons);
  // Each term is closed by a semicolon, as IsTaught looks for it: two lessons are kept as "A;B;".
  SettingUtil::SetPlayerString(EPlayerSettingKey::BattleLessons, known + button.HintTerm() + ";");
}

}  // namespace

void BattleHint::OnStart() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (battle && battle->Id.IsOneOfTheFirst(LastStageWithHints))
    for (auto* button : Host()->Parent()->GetAllInTree<BottomHudButton>())
      if (!button->HintTerm().empty()) m_Buttons.emplace_back(button);
  for (const auto& button : m_Buttons)
    if (!IsTaught(*button)) m_Lessons.push_back(button);
  PointAt(nullptr);
}

void BattleHint::OnUpdate() {
  // A shown button was marked in PointAt already, but stays a lesson of this battle until it is
  // used.
  std::erase_if(m_Lessons, [](const auto& button) {
    if (button->Uses() > 0) MarkTaught(*button);  // perhaps by himself
    return button->Uses() > 0;
  });
  BottomHudButton* chosen = m_Lessons.empty() || IsDecided() ? nullptr : Choose();
  if (chosen != m_Shown) PointAt(chosen);
  if (chosen) PlaceBeside(*chosen);  // always, as the window may change
  const bool isSlow = chosen && chosen->IsUrgent() && HasAnEnemyCrossed();
  // Requests are made at a change only, so each one is matched by one removal when the need ends.
  if (isSlow == m_IsSlow) return;
  m_IsSlow = isSlow;
  constexpr float slowness = 0.2f;
  if (isSlow)
    TimeManager::RequestTimeScale(this, slowness);
  else
    TimeManager::RemoveTimeScale(this);
}

BottomHudButton* BattleHint::Choose() {
  // The hand stays where it is while the button is worth it, rather than jump to an earlier
  // lesson. The uses are asked again because m_Shown outlasts the button's removal from m_Lessons.
  if (m_Shown && m_Shown->Uses() == 0 && IsWorthAWord(*m_Shown)) return m_Shown;
  // Somebody has to hold the road before anything else is taught.
  const bool isNobodyCalled =
      std::ranges::all_of(m_Buttons, [](const auto& each) { return each->Uses() == 0; });
  for (const auto& button : m_Lessons) {
    const bool isUrgent = button->IsUrgent() && HasAnEnemyCrossed();
    // A button that has been ready for 3 seconds is passed over, unless it is urgent and an enemy
    // has crossed; then it need not wait.
    if (!IsWorthAWord(*button) || (button->ReadyFor() <= Patience && !isUrgent)) continue;
    // Until some button was used, only urgent ones are taught. That is asked of m_Buttons, as used
    // buttons have left m_Lessons.
    if (!isNobodyCalled || button->IsUrgent()) return button;
  }
  return nullptr;
}

void BattleHint::PointAt(BottomHudButton* button) {
  m_Shown = button;
  Hand->SetActive(button);
  Bubble->SetActive(button);
  if (!button) return;
  Text->SetTerm(button->HintTerm());
  // Being shown is enough: if the player ignores the hand, it does not come again in the next
  // battle.
  MarkTaught(*button);
}

void BattleHint::PlaceBeside(const BottomHudButton& button) {
  // It points from the side of the screen's middle, or from above where another button lies there.
  const engine::Vector3 place = button.Host()->LocalPosition();
  const float side = place.x < 0 ? -1.f : 1.f;
  const bool isFromAbove = std::ranges::any_of(m_Buttons, [&](const auto& other) {
    constexpr float room = 260;
    // For a button at x = 300, another at 100 is 200 away towards the middle, so the hand comes
    // from above. The button itself gives 0 and does not count.
    const float way = (place.x - other->Host()->LocalPosition().x) * side;
    return way > 0 && way < room;
  });
  Hand->SetLocalPosition(place +
                         (isFromAbove ? engine::Vector3(0, 200, 0) : engine::Vector3(-185 * side, 40, 0)));
  Hand->SetLocalEuler({0, 0, isFromAbove ? -90 * side : -4 * side});
  Hand->SetLocalScale({side, 1, 1});
  // The words stand in the sky, between the towers: nothing happens there.
  Bubble->SetLocalPosition({std::clamp(place.x, -250.f, 250.f), 235, 0});
  Paper->SetLocalScale({-side, 1, 1});
}

REGISTER(BattleHint)

}  // namespace game
