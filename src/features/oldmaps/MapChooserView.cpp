/*
 * Runs the screen where the player scrolls along the maps of a gate, starts battles and goes
 * through to the next maps. SetupMaps adds an entry for each map and the gate as the last child;
 * IsGate, NextEntry and BattleHere rely on this order when they match child indices with places in
 * GateMaps. Centring an entry stores its index in LastEntry and asks for a refresh, which sets the
 * buttons and signs. EnterPortal claims what is left, ends the gate and has GateReset build the
 * line again.
 */
#include "features/oldmaps/MapChooserView.h"

#include "battle/screen/BattleReadyDialog.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TweenWidget.h"
#include "features/older/quests/QuestEvents.h"
#include "features/oldmaps/GateRewards.h"
#include "features/oldmaps/MapEntries.h"
#include "features/oldmaps/MapPrototype.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/MapUtils.h"
#include "features/oldmaps/PVEBattleRewardDialog.h"
#include "features/worldmap/Lobby.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TransformExtensions.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/InTurn.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

using engine::SceneObject;

namespace {

MapTracking& Tracking() {
  return PlayerData::Get().Record<MapTracking>();
}

// What a table asks for may be missing: the battles can be fought on any map.
const SceneObject* TemplateOf(const MapPrototype& map) {
  // A missing prefab is logged and replaced, so the line keeps an entry for the map and the
  // indices still fit GateMaps.
  if (auto* original = engine::Resources::Find<SceneObject>("MapPrefabs/" + map.Template)) return original;
  LoggerHelper::Error("There is no map " + map.Template);
  return engine::Resources::Find<SceneObject>("MapPrefabs/Map_Low");
}

}  // namespace

// --- What hangs on the line ---

void MapChooserView::SetupMaps() {
  MapUtils::CheckMaps();
  TransformExtensions::DestroyAllChildren(Entries->Host());
  GateSave* gate = Tracking().CurrentGate();
  if (!gate) return;
  GateRewards::Prepare(*gate);
  for (const MapId& id : gate->GateMaps)
    if (MapSave* map = Tracking().FindMap(id))
      Entries->AddChild(TemplateOf(*map->Prototype))->Get<MapEntryTemplate>()->Init(*map);
  Entries->AddChild(engine::Resources::Find<SceneObject>("GatePrefabs/GatePrefab_Prototype"));
  Entries->Reposition();
  // Saved last, because Prepare may have drawn prizes and Init may have chosen slot contents.
  // Unsaved, they could turn out differently after a restart.
  Tracking().Save();
}

bool MapChooserView::IsGate(const SceneObject* entry) const {
  return entry == Entries->Host()->Child(Entries->Host()->ChildCount() - 1);
}

// Takes the first map in order that has either the next battle or an unopened chest, so a chest on
// an earlier map comes before the battle. If no map fits, place is the end: with three maps that
// gives index 3, the gate. Needs a current gate.
SceneObject* MapChooserView::NextEntry() const {
  const BattleSave* next = Tracking().CurrentBattle();
  const std::vector<MapId>& maps = Tracking().CurrentGate()->GateMaps;
  const auto place = std::ranges::find_if(maps, [&](const MapId& id) {
    return (next && MapId::Of(next->Id) == id) || Tracking().FindMap(id)->RewardClaimable();
  });
  return Entries->Host()->Child(static_cast<int>(place - maps.begin()));
}

void MapChooserView::Activate(AbstractGameState*) {
  Center->OnCentered += engine::Bind<&MapChooserView::OnCentered>(this);
  // At the gate the maps are faded out. They come back as soon as a drag begins, before another
  // entry is centred.
  Line->OnDragStarted += {this, [this] { ShowMaps(true); }};
  SetupMaps();
  MapTracking& tracking = Tracking();
  if (!tracking.CurrentGate()) return;
  const int last = tracking.LastEntry;
  const SceneObject& entries = *Entries->Host();
  // With three maps the children are 0 to 3. A LastEntry outside that range, such as -1 or 4,
  // falls back to the next entry.
  ShowAtOnce(last >= 0 && last < entries.ChildCount() ? entries.Child(last) : NextEntry());
  // The exchange clears the flag, so one win moves the line on once.
  if (std::exchange(tracking.HasJustWonMap, false)) GoOnSoon();
  const auto& [battle, reached, reachedNow] = tracking.Cards;
  // Shown only if a goal was newly reached. GoOn waits until the dialog is closed. The battle
  // isn't null then, as FromJson clears the goals when it can't find the battle.
  if (std::ranges::count(reachedNow, true) > 0)
    DialogManager::QueueDialog<PVEBattleRewardDialog>()->SetData(*battle, reached, reachedNow);
}

void MapChooserView::ShowAtOnce(const SceneObject* entry) {
  // A spring still running would pull the line away from its new place. An entry at x = 300 in
  // this view moves the line by -300, which brings it to 0.
  Line->StopSpring();
  Line->MoveBy({-Host()->ToLocal(entry->Position()).x, 0});
}

void MapChooserView::GoOnSoon() {
  // A second call starts the wait anew instead of leaving two routines that both move the line.
  StopRoutine(m_GoingOn);
  m_GoingOn = StartRoutine(GoOn());
}

