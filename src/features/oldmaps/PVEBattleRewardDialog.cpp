/*
 * Lets the player turn one card for each goal that SetData finds newly reached. A tap goes to
 * Choose, which queues the card, and a single TurnChosen routine turns the queue one by one.
 * Halfway through each turn Reveal rolls the reward, books it and saves. The front of
 * m_GoalsToTick is the goal that the turning card pays for, and it leaves the list when the turn
 * ends. Once the list is empty the other cards are shown, and the dialog can be closed.
 */
#include "features/oldmaps/PVEBattleRewardDialog.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "features/oldmaps/MapTracking.h"
#include "foundation/RandomUtil.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace game {

using engine::TweenPosition;
using engine::TweenScale;
using engine::Vector3;

// One of the five cards: its back, and somebody's face on the other side.
class PVEBattleRewardUnit final : public engine::Component {
 public:
  // Back and Face are switched in opposite ways by TurnBack and Init, and IsTurned reads the state
  // off Face, so no separate flag has to be kept in step.
  engine::Ref<engine::SceneObject> Back, Face, Glow, Overlay;
  engine::Ref<engine::ui::Sprite> People, Frame, Portrait;
  engine::Ref<engine::Localizer> UnitName;
  engine::Ref<engine::ui::Label> CardCount;
  engine::Ref<engine::SceneObject> Missed;
  FIELDS(Component, Back, Face, Glow, Overlay, People, Frame, Portrait, UnitName, CardCount, Missed)

  void OnTap() { Host()->FindInParents<PVEBattleRewardDialog>()->Choose(this); }
  METHODS(Component, OnTap)

  bool IsTurned() const { return Face->IsActiveSelf(); }
  // There it shows of which people somebody will be.
  void TurnBack(const std::string& people) {
    People->SetSpriteName("race-" + people);
    Back->SetActive(true);
    Face->SetActive(false);
  }
  // Without a reward that fits, it stays empty.
  void Init(const BattleReward* reward, const UnitPrototype* unit, bool isChosen) {
    Back->SetActive(false);
    Face->SetActive(true);
    Glow->SetActive(isChosen);
    Overlay->SetActive(!isChosen);
    Missed->SetActive(!isChosen);
    // The count belongs to what the player gets, so a card that he didn't choose keeps it hidden
    // even with a reward.
    CardCount->Host()->SetActive(isChosen && reward);
    Portrait->Host()->SetActive(unit);
    if (reward) CardCount->SetText(engine::Format("× {0}", reward->Count));
    // Frame and name stay as they were, for there is nobody to take them from.
    if (!unit) return;
    Frame->SetSpriteName(unit->QualityLevel >= UnitQualityLevels::Epic ? "blessing-card-3"
                                                                       : "blessing-card-2");
    Portrait->SetSpriteName(unit->HeadIcon);
    UnitName->SetTerm(unit->LocKey);
  }
};

namespace {

const UnitPrototype* PickUnit(const PvEBattlePrototype& battle, const BattleReward* reward) {
  if (!reward) return nullptr;
  // The rows name race and quality as text, so the enum values are turned into their names to
  // compare them.
  return RandomUtil::RandomValue(Units.FindAll([&](const UnitPrototype& unit) {
    return engine::NameOf(unit.Race) == battle.RewardsRace && unit.IsCollectable && unit.Rarity == 1 &&
           engine::NameOf(unit.QualityLevel) == reward->Quality;
  }));
}

void Tick(const engine::SceneObject& goal, bool isReached) {
  goal.Find("Check")->Get<engine::ui::Sprite>()->SetSpriteName(isReached ? "check-on" : "check-off");
}

}  // namespace

void PVEBattleRewardDialog::SetData(const PvEBattlePrototype& battle, const GateGoals& reached,
                                    const GateGoals& reachedNow) {
  // Kept by address and read again at each roll, so the row has to outlive the dialog.
  m_Battle = &battle;
  m_Chosen.clear();
  m_GoalsToTick.clear();
  // This order decides which goal each card ticks: Unharmed, Victory, InTime. If Victory was
  // reached earlier and the other two just now, Victory is ticked at once and the list becomes 1,
  // 2.
  for (size_t i : {1, 0, 2}) {
    Tick(GoalAt(i), reached[i] && !reachedNow[i]);
    if (reachedNow[i]) m_GoalsToTick.push_back(i);
  }
  // The window may have to wait for its turn.
  for (auto* card : Cards->GetAllInTree<PVEBattleRewardUnit>(engine::Include::Inactive))
    card->TurnBack(battle.RewardsRace);
  ShowChoice();
}

void PVEBattleRewardDialog::ShowChoice() {
  const size_t count = m_GoalsToTick.size();
  Title->Host()->Parent()->SetActive(count > 0);
  Title->SetParameter("Value", std::to_string(count));
  engine::ApplyStyle(*Onwards, count > 0 ? "button-not-yet" : "button-main");
}

const engine::SceneObject& PVEBattleRewardDialog::GoalAt(size_t objective) const {
  // Index 0 is Victory, 1 Unharmed and 2 InTime, and nothing checks for a larger one. The first
  // star takes the pointer out of the array, the second goes through the Ref.
  return **std::array{&Victory, &Unharmed, &InTime}[objective];
}

