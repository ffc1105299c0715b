#include "battle.pb.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleRows.h"
#include "data/GameConfig.h"
#include "data/ItemPrototype.h"
#include "data/RewardPrototype.h"
#include "features/campaign/StoryStages.h"
#include "init.pb.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/Battles.h"
#include "server/Tasks.h"

namespace server {

namespace {

constexpr int NoSuchBattle = 3;
constexpr int GOLD = 2, STAMINA = 4;
constexpr int PRICE = 2;  // of a battle

template <class Request>
const game::PvEBattlePrototype& FindBattle(const Request& request) {
  game::BattleId id{static_cast<game::BattleType>(request.battletype()), request.chapterid(),
                    request.areaindex(), request.stageindex()};
  const auto* row = dynamic_cast<const game::PvEBattlePrototype*>(game::BattleRows::Find(id));
  if (!row) throw Refusal(NoSuchBattle);
  return *row;
}

// What a hero may drop: a splinter of his card. Others have none.
const game::ItemPrototype* SplinterOf(const std::string& unit) {
  constexpr int splinter = 2;
  return game::ItemDatas.FindFirst([&unit](const game::ItemPrototype& row) {
    return row.SubType == splinter && row.Param.size() > 1 && row.Param[1] == unit;
  });
}

const Answer startBattle(game::StartBattleCommand, [](Player& player, const auto& request, auto& reply) {
  const game::PvEBattlePrototype& battle = FindBattle(request);
  if (request.battletype() == DAILY_STORY) CheckDailyBattle(player, request);
  if (request.battletype() == SIDE_STORY) CheckSideStory(player, request);
  for (const Hero& card : player.Kept<Init>().hero()) {
    const auto& wanted = request.herouuid();
    if (std::find(wanted.begin(), wanted.end(), card.uuid()) == wanted.end()) continue;
    BattleHero& hero = *reply.add_hero();
    hero.set_herouuid(card.uuid());
    hero.set_configid(card.configid());
    hero.set_star(card.star());
    hero.set_level(card.herolevel());
    hero.set_skinid(card.wearskin());
    for (const EquipInfo& gear : player.Kept<Init>().equip())
      if (gear.configid() == card.equipconfigid()) *hero.mutable_wearequip() = gear;
    for (const HeroSkinInfo& skins : player.Kept<Init>().heroskininfo())
      if (skins.heroid() == card.configid()) *hero.mutable_skinidlist() = skins.skinid();
  }
  *reply.mutable_relic() = player.Kept<Init>().relic();
  int64_t uuid = -1;  // the player's are positive
  for (const auto& [unit, level, star] : game::StoryEnemies(battle)) {
    BattleHero& enemy = *reply.add_monster();
    enemy.set_herouuid(uuid--);
    enemy.set_configid(unit);
    enemy.set_star(star);
    enemy.set_level(level);
    if (const game::ItemPrototype* splinter = SplinterOf(unit)) {
      enemy.set_debrisid(splinter->Id);
      enemy.set_probability(0.3f);
    }
  }
  if (request.battletype() == STORY) player.Pay({ResourceType, STAMINA, PRICE}, reply);
  auto& last = player.Kept<BattleStartResponse>();
  reply.set_instanceid(last.instanceid() + 1);
  last.set_instanceid(reply.instanceid());
  player.Kept<BattleStartRequest>() = request;  // until it ends
  if (request.battletype() == STORY) CountForTasks(player, {game::ETaskType::BattleStory});
});

// --- Help in the next battle, for an advert ---

constexpr int MORE_PAY = 3, FULL_POT = 4;  // privileges

void Help(int privilege, Player& player, AdvertInfoPush& reward) {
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

// The battle begins anew, and is still the same one here.
const AdvertGift startOver(8, [](Player&, const std::string&, AdvertInfoPush&) {});

// The battle is over. How often its gold is paid.
int EndHelp(Player& player) {
  auto& privileges = *player.Kept<Init>().mutable_buffinfo();
  auto end = [&](int id) {
    auto held = std::ranges::find(privileges, id, &BuffInfo::buffid);
    if (held == privileges.end()) return false;
    privileges.erase(held);
    return true;
  };
  end(FULL_POT);
  return end(MORE_PAY) ? 2 : 1;
}

// --- The end of a battle of the story ---

StoryInfo& FindStage(Player& player, int chapter, int area, int stage) {
  auto& stages = *player.Kept<Init>().mutable_story();
  for (StoryInfo& known : stages)
    if (known.chapterid() == chapter && known.areaindex() == area && known.stageindex() == stage)
      return known;
  StoryInfo& added = *stages.Add();
  added.set_chapterid(chapter);
  added.set_areaindex(area);
  added.set_stageindex(stage);
  return added;
}

// The next one. The first of another chapter lets the player in there.
void OpenStageAfter(const StoryInfo& won, Player& player, BattleEndResponse& reply) {
  const int chapter = won.chapterid(), area = won.areaindex();
  const game::BattleId after[] = {{game::BattleType::Story, chapter, area, won.stageindex() + 1},
                                  {game::BattleType::Story, chapter, area + 1, 1},
                                  {game::BattleType::Story, chapter + 1, 1, 1}};
  const auto* next = std::ranges::find_if(after, &game::BattleRows::Find);
  if (next == std::end(after)) return;
  *reply.add_storyinfo() = FindStage(player, next->ChapterId, next->AreaId, next->StageId);
}

// Won, without a scratch, in time: what was reached once stays.
void AddStars(const BattleEndRequest& request, StoryInfo& stage) {
  const BattleUpdate& report = request.battleupdate();
  const bool reached[] = {true, report.towerhp() >= report.towertotalhp() * 0.9999,
                          request.battletime() <= game::GameConfig::Get().BattleObjectiveTimeLimit * 1000};
  stage.mutable_star()->Resize(std::size(reached), 0);
  for (int i = 0; i < stage.star_size(); ++i)
    if (reached[i]) stage.set_star(i, 1);
}

// Shown now; the player gets it when he takes it, or more of it for an advert.
void Promise(int type, int id, int number, Player& player, BattleEndResponse& reply) {
  Reward& reward = *reply.mutable_storyreward()->add_reward();
  reward.set_type(static_cast<ERewardType>(type));
  reward.set_id(id);
  reward.set_rewardcount(number);
  *player.Kept<BattleAcceptRewardResponse>().mutable_reward()->add_reward() = reward;
}

const Answer endBattle(game::EndBattleCommand, [](Player& player, const auto& request, auto& reply) {
  // A battle ends once, and as the one that has begun.
  const BattleStartRequest begun = std::exchange(player.Kept<BattleStartRequest>(), {});
  const bool isUnseen = request.instanceid() == 0;  // the answer to its start was lost
  if (isUnseen && begun.battletype() == STORY) player.Give({ResourceType, STAMINA, PRICE}, reply);
  if (isUnseen) return;
  if (request.instanceid() != player.Kept<BattleStartResponse>().instanceid()) throw Refusal(NoSuchBattle);
  RememberBattle(player, request);
  const int pay = EndHelp(player);
  if (begun.battletype() == DAILY_STORY) return EndDailyBattle(player, begun, request.iswin(), reply);
  if (begun.battletype() == SIDE_STORY) return EndSideStory(player, begun, request.iswin(), reply);
  if (begun.battletype() != STORY) throw Refusal(NoSuchBattle);
  const game::PvEBattlePrototype& battle = FindBattle(begun);
  StoryInfo& stage = FindStage(player, begun.chapterid(), begun.areaindex(), begun.stageindex());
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
  if (isFirstVictory) {
    for (int id : game::StoryRewards(
             {game::BattleType::Story, stage.chapterid(), stage.areaindex(), stage.stageindex()}))
      for (const game::RewardParam& part : game::RewardDatas[id].RewardParams)
        Promise(part.RewardType, part.RewardId, part.RewardNum, player, reply);
    OpenStageAfter(StoryInfo(stage), player, reply);
  } else if (request.iswin()) {
    Promise(ResourceType, GOLD, battle.RewardGold * pay, player, reply);
  } else {
    player.Give({ResourceType, GOLD, battle.LossGold}, reply);
  }
  for (const std::string& unit : battle.Formation)
    if (const game::ItemPrototype* splinter = SplinterOf(unit);
        splinter && request.battleupdate().monsterdebris().contains(splinter->Id))
      player.Give({ItemType, splinter->Id, 1}, reply);
});

const Answer acceptReward(game::AcceptRewardCommand,
                          [](Player& player, const auto&, auto& reply) { player.TakePromised(reply); });

const Answer sweep(game::SweepBattleCommand, [](Player& player, const auto& request, auto& reply) {
  const game::PvEBattlePrototype& battle = FindBattle(request);
  if (!FindStage(player, request.chapterid(), request.areaindex(), request.stageindex()).iswin())
    throw Refusal(NoSuchBattle);
  constexpr int ferryToken = 2001;
  player.Pay({ItemType, ferryToken, 1}, reply);
  CountForTasks(player, {game::ETaskType::BattleStory});
  player.Pay({ResourceType, STAMINA, PRICE}, reply);
  player.Give({ResourceType, GOLD, battle.RewardGold}, reply, EndHelp(player));
});

}  // namespace

}  // namespace server
