/*
 * Defines the requests and pushes about guilds and carries their results into GuildManager, which
 * holds the state that the windows read. Some handlers take the new state from the reply, others
 * repeat locally what the request asked for, once the server has answered. The functions at the
 * end read prices and limits from the system table.
 */
#include "features/guild/GuildCommands.h"

#include "data/SystemPrototype.h"
#include "features/guild/GuildManager.h"
#include "guild.pb.h"
#include "guildPush.pb.h"
#include "model/RewardManager.h"
#include "net/Push.h"

namespace game {

// He counts as a member only if the reply both says so and brings the hall. In the other cases the
// stored guild is given up through OnLeft.
static void UpdateGuild(const GuildInfoResponse& reply) {
  if (reply.isjoinguild() && reply.has_hallinfo())
    GuildManager::Get().UpdateGuildInfo(reply.hallinfo());
  else
    GuildManager::Get().OnLeft();
}

const Command<Nothing, GuildInfoResponse> GuildInfoCommand("guild.info", &UpdateGuild);
const Command<Nothing, GuildInfoResponse> FirstLoginGuildInfoCommand("guild.info", &UpdateGuild,
                                                                     {.Fail = [](const ::Error*) {}});
const Command<Nothing, GuildApplyListResponse> GetApplyGuildInfoCommand(
    "guild.applyGuildList", [](const auto& reply) {
      // Replaces the whole list, while ApplytoJoinGuildCommand below adds a single guild to it.
      GuildManager::Get().HasApplyGuilds.assign(reply.guildid().begin(), reply.guildid().end());
    });

const Command<GuildRandomGuildListRequest, GuildRandomGuildListResponse> GuildRandomListCommand(
    "guild.randomGuildList",
    [](const auto& reply) { GuildManager::Get().UpdateCacheGuildBasisInfos(reply.randomguilds()); });
// Search results go into the same cache as the random suggestions, so a list that shows the cache
// need not know which of the two was asked for.
const Command<GuildSelectRequest, GuildSelectResponse> SearchGuildCommand(
    "guild.select",
    [](const auto& reply) { GuildManager::Get().UpdateCacheGuildBasisInfos(reply.randomguilds()); });
const Command<ShowGuildInfoRequest, ShowGuildInfoResponse> GetGuildInfoCommand("guild.showGuild");
const Command<GuildApplyJoinRequest, GuildApplyJoinResponse> ApplytoJoinGuildCommand(
    "guild.applyGuild", [](const auto& request, const auto& reply) {
      // A guild that takes him at once sends its hall along, and he is a member from here on.
      // Otherwise the guild is remembered as asked, under the id from the request.
      if (reply.isjoin())
        GuildManager::Get().UpdateGuildInfo(reply.hallinfo());
      else
        GuildManager::Get().HasApplyGuilds.push_back(request.guilduuid());
    });
const Command<GuildCreateRequest, GuildCreateResponse> CreateGuildCommand(
    "guild.create", [](const auto& reply) { GuildManager::Get().UpdateGuildInfo(reply.guildhallinfo()); });
const Command<Nothing, BuyCreateGuildItemResponse> BuyCreateGuildItemCommand(
    "guild.buyCreateGuildItem", [](const auto& reply) { RewardManager::HandleRewardList(reply.reward()); });

// The reply is not looked at: the values that were sent are applied to the stored guild.
const Command<GuildEditRequest, GuildEditResponse> GuildEditCommand("guild.editInfo", [](const auto& request,
                                                                                         const auto&) {
  GuildManager::Get().OnEditGuild(request);
});
const Command<GuildAcceptRequest, GuildAcceptResponse> AgreeGuildApplyCommand(
    "guild.accept", [](const auto& request, const auto& reply) {
      // The applicant leaves the list whatever the answer was. A member is added only when the
      // reply brings one.
      GuildManager::Get().DeleteOneApplyInfo(request.applyuid());
      if (reply.has_guildmember()) GuildManager::Get().OnAddNewGuildMember(reply.guildmember());
    });
// As with GuildEditCommand, the change is taken from the request. The pair of member and new job
// goes to GuildManager, which has to deal with "none" as well.
const Command<GuildMemberManageRequest> GuildMemberManageCommand("guild.memberManage", [](const auto& request,
                                                                                          const auto&) {
  GuildManager::Get().OnChangeMemberPermission(request.memberuid(), request.permissions());
});
const Command<Nothing, GuildQuitResponse> GuildQuitCommand("guild.quitGuild",
                                                           [](const auto&) { GuildManager::Get().OnLeft(); });

namespace {

// Pushes come without a request, so this is how a new applicant gets onto the list while the
// player is in the game.
const Push<::ApplyMessagePush> applied("guildPush.applyInfo", [](const auto& push) {
  if (push.has_applyinfo()) GuildManager::Get().AddOneApplyInfo(push.applyinfo());
});
// Concerns the player's own job. Changes that he makes to others come through
// GuildMemberManageCommand.
const Push<::GuildMemberUpdatePush> ownJob("guildPush.memberInfoUpdate", [](const auto& push) {
  GuildManager::Get().OnUpdateMyGuildPermissions(push.permissions());
});

}  // namespace

static constexpr int Founding = 75;  // a row of the system table

// The row holds three values: the item's id, how many of it are needed, and the level that
// LevelOfFounders reads.
Price PriceOfFounding() {
  return {ERewardType::ItemType, SystemPara(Founding, 1), SystemPara(Founding, 2)};
}

int LevelOfFounders() {
  return SystemPara(Founding, 3);
}

int LongestNotice() {
  constexpr int row = 78;
  return SystemPara(row);
}

// Unlike founding, this is paid in diamonds, so the row holds just the amount.
Price PriceOfBadge() {
  constexpr int row = 79;
  return {PlayerDataKey::Diamond, SystemPara(row)};
}

}  // namespace game
