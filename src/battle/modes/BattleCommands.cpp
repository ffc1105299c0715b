/*
 * Takes a battle from the player's wish to its rewards. StartBattle makes sure that the stage can
 * be loaded, then asks the server, or for practice makes the answer itself. Either answer goes to
 * OpenBattle, which sets up the battle and then both armies in the StageManager, and lets
 * EnterStage change the screen under the transition effect. What differs between kinds of battle
 * comes from their BattleMode::Traits, where an optional step that is null is skipped. The mark in
 * UnpaidBattle that a battle was asked for is set before the request, and cleared by its answer,
 * its failure or the taking back.
 */
#include "battle/modes/BattleCommands.h"

#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/modes/UnpaidBattle.h"
#include "battle/screen/GameStageView.h"
#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/worldmap/Lobby.h"
#include "foundation/RandomUtil.h"
#include "model/EquipData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RelicSuitData.h"
#include "model/RewardManager.h"
#include "model/SkinData.h"
#include "model/TaskProgress.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

const Command<BattleStartRequest, BattleStartResponse> StartBattleCommand("battle.start",
                                                                          {.SpinnerDelay = 0.8f});

const Command<BattleUpdateRequest> BattleUpdateCommand("battle.update", {.HasSpinner = false});

// Converts by number, so both enums have to keep the same values. A type without an entry throws
// in BattleMode::Of.
static const BattleMode::Traits& ModeOf(::BattleType type) {
  return BattleMode::Of(static_cast<BattleType>(type));
}

const Command<BattleEndRequest, BattleEndResponse> EndBattleCommand(
    "battle.end",
    [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      // Comes before the check for instance 0, so that what the server returns for a battle that
      // couldn't begin is booked too.
      RewardManager::HandleRewardList(reply.reward(), {.OpenWnd = false});
      // TakeBackStart sends an empty report, whose id is 0. Its type says nothing either, so no
      // mode may be asked about it.
      if (request.instanceid() == 0) return UnpaidBattle::SetAsked(false);  // it was never fought
      // With a story reward the battle stays remembered, until AcceptRewardCommand has fetched it
      // and forgets it there.
      if (!reply.has_storyreward()) UnpaidBattle::Forget();
      if (auto update = ModeOf(request.battletype()).End) update(request, reply);
      player.OnRefreshPrivilege();
      PushGiftPackage::TriggerPushGift({PushGiftTrigger::BattleEnd, BattleId::Of(request)});
    },
    // Without a spinner, as the player still looks at the end of the battle, and may leave. An error is only
    // shown there: a battle that is reported again, perhaps during another one, may have been paid already.
    // One that was kept without a line is reported at the next login, when the player may have asked for
    // another one already. Once that has begun, the server takes no report of the one before.
    {.HasSpinner = false, .IsSentFirst = true, .Fail = [](const ::Error* error) {
       const BattleInstance* battle = StageManager::FindBattle();
       if (battle && !battle->IsRunning) CommandBase::ShowError(error);
     }});

const Command<BattleSweepRequest, BattleSweepResponse> SweepBattleCommand(
    "battle.sweep",
    [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      // Has to come before the costs: the rewards may raise the player's level, and the comparison
      // below looks for that.
      RewardManager::HandleRewardList(reply.reward(), {.IsThree = request.battletype() == ::STORY});
      // SweepBattle noted the level before it sent the request. If that was 9 and the rewards have
      // made it 10, the costs go the special way and 10 is noted; at 9 still, they go the usual
      // way.
      if (player.SweepBeforeLevel < player.PlayerLevel()) {
        player.SweepBeforeLevel = player.PlayerLevel();
        player.OnUseCostListSpecial(reply.cost());
      } else {
        player.OnUseCostList(reply.cost());
      }
      player.OnRefreshPrivilege();
      const BattleMode::Traits& mode = ModeOf(request.battletype());
      if (mode.Task != ETaskType()) player.OnUpdateTaskCount({mode.Task});
      if (mode.Sweep) mode.Sweep(reply);
    },
    {.Costs = Payment::InSteps});

namespace {

// False as well while another screen than that of the battle is open, as the cast gives null then.
bool HasLoadingFailed() {
  auto* view = dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView());
  return view && view->HasFailed();
}

