/*
 * Lists those who have applied to the player's guild and sends his yes or no to each. The page
 * reads the guild from GuildManager at each Refresh and fills one item for each applicant. An
 * answer goes out through AgreeGuildApplyCommand, whose handler takes the applicant off
 * GuildManager's list, so the page itself changes no guild data.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/TouchRouter.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildManager.h"
#include "guild.pb.h"
#include "ui/PlayerIconCell.h"
#include "ui/Refreshed.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// Somebody who wants to join.
class GuildApplyInfoItem final : public LoopGridBaseItem<::GuildApplyInfo> {
 public:
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::Localizer> Level;
  FIELDS(Component, Player, Level)

  void FillItem(const std::vector<::GuildApplyInfo>& applicants, int index) override {
    const ::GuildApplyInfo& applicant = applicants[index];
    // Kept for Answer, which runs at a later tap, when the list is no longer at hand.
    m_Uid = applicant.uid();
    Player->SetData(applicant.icon(), applicant.avatarframeid(), applicant.uid());
    Player->SetName(applicant.name());
    Level->SetParameter("Value", engine::ToText(applicant.level()));
  }

  void OnAccept() { Answer(true); }
  void OnRefuse() { Answer(false); }
  METHODS(Component, OnAccept, OnRefuse)

 private:
  // Both buttons end here and differ only in the flag. The item does not remove itself; that
  // follows from the reply. The callback is bound to engine::Nobody, as it needs nothing of this
  // item.
  void Answer(bool agree) {
    GuildAcceptRequest request;
    request.set_applyuid(m_Uid);
    request.set_agree(agree);
    // The next one moves up to where the player's finger is.
    AgreeGuildApplyCommand.Send(
        request, {engine::Nobody, [](const auto&) { engine::ui::TouchRouter::Get().IgnoreSecondTap(); }});
  }

  int64_t m_Uid = 0;
};

class GuildApplyPage final : public Refreshed {
 public:
  engine::Ref<UILoopTitleGrid> Applicants;
  engine::Ref<engine::Localizer> FreeChairs;
  engine::Ref<engine::SceneObject> Nobody;
  FIELDS(Refreshed, Applicants, FreeChairs, Nobody)

  void Refresh() override {
    const ::GuildHallInfo* guild = GuildManager::Get().GuildHalInfo();
    // Without a guild the page stays as it was.
    if (!guild) return;
    Nobody->SetActive(guild->applyinfo().empty());
    Applicants->RefreshData<GuildApplyInfoItem>({guild->applyinfo().begin(), guild->applyinfo().end()});
    // With room for 30 and 28 members, 2 are free. Should there be more members than the level
    // allows, 0 is shown instead of a negative number.
    const int free = GuildManager::GetGuildMaxMemberCount(guild->level()) - guild->members_size();
    FreeChairs->SetParameter("Value", engine::ToText(std::max(free, 0)));
  }
};

REGISTER(GuildApplyInfoItem)
REGISTER(GuildApplyPage)

}  // namespace

}  // namespace game
