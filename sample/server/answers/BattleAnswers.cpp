/*
 * Starts, ends and sweeps battles of all types, and holds the rules of the story. A BattleMode
 * registers its steps for a type, and the answers call them around what is common to all battles.
 * startBattle first closes a battle left open, then keeps the request and a new instance id;
 * endBattle takes that request out again and judges the report by it. Story rewards are only
 * promised at first, and are handed over when the player accepts them, at his next victory or at a
 * sweep.
 */
#include "battle.pb.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/report/BattleOutcome.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "data/ItemPrototype.h"
#include "data/RewardPrototype.h"
#include "features/campaign/StoryStages.h"
#include "init.pb.h"
#include "model/PrivilegeData.h"
#include "model/UnitSkinPrototype.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Event.h"
#include "server/Guilds.h"
#include "server/Tasks.h"

namespace server {

namespace {

template <class Request>
const game::PvEBattlePrototype& FindBattle(const Request& request) {
  const auto* row =
      dynamic_cast<const game::PvEBattlePrototype*>(game::BattleRules::FindRow(game::BattleId::Of(request)));
  // Null both for a battle that isn't in the tables and for a row of another kind.
  if (!row) throw Refusal(Gone);
  return *row;
}

std::vector<game::StoryEnemy> EnemiesIn(const BattleStartRequest& request) {
  // Called only for its refusal, so that enemies aren't looked up for an unknown battle.
  FindBattle(request);
  return game::StoryEnemies(game::BattleId::Of(request));
}

// What a hero may drop: a splinter of his card. Others have none.
const game::ItemPrototype* SplinterOf(const std::string& unit) {
  constexpr int splinter = 2;
  return game::ItemDatas.FindFirst([&unit](const game::ItemPrototype& row) {
    return row.SubType == splinter && row.Param.size() > 1 && row.Param[1] == unit;
  });
}

std::map<BattleType, BattleMode::Steps>& Modes() {
  static std::map<BattleType, BattleMode::Steps> modes;
  return modes;
}

void CountBattle(Player& player, BattleType type) {
  const game::ETaskType task = game::BattleMode::Of(static_cast<game::BattleType>(type)).Task;
  // A type without a task of its own has the default value here.
  if (task != game::ETaskType()) CountForTasks(player, {task});
}

// --- Help in the next battle, for an advert ---

constexpr int MORE_PAY = 3, FULL_POT = 4;  // privileges

void Help(int privilege, Player& player, AdvertInfoPush& reward) {
  // Each advert adds an entry of its own, and EndHelp takes away one of each kind, so two of the
  // same last for two battles.
  reward.mutable_buff()->set_buffid(privilege);
  reward.mutable_buff()->set_param(1);
  *player.Kept<Init>().add_buffinfo() = reward.buff();
}

const AdvertGift fullPot(3, [](Player& player, const std::string&, AdvertInfoPush& reward) {
  Help(FULL_POT, player, reward);
});
const AdvertGift morePay(4, [](Player& player, const std::string&, AdvertInfoPush& reward) {
  Help(MORE_PAY, player, reward);
});

// The advert for another try. The game starts the battle again by itself; here it is still the same one.
const AdvertGift startOver(8, [](Player&, const std::string&, AdvertInfoPush&) {});

void EndHelp(Player& player) {
  auto& privileges = *player.Kept<Init>().mutable_buffinfo();
  // Only these two end with a battle. Others in the list, such as AutoPlay, stay.
  for (int id : {MORE_PAY, FULL_POT}) {
    auto held = std::ranges::find(privileges, id, &BuffInfo::buffid);
    if (held != privileges.end()) privileges.erase(held);
  }
}

// --- Beginning and end ---

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  const BattleMode::Steps& mode = BattleMode::Of(begun.battletype());
  if (!mode.IsForFun) RememberBattle(player, report);
  // Whether the stage was open is asked at the end, not at the start. A battle at a closed one is
  // still remembered, but brings no rewards, finds or task progress.
  if (mode.IsReached && !mode.IsReached(player, begun)) return;
  mode.End(player, begun, report, reply);
  if (report.iswin() && !mode.IsForFun) Event::GiveFinds(player, reply);
  const auto type = static_cast<game::BattleType>(begun.battletype());
  for (const game::TaskProgress& progress : game::ProgressBy(report.battleupdate(), type, report.iswin()))
    CountForTasks(player, progress);
}

// Nobody has told how the last one ended, so the player has left it: no bad start can be thrown away. Help
// that he has got since then is for the next one.
void EndLastBattle(Player& player) {
  // Emptied before End runs, so the battle is gone even if End refuses.
  const BattleStartRequest last = std::exchange(player.Kept<BattleStartRequest>(), {});
  if (last.battletype() == BATTLE_INVALID) return;
  BattleEndResponse unheard;
  try {
    // The empty report is neither won nor has a battleupdate, which is what WasLeft looks for: a
    // story stage counts it as a defeat but pays no gold.
    End(player, last, {}, unheard);
  } catch (const Refusal&) {
    // What it counted for is gone, such as a squad of the last guild war.
  }
}

const Answer startBattle(game::StartBattleCommand, [](Player& player, const auto& request, auto& reply) {
  // Must come before Begin and before the new request is kept, which would overwrite the old one.
  EndLastBattle(player);
  const BattleMode::Steps& mode = BattleMode::Of(request.battletype());
  if (mode.Begin) mode.Begin(player, request, reply);
  if (!reply.ranklist().empty()) return;  // others have moved, and there is no such battle any more
  // Comes after the way out above, so that a battle that didn't come about costs no attempt.
  if (mode.Count) mode.Count(player, request, 1);
  AddCards(player, request.herouuid(), *reply.mutable_hero());
  *reply.mutable_relic() = player.Kept<Init>().relic();
  AddTechs(player, reply);
  // Modes that put up their own enemies in Begin are left alone. For the others the enemies come
  // from the battle tables, which refuses an unknown battle.
  if (reply.monster().empty())
    for (const auto& [unit, level, star] : EnemiesIn(request)) AddEnemy(unit, level, star, reply);
  auto& last = player.Kept<BattleStartResponse>();
  // The first id is 1, so 0 is free to mean a battle that the game never began.
  reply.set_instanceid(last.instanceid() + 1);
  last.set_instanceid(reply.instanceid());
  *last.mutable_costlist() = reply.costlist();
  player.Kept<BattleStartRequest>() = request;  // until it ends
  CountBattle(player, request.battletype());
});

// Takes back what a battle has cost that the game never began, since the answer to its start was lost.
void TakeBack(Player& player, const BattleStartRequest& begun, BattleEndResponse& reply) {
  if (begun.battletype() == BATTLE_INVALID) return;  // nor did the server
  // Undoes the 1 that startBattle counted. Modes without a Count have nothing to undo.
  if (auto count = BattleMode::Of(begun.battletype()).Count) count(player, begun, -1);
  for (const Cost& cost : player.Kept<BattleStartResponse>().costlist().cost())
    player.Give({cost.type(), cost.id(), static_cast<int>(cost.costcount())}, reply);
}

const Answer endBattle(game::EndBattleCommand, [](Player& player, const auto& request, auto& reply) {
  // A battle ends once, and as the one that has begun.
  const BattleStartRequest begun = std::exchange(player.Kept<BattleStartRequest>(), {});
  if (request.instanceid() == 0) return TakeBack(player, begun, reply);
  // The id stays the same until the next start, so a second report of one battle gets past this
  // line. It then finds an empty request, for whose type no mode is registered, and is refused in
  // End.
  if (request.instanceid() != player.Kept<BattleStartResponse>().instanceid()) throw Refusal(Gone);
  End(player, begun, request, reply);
  EndHelp(player);
});

const Answer sweep(game::SweepBattleCommand, [](Player& player, const auto& request, auto& reply) {
  const BattleMode::Steps& mode = BattleMode::Of(request.battletype());
  if (!mode.Sweep) throw Refusal(Gone);
  player.Pay(game::PriceOfSweep, reply);
  mode.Sweep(player, request, reply);
  // After Sweep, because the gold of a swept stage still depends on the help.
  EndHelp(player);
  CountBattle(player, request.battletype());
  if (request.battletype() == STORY) CountForTasks(player, {game::ETaskType::SkipMainStory});
});

const Answer acceptReward(game::AcceptRewardCommand,
                          [](Player& player, const auto&, auto& reply) { player.TakePromised(reply); });

// --- The story ---

void BeginStage(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  player.Pay(game::StoryPrice({}), reply);
  // Stays 0 for a stage that is new or already won, so only defeats before the first victory make
  // the enemies weaker.
  int defeats = 0;
  for (const StoryInfo& stage : player.Kept<Init>().story())
    if (stage.chapterid() == request.chapterid() && stage.areaindex() == request.areaindex() &&
        stage.stageindex() == request.stageindex() && !stage.iswin())
      defeats = stage.failcount();
  for (const auto& [unit, level, star] : game::Weakened(EnemiesIn(request), game::HelpAfter(defeats)))
    AddEnemy(unit, level, star, reply);
}

// How often gold is paid.
int RateOfPay(Player& player) {
  return std::ranges::count(player.Kept<Init>().buffinfo(), MORE_PAY, &BuffInfo::buffid) > 0 ? 2 : 1;
}

bool IsStageOpen(Player& player, const BattleStartRequest& begun) {
  // Only searches. FindStage would add the missing stage and thereby make it look open.
  return std::ranges::any_of(player.Kept<Init>().story(), [&begun](const StoryInfo& stage) {
    return stage.chapterid() == begun.chapterid() && stage.areaindex() == begun.areaindex() &&
           stage.stageindex() == begun.stageindex();
  });
}

StoryInfo& FindStage(Player& player, int chapter, int area, int stage) {
  auto& stages = *player.Kept<Init>().mutable_story();
  for (StoryInfo& known : stages)
    if (known.chapterid() == chapter && known.areaindex() == area && known.stageindex() == stage)
      return known;
  // A stage counts as open once it is in this list, even with no battle fought there.
  StoryInfo& added = *stages.Add();
  added.set_chapterid(chapter);
  added.set_areaindex(area);
  added.set_stageindex(stage);
  return added;
}

// The next one. The first of another chapter lets the player in there.
void OpenStageAfter(const StoryInfo& won, Player& player, BattleEndResponse& reply) {
  const int chapter = won.chapterid(), area = won.areaindex();
  // Tried in this order, and the first that has a row is taken. After stage 5 of area 2 in chapter
  // 1 these are 1-2-6, 1-3-1 and 2-1-1. If none exists, the story is over for now.
  const game::BattleId after[] = {{game::BattleType::Story, chapter, area, won.stageindex() + 1},
                                  {game::BattleType::Story, chapter, area + 1, 1},
                                  {game::BattleType::Story, chapter + 1, 1, 1}};
  const auto* next = std::ranges::find_if(after, &game::BattleRules::FindRow);
  if (next == std::end(after)) return;
  if (chapter == 1 && next->ChapterId == 2) {
    // The first chapter is played by hand; after it the squad may fight by itself.
    player.Kept<Init>().add_buffinfo()->set_buffid(game::PrivilegeData::AutoPlay);
  }
  *reply.add_storyinfo() = FindStage(player, next->ChapterId, next->AreaId, next->StageId);
}

// Won, with hardly a scratch, in time: what was reached once stays.
void AddStars(const BattleEndRequest& request, StoryInfo& stage) {
  const auto reached = game::StarsFor(request);
  // Makes room for new stars as 0 and leaves old ones alone. Stars are only ever set below: 1, 0,
  // 1 and then a battle that reaches the first two make 1, 1, 1.
  stage.mutable_star()->Resize(std::size(reached), 0);
  for (int i = 0; i < stage.star_size(); ++i)
    if (reached[i]) stage.set_star(i, 1);
}

// Puts a reward on the list that the player sees. He gets it when he takes it, or more of it for an advert,
// but not of two battles at once: what he hasn't taken by the next victory he gets with that one.
void Promise(int type, int id, int number, Player& player, RewardList& shown) {
  // Written twice: here for the player to see, and below into the kept list from which
  // TakePromised and the advert for more are served.
  Reward& reward = *shown.add_reward();
  reward.set_type(static_cast<ERewardType>(type));
  reward.set_id(id);
  reward.set_rewardcount(number);
  *player.Kept<BattleAcceptRewardResponse>().mutable_reward()->add_reward() = reward;
}

void EndStage(Player& player, const BattleStartRequest& begun, const BattleEndRequest& request,
              BattleEndResponse& reply) {
  // Refuses an unknown battle before anything about the stage is changed.
  const game::PvEBattlePrototype& battle = FindBattle(begun);
  StoryInfo& stage = FindStage(player, begun.chapterid(), begun.areaindex(), begun.stageindex());
  // Has to be worked out before iswin is set below, or no victory would be the first.
  const bool isFirstVictory = request.iswin() && !stage.iswin();
  stage.set_battlecount(stage.battlecount() + 1);
  if (request.iswin()) {
    stage.set_iswin(true);
    stage.set_wincount(stage.wincount() + 1);
    AddStars(request, stage);
  } else {
    stage.set_failcount(stage.failcount() + 1);
  }
  *reply.add_storyinfo() = stage;
  // Hands over what still waits from earlier. It must come before the new promises, which would
  // otherwise be given at once and leave nothing for the advert.
  if (request.iswin()) player.TakePromised(reply);
  if (isFirstVictory) {
    for (int id : game::StoryRewards(
             {game::BattleType::Story, stage.chapterid(), stage.areaindex(), stage.stageindex()}))
      for (const game::RewardParam& part : game::RewardDatas[id].RewardParams)
        Promise(part.RewardType, part.RewardId, part.RewardNum, player, *reply.mutable_storyreward());
    // Passes a copy, since the next stage may be added to the very list that stage refers to.
    OpenStageAfter(StoryInfo(stage), player, reply);
  } else if (request.iswin()) {
    // Later victories bring gold only: with a RewardGold of 100 that is 100, or 200 with the help
    // of MORE_PAY. The first victory brings the listed rewards instead, without that factor.
    Promise(ResourceType, Gold, battle.RewardGold * RateOfPay(player), player, *reply.mutable_storyreward());
  } else if (!WasLeft(request)) {
    player.Give({ResourceType, Gold, battle.LossGold}, reply);
  }
  // The report names the splinters that fell, but only those of units in this battle's formation
  // are given, one for each place the unit has there. This holds for lost battles too.
  for (const std::string& unit : battle.Formation)
    if (const game::ItemPrototype* splinter = SplinterOf(unit);
        splinter && request.battleupdate().monsterdebris().contains(splinter->Id))
      player.Give({ItemType, splinter->Id, 1}, reply);
}

void SweepStage(Player& player, const BattleSweepRequest& request, BattleSweepResponse& reply) {
  // Only a stage that has been won can be swept. Otherwise it is refused before anything is paid.
  if (!FindStage(player, request.chapterid(), request.areaindex(), request.stageindex()).iswin())
    throw Refusal(Gone);
  player.Pay(game::StoryPrice({}), reply);
  // As in EndStage, older promises are handed over before the new one is made.
  player.TakePromised(reply);
  Promise(ResourceType, Gold, FindBattle(request).RewardGold * RateOfPay(player), player,
          *reply.mutable_reward());
}

const BattleMode story(
    STORY, {.Begin = &BeginStage, .IsReached = &IsStageOpen, .End = &EndStage, .Sweep = &SweepStage});

}  // namespace

