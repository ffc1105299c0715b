/*
 * Shows the badge of a guild as two sprites, whose names come from the badge tables, and opens the
 * window about that guild on a click. SetData also keeps the guild's id, which OnClick sends to
 * the server; the reply then fills the window.
 */
#include "features/guild/GuildFlagItem.h"

#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildBadgeBgPrototype.h"
#include "features/guild/GuildBadgePrototype.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildInfoMainDialog.h"
#include "features/guild/GuildManager.h"
#include "guild.pb.h"
#include "ui/DialogManager.h"

namespace game {

void GuildFlagItem::SetData(int badgeId, int badgeBgId, int64_t guildId) {
  m_Guild = guildId;
  Badge->SetSpriteName(GuildBadgePrototypeDatas[badgeId].Icon);
  BadgeBg->SetSpriteName(GuildBadgeBgPrototypeDatas[badgeBgId].Icon);
}

void GuildFlagItem::OnClick() {
  const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo();
  // An id of 0, the default of SetData, makes the badge a mere picture.
  if (m_Guild == 0 || (own && own->uuid() == m_Guild)) return;
  ShowGuildInfoRequest request;
  request.set_guildid(m_Guild);
  GetGuildInfoCommand.Send(request,
                           {engine::Nobody, [](const ShowGuildInfoResponse& reply) {
                              DialogManager::ForceDialog<GuildInfoMainDialog>()->ShowOther(reply.guildinfo());
                            }});
}

REGISTER(GuildFlagItem)

}  // namespace game
