/*
 * Defines the guild war's design tables, each with its data name and key field, and two lookups
 * that search by another field than the key. The lookup by guild count falls back to a fixed row,
 * while the one by reward type may come back empty.
 */
#include "data/DesignTable.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildBattlePvPNoticePrototype.h"
#include "features/guildwar/GuildBattlePvPRewardPrototype.h"
#include "features/guildwar/GvGCityPrototype.h"
#include "features/guildwar/GvGNPCPrototype.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"

namespace game {

DESIGN_TABLE(GuildBattlePvPFormationPrototypeDatas, "td_gvg_formation_data", Id, Refuse)
DESIGN_TABLE(GuildBattlePvPItemPrototypeDatas, "td_gvg_item_data", Id, Refuse)
DESIGN_TABLE(GuildBattlePvPNoticePrototypeDatas, "td_gvg_notice_data", Id, Refuse)
DESIGN_TABLE(GuildBattlePvPRewardPrototypeDatas, "td_gvg_reward_data", Id, Refuse)
DESIGN_TABLE(GvGCityDatas, "td_gvg_city_data", Id, Refuse)
DESIGN_TABLE(GvGNPCDatas, "td_gvg_npc_data", ID, Refuse)
DESIGN_TABLE(GvGSystemDatas, "td_gvg_ruler_data", Id, Refuse)
DESIGN_TABLE(GvGTimeDatas, "td_gvg_time_data", Id, Refuse)

const GvGTimePrototype& GvGTimeProtoByCount(int guildCount) {
  const GvGTimePrototype* row =
      GvGTimeDatas.FindFirst([&](const GvGTimePrototype& phase) { return phase.GuildCount == guildCount; });
  // A guild count without a row of its own gets row 0, so the caller cannot tell a match from the
  // fallback.
  return row ? *row : GvGTimeDatas[0];
}

std::vector<const GuildBattlePvPRewardPrototype*> FindGuildBattlePvPRewardPrototypeListByType(int type) {
  // The result holds pointers to rows, which the caller does not own.
  return GuildBattlePvPRewardPrototypeDatas.FindAll(
      [&](const GuildBattlePvPRewardPrototype& reward) { return reward.Type == type; });
}

}  // namespace game