BattleMode::BattleMode(BattleType type, const Steps& steps) {
  // The first registration for a type stays; another one for it would be ignored.
  Modes().emplace(type, steps);
}

const BattleMode::Steps& BattleMode::Of(BattleType type) {
  auto mode = Modes().find(type);
  // Thus a request with an unknown type is refused like a battle that is gone, and callers needn't
  // check for null.
  if (mode == Modes().end()) throw Refusal(Gone);
  return mode->second;
}

bool WasLeft(const BattleEndRequest& report) {
  // A real defeat comes with a battleupdate, so its absence tells the two apart.
  return !report.iswin() && !report.has_battleupdate();
}

BattleHero& AddEnemy(const std::string& unit, int level, int star, BattleStartResponse& reply) {
  BattleHero& enemy = *reply.add_monster();
  // The enemy is already in the list, so the ids run -1, -2, -3 and differ within the battle.
  enemy.set_herouuid(-reply.monster_size());  // a player's are positive
  enemy.set_configid(unit);
  enemy.set_star(star);
  enemy.set_level(level);
  if (const game::ItemPrototype* splinter = SplinterOf(unit)) {
    enemy.set_debrisid(splinter->Id);
    enemy.set_probability(0.1f);
  }
  return enemy;
}

void AddMonsters(const std::vector<game::StoryEnemy>& monsters, BattleStartResponse& reply) {
  for (const auto& [unit, level, star] : monsters) {
    const std::vector<int> skins = game::GetSkinIDList(star);
    AddEnemy(unit, level, star, reply).mutable_skinidlist()->Assign(skins.begin(), skins.end());
  }
}