const BattleReward* PVEBattleRewardDialog::Roll() const {
  std::vector<const BattleReward*> rewards;
  for (const BattleReward& reward : m_Battle->Rewards) rewards.push_back(&reward);
  if (rewards.empty()) return nullptr;
  // Pointers are sorted, so the battle's row keeps its order. Each Probability is an upper bound,
  // not a share: with 10, 30 and 100, a roll of 5 takes the first, and 10 takes the second because
  // the bound has to be greater. A roll of 100 finds none and falls back to the first.
  std::ranges::stable_sort(rewards, {}, &BattleReward::Probability);
  const int roll = RandomUtil::Next(1, 101);
  auto found = std::ranges::find_if(rewards, [=](const auto* reward) { return reward->Probability > roll; });
  return found == rewards.end() ? rewards.front() : *found;
}

void PVEBattleRewardDialog::Choose(PVEBattleRewardUnit* card) {
  // A card stays in m_Chosen until its turn is over, and its goal leaves at about the same time,
  // so the sizes can be compared at any moment. With two goals and two cards queued a third tap
  // does nothing, nor does it after one has turned, when 1 stands against 1.
  if (m_Chosen.size() == m_GoalsToTick.size() || card->IsTurned() || std::ranges::count(m_Chosen, card) > 0)
    return;
  TweenScale::Begin(card->Host(), 0.3f, Vector3(0.8f));
  m_Chosen.push_back(card);
  // Only the first card in an empty queue starts the routine. Later ones are picked up by its
  // loop; a second routine would turn two cards at once.
  if (m_Chosen.size() == 1) StartRoutine(TurnChosen());
}

engine::Routine PVEBattleRewardDialog::TurnChosen() {
  while (!m_Chosen.empty()) {
    co_await Turn(*m_Chosen.front());
    // Removed only after the turn, so that a tap meanwhile finds the queue filled and starts
    // nothing.
    m_Chosen.erase(m_Chosen.begin());
  }
  if (m_GoalsToTick.empty()) co_await RevealOthers();
}

// It comes to the middle, shows its face there, and goes back to its place.
engine::Routine PVEBattleRewardDialog::Turn(PVEBattleRewardUnit& card) {
  engine::SceneObject* object = card.Host();
  auto* panel = object->Get<engine::ui::Panel>();
  // Remembered before the card moves, since it has to return there.
  const Vector3 place = object->LocalPosition();
  constexpr int above = 5;
  panel->SetDepth(panel->Depth() + above);
  engine::PlaySound("page.turn");
  co_await engine::RealSeconds(0.4f);
  TweenPosition::Begin(object, 0.2f, {});
  TweenScale::Begin(object, 0.2f, Vector3(1.5f))->Easing = engine::Easing::BackOut;
  co_await engine::RealSeconds(0.2f);
  // The width shrinks to 0, and the sides are swapped while nothing of the card can be seen.
  TweenScale::Begin(object, 0.1f, {0, 1.5f, 1});
  co_await engine::RealSeconds(0.1f);
  Reveal(card);
  engine::PlaySound("reward.lands");
  TweenScale::Begin(object, 0.1f, Vector3(1.5f));
  co_await engine::RealSeconds(0.8f);
  TweenScale::Begin(object, 0.2f, Vector3(1));
  TweenPosition::Begin(object, 0.2f, place);
  co_await engine::RealSeconds(0.2f);
  panel->SetDepth(panel->Depth() - above);
  Tick(GoalAt(m_GoalsToTick.front()), true);
  // Must come after Reveal and Tick, which both read the front goal.
  m_GoalsToTick.erase(m_GoalsToTick.begin());
  ShowChoice();
}

void PVEBattleRewardDialog::Reveal(PVEBattleRewardUnit& card) {
  const BattleReward* reward = Roll();
  const UnitPrototype* unit = PickUnit(*m_Battle, reward);
  card.Init(reward, unit, true);
  auto& cards = PlayerData::Get().Record<UnitInventory>();
  // A unit is only found for a reward, so the reward is there too.
  if (unit) cards.AddCards(unit, reward->Count);
  auto& tracking = PlayerData::Get().Record<MapTracking>();
  // Cleared and saved in the middle of the turn, even if the card was empty, so a dialog that
  // breaks off afterwards doesn't leave the same goal owing another card.
  tracking.Cards.ReachedNow[m_GoalsToTick.front()] = false;
  tracking.Save();
  cards.Save();
}

engine::Routine PVEBattleRewardDialog::RevealOthers() {
  constexpr float pause = 0.5f, seconds = 0.1f;
  co_await engine::RealSeconds(pause);
  for (auto* card : Cards->GetAllInTree<PVEBattleRewardUnit>()) {
    if (card->IsTurned()) continue;
    TweenScale::Begin(card->Host(), seconds, {0, 1, 1});
    co_await engine::RealSeconds(seconds);
    // Rolled just for show: nothing is added to the inventory or saved.
    const BattleReward* reward = Roll();
    card->Init(reward, PickUnit(*m_Battle, reward), false);
    TweenScale::Begin(card->Host(), seconds, Vector3(1));
  }
}

void PVEBattleRewardDialog::OnOnwards() {
  // The goal leaves the list at the end of a turn, so the dialog can't be closed from here while
  // the last card is still moving.
  if (m_GoalsToTick.empty()) CloseDialog();
}

REGISTER(PVEBattleRewardUnit)
REGISTER(PVEBattleRewardDialog)

}  // namespace game