// Ends a battle that has begun on the server but can't begin here. Its price is paid back.
void TakeBackStart() {
  // The report stays empty on purpose: the handler of the reply knows by the id 0 that there was
  // no battle, and stops after the rewards.
  EndBattleCommand.Send(::BattleEndRequest());
}

// The effect covers the screen until the battle begins, or until the player is back.
engine::Routine EnterStage() {
  DialogManager::CloseAll();
  GameStateManager::SwitchToState<PlayStageState>();
  constexpr double longest = 20;
  // Real time, so that the limit holds whatever the clock of the game does.
  double end = engine::Clock::RealTime() + longest;
  // Ends when the battle runs, when it is gone, when loading has failed, or after 20 seconds.
  while (engine::Clock::RealTime() < end && StageManager::FindBattle() &&
         !StageManager::FindBattle()->IsRunning && !HasLoadingFailed())
    co_await engine::NextFrame();
  // Running out of time is no failure: the effect ends, and the player stays on the screen of the
  // battle.
  if (!HasLoadingFailed()) co_return;
  // The server knows nothing of a practice, so there is nothing to take back.
  if (!BattleMode::Of(PlayerData::Get().CurBattleId.Type).IsPractice) TakeBackStart();
  GameStateManager::SwitchToState<MainScreenState>();
  while (GameStateManager::Transitioning()) co_await engine::NextFrame();
  // Told only once the change of screens is over, so that the message appears on the main screen.
  TipDialog::Refuse("Battle/NoRoad");
}

// The messages have no common base, so the caller names the getters of the id and of the number.
// The order of the list is kept.
template <class Message, class Id, class Number>
std::vector<ArmySupport::Help> Helps(const Messages<Message>& messages, Id id, Number number) {
  std::vector<ArmySupport::Help> helps;
  for (const Message& message : messages)
    helps.push_back({(message.*id)(), static_cast<int>((message.*number)())});
  return helps;
}

// The server may tell of more than what counts in a battle of this kind.
ArmySupport OwnSupport(BattleType type, const ::BattleStartResponse& reply) {
  using enum BattleType;
  // The answer to a practice is made by BeginPractice, which puts no relics into it. The player's
  // own are taken from his data instead.
  ArmySupport support{.Relics = BattleMode::Of(type).IsPractice ? PlayerData::Get().RelicSuitDic()
                                                                : BuildRelicSuits(reply.relic())};
  // Each kind of them knows in which battles it counts.
  support.GuildTechs = Helps(reply.tech(), &::GuildTech::id, &::GuildTech::level);
  if (type == GuildGvg) support.GvGBuffs = Helps(reply.bufflist(), &::GvgBuff::id, &::GvgBuff::count);
  if (type != Boss && type != Endless)
    support.BattleBuffs = Helps(reply.battlebuff(), &::BattleBuffInfo::buffid, &::BattleBuffInfo::buffcount);
  return support;
}

ArmySupport EnemySupport(BattleType type, const ::BattleStartResponse& reply) {
  ArmySupport support{.Relics = BuildRelicSuits(reply.targetrelic())};
  // Outside the guild war the other side gets its relics only, while the player's guild techs are
  // passed on in each kind of battle.
  if (type != BattleType::GuildGvg) return support;
  support.GuildTechs = Helps(reply.targettech(), &::GuildTech::id, &::GuildTech::level);
  support.GvGBuffs = Helps(reply.targetbuff(), &::GvgBuff::id, &::GvgBuff::count);
  return support;
}

// --- Practice ---

::BattleHero FighterOf(const HeroData& card, int64_t uuid) {
  ::BattleHero fighter;
  fighter.set_herouuid(uuid);
  fighter.set_configid(card.HeroId);
  fighter.set_star(card.Star);
  fighter.set_level(card.Level);
  fighter.set_skinid(card.WearSkin);
  // The id 0 stands for no equipment, so EquipData is only asked for when something is worn.
  if (card.WearEquipConfigId != 0) {
    fighter.mutable_wearequip()->set_configid(card.WearEquipConfigId);
    fighter.mutable_wearequip()->set_level(card.EquipData()->Level);
  }
  return fighter;
}

