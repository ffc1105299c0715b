/*
 * Joins the guild war's network messages to GuildPvPManager. Commands carry the player's requests,
 * and where the outcome changes what is known their handlers write it there, with details from the
 * request where it has them. Pushes bring news unasked and end in the same Update methods. New
 * reports also go to the guild chat, once the round is known.
 */
#include "features/guildwar/GuildWarCommands.h"

#include "features/chat/ChatManager.h"
#include "features/guild/GuildCommands.h"
#include "features/guildwar/GuildBattlePvPNoticePrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/guildwar/WarReports.h"
#include "guild_pvp.pb.h"
#include "guild_pvp_push.pb.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "net/Push.h"

namespace game {

static GuildPvPManager& War() {
  return GuildPvPManager::Get();
}

const Command<Nothing, GuildPvpInfoResponse> GetGvGInfoCommand("guildPvp.info", [](const auto& reply) {
  War().UpdateInfo(reply);
});
const Command<GuildPvpCityInfoRequest, GuildPvpCityInfoResponse> GetGvGCityInfoCommand(
    "guildPvp.cityInfo", [](const auto& reply) { War().UpdateCityInfo(reply.cityinfo()); });

// It has no handler: the manager holds one city at a time, so this reply is left to the caller.
const Command<Nothing, GuildPvpCityInfoResponse> GetAllGvGCityInfoCommand("guildPvp.allcityInfo");

const Command<AddGuildPvpCityTeamRequest, AddGuildPvpCityTeamResponse> AddGuildPvpCityTeamCommand(
    "guildPvp.addCityTeam", [](const auto& request, const auto&) {
      // The request says where the squad went; the reply isn't used.
      War().MoveTeam(request.teamid(), request.cityid(), request.cityteamid());
    });
const Command<DeleteGuildPvpCityTeamRequest, DeleteGuildPvpCityTeamResponse> DeleteGuildPvpCityTeamCommand(
    "guildPvp.deleteCityTeam", [](const auto& request, const auto&) {
      // The request names the place, not the squad, so the squad is searched for. MoveTeam changes
      // fields of the entries but adds and removes none, so the loop over the same list stays
      // valid; 0, 0 takes the squad out of the city.
      for (const ::GuildBattleFormation& team : War().Round().formation())
        if (team.cityid() == request.cityid() && team.cityteamid() == request.cityteamid())
          War().MoveTeam(team.id(), 0, 0);
    });
const Command<SetGuildBattleFormationRequest> SetGuildBattleFormationCommand(
    "guildPvp.setFormation", [](const auto& request, const auto&) {
      // What was sent becomes what is known, so SquadOf then finds the new cards on the server's
      // side.
      for (const ::GuildBattleFormation& team : request.formation()) War().UpdateTeam(team);
    });
const Command<GuildPvpBuyTeamPointRequest, GuildPvpBuyTeamPointResponse> GuildPvpBuyTeamPointCommand(
    "guildPvp.buyTeamPoint", [](const auto& request, const auto& reply) {
      // Points and purchases replace the old values; they are not amounts to add.
      War().UpdateTeamPoints(request.teamid(), reply.newpoint(), reply.buycount());
    });
const Command<GuildPvpBuyItemRequest, GuildPvpBuyItemResponse> GuildPvpBuyItemCommand(
    "guildPvp.buyItem", [](const auto& reply) { War().UpdateItems(reply.item()); });
const Command<GuildPvpUseItemRequest, GuildPvpUseItemResponse> GuildPvpUseItemCommand(
    "guildPvp.useItem", [](const auto& reply) { War().UpdateItems(reply.item()); });

const Command<Nothing, GuildPvpRankResponse> GetGuildPvPRankCommand("guildPvp.rank", [](const auto& reply) {
  War().UpdateRankInfos(reply);
});
const Command<GuildPvpGuessRequest, GuildPvpGuessResponse> GvGGuildGuessCommand(
    "guildPvp.guess", [](const auto& request, const auto& reply) {
      // The bets are kept by the number of guilds left, which the time row of the request's phase
      // gives: a row with GuildCount 8 changes the bets among the last eight.
      War().UpdateGuessedIndex(GvGTimeDatas[request.progress()].GuildCount, request.index(), reply);
    });
const Command<Nothing, GuildPvpPlayerRankResponse> GvGPersonalRankMyGuildCommand("guildPvp.playerRank");
const Command<Nothing, GuildPvpGuildRankResponse> GvGPersonalRankAllGuildCommand("guildPvp.guildRank");
const Command<GuildPvpHallOfGloryRequest, GuildPvpHallOfGloryResponse> GetGvGHallOfGloryCommand(
    "guildPvp.hallOfGlory");
const Command<GuildPvpHallOfGloryClickThumbRequest, GuildPvpHallOfGloryClickThumbResponse>
    GetGvGHallOfGloryThumbCommand("guildPvp.clickThumb", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.reward());
      GuildInfoCommand.Fetch();  // the player's entry there tells whom he has praised today
    });

namespace {

// The clerk reads out what everybody wants to know.
void TellInChat(const Messages<::GuildPvpRecord>& reports) {
  auto& chat = PlayerData::Get().Record<ChatManager>();
  for (const ::GuildPvpRecord& report : reports) {
    const std::string text = DescribeReport(report);
    // The notice row is looked up only for a report that has a text.
    if (!text.empty() && GuildBattlePvPNoticePrototypeDatas[report.typeid_()].ShowType != 0)
      chat.AddOneGvGSystemChat(text, report.time());
  }
}

const Push<::GuildPvpUpdateGuildScorePush> score("guildPush.updateGuildScore", [](const auto& push) {
  War().UpdateScore(push.redscore(), push.bluescore());
  War().UpdateProgress(push.progress(), push.rewardtime());
});
const Push<::GuildPvpInfoPush> stage("guildPush.pvpInfo", [](const auto& push) {
  War().UpdateProgress(push.progress(), push.rewardtime());
  War().UpdateOverTime(push.overtime(), push.overguildid());
});
const Push<::GuildPvpCityPush> cities("guildPush.cityInfo",
                                      [](const auto& push) { War().UpdateCities(push.city()); });
const Push<::GuildPvpUpdateCityTeamPush> defenders("guildPush.updateCityTeam", [](const auto& push) {
  War().UpdateDefenders(push.cityid(), push.team());
});
const Push<::FormationInfoPush> squad("guildPush.formationInfo", [](const auto& push) {
  // Without this check an absent squad would be read as an empty one with id 0, and UpdateTeam
  // would add it.
  if (push.has_formation()) War().UpdateTeam(push.formation());
});
const Push<::GuildPvpItemBuffPush> buffs("guildPush.itemBuff",
                                         [](const auto& push) { War().UpdateBuffs(push.buff()); });
const Push<::GuildPvpAddRecordPush> records("guildPush.addRecord", [](const auto& push) {
  War().AddRecords(push.record());
  const bool isRoundKnown = War().Round().red().guildid() != 0;  // only the round tells the guilds' names
  if (isRoundKnown) return TellInChat(push.record());
  // The reports are copied into the callback because the push may be gone when the reply comes;
  // they are read out only then, with the names at hand.
  GetGvGInfoCommand.Fetch({engine::Nobody, [reports = push.record()](const auto&) { TellInChat(reports); }});
});

}  // namespace

}  // namespace game
