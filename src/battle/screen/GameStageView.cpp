/*
 * Leads a battle's screen from loading to the result. Activate subscribes to the events and starts
 * the loading; the loaded event builds the scenery and starts the game, the started event brings
 * the HUD, and the ended event leads through the report to the result. In between, OnUpdate
 * watches the player's tower each frame. m_EndAt is zero until the battle has ended, and a revive
 * sets it back. A report can be sent by the waiting routine or by the back key, and m_IsReported
 * lets the first of them through.
 */
#include "battle/screen/GameStageView.h"

#include "battle.pb.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/modes/UnpaidBattle.h"
#include "battle/report/BattleOutcome.h"
#include "battle/screen/BattleAdverts.h"
#include "battle/screen/BattleFailDialog.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/screen/PausedDialog.h"
#include "battle/screen/SpeedToggleWidget.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/AbstractPickupWidget.h"
#include "battle/view/BattleAudioProfile.h"
#include "battle/view/CameraShake.h"
#include "battle/view/PixelPerfectCamera.h"
#include "battle/view/StageFactory.h"
#include "battle/view/SyncHPBar.h"
#include "data/GameConfig.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Widget.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/relics/RelicAttrDialog.h"
#include "foundation/AudioManager.h"
#include "foundation/CacheCleaner.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/PrivilegeData.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "net/CommandManager.h"
#include "settings/CheatsData.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/TipDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

using engine::SceneObject;
using engine::TweenPosition;

namespace {

constexpr int LastStageWithoutAi = 4, LastStageWithoutPause = 2;

// A missing tower doesn't totter, so callers may pass null. One without life does by this measure,
// which is why WatchTower also asks whether it stands.
bool IsTottering(const UnitInstance* tower) {
  return tower && tower->LifeAsPercent() < 1 / 3.f;
}

// There must be a battle already: the result of FindBattle is used unchecked. This holds for
// Mode() too, and so for Activate, which asks both before it loads.
const BattleId& Id() {
  return StageManager::FindBattle()->Id;
}

const BattleMode::Traits& Mode() {
  return BattleMode::Of(Id().Type);
}

}  // namespace

void PlayStageState::OnBackPressed() {
  if (auto* view = dynamic_cast<GameStageView*>(View())) view->OnBackPressed();
}

// Refuses while a battle is running; without a battle, or before and after the fight, saving is
// allowed.
bool PlayStageState::CanSaveData() const {
  const BattleInstance* battle = StageManager::FindBattle();
  return !battle || !battle->IsRunning;
}

engine::Routine PlayStageState::OnExit(GameStateTransitionOption transition) {
  CacheCleaner::RequestClean();
  co_await AbstractGameState::OnExit(std::move(transition));
}

// --- Coming and going ---

void GameStageView::Activate(AbstractGameState*) {
  // The listeners stand before Load starts, so that an event raised while loading finds its
  // handler. Cleanup has to remove the same five.
  EventManager::AddListener<GameLoadedEvent, &GameStageView::HandleGameLoaded>(this);
  EventManager::AddListener<GameStartedEvent, &GameStageView::HandleGameStarted>(this);
  EventManager::AddListener<PlayerReviveEvent, &GameStageView::HandleRevive>(this, EventManager::LOW);
  EventManager::AddListener<&GameStageView::HandleUnitDead>(this);
  EventManager::AddListener<&GameStageView::HandleGameEnded>(this);
  PauseButton->SetActive(!Id().IsOneOfTheFirst(LastStageWithoutPause));
  AiButton->SetActive(!Id().IsOneOfTheFirst(LastStageWithoutAi) && Mode().AutoPlay != AutoPlay::Never);
  AiLock->SetActive(Mode().AutoPlay != AutoPlay::Always && !PrivilegeData::MayPlayByItself());
  RelicAttrBtn->SetActive(UnLockManager::IsFunctionOpen(FunctionType::RELIC));
  TowerAttackWarning->SetActive(false);
  Alarm->SetActive(false);
  // Reads whether AiButton is active, so it has to come after the lines that set it. A mode that
  // always plays by itself needs neither the privilege nor the saved setting.
  m_IsAiOn =
      Mode().AutoPlay == AutoPlay::Always || (PrivilegeData::MayPlayByItself() && AiButton->IsActiveSelf() &&
                                              SettingUtil::GetPlayerInt(EPlayerSettingKey::PlayerAi) > 0);
  StartRoutine(Load());
}