bool CanDefend(Player& owner, const google::protobuf::RepeatedField<int64_t>& squad) {
  // The squad needs at least one tower among the cards that the owner really has. An empty squad
  // can't defend.
  return std::ranges::any_of(owner.Kept<Init>().hero(), [&](const Hero& card) {
    const game::UnitPrototype* unit = game::Units.Find(card.configid());
    return unit && unit->UnitType == game::UnitType::Tower && std::ranges::count(squad, card.uuid()) > 0;
  });
}

void AddCards(Player& owner, const google::protobuf::RepeatedField<int64_t>& uuids,
              google::protobuf::RepeatedPtrField<BattleHero>& cards) {
  const Init& state = owner.Kept<Init>();
  std::vector<const Hero*> squad;
  // Goes through the owner's cards, not the uuids: those he doesn't own are passed over, and one
  // named twice brings its card only once.
  for (const Hero& card : state.hero())
    if (std::ranges::count(uuids, card.uuid()) > 0) squad.push_back(&card);
  // Puts the cards into the order of the request: for uuids 7, 3 card 7 comes first, even if 3 was
  // found before it.
  std::ranges::sort(squad, {}, [&](const Hero* card) { return std::ranges::find(uuids, card->uuid()); });
  for (const Hero* member : squad) {
    const Hero& card = *member;
    BattleHero& hero = *cards.Add();
    hero.set_herouuid(card.uuid());
    hero.set_configid(card.configid());
    hero.set_star(card.star());
    hero.set_level(card.herolevel());
    hero.set_skinid(card.wearskin());
    for (const EquipInfo& gear : state.equip())
      if (gear.configid() == card.equipconfigid()) *hero.mutable_wearequip() = gear;
    for (const HeroSkinInfo& skins : state.heroskininfo())
      if (skins.heroid() == card.configid()) *hero.mutable_skinidlist() = skins.skinid();
  }
}

}  // namespace server
