/*
 * Fills a map's entry on the line and draws its parts, as well as the gate and the goals beside
 * it. MapEntryTemplate::Init hands battle ids to the buttons, the map id to the chest, and the map
 * itself to the slots, which choose their child once. Buttons and chests keep only ids and look
 * the record up in MapTracking at each refresh or click. Rewards are claimed through GateRewards,
 * and battles start from a dialog.
 */
#include "features/oldmaps/MapEntries.h"

#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/album/UnitCards.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/older/onboarding/OBStepConditionMetEvent.h"
#include "features/oldmaps/GateRewards.h"
#include "features/oldmaps/MapChooserView.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "foundation/EventManager.h"
#include "foundation/RandomUtil.h"
#include "model/PlayerData.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/ToolTipHandler.h"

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
    // The choice is kept under the slot's name, so slots of the same name on one map share it.
    // emplace leaves an existing choice alone and tells through isNew whether one was added.
    auto [choice, isNew] = map.SlotChoices.emplace(Host()->Name(), 0);
    // A kept choice can be too high if the prefab has lost children: with three children only 0 to
    // 2 fit, so a kept 3 is drawn again.
    if (isNew || choice->second >= count) choice->second = RandomUtil::Next(count);
    for (int i = 0; i < count; ++i) Host()->Child(i)->SetActive(i == choice->second);
  }
};

// The gate: each goal that was reached in all battles before it lights a lantern, and opens it further.
class GatePortal final : public Refreshed {
 public:
  void Refresh() override {
    // The level counts the objectives that are done, so the names run from gate-0 to gate-3.
    Find<engine::ui::Sprite>()->SetSpriteName(engine::Format("gate-{0}", Tracking().PortalLevel()));
  }
};

// A goal for all battles before the gate: in how many the player has reached it, and what he gets then.
class GateObjectiveNode final : public Refreshed {
 public:
  GateObjective Objective = GateObjective::Victory;
  engine::Ref<engine::ui::Label> ObjectiveCountLabel;
  engine::Ref<engine::SceneObject> Done;
  engine::Ref<BaseItemCell> RewardCard;
  engine::Ref<engine::SceneObject> ClaimButton;
  FIELDS(Refreshed, Objective, ObjectiveCountLabel, Done, RewardCard, ClaimButton)

  void Refresh() override {
    GateSave* gate = Tracking().CurrentGate();
    if (!gate) return;
    // In the order of GateObjective, whose value is the index.
    constexpr const char* goals[] = {"BTL_OBJECTIVE_VICTORY", "BTL_OBJECTIVE_UNHARMED",
                                     "BTL_OBJECTIVE_TIMELY"};
    Get<ToolTipHandler>()->SetParam("Value", engine::Language::Text(goals[static_cast<int>(Objective)]));
    const GatePrize& prize = gate->PrizeFor(Objective);
    const bool isClaimable = Tracking().IsObjectiveClaimable(Objective);
    const bool isDone = Tracking().IsObjectiveDone(Objective);
    ObjectiveCountLabel->SetText(
        engine::Format("{0}/{1}", Tracking().CompletedCount(Objective), Tracking().Battles().size()));
    // What is claimable is also done, so one of three things shows: the count, such as 4/9, while
    // battles are missing; the button while the prize waits; or the done mark once it is claimed
    // or if there is no prize.
    ObjectiveCountLabel->Host()->SetActive(!isDone);
    Done->SetActive(isDone && !isClaimable);
    ClaimButton->SetActive(isClaimable);
    RewardCard->Host()->SetActive(prize.Reward != nullptr);
    if (!prize.Reward) return;
    ShowUnitCards(*RewardCard, *prize.Reward->GetRewardUnit(), prize.Reward->RewardAmount);
    RewardCard->SetReceived(prize.IsClaimed);
  }

  void OnCollect() {
    GateRewards::ClaimPrize(Objective);
    engine::PlaySound("reward.lands");
  }
  METHODS(Refreshed, OnCollect)
};