// The camera and the world are made before the loading, because HandleGameLoaded already moves the
// camera. An exception ends here: it is logged and remembered in m_HasFailed.
engine::Routine GameStageView::Load() {
  m_Camera = engine::Instantiate(Cameras.Get());
  m_World = engine::Instantiate(World.Get());
  try {
    co_await StageManager::Instance()->LoadGame();
  } catch (...) {
    LoggerHelper::Except(std::current_exception());
    m_HasFailed = true;
  }
}

void GameStageView::HandleGameLoaded() {
  const Stage& stage = *StageManager::Instance()->CurrentStage;
  if (!CheatsData::IsOn(CheatFlag::UseEmptyStage)) m_Scenery = StageFactory::BuildStage(stage, nullptr);
  ShowRoad();
  StageManager::Instance()->StartGame();
  engine::Battle::Current()->IsPlaying = true;
}

// Each battle that isn't practice raises four counters: the total, the one since the last level,
// and those of the league and the season for its kind. One against players raises the two PvP ones
// and leaves the PvE ones.
void GameStageView::CountBattle() {
  if (Mode().IsPractice) return;
  auto& history = PlayerData::Get().Record<PlayerHistoryTracking>();
  using enum TrackedInfoKey;
  bool isPvP = StageManager::FindBattle()->IsPvP();
  for (TrackedInfoKey key :
       {TotalBattlePlayed, BattlePlayedBeforeLevelUp, isPvP ? PvpPlayedDuringLeague : PvePlayedDuringLeague,
        isPvP ? PvpPlayedDuringSeason : PvePlayedDuringSeason})
    history.IncrementTrackedInfo(key);
}

// The tower, or for a boss without one the boss. None where enemies come in waves from nowhere.
static UnitInstance* FindOpponent(const ArmyInstance& army) {
  UnitInstance* tower = army.TowerUnit();
  // The condition is "a tower, or no units at all". Without either, the null tower is returned,
  // and ShowTowers hides the bar.
  return tower || army.Units().empty() ? tower : army.Units().front().Get();
}

void GameStageView::HandleGameStarted() {
  CountBattle();
  // A report is handed over from the very start of the battle. Report replaces it with one of the
  // end, and SendReport with the one it sends.
  if (!Mode().IsPractice) UnpaidBattle::Keep(ReportLeft());
  // Activate could only choose the state; it takes a move in the started game to make it work.
  SetPlayerAiState(m_IsAiOn);
  StageManager& stage = *StageManager::Instance();
  if (BattleAdverts::BeginsWithFullPot(Id())) stage.Play(PlayerMoveKind::FillMana);
  if (CheatsData::IsOn(CheatFlag::IgnoreCosts)) stage.Play(PlayerMoveKind::IgnoreCosts);
  if (CheatsData::IsOn(CheatFlag::IgnoreUnitCooldown)) stage.Play(PlayerMoveKind::IgnoreUnitCooldown);
  if (CheatsData::IsOn(CheatFlag::DisableEnemyAI)) stage.Cheat(BattleCheat::StopEnemy);
  if (CheatsData::IsOn(CheatFlag::DisableBattleFSM)) stage.Cheat(BattleCheat::StopScript);
  ShowTowers();
  BattleAudioProfile::Of(StageManager::FindBattle()->Prototype).StartMusic();
  ShowHud(true);
  if (GameConfig::Get().SpectatorCameraEnabled) StartRoutine(HandleSpectatorCamera());
}

// Takes back what HandleGameEnded did: the end time, the disabled camera, the hidden HUD and the
// speed. The towers are read anew, so that hits from before the revive raise no warning.
void GameStageView::HandleRevive() {
  m_EndAt = 0;
  ShowTowers();
  ShowRoad();
  WorldCamera()->SetEnabled(true);
  SpeedWidget->Reset();
  BattleAudioProfile::Of(StageManager::FindBattle()->Prototype).StartMusic();
  SetPlayerAiState(m_IsAiOn);
  ShowHud(true);
}