engine::Routine MapChooserView::GoOn() {
  constexpr float look = 1;  // at the map that he has won
  co_await engine::Seconds(look);
  while (DialogManager::IsDialogShowing()) co_await engine::NextFrame();
  // NextEntry is asked only after the wait, so a chest opened in the meantime no longer holds the
  // line back.
  Center->CenterOn(NextEntry());
}

// --- What can be done there ---

void MapChooserView::OnCentered(SceneObject* entry) {
  if (!entry) return;
  const auto entries = Entries->Host()->Children();
  // Must be set before the refresh, as BattleHere goes by LastEntry and not by the centred entry.
  Tracking().LastEntry = static_cast<int>(std::ranges::find(entries, entry) - entries.begin());
  if (!IsGate(entry)) MapSpeech->SetTerm(InTurn({"OldMaps/Practice", "OldMaps/Folds", "OldMaps/Uphill"}));
  ShowMaps(!IsGate(entry));
  RefreshSoon();
}

// The signs beside the gate need their place.
void MapChooserView::ShowMaps(bool areShown) {
  constexpr float seconds = 0.25f;
  // The entries are faded but not removed, so they keep their indices.
  for (SceneObject* entry : Entries->Host()->Children())
    if (!IsGate(entry)) engine::ui::TweenAlpha::Begin(entry, seconds, areShown ? 1 : 0);
}

const BattleSave* MapChooserView::BattleHere() const {
  const int place = Tracking().LastEntry;
  const GateSave* gate = Tracking().CurrentGate();
  // The gate's index equals the number of maps, so at the gate there is no battle to offer.
  if (!gate || place < 0 || place >= std::ssize(gate->GateMaps)) return nullptr;
  const MapSave* map = Tracking().FindMap(gate->GateMaps[place]);
  for (const BattleSave& battle : map->Battles)
    if (battle.IsOpen() && !battle.Has(GateObjective::Victory)) return &battle;
  // Reached only when no open battle here is still to be won. If the first battle is won with a
  // star missing and the second is open but not won, the loop above has already returned the
  // second.
  for (const BattleSave& battle : map->Battles)
    if (battle.IsOpen() && std::ranges::count(battle.Objectives, false) > 0) return &battle;
  return nullptr;
}

void MapChooserView::Refresh() {
  const SceneObject* entry = Center->Centered();
  const GateSave* gate = Tracking().CurrentGate();
  if (!entry || !gate) return;
  AtMap->SetActive(!IsGate(entry));
  ShowGate(IsGate(entry));
  BattleButton->SetActive(BattleHere());
  GateName->SetParameter("Value", std::to_string(gate->Number));
  const bool isShut = Tracking().PortalLevel() == 0;
  GateSpeech->SetTerm(isShut ? "OldMaps/Shut" : "OldMaps/Open");
  // Only the look changes: OnGoThrough still takes the click while the gate is shut and answers
  // with a tip.
  engine::ApplyStyle(*GoThroughButton, isShut ? "button-not-yet" : "button-main");
}

// The wider it is open, the louder it hums.
void MapChooserView::ShowGate(bool isShown) {
  // Without this, each refresh at the gate would start the hum again.
  if (AtGate->IsActiveSelf() == isShown) return;
  AtGate->SetActive(isShown);
  constexpr float louder = 4;
  const int level = Tracking().PortalLevel();
  // Levels 1, 2 and 3 give 0, 4 and 8.
  if (isShown && level > 0) engine::PlaySound("gate-hums", AtGate, louder * static_cast<float>(level - 1));
}

void MapChooserView::OnBattle() {
  if (const BattleSave* battle = BattleHere())
    DialogManager::PopDialog<BattleReadyDialog>()->OnInit(battle->Id);
}

// --- Through the gate ---

void MapChooserView::OnGoThrough() {
  if (Tracking().PortalLevel() == 0) return TipDialog::Show("UI_TOOLTIP_PORTAL_CLOSED");
  // A gate that is only partly open asks first: ClaimRest gives nothing for goals not reached, and
  // their prizes stay behind with the gate.
  if (Tracking().IsPortalWideOpen()) return EnterPortal();
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI_DIALOG_PORTAL_BODY",
                                                     engine::Bind<&MapChooserView::EnterPortal>(this));
}

void MapChooserView::EnterPortal() {
  constexpr float delay = 0.29f;
  MapTracking& tracking = Tracking();
  // The event and ClaimRest both work on the current gate, so they come before it is made
  // inactive.
  EventManager::QueueEvent(GateTransitionCompletedEvent{tracking.IsObjectiveDone(GateObjective::Victory),
                                                        tracking.IsObjectiveDone(GateObjective::Unharmed),
                                                        tracking.IsObjectiveDone(GateObjective::TimeLimit)});
  GateRewards::ClaimRest();
  tracking.CurrentGate()->IsActive = false;
  TransitionEffectManager::Instance()->StartTransitionSequence(GateReset(), nullptr, delay);
}

engine::Routine MapChooserView::GateReset() {
  SetupMaps();
  ShowAtOnce(NextEntry());
  // SetupMaps destroyed the entry that was in the middle, so one of the new ones has to be picked.
  Center->Recenter();
  co_return;
}

void MapChooserTopHud::OnBackButton() {
  Lobby::Return();
}

REGISTER(MapChooserState)
REGISTER(MapChooserView)
REGISTER(MapChooserTopHud)

}  // namespace game
