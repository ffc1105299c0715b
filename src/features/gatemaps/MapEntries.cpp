/*
 * Fills a map's scene from the player's save and keeps its battle buttons up to date.
 * MapEntryTemplate::Init hands the saved battles to the buttons and lets each random slot choose
 * its child. A button then reads its battle from MapTracking at each Refresh; one that is newly
 * unlocked is first shown locked, and the Unlock routine marks it as seen and refreshes it again.
 */
#include "features/gatemaps/MapEntries.h"

#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/gatemaps/MapTracking.h"
#include "features/older/onboarding/OBStepConditionMetEvent.h"
#include "foundation/EventManager.h"
#include "foundation/RandomUtil.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

MapTracking& Tracking() {
  return PlayerData::Get().Record<MapTracking>();
}

// A place on a map where one of its children stands: always the same one on the same map.
class AttachRandomMapSlot final : public engine::Component {
 public:
  void AssignSlotContents(MapSave& map) {
    const int count = Host()->ChildCount();
    // The host's name is the key, so two slots of the same name on one map share a choice, and
    // renaming a slot draws again.
    auto [choice, isNew] = map.SlotChoices.emplace(Host()->Name(), 0);
    // The 0 from emplace is just a placeholder until the draw. A saved choice is kept while it
    // fits: 2 stays with three children, but is drawn anew if only two are left.
    if (isNew || choice->second >= count) choice->second = RandomUtil::Next(count);
    for (int i = 0; i < count; ++i) Host()->Child(i)->SetActive(i == choice->second);
  }
};

// The gate: each goal that was reached in all battles before it lights a lantern, and opens it further.
class GatePortal final : public Refreshed {
 public:
  void Refresh() override {
    Find<engine::ui::Sprite>()->SetSpriteName(engine::Format("gate-{0}", Tracking().PortalLevel()));
  }
};

// In how many battles the player has reached a goal.
class GateObjectiveNode final : public Refreshed {
 public:
  GateObjective Objective = GateObjective::Victory;
  engine::Ref<engine::ui::Label> ObjectiveCountLabel;
  engine::Ref<engine::SceneObject> Done;
  FIELDS(Refreshed, Objective, ObjectiveCountLabel, Done)

  void Refresh() override {
    ObjectiveCountLabel->SetText(
        engine::Format("{0}/{1}", Tracking().CompletedCount(Objective), Tracking().Battles().size()));
    Done->SetActive(Tracking().IsObjectiveDone(Objective));
  }
};

REGISTER(AttachRandomMapSlot)
REGISTER(GatePortal)
REGISTER(GateObjectiveNode)

}  // namespace

void MapEntryTemplate::Init(MapSave& map) {
  size_t next = 0;
  for (auto* button : Host()->GetAllInTree<MapBattleButton>()) {
    // Buttons take battles in tree order. With five buttons and three battles, the last two keep
    // what they had.
    if (next == map.Battles.size()) break;
    button->m_Battle = map.Battles[next++].Id;
    button->RefreshSoon();
  }
  for (auto* slot : Host()->GetAllInTree<AttachRandomMapSlot>()) slot->AssignSlotContents(map);
}

void MapBattleButton::Refresh() {
  const BattleSave* battle = Tracking().FindBattle(m_Battle);
  // While Unlock waits, a refresh must not touch the button or start the routine a second time.
  if (!battle || m_IsUnlocking) return;
  const bool isWon = battle->Has(GateObjective::Victory);
  const bool isNew = battle->Unlocked && !battle->UnlockSeen;
  // A battle whose unlocking wasn't seen yet still looks locked, though it is open.
  Locked->SetActive(!battle->IsOpen() || isNew);
  Now->SetActive(battle->IsOpen() && !isWon && !isNew);
  Done->SetActive(isWon);
  // Stages count from 0, players from 1: StageId 4 is shown as 5.
  for (const auto& number : {NowNumber, DoneNumber}) number->SetText(engine::ToText(m_Battle.StageId + 1));
  Stars->SetActive(battle->IsOpen() && !isNew);
  BlockLevelButton::ShowStars(*Stars, {battle->Objectives.begin(), battle->Objectives.end()});
  if (isNew) StartRoutine(Unlock());
}

engine::Routine MapBattleButton::Unlock() {
  m_IsUnlocking = true;
  constexpr float pause = 0.5f, seconds = 0.3f;
  co_await engine::Seconds(pause);
  // Looked up again, since the save may have changed during the pause.
  if (BattleSave* battle = Tracking().FindBattle(m_Battle)) {
    battle->UnlockSeen = true;
    EventManager::QueueEvent(
        OBStepConditionMetEvent{OBConditionType::BattleUnlockSeen, battle->Prototype->Id});
  }
  // Must be cleared before Refresh, which would otherwise return at once. UnlockSeen is already
  // set by then, so Refresh doesn't start this routine again.
  m_IsUnlocking = false;
  Refresh();
  engine::PlaySound("star1.lands");
  auto* pop = engine::TweenScale::Begin(Now, seconds, engine::Vector3(1));
  pop->From = engine::Vector3(0.5f);
  pop->Easing = engine::Easing::BackOut;
}

void MapBattleButton::OnBattleButton() {
  const BattleSave* battle = Tracking().FindBattle(m_Battle);
  if (!battle || !battle->IsOpen()) return TipDialog::Show("OldMaps/NotYet");
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(m_Battle);
}

REGISTER(MapBattleButton)
REGISTER(MapEntryTemplate)

}  // namespace game