void GameStageView::Cleanup(AbstractGameState*) {
  EventManager::RemoveListener<GameLoadedEvent, &GameStageView::HandleGameLoaded>(this);
  EventManager::RemoveListener<GameStartedEvent, &GameStageView::HandleGameStarted>(this);
  EventManager::RemoveListener<PlayerReviveEvent, &GameStageView::HandleRevive>(this);
  EventManager::RemoveListener<&GameStageView::HandleUnitDead>(this);
  EventManager::RemoveListener<&GameStageView::HandleGameEnded>(this);
  // The view made these three itself, in Load and HandleGameLoaded, so it destroys them here,
  // before the stage is cleaned up.
  for (auto* object : {&m_Camera, &m_World, &m_Scenery}) Destroy(object->Get());
  StageManager::Instance()->Cleanup();
}

// Usable once Load has made m_Camera.
CameraManipulator* GameStageView::WorldCamera() const {
  return m_Camera->Get<CameraManipulator>();
}

// --- Its parts ---

void GameStageView::ShowRoad() {
  auto& view = *m_Camera->Get<PixelPerfectCamera>();
  // ComeCloser leaves the view enlarged when a tower has fallen, so a revived battle has to be set
  // back to 1.
  view.Zoom = 1;
  view.FitToScreen();
  const Stage& stage = *StageManager::Instance()->CurrentStage;
  WorldCamera()->LookAtRoad(stage.LeftTowerLoc.x, stage.RightTowerLoc.x);
}

// The resting place is 0, and "outside" is the height beyond the edge: 400 for the upper part,
// -400 for the lower. On the way in the start is set too, so the part comes from outside wherever
// it was before.
static void Slide(SceneObject* part, float outside, bool isShown) {
  constexpr float seconds = 0.26f;
  auto* tween = TweenPosition::Begin(part, seconds, {0, isShown ? 0 : outside, 0});
  if (isShown) tween->From = {0, outside, 0};
  tween->Easing = engine::Easing::CubicOut;
}

// Slides the upper and the lower part in, or out.
void GameStageView::ShowHud(bool isShown) {
  Slide(UpperPart, 400, isShown);
  ShowCards(isShown);
}

// Separate from ShowHud because ShowFall sends the cards away while the upper part stays.
void GameStageView::ShowCards(bool areShown) {
  Slide(LowerPart, -400, areShown);
}

void GameStageView::ShowTowers() {
  UnitInstance* opponent = FindOpponent(*StageManager::Instance()->EnemyArmy);
  EnemyTowerBar->SetTrackedUnit(opponent);
  EnemyTowerBar->Host()->SetActive(opponent);
  UnitInstance* tower = StageManager::Instance()->PlayerArmy->TowerUnit();
  PlayerTowerBar->SetTrackedUnit(tower);
  // The life from which WatchTower measures the next loss. With both times at 0 no hit counts as
  // unseen, and the bell may ring again.
  m_TowerLife = tower ? tower->Life() : 0;
  m_LastTowerHit = m_LastTowerLook = 0;
  m_BellBegan.reset();
}

// Shows the state and plays it as a move, but doesn't save it. Only a tap on the button does that,
// so the start of a battle and a revive leave the player's setting as it is.
void GameStageView::SetPlayerAiState(bool isOn) {
  m_IsAiOn = isOn;
  engine::ApplyStyle(*AiButton->Get<engine::ui::Button>(), isOn ? "button-small-chosen" : "button-small");
  if (!isOn) AiKey->SetLocalEuler({0, 0, 0});
  StageManager::Instance()->Play(isOn ? PlayerMoveKind::AutoPlayOn : PlayerMoveKind::AutoPlayOff);
}

void GameStageView::OnCovered(bool isCovered) {
  for (const auto& part : {UpperPart, LowerPart})
    part->Get<engine::ui::Widget>()->SetAlpha(isCovered ? 0 : 1);
}

