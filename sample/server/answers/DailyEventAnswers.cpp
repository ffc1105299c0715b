/*
 * Runs the battle of the daily event, taking the first entry of DailyEvents. BattleMode ties three
 * steps to its battle type: sending the enemies, counting the day's battles, and paying at the
 * end. Counting and paying share battlecount in DailyEventDay.
 */
#include "battle.pb.h"
#include "dailyEvent.pb.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "init.pb.h"
#include "model/PlayerDataKey.h"
#include "server/BattleMode.h"
#include "server/NewDay.h"

namespace server {

namespace {

void SendEnemies(Player& player, const BattleStartRequest&, BattleStartResponse& reply) {
  if (game::DailyEvents.IsEmpty()) throw Refusal(Gone);
  // The player's level goes into the choice of enemies.
  for (const auto& [unit, level, star] : game::DailyEvents.At(0).Enemies(player.Kept<Init>().playerlevel()))
    AddEnemy(unit, level, star, reply);
}

void Count(Player& player, const BattleStartRequest&, int battles) {
  auto& today = player.Kept<DailyEventDay>();
  // The count of an earlier day has to go before today's battles are added.
  if (BeginsNewDay(today)) today.set_battlecount(0);
  CountToday(today, battles);
}

// As many battles a day as the player has lives. Others are for the chest alone.
void Pay(Player& player, const BattleStartRequest&, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  const game::DailyEventPrototype& event = game::DailyEvents.At(0);
  // Battles up to the number of lives pay: with 3 lives, a count of 3 still does and 4 doesn't.
  // One that was left pays nothing.
  if (player.Kept<DailyEventDay>().battlecount() > event.lives || WasLeft(report)) return;
  const game::EventBattlePrototype& battle = *event.eventBattle;
  auto give = [&](int type, game::PlayerDataKey key, int amount) {
    if (amount > 0) player.Give({type, static_cast<int>(key), amount}, reply);
  };
  using enum game::PlayerDataKey;
  const bool isWon = report.iswin();
  // The leading colons mean the type of reward, as using enum brings in a key with the same name.
  give(::PlayerExp, PlayerExp, isWon ? battle.RewardExperiencePoint : battle.LossExperiencePoint);
  give(::ResourceType, Gold, isWon ? battle.RewardGold : battle.LossGold);
  if (isWon) give(::ResourceType, Diamond, battle.RewardGems);
}

const BattleMode dailyEvent(static_cast<BattleType>(game::DailyEventType),
                            {.Begin = &SendEnemies, .Count = &Count, .End = &Pay, .IsForFun = true});

}  // namespace

}  // namespace server
