/*
 * Tells how four kinds of guild reward are credited and drawn, with one RewardHandler for each
 * ERewardType. Experience and resources have both an Add and a Look, badges and their grounds a
 * Look alone. The constants sit in an unnamed namespace and nothing here uses them by name, so
 * constructing them is their whole effect.
 */
#include "features/guild/GuildBadgeBgPrototype.h"
#include "features/guild/GuildBadgePrototype.h"
#include "features/guild/GuildManager.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"

namespace game {

namespace {

const RewardHandler experience(ERewardType::GuildExp,
                               {.Add =
                                    [](PlayerData&, const ::Reward& reward) {
                                      // A reward without a guild level must leave the manager
                                      // alone: reading the absent field would pass on a default
                                      // value.
                                      if (reward.has_guildlevel())
                                        GuildManager::Get().UpdateGuildLevel(reward.guildlevel());
                                    },
                                .Look =
                                    [](const RewardData& reward) {
                                      // Looked up by the reward type, whereas the resources below
                                      // are looked up by their reward id.
                                      return RewardHandler::LookOfResource(
                                          static_cast<int>(reward.RewardType));
                                    }});
const RewardHandler resource(
    ERewardType::GuildResource,
    {.Add =
         [](PlayerData& player, const ::Reward& reward) {
           const auto key = static_cast<PlayerDataKey>(reward.guildreward().id());
           // The id is cast unchecked from the message, so this test keeps other ids from writing
           // to other player data.
           if (key == PlayerDataKey::GuildCoin) player.SetPlayerDataByKey(key, reward.guildreward().count());
         },
     .Look = [](const RewardData& reward) { return RewardHandler::LookOfResource(reward.RewardId); }});

// Badges for guilds: the server keeps who has them.
const RewardHandler badges(ERewardType::GuildIcon, {.Look = [](const RewardData& reward) {
                             return RewardLook{.Icon = GuildBadgePrototypeDatas[reward.RewardId].Icon,
                                               .Name = "Guild/Info/Badge"};
                           }});
const RewardHandler grounds(ERewardType::GuildIconBg, {.Look = [](const RewardData& reward) {
                              // Has the same name term as the badges, so that only the icon
                              // differs.
                              return RewardLook{.Icon = GuildBadgeBgPrototypeDatas[reward.RewardId].Icon,
                                                .Name = "Guild/Info/Badge"};
                            }});

}  // namespace

}  // namespace game