// The mode is asked before the privilege: where the battle always plays by itself, gaining the
// privilege would change nothing. The saved value is what Activate reads for the next battle.
void GameStageView::OnAiBtnClick() {
  if (Mode().AutoPlay == AutoPlay::Always) return TipDialog::Show("GvGGameStageView/MustUseAI");
  if (!PrivilegeData::MayPlayByItself()) return TipDialog::Show("WatchAD/ToGetAiPrivilege");
  SetPlayerAiState(!m_IsAiOn);
  SettingUtil::SetPlayerInt(EPlayerSettingKey::PlayerAi, m_IsAiOn);
}

void GameStageView::OnClickRelicAttrBtn() {
  DialogManager::PopDialog<RelicAttrDialog>();
}

void GameStageView::OnUpdate() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle || !battle->IsRunning) return;
  if (CheatsData::IsCheatable() && engine::Input::WentDown(engine::Key('E')))
    StageManager::Instance()->Play(PlayerMoveKind::GiveUp);
  constexpr float degreesASecond = 90;
  // The key turns by 90 degrees a second, a full round in four. SetPlayerAiState puts it upright
  // when this stops.
  if (m_IsAiOn)
    AiKey->SetLocalEuler(AiKey->LocalEuler() -
                         engine::Vector3(0, 0, degreesASecond * engine::Clock::FrameTime()));
  WatchTower();
  const StageManager& stage = *StageManager::Instance();
  // Either tower is enough, and this is asked anew each frame, so the drums end when neither
  // totters any more.
  AudioManager::Instance()->SetDrums(IsTottering(stage.PlayerArmy->TowerUnit()) ||
                                     IsTottering(stage.EnemyArmy->TowerUnit()));
}

// Two warnings: of a hit that the player can't see, until he has looked; and, from the loss of the star on,
// of each blow. Once the tower rings its bell, which brings mana; and later it totters.
void GameStageView::WatchTower() {
  constexpr float secondsUnseen = 4;
  constexpr float bellRingsBelow = 0.65f, secondsOfBell = 5;  // as its brain says (brains/Tower.template)
  const UnitInstance* tower = StageManager::Instance()->PlayerArmy->TowerUnit();
  const bool isStanding = tower && tower->IsAliveAndViewable();
  const double now = engine::Clock::GameTime();
  // A hit is noticed as a drop below the life last recorded; no event is needed for it.
  if (isStanding && tower->Life() < m_TowerLife) {
    m_TowerLife = tower->Life();
    m_LastTowerHit = now;
  }
  const double sinceHit = now - m_LastTowerHit;

  const bool isSeen = isStanding && WorldCamera()->ContainsPosition(tower->PositionX());
  // This has to come after the hit is noted. A hit in view gets the same time for both, which is
  // not later, so no warning shows. A hit at 10 s out of view warns until 14 s, or until the
  // camera reaches the tower.
  if (isSeen) m_LastTowerLook = now;
  TowerAttackWarning->SetActive(isStanding && m_LastTowerHit > m_LastTowerLook && sinceHit < secondsUnseen);

  const bool isTottering = isStanding && IsTottering(tower);
  // Tottering still shows the state of the last frame, so this must stand before SetActive. The
  // sound then plays once as the tottering begins, not in each frame.
  if (isTottering && !Tottering->IsActive()) engine::PlaySound("tower.alarm");
  Tottering->SetActive(isTottering);

  // Without a standing tower life is 0, and the alarm stays off. Otherwise it lasts 1.5 s after a
  // blow, or 3 s while the tower totters, and a new blow starts the time again.
  const float life = isStanding ? tower->LifeAsPercent() : 0, secondsOfAlarm = isTottering ? 3 : 1.5f;
  Alarm->SetActive(life > 0 && life < UnharmedLife && sinceHit < secondsOfAlarm);
  // Set once and kept until ShowTowers, so a tower that is healed above 65% and falls below it
  // again doesn't announce a second bell. The check for standing is needed because life is 0
  // without a tower.
  if (isStanding && life < bellRingsBelow && !m_BellBegan) m_BellBegan = now;
  // Tottering goes before the bell. With the bell at 20 s its text stays until 25 s, and then the
  // plain one returns.
  AlarmText->SetTerm(isTottering                                         ? "Battle/Alarm/Tottering"
                     : m_BellBegan && now - *m_BellBegan < secondsOfBell ? "Battle/Alarm/Bell"
                                                                         : "Battle/Alarm");
}