// The chest of a map. It opens when all battles there are won.
class MapRewardButton final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Locked, Unlocked, Claimed;
  FIELDS(Refreshed, Locked, Unlocked, Claimed)

  void Init(const MapId& map) {
    m_Map = map;
    RefreshSoon();
  }

  void Refresh() override {
    const MapSave* map = Tracking().FindMap(m_Map);
    Host()->SetActive(map && map->RewardChest());
    // Past this line map can't be null, since the button is active only if both a map and its
    // chest were found.
    if (!Host()->IsActiveSelf()) return;
    // Claimable rules out claimed, so exactly one of the three is active.
    Locked->SetActive(!map->RewardClaimable() && !map->RewardClaimed);
    Unlocked->SetActive(map->RewardClaimable());
    Claimed->SetActive(map->RewardClaimed);
  }

  void OnRewardClicked() {
    MapSave* map = Tracking().FindMap(m_Map);
    if (!map->RewardClaimable())
      return TipDialog::Show(map->RewardClaimed ? "OldMaps/Emptied" : "OldMaps/Chest");
    GateRewards::OpenChest(*map);
    // An opened chest no longer counts in NextEntry, so the line can move on to the next battle,
    // another chest or the gate.
    Host()->FindInParents<MapChooserView>()->GoOnSoon();
  }
  METHODS(Refreshed, OnRewardClicked)

 private:
  // An id and not a pointer, because MapTracking erases maps together with their gate.
  MapId m_Map;
};

REGISTER(AttachRandomMapSlot)
REGISTER(GatePortal)
REGISTER(GateObjectiveNode)
REGISTER(MapRewardButton)

}  // namespace

void MapEntryTemplate::Init(MapSave& map) {
  size_t next = 0;
  for (auto* button : Host()->GetAllInTree<MapBattleButton>()) {
    // Buttons take the battles in tree order. With five buttons and three battles, the last two
    // get none.
    if (next == map.Battles.size()) break;
    button->m_Battle = map.Battles[next++].Id;
    button->RefreshSoon();
  }
  for (auto* slot : Host()->GetAllInTree<AttachRandomMapSlot>()) slot->AssignSlotContents(map);
  for (auto* chest : Host()->GetAllInTree<MapRewardButton>()) chest->Init(map.Id);
}

void MapBattleButton::Refresh() {
  const BattleSave* battle = Tracking().FindBattle(m_Battle);
  // While Unlock waits, the battle still counts as new, and another refresh would start a second
  // routine.
  if (!battle || m_IsUnlocking) return;
  const bool isWon = battle->Has(GateObjective::Victory);
  // A newly unlocked battle is first drawn as locked, so that the player sees it open. Unlock then
  // marks it as seen and refreshes.
  const bool isNew = battle->Unlocked && !battle->UnlockSeen;
  Locked->SetActive(!battle->IsOpen() || isNew);
  Now->SetActive(battle->IsOpen() && !isWon && !isNew);
  Done->SetActive(isWon);
  // Stages count from 0, the labels from 1.
  for (const auto& number : {NowNumber, DoneNumber}) number->SetText(engine::ToText(m_Battle.StageId + 1));
  Stars->SetActive(battle->IsOpen() && !isNew);
  BlockLevelButton::ShowStars(*Stars, {battle->Objectives.begin(), battle->Objectives.end()});
  if (isNew) StartRoutine(Unlock());
}

engine::Routine MapBattleButton::Unlock() {
  m_IsUnlocking = true;
  constexpr float pause = 0.5f, seconds = 0.3f;
  co_await engine::Seconds(pause);
  // Looked up again, since the record may have gone during the pause.
  if (BattleSave* battle = Tracking().FindBattle(m_Battle)) {
    battle->UnlockSeen = true;
    if (battle->Prototype)
      EventManager::QueueEvent(
          OBStepConditionMetEvent{OBConditionType::BattleUnlockSeen, battle->Prototype->Id});
  }
  // Must be cleared before Refresh, which would otherwise return at once and leave the button
  // locked.
  m_IsUnlocking = false;
  Refresh();
  engine::PlaySound("star1.lands");
  auto* pop = engine::TweenScale::Begin(Now, seconds, engine::Vector3(1));
  // Grows from half to full size; BackOut overshoots a little before it settles.
  pop->From = engine::Vector3(0.5f);
  pop->Easing = engine::Easing::BackOut;
}

void MapBattleButton::OnBattleButton() {
  const BattleSave* battle = Tracking().FindBattle(m_Battle);
  // Only being open is asked for, not whether the battle was won before.
  if (!battle || !battle->IsOpen()) return TipDialog::Show("OldMaps/NotYet");
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(m_Battle);
}

REGISTER(MapBattleButton)
REGISTER(MapEntryTemplate)

}  // namespace game
