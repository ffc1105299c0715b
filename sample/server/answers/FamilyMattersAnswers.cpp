/*
 * Lets the player fight his way up the floors of each family, with a limited number of battles a
 * day. The state lies in CampInfoResponse, which is also the reply to CampInfoCommand. Everything
 * gets at it through Today, so that the first access of a day renews it before it is read or
 * changed. The battle mode uses chapterid of the request for the camp and areaindex for the floor.
 */
#include "battle/sim/PvEBattlePrototype.h"
#include "camp.pb.h"
#include "features/challenges/MonsterCards.h"
#include "features/familymatters/CampChallengeBattlePrototype.h"
#include "features/familymatters/CampChallengePrototype.h"
#include "features/familymatters/PlayerCamps.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/NewDay.h"

namespace server {

namespace {

CampInfoResponse& Today(Player& player) {
  auto& today = player.Kept<CampInfoResponse>();
  if (!BeginsNewDay(today)) return today;
  // Only the battles and the opening are renewed, while level, wins and failures stay from the day
  // before.
  for (int i = 0; i < game::CampChallengeDatas.Size(); ++i) {
    const game::CampChallengePrototype& family = game::CampChallengeDatas.At(i);
    // A camp belongs to a row by its place, not by its id, so the order of the rows decides whose
    // level is kept. Families added at the end get a new entry.
    CampInfo& camp = i < today.campinfo_size() ? *today.mutable_campinfo(i) : *today.add_campinfo();
    camp.set_campid(family.Id);
    // A new camp has level 0, but floors are played from level 1.
    camp.set_camplevel(std::max(camp.camplevel(), 1));
    camp.set_battlecount(0);
    // Worked out once a day, so a family that opens later in the day stays closed until the next.
    camp.set_isopen(game::PlayerCamps::IsOpenAt(family.Id, game::TimeUtils::GetTimeMS()));
  }
  return today;
}

CampInfo& Today(Player& player, int id) {
  for (CampInfo& camp : *Today(player).mutable_campinfo())
    if (camp.campid() == id) return camp;
  throw Refusal(Gone);
}

const Answer today(game::CampInfoCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Today(player); });

// The player has it since his victory.
const Answer takeReward(game::ReceiveCampLevelRewardCommand,
                        [](Player&, const auto&, auto&) { throw Refusal(AlreadyTaken); });

// Any floor, for who tries its battle. Only the next one counts.
void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  const CampInfo& camp = Today(player, request.chapterid());
  const auto* floor = game::FindCampChallengeBattlePrototype(camp.campid(), request.areaindex());
  if (!floor) throw Refusal(Gone);
  if (!camp.isopen() || camp.battlecount() >= game::PlayerCamps::CampBattlesADay())
    throw Refusal(NoMoreToday);
  // Failures in a row weaken the enemies. A victory sets failcount back to 0.
  AddMonsters(game::Weakened(game::CampEnemies(*floor), game::ChallengeHelpAfter(camp.failcount())), reply);
}

void Count(Player& player, const BattleStartRequest& begun, int battles) {
  CountToday(Today(player, begun.chapterid()), battles);
}

bool IsNext(Player& player, const BattleStartRequest& begun) {
  return begun.areaindex() == Today(player, begun.chapterid()).camplevel();
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  CampInfo& camp = Today(player, begun.chapterid());
  const auto& floor = *game::FindCampChallengeBattlePrototype(camp.campid(), begun.areaindex());
  if (!report.iswin()) {
    // Leaving counts as a failure, too, but brings no gold.
    camp.set_failcount(camp.failcount() + 1);
    if (!WasLeft(report)) player.Give({ResourceType, Gold, game::PvEBattles[floor.Battle].LossGold}, reply);
  } else {
    camp.set_wincount(camp.wincount() + 1);
    camp.set_failcount(0);
    // The level is the next floor to win. After floor 4 it is 5, so IsNext no longer holds for
    // floor 4.
    camp.set_camplevel(floor.Floor + 1);
    player.GiveRewards(floor.Reward, reply);
  }
  *reply.mutable_campinfo() = camp;
}

const BattleMode families(CAMP_CHALLENGE,
                          {.Begin = &Begin, .Count = &Count, .IsReached = &IsNext, .End = &End});

}  // namespace

}  // namespace server