// The player's tower stands at the left end, at MinX. As soon as the camera has it in view,
// WatchTower takes the warning away.
void GameStageView::OnClickTowerWarning() {
  constexpr float strength = 20;
  WorldCamera()->SlideTo(WorldCamera()->MinX, strength);
}

// The window and the back key come through here as well, so these checks serve all three. Whether
// the battle is against players is not asked here; the other two callers do that themselves.
void GameStageView::OnPauseBtnClick() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle || !battle->IsRunning || battle->IsDecided() || DialogManager::CurrentDialog()) return;
  DialogManager::ForceDialog<PausedDialog>();
}

// Leaving the window pauses the battle, except against players. So does the device's back key, even where the
// screen has no button for it yet.
void GameStageView::OnPause(bool isPaused) {
  const BattleInstance* battle = StageManager::FindBattle();
  // Coming back to the window does nothing, so the battle stays paused until the dialog is closed.
  if (isPaused && battle && !battle->IsPvP()) OnPauseBtnClick();
}

void GameStageView::OnBackPressed() {
  // Before the end the back key pauses, and does nothing against players. After it, the key leaves
  // the battle.
  if (m_EndAt == 0) {
    if (!StageManager::FindBattle()->IsPvP()) OnPauseBtnClick();
    return;
  }
  // The player leaves before the answer with the rewards is there, so he takes them unseen.
  if (!Mode().IsPractice) {
    // Does nothing if Report has sent it already. It must come before the rewards are fetched,
    // since they answer this report.
    SendReport();
    AcceptRewardCommand.Fetch();
  }
  TransitionEffectManager::ChangeState<MainScreenState>();
}

// Keeps the middle of the fight in view while the player only watches.
engine::Routine GameStageView::HandleSpectatorCamera() {
  constexpr float interval = 1, strength = 1;
  // The wait stands in the loop's head, so "continue" passes through it too. In the body it would
  // be skipped, and the loop would spin without end while the battle isn't running.
  for (;; co_await engine::RealSeconds(interval)) {
    if (!StageManager::FindBattle()->IsRunning) continue;
    // The lists run from left to right, so the last of ours and the first of theirs face each
    // other. At 2 and 6 the camera goes to 4; if one side is empty or its foremost unit is gone,
    // it goes to 0.
    const auto& ours = StageManager::Instance()->PlayerArmy->UnitsByPlace();
    const auto& theirs = StageManager::Instance()->EnemyArmy->UnitsByPlace();
    bool isFight = !ours.empty() && !theirs.empty() && ours.back() && theirs.front();
    WorldCamera()->SlideTo(isFight ? (ours.back()->PositionX() + theirs.front()->PositionX()) / 2 : 0,
                           strength);
  }
}

// --- The end ---

// One after the other, from the front.
static engine::Routine Celebrate(engine::Pin<ArmyInstance> army) {
  // A copy, because the army may change during the waits. For the same reason each unit is checked
  // just when its turn comes; one that is left out costs no wait.
  std::vector<engine::Ref<UnitInstance>> units = army->UnitsByPlace();
  // An army that isn't flipped faces right, so its front is at the end of the list.
  if (!army->Flip) std::ranges::reverse(units);
  constexpr float interval = 5 / 60.f;
  for (const auto& unit : units) {
    if (!unit || !unit->IsAliveAndViewable() || !unit->SkeletonAnim) continue;
    if (unit->SkeletonMotion) unit->SkeletonMotion->ClearLocomotion();
    unit->SkeletonAnim->Play(0, "Victory_01", true);
    co_await engine::Seconds(interval);
  }
}

// A tower falls. The camera goes there, the picture stands still for a moment, then it goes down in slow
// motion. The player's cards leave the screen.
void GameStageView::HandleUnitDead(const UnitDeadEvent& event) {
  if (event.Unit->Prototype->UnitType == UnitType::Tower) StartRoutine(ShowFall(event.Unit->PositionX()));
}

