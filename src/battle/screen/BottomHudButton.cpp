/*
 * Drives the buttons with which the player acts in a battle: calling units, firing the tower,
 * using its equipment and enlarging the mana pot. The base class looks at the army at intervals,
 * asks the derived button through Ask for price, wait and possibility, and draws the answer. A
 * click acts on the result of that last look: a ready button calls Use, which hands a move to
 * StageManager, while any other points at what is missing. Derived buttons fill in their own icons
 * and texts in OnStart and then call the base, which settles the resting height and the lock.
 */
#include "battle/screen/BottomHudButton.h"

#include "battle/modes/BattleMode.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/AimMark.h"
#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/ShowableStats.h"
#include "features/heroes/UnitSkillPrototype.h"
#include "foundation/LoggerHelper.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnitInventoryItem.h"
#include "ui/BaseItemCell.h"
#include "ui/ToolTipHandler.h"

namespace game {

using engine::TweenPosition;

namespace {

ArmyInstance* PlayersArmy() {
  return StageManager::Instance()->PlayerArmy.Get();
}

void MoveTo(engine::SceneObject* card, float height, float duration, engine::Easing easing) {
  // Only the height changes; the card keeps its column and depth.
  engine::Vector3 place = card->LocalPosition();
  TweenPosition::Begin(card, duration, {place.x, height, place.z})->Easing = easing;
}

void Jump(engine::SceneObject* object) {
  auto* jump = engine::TweenScale::Begin(object, 0.25f, engine::Vector3(1));
  jump->From = engine::Vector3(1.5f);
  jump->Easing = engine::Easing::EaseOut;
}

}  // namespace

void BottomHudButton::OnStart() {
  // Must be measured before ShowReady moves the card, as both its heights are reckoned from here.
  m_Ground = Card->LocalPosition().y;
  ShowReady(false);
  // Asked once, at the start: a lock holds for the whole battle, whatever changes in the army
  // later.
  m_IsLocked = IsLocked(*PlayersArmy());
  if (Lock) Lock->SetActive(m_IsLocked);
}

void BottomHudButton::OnUpdate() {
  ArmyInstance* army = PlayersArmy();
  const double now = engine::Clock::GameTime();
  // Looking a few times a second is enough, and it spares asking the army in each frame.
  if (!army || now < m_NextLook) return;
  m_NextLook = now + GameConfig::Get().HudButtonRefreshRate;
  State state = Ask(*army);
  ShowPrice(state.Price, army->CurrentResources);
  // A locked button still shows its price, but it can't get past this line and so never becomes
  // ready.
  if (m_IsLocked) return;
  ShowWait(state);
  bool isReady = state.IsPossible && !army->Dead && state.Wait <= 0 && army->CurrentResources >= state.Price;
  // Goes on only at a change. Otherwise each look would start the movement again and set back the
  // time from which ReadyFor counts.
  if (isReady == m_IsReady) return;
  ShowReady(isReady);
  // Once a tower has fallen, the cards are out of sight.
  if (isReady && !StageManager::Instance()->EnemyArmy->Dead) engine::PlaySound("card.ready");
}

void BottomHudButton::Explain(const std::string& title, const std::string& text) {
  auto* tip = Find<ToolTipHandler>();
  if (!tip) return;
  tip->ToolTipKeyTitle = title;
  tip->ToolTipKeyText = text;
}

float BottomHudButton::ReadyFor() const {
  return m_IsReady ? static_cast<float>(engine::Clock::GameTime() - m_ReadySince) : 0;
}

void BottomHudButton::ShowReady(bool isReady) {
  m_IsReady = isReady;
  m_ReadySince = engine::Clock::GameTime();
  if (Glow) Glow->SetActive(isReady);
  Shade->SetActive(!isReady);
  constexpr float rising = 0.18f, sinking = 0.12f;
  if (isReady)
    MoveTo(Card, m_Ground + RisesBy, rising, engine::Easing::BackOut);
  else
    MoveTo(Card, m_Ground, sinking, engine::Easing::EaseOut);
}

void BottomHudButton::ShowPrice(float price, float mana) {
  int shown = engine::RoundToInt(price);
  // The text is made anew only when the rounded price differs from the one on show.
  if (shown != m_ShownPrice) Price->SetText(PriceText(shown));
  m_ShownPrice = shown;
  if (!Saved) return;
  engine::Rect filled = Saved->Area();
  // The window grows with the savings: 30 mana towards a price of 40 uncovers three quarters. A
  // price of 0 leaves it whole and keeps the division away from zero.
  if (price > 0) filled.Height *= engine::Clamp(mana / price, 0, 1);
  Saved->Get<engine::ui::Mask>()->SetWindow(filled);
}

void BottomHudButton::ShowWait(const State& state) {
  Wait->SetValue(state.WholeWait > 0 ? engine::Clamp(state.Wait / state.WholeWait, 0, 1) : 0);
  // Rounded up, so that 0.2 seconds still read as 1 and the number goes only when the wait is
  // over.
  int seconds = engine::CeilToInt(state.Wait);
  if (!Seconds || seconds == m_ShownSeconds) return;
  m_ShownSeconds = seconds;
  Seconds->SetText(seconds > 0 ? std::to_string(seconds) : "");
}

void BottomHudButton::OnClick() {
  // Where the mode always plays by itself, a tap is only logged; it makes no move and no sound of
  // refusal.
  if (BattleMode::Of(StageManager::FindBattle()->Id.Type).AutoPlay == AutoPlay::Always)
    return LoggerHelper::Info("公会战期间只能自动战斗: here everybody fights by himself");
  if (m_IsReady) {
    ++m_Uses;
    engine::PlaySound("card.played");
    return Use();
  }
  // What is missing jumps: the key, the seconds, or the price.
  engine::PlaySound("card.refused");
  // The first obstacle in this order is the one shown: with a lock the seconds don't matter, and
  // while there are seconds to wait the price doesn't.
  auto* reason = m_IsLocked ? Lock.Get() : m_ShownSeconds > 0 && Seconds ? Seconds->Host() : Price->Host();
  Jump(reason);
}

// --- Cards ---

void SpawnUnitButton::OnStart() {
  const UnitPrototype* unit = PlayersArmy()->UnitPrototype(UnitIndex);
  // No unit at this index: the button disappears, and the rest of the start is left out.
  if (!unit) return Host()->SetActive(false);
  ShowCard(*unit);
  BottomHudButton::OnStart();
}

// Where soldiers take turns, somebody else has his place now.
void SpawnUnitButton::OnUpdate() {
  const UnitPrototype* unit = PlayersArmy() ? PlayersArmy()->UnitPrototype(UnitIndex) : nullptr;
  // Compares prototypes, so the card is drawn again only when another unit has taken the place,
  // not in each frame.
  if (unit && unit != m_Shown) ShowCard(*unit);
  BottomHudButton::OnUpdate();
}

void SpawnUnitButton::ShowCard(const UnitPrototype& unit) {
  m_Shown = &unit;
  // A unit without a card of the player's falls back on its own icon, and its tip goes without the
  // line on health and damage.
  auto card = PlayerData::Get().GetPlayerHero(PlayersArmy()->UnitUuid(&unit));
  Portrait->SetSpriteName(card ? card->HeroIcon() : unit.HeadIcon);
  const std::string strength = card ? engine::Format("\n[icon-unharmed] {0}   [icon-battle] {1}",
                                                     HealthInBattle(*card), DamageInBattle(*card))
                                    : "";
  const std::string again =
      unit.UnitType == UnitType::Hero ? "\n" + engine::Language::Text("Battle/HeroAgain") : "";
  // The two additions bring their own line breaks, so either may be empty without leaving a gap.
  Explain(unit.LocKey, engine::Language::Text(unit.UnitDescription) + again + strength);
  if (Frame) Frame->SetSpriteName(BaseItemCell::FrameOf(unit.Quality));
}

BottomHudButton::State SpawnUnitButton::Ask(ArmyInstance& army) const {
  const UnitPrototype* unit = army.UnitPrototype(UnitIndex);
  return {.Price = static_cast<float>(army.SpawnCost(unit)),
          .Wait = army.GetCooldownRemaining(unit),
          .WholeWait = army.GetCooldownDuration(unit)};
}

bool SpawnUnitButton::Does(PlayerMoveKind kind, float value) const {
  // The counterpart of Use: a move carries its value as a float, so the index is turned back into
  // an integer before comparing.
  return kind == PlayerMoveKind::SpawnUnit && static_cast<int>(value) == UnitIndex;
}

void SpawnUnitButton::Use() {
  StageManager::Instance()->Play(PlayerMoveKind::SpawnUnit, static_cast<float>(UnitIndex));
}

// --- The tower ---

// Each use costs more than the one before.
static std::string CostsOf(const UnitPrototype& tower) {
  // Costs of 3, 5 and 8 become "3 · 5 · 8". A tower without costs gets no line at all, not even
  // the heading.
  std::string costs;
  for (int cost : tower.UnitAbilityCosts()) costs += (costs.empty() ? "" : " · ") + std::to_string(cost);
  return costs.empty() ? "" : "\n" + engine::Language::Text("Battle/ManaCosts") + " " + costs;
}

void TowerAbilityButton::OnStart() {
  const UnitPrototype* tower = PlayersArmy()->TowerPrototype();
  const UnitSkillPrototype* skill = tower ? UnitSkillDatas.Find(tower->BaseUnitId()) : nullptr;
  // Icons and names are separate lists, so each is checked by itself before its first entry is
  // read. Where one is empty, that part of the button is left unchanged.
  if (skill && !skill->SkillIconList.empty()) Icon->SetSpriteName(skill->SkillIconList[0]);
  if (skill && !skill->SkillNameList.empty()) {
    const std::string& name = skill->SkillNameList[0];
    // The name is a term as well, and the description's term is built from it.
    Title->Get<engine::Localizer>()->SetTerm(name);
    Explain(name, engine::Language::Text(name + "/Description") + CostsOf(*tower));
  }
  BottomHudButton::OnStart();
}

BottomHudButton::State TowerAbilityButton::Ask(ArmyInstance& army) const {
  const UnitInstance* tower = army.TowerUnit();
  // With the tower gone there is neither cost nor cooldown to ask for; the button just can't be
  // used.
  if (!tower) return {.IsPossible = false};
  return {.Price = static_cast<float>(tower->CurrentAbilityCost()),
          .Wait = army.IgnoresCooldowns ? 0 : std::max(tower->GetAttackCooldownRemaining(), 0.f),
          .WholeWait = tower->AttackRate()};
}

bool TowerAbilityButton::IsLocked(const ArmyInstance&) const {
  return StageManager::FindBattle()->HasFlag(BattleFlag::LockTowerAbility);
}

bool TowerAbilityButton::Does(PlayerMoveKind kind, float) const {
  return kind == PlayerMoveKind::FireTower;
}

void TowerAbilityButton::Use() {
  // The aim is taken at the moment of use and travels with the move as its value.
  StageManager::Instance()->Play(PlayerMoveKind::FireTower, AimMark::TakeAim());
}

void PickupTrigger::OnStart() {
  const ArmyInstance& army = *PlayersArmy();
  // Checked first, since the equipment read below is there only for an army that has such a skill.
  if (!army.EquipSkill()) return Host()->SetActive(false);
  auto equip = army.GetEquipData(*army.TowerPrototype());
  Icon->SetSpriteName(equip->GetEquipIcon());
  Explain(equip->Proto->NameKey, equip->Proto->DesKey);
  BottomHudButton::OnStart();
}

// Calls for attention with each blow that the tower takes.
void PickupTrigger::OnUpdate() {
  BottomHudButton::OnUpdate();
  const UnitInstance* tower = PlayersArmy() ? PlayersArmy()->TowerUnit() : nullptr;
  // A fallen tower counts as no life, so the last blow is noticed too.
  const float life = tower ? tower->Life() : 0;
  // The exchange must stay in front of IsReady. Behind it, the life would not be noted while the
  // button isn't ready, and an old blow would make it jump later.
  if (life < std::exchange(m_TowerLife, life) && IsReady()) Jump(Icon->Host());
}

BottomHudButton::State PickupTrigger::Ask(ArmyInstance& army) const {
  // This one names neither a price nor a wait: having the skill is the only condition of its own.
  return {.IsPossible = army.EquipSkill().has_value()};
}

bool PickupTrigger::Does(PlayerMoveKind kind, float) const {
  return kind == PlayerMoveKind::UseEquipSkill;
}

void PickupTrigger::Use() {
  StageManager::Instance()->Play(PlayerMoveKind::UseEquipSkill);
}

// --- Mana ---

void UpgradeResourceButton::OnStart() {
  BottomHudButton::OnStart();
  // Only after the base has started, because it is the base that sets the lock asked here.
  Gain->Host()->SetActive(!Lock->IsActiveSelf());
}

void UpgradeResourceButton::OnUpdate() {
  BottomHudButton::OnUpdate();
  const ArmyInstance* army = PlayersArmy();
  if (!army || !army->ResourceRate) return;
  // Index and rate together tell whether the texts are still true. The rate can change within the
  // same pot, so the index alone would not do.
  const std::pair pot(army->CurrentResourceIndex, army->CurrentResourceRate());
  if (std::exchange(m_Pot, pot) != pot) ShowPots(*army);
}

// Pickups, relics and time change how fast they fill.
void UpgradeResourceButton::ShowPots(const ArmyInstance& army) {
  const ResourceRatePrototype& row = *army.ResourceRate;
  const std::string line = engine::Language::Text("Battle/Pot/Size");
  // A pot needs both a size and a rate, so the shorter list sets the count: five sizes with four
  // rates make four pots.
  const auto count = static_cast<int>(std::min(row.Cap.size(), row.Rate.size()));
  std::string pots;
  for (int pot = 0; pot < count; ++pot)
    pots += (pot == 0 ? "" : "\n") +
            engine::Format(line, row.Cap[static_cast<size_t>(pot)], army.ResourceRateOf(pot));
  Explain("Battle/Pot", pots);
  const int next = army.CurrentResourceIndex + 1;
  // What the next pot would add: from 2 a second to 3.5 reads "+1.5/s". At the last pot, or
  // without a gain, the text is empty.
  const float more = next < count ? army.ResourceRateOf(next) - army.CurrentResourceRate() : 0;
  Gain->SetText(more > 0 ? engine::Format("+{0:0.#}/s", more) : "");
}

BottomHudButton::State UpgradeResourceButton::Ask(ArmyInstance& army) const {
  // A negative cost means that there is no further pot. It becomes a price of 0, for which
  // PriceText shows the words for the largest pot, and the button can't be used.
  int cost = army.GetNextResourceIndexCost();
  return {.Price = static_cast<float>(std::max(cost, 0)), .IsPossible = cost >= 0};
}

// Some battles allow only the first pot. That doesn't hold for a squad whose cards all cost more than it
// holds.
bool UpgradeResourceButton::IsLocked(const ArmyInstance& army) const {
  // With a first pot of 50, cards for 60 and 80 lift the lock, while a single one for 40 keeps it.
  // The tower is left out, as it isn't called with mana.
  return StageManager::FindBattle()->HasFlag(BattleFlag::LockResourceUpgrade) &&
         std::ranges::any_of(army.UnitsDatas(), [&](const auto& card) {
           return card->Prototype()->UnitType != UnitType::Tower &&
                  card->FinalCost <= army.CurrentResourceCap();
         });
}

// When there is more than enough mana, and he knows how to call soldiers.
bool UpgradeResourceButton::IsUrgent() const {
  constexpr int firstStage = 3;
  const ArmyInstance& army = *PlayersArmy();
  // If the next pot costs 40, it becomes urgent at 80 mana, so that as much is left afterwards for
  // soldiers.
  return StageManager::FindBattle()->Id.StageId >= firstStage &&
         army.CurrentResources >= static_cast<float>(2 * army.GetNextResourceIndexCost());
}

std::string UpgradeResourceButton::PriceText(int price) const {
  return price > 0 ? std::to_string(price) : engine::Language::Text("UI_HUD_MAX_RESOURCE_UPGRADE");
}

bool UpgradeResourceButton::Does(PlayerMoveKind kind, float) const {
  return kind == PlayerMoveKind::UpgradeMana;
}

void UpgradeResourceButton::Use() {
  StageManager::Instance()->Play(PlayerMoveKind::UpgradeMana);
  engine::PlaySound("pot.enlarged");
}

REGISTER(SpawnUnitButton)
REGISTER(TowerAbilityButton)
REGISTER(PickupTrigger)
REGISTER(UpgradeResourceButton)

}  // namespace game