// Makes the answer with which the server would begin the battle.
::BattleStartResponse BeginPractice(const BattleId& id, const std::vector<int64_t>& heroUuids) {
  const PlayerData& player = PlayerData::Get();
  ::BattleStartResponse reply;
  for (int64_t uuid : heroUuids) {
    auto card = player.GetPlayerHero(uuid);
    // A card that the player doesn't have is left out, so the squad may be smaller than the list.
    if (!card) continue;
    ::BattleHero& fighter = *reply.add_hero() = FighterOf(*card, uuid);
    if (auto skins = player.GetSkinDataById(card->UnitProto->BaseUnitId()))
      fighter.mutable_skinidlist()->Assign(skins->SkinIDList.begin(), skins->SkinIDList.end());
  }
  // The right side of the assignment is evaluated first, before the new monster is added. The
  // first one therefore gets -1 - 0 = -1, the second -2, and no two are alike.
  for (const auto& enemy : BattleMode::Of(id.Type).Enemies(id))
    *reply.add_monster() = FighterOf(*enemy, -1 - reply.monster_size());  // a player's are positive
  reply.set_instanceid(RandomUtil::Next(std::numeric_limits<int>::max()));
  return reply;
}

// The server takes the price of a battle when it begins, so what it needs is looked for before.
bool CanBeFought(const BattleId& id) {
  return engine::Guarded([&id] {
    const AbstractBattlePrototype* row = StageManager::GetBattleConfigByBattleId(id);
    // Thrown rather than returned, so that a missing row is handled by Guarded in the same way as
    // a stage that doesn't load.
    if (!row) throw engine::EngineException("there is no battle " + id.ToText());
    Stage::Load(row->Stage);
  });
}

void BuildBattle(const BattleId& id, const ::BattleStartResponse& reply) {
  const BattleMode::Traits& mode = BattleMode::Of(id.Type);
  StageManager& stage = *StageManager::Instance();
  // A practice takes the row from its mode, which has to yield one, and a difficulty that is 0
  // unless the mode says otherwise. Else the StageManager works from the monsters in the reply.
  if (mode.IsPractice)
    stage.BuildBattle(id, *mode.Rules.Row(id), mode.Difficulty ? mode.Difficulty(id) : 0, reply.instanceid());
  else
    stage.BuildBattle(id, reply.instanceid(), reply.monster());
}

void BuildArmies(const BattleId& id, const ::BattleStartResponse& reply) {
  ArmySupport ours = OwnSupport(id.Type, reply), theirs = EnemySupport(id.Type, reply);
  // The last chance to change the supports, as they are moved into the armies below.
  if (auto prepare = BattleMode::Of(id.Type).Prepare) prepare(id, ours, theirs);

  // Endless waves have as many kinds of soldiers as the server names.
  constexpr int usual = 4;
  // With six monsters in an endless battle there are six kinds, with two there are still four.
  const int kinds = id.Type == BattleType::Endless ? std::max(reply.monster_size(), usual) : usual;
  const bool isEverybodyASoldier = id.IsGuildRogulike();
  StageManager::Instance()->SetArmies(
      engine::Make<ArmyInstance>(
          StageManager::BuildPlayerArmyByBattleHeroes(reply.hero(), usual, isEverybodyASoldier), true,
          std::move(ours)),
      engine::Make<ArmyInstance>(StageManager::BuildPlayerArmyByBattleHeroes(reply.monster(), kinds), false,
                                 std::move(theirs), kinds));
}

}  // namespace

bool OpenBattle(const BattleId& id, const ::BattleStartResponse& reply) {
  const BattleMode::Traits& mode = BattleMode::Of(id.Type);
  // Asked before anything is changed: after a no, the current battle, the count of the task and
  // the stage are as they were.
  if (mode.Begin && !mode.Begin(id, reply)) return false;
  PlayerData& player = PlayerData::Get();
  // EnterStage reads it when loading fails, to know whether the server has to take the battle
  // back.
  player.CurBattleId = id;
  if (mode.Task != ETaskType()) player.OnUpdateTaskCount({mode.Task});
  BuildBattle(id, reply);
  BuildArmies(id, reply);
  TransitionEffectManager* transitions = TransitionEffectManager::Instance();
  // EnterStage waits for the battle that has just been built, so both armies must be in place
  // before it starts.
  transitions->StartTransitionSequence(EnterStage(), transitions->BattleTransitionEffect);
  return true;
}