// The waits are in real seconds, since game time stands still at scale 0 and would never end the
// first. The picture stops for 0.15 s, then runs at 0.4 for 1 s. The scale is requested under this
// view's name, so its removal leaves the player's chosen speed alone.
engine::Routine GameStageView::ShowFall(float x) {
  constexpr float stopped = 9 / 60.f, slowness = 0.4f, stretched = 1;
  StartRoutine(ComeCloser(x));
  ShowCards(false);
  m_Camera->Get<CameraShake>()->Shake(1.5f, 0.6f, 0.11f);
  TimeManager::RequestTimeScale(this, 0);
  co_await engine::RealSeconds(stopped);
  TimeManager::RequestTimeScale(this, slowness);
  co_await engine::RealSeconds(stretched);
  TimeManager::RemoveTimeScale(this);
}

// Zooms in on the place, within the edges of the view: beyond them nothing is drawn.
engine::Routine GameStageView::ComeCloser(float x) {
  constexpr float close = 1.4f, seconds = 0.6f, strength = 20;
  CameraManipulator& camera = *WorldCamera();
  auto& view = *m_Camera->Get<PixelPerfectCamera>();
  // The edges as they were before zooming. The room is added to these in each frame; added to the
  // camera's current ones it would pile up.
  const float minX = camera.MinX, maxX = camera.MaxX;
  for (float part = 0; part < 1; co_await engine::NextFrame()) {
    // The last step is cut to exactly 1, so the zoom ends at 1.4 whatever the frame rate. Real
    // time is needed because the game may stand still meanwhile.
    part = std::min(part + engine::Clock::RealFrameTime() / seconds, 1.f);
    view.Zoom = glm::mix(1.f, close, Ease(engine::Easing::CubicOut, part));
    view.FitToScreen();
    // Half of the width that zooming takes from the view, which is how much further its middle may
    // go before an edge shows. At zoom 1.4 the view loses 0.286 of its width: with a ScreenWidth
    // of 1000 and a TextureSize of 100 that makes 1.43 on each side.
    const float room = view.ScreenWidth * (1 - 1 / view.Zoom) / view.TextureSize / 2;
    camera.MinX = minX - room;
    camera.MaxX = maxX + room;
    camera.SlideTo(x, strength);
  }
}

void GameStageView::HandleGameEnded(const GameEndedEvent& event) {
  constexpr float strength = 5, seconds = 1.2f;  // the tower lies already
  const bool isWon = event.PlayerWon;
  if (isWon && !Mode().IsPractice)
    PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::TotalBattleWon);
  CameraManipulator* camera = WorldCamera();
  // Looks at the loser's end: the right one after a victory, the left one after a defeat.
  camera->SlideTo(isWon ? camera->MaxX : camera->MinX, strength);
  camera->SetEnabled(false);
  ShowHud(false);
  TowerAttackWarning->SetActive(false);
  Alarm->SetActive(false);
  // From here on the back key leaves instead of pausing. ShowEnd counts down to this time.
  m_EndAt = engine::Clock::RealTime() + seconds;  // the battle has a game time of its own
  TimeManager::RemoveTimeScale(SpeedWidget);      // the end is seen as it is, however fast he played

  const StageManager& stage = *StageManager::Instance();
  StartRoutine(Celebrate(isWon ? stage.PlayerArmy : stage.EnemyArmy));
  // Must be reset before a report can be sent: after a revive the battle ends a second time, and
  // the flag would still be set from the first.
  m_IsReported = false;
  StartRoutine(Mode().IsPractice ? EndPractice(isWon) : Report());
}

// Not a coroutine itself: the report is built and the mode told at once, and only ShowEnd's
// routine is handed back to run. Nothing is sent, so the reply is an empty one.
engine::Routine GameStageView::EndPractice(bool isWon) {
  const ::BattleEndRequest report = ReportEnd(isWon, ReportBattle());
  if (auto update = Mode().End) update(report, {});
  return ShowEnd(report, {});
}

// What lies on the road can still be taken before, unless the player goes.
engine::Routine GameStageView::Report() {
  // Handed over before the wait, which lasts as long as something lies on the road. SendReport
  // doesn't use this one but builds its own afterwards.
  UnpaidBattle::Keep(ReportEnd(StageManager::FindBattle()->Win, ReportBattle()));
  while (AbstractPickupWidget::IsAnyLeft()) co_await engine::NextFrame();
  SendReport();
}

void GameStageView::SendReport() {
  // Sets the flag and looks at its old value in one step. If the player leaves while Report still
  // waits, the back key sends the report, and the routine finds true here and stops. So tasks and
  // statistics count a battle's end once.
  if (std::exchange(m_IsReported, true)) return;
  const bool isWon = StageManager::FindBattle()->Win;
  const ::BattleUpdate report = ReportBattle();
  LogStatistics(report);
  for (const TaskProgress& progress : ProgressBy(report, Id().Type, isWon))
    PlayerData::Get().OnUpdateTaskCount(progress);
  const ::BattleEndRequest request = ReportEnd(isWon, report);
  // The request is captured as a copy, because the reply comes long after this method has
  // returned.
  auto show = [this, request](const ::BattleEndResponse& reply) { StartRoutine(ShowEnd(request, reply)); };
  LoggerHelper::Info(" battleEnd.BattleTime -- " + std::to_string(request.battletime()));
  // Kept before it is sent, and neither of the callbacks for failure and giving up takes it back.
  // Giving up tells the player so with a tip.
  UnpaidBattle::Keep(request);
  auto command = EndBattleCommand.Send(request, {this, show});
  command->CallOnFailure({this, [] { TransitionEffectManager::ChangeState<MainScreenState>(); }});
  CommandManager::Instance()->ShowSpinnerWhenLate(*command);
  command->GiveUpCallBack = {this, [] {
                               TransitionEffectManager::ChangeState<MainScreenState>(
                                   nullptr, [] { TipDialog::Show("Tip/BattleKept"); });
                             }};
}

// Story rewards and the others become one list, the story's first. After a practice battle the
// reply is empty, and so is the list.
static void ShowResult(const ::BattleEndRequest& report, const ::BattleEndResponse& reply) {
  ::RewardList rewards = reply.storyreward();
  rewards.MergeFrom(reply.reward());
  // Bosses and endless battles end with what was reached, won or lost.
  if (!report.iswin() && dynamic_cast<const PvEBattlePrototype*>(&StageManager::FindBattle()->Prototype))
    DialogManager::QueueDialog<BattleFailDialog>()->SetData(report.battleupdate(), rewards);
  else
    DialogManager::QueueDialog<BattleWinDialog>()->SetData(report.battleupdate(), rewards);
}

// Both messages are taken by value, as the routine outlives the callback whose reply is only a
// reference.
engine::Routine GameStageView::ShowEnd(::BattleEndRequest report, ::BattleEndResponse reply) {
  constexpr float quiet = 0.3f;  // before the last piece
  // Fits the music to the end time. If the reply comes 0.5 s after the end, this waits 0.4 s, the
  // silence takes 0.3 s, and the closing piece starts at 1.2 s.
  co_await engine::RealSeconds(static_cast<float>(m_EndAt - engine::Clock::RealTime()) - quiet);
  AudioManager::Instance()->StopMusic();
  co_await engine::RealSeconds(quiet);
  BattleAudioProfile::Of(StageManager::FindBattle()->Prototype).PlayStinger(report.iswin());
  AudioManager::Instance()->QueueMusic(engine::Resources::Find<engine::AudioClip>("Music/main"), true);

  // Taps that were meant for the cards decide nothing.
  constexpr float late = 1;
  // Lives in the routine's frame, and so until the routine ends.
  InputBlock block;
  if (auto show = Mode().ShowEnd)
    show(report, reply);
  else
    ShowResult(report, reply);
  // Nothing follows this wait; it keeps the block alive for a second after the result was opened.
  co_await engine::RealSeconds(late);
}

REGISTER(PlayStageState)
REGISTER(GameStageView)

}  // namespace game