// A reason of the mode itself goes before the price. A battle that costs nothing doesn't ask the
// purse at all, and for Physical there is a message of its own.
Refusal WhyNotFight(const BattleId& id) {
  const BattleMode::Traits& mode = BattleMode::Of(id.Type);
  if (Refusal notNow = mode.WhyNot ? mode.WhyNot(id) : Refusal()) return notNow;
  const Price price = mode.Price(id);
  if (price.Amount == 0) return {};
  return price.IsIn(PlayerDataKey::Physical) ? price.WhyNotPay("Error/29") : price.WhyNotPay();
}

// What holds for whatever squad goes is told first, and the missing tower only when nothing else
// stands in the way.
Refusal WhyNotFight(const BattleId& id, const FormationData& squad) {
  if (Refusal whoeverGoes = WhyNotFight(id)) return whoeverGoes;
  return squad.Tower() ? "" : "UI/Formation/Error2";
}

void StartBattle(const BattleId& id, const std::vector<int64_t>& heroUuids, engine::Callback<> failed) {
  if (!CanBeFought(id)) {
    TipDialog::Refuse("Battle/NoRoad");
    if (failed) failed();
    return;
  }
  // Keeps copies of the id and the callback, because the reply comes after StartBattle has
  // returned.
  auto open = [id, failed](const ::BattleStartResponse& reply) {
    UnpaidBattle::SetAsked(false);
    // The server may have answered that there is no battle. For the caller that is a failure like
    // the others.
    if (!OpenBattle(id, reply) && failed) failed();
  };
  // The same path as for a reply of the server, only at once and without a request.
  if (BattleMode::Of(id.Type).IsPractice) return open(BeginPractice(id, heroUuids));
  auto request = id.To<::BattleStartRequest>();
  request.mutable_herouuid()->Assign(heroUuids.begin(), heroUuids.end());
  request.set_isupgradearena(id.IsPromotion());
  if (auto ask = BattleMode::Of(id.Type).Ask) ask(id, request);
  // Set before sending, and cleared by the reply or the failure. When the player gives up, it
  // stays until the answer to TakeBackStart clears it.
  UnpaidBattle::SetAsked(true);
  auto command = StartBattleCommand.Send(request, {engine::Nobody, open});
  command->FailCallBack = {engine::Nobody, [failed](const ::Error*) {
                             UnpaidBattle::SetAsked(false);
                             if (failed) failed();
                           }};
  // Giving up doesn't tell whether the server has begun the battle already, so it is asked to take
  // it back.
  command->GiveUpCallBack = {engine::Nobody, [failed] {
                               TakeBackStart();
                               if (failed) failed();
                             }};
}

const Price PriceOfSweep(ERewardType::ItemType, 2001, 1);

// A mode without CanSweep isn't held up by the first question. The battle must be open to the
// player as well, and the token comes last.
Refusal WhyNotSweep(const BattleId& id) {
  const auto canSweep = BattleMode::Of(id.Type).CanSweep;
  if (canSweep && !canSweep(id)) return "Error/TIPS/SweepStar";
  if (Refusal noBattle = WhyNotFight(id)) return noBattle;
  return PriceOfSweep.WhyNotPay();
}

void SweepBattle(const BattleId& id, const std::vector<int64_t>& heroUuids) {
  // Tell shows the refusal, if there is one, and nothing is sent then.
  if (WhyNotSweep(id).Tell()) return;
  PlayerData& player = PlayerData::Get();
  // Must be noted before the request, as the handler of the reply compares it with the level after
  // the rewards.
  player.SweepBeforeLevel = player.PlayerLevel();
  auto request = id.To<::BattleSweepRequest>();
  request.mutable_herouuid()->Assign(heroUuids.begin(), heroUuids.end());
  SweepBattleCommand.Send(request);
}

void LeaveBattle(engine::Callback<> then) {
  // Tested before the move in the next line, which leaves nothing in it to rely on.
  if (then) PlayerData::Get().CurBattleId = {};  // he goes there, not back to where he came from
  Lobby::Return(std::move(then));
}

}  // namespace game
