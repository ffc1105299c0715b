/*
 * Shows the hall of the guild and defines the doors that lead to it and to places within it. The
 * doors decide by GuildManager's state, and ask the server first where that state may be out of
 * date. Once open, the window takes its contents from the guild that ShowGuild is given, and the
 * member list from GuildManager.
 */
#include "features/guild/GuildDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildEventDialog.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildInfoMainDialog.h"
#include "features/guild/GuildLevelPrototype.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildSearchDialog.h"
#include "features/shop/NewShopDialog.h"
#include "guild.pb.h"
#include "guildAirship.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/PlayerIconCell.h"
#include "ui/TipDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// Decides by the stored state, so a caller that doubts it has to send GuildInfoCommand first and
// call this from the answer.
void EnterOrSearch() {
  if (GuildManager::Get().IsJoinGuild()) {
    DialogManager::PopDialog<GuildDialog>();
    return;
  }
  auto search = DialogManager::PopDialog<GuildSearchDialog>();
  search->SetData();
  search->OnClickSuggestBtn();  // so that he finds somebody there
}

// Shared by the doors "Guild" and "GuildHall", so that the mark leads the player from the outer
// door to the inner one.
bool HasApplications() {
  return GuildManager::Get().IsShowApplyRedPoint();
}

const FeatureDoor guild("Guild",
                        [] {
                          // An application may have been accepted meanwhile.
                          if (!GuildManager::Get().IsJoinGuild()) {
                            // Somebody without a guild waits for the answer, since it decides
                            // which of the two windows opens.
                            GuildInfoCommand.Send({engine::Nobody, [](const auto&) { EnterOrSearch(); }});
                            return;
                          }
                          // A member gets in at once with what is known, and the fresh data
                          // follows.
                          EnterOrSearch();
                          GuildInfoCommand.Fetch();  // the others may have given something
                        },
                        {.HasNews = &HasApplications});

// The places in the hall. Each is a door of its feature.
const FeatureDoor hall("GuildHall",
                       [] {
                         // Here even a member waits for the server. If he has been sent away
                         // meanwhile, the command's own handler clears the guild and no window
                         // opens.
                         GuildInfoCommand.Send(
                             {engine::Nobody, [](const ::GuildInfoResponse& reply) {
                                if (reply.isjoinguild())
                                  DialogManager::ForceDialog<GuildInfoMainDialog>()->ShowOwn();
                              }});
                       },
                       {.HasNews = &HasApplications});
const FeatureDoor shop("GuildShop", [] {
  constexpr int guildGoods = 10;
  DialogManager::ForceDialog<NewShopDialog>()->SetData(guildGoods);
});
const FeatureDoor events("GuildEvents", [] { DialogManager::PopDialog<GuildEventDialog>(); });

// A place in the hall or at the events: the door of a feature, such as "GuildShop".
class GuildBuildItem final : public engine::Component {
 public:
  // The name of a FeatureDoor, set in the scene. It must match the name under which a door is
  // defined, as those above are.
  std::string Place;
  FIELDS(Component, Place)

  void OnClick() {
    // A closed place stays visible and answers a tap with a tip.
    if (!FeatureDoor::IsOpen(Place)) return TipDialog::Show("Guild/FunctionNotOpen");
    FeatureDoor::Enter(Place);
  }
  METHODS(Component, OnClick)
};

// One line of the member list. It only displays, and keeps nothing of the member for later.
class GuildHallMember final : public LoopGridBaseItem<::GuildMemberInfo> {
 public:
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::Localizer> Job;
  engine::Ref<engine::ui::Label> Gave;
  FIELDS(Component, Player, Job, Gave)

  void FillItem(const std::vector<::GuildMemberInfo>& members, int index) override {
    const ::GuildMemberInfo& member = members[index];
    Player->SetData(member.icon(), member.avatarframeid(), member.uid());
    Player->SetNameAndLevel(member.name(), member.level());
    // The job's number is part of the text key: permissions of 2 give "UI/Guild/job2". A new job
    // therefore needs a text of its own.
    Job->SetTerm(engine::Format("UI/Guild/job{0}", member.permissions()));
    Gave->SetText(engine::Format("{0:n0}", member.weekvalue()));
  }
};

REGISTER(GuildBuildItem)
REGISTER(GuildHallMember)

}  // namespace

void GuildDialog::Enter() {
  // Closes what is open first, such as the dialog in which the guild was just founded, so that he
  // does not come back to it from the hall.
  DialogManager::CloseAll();
  DialogManager::PopDialog<GuildDialog>();
}

// Goes by the stored membership and asks nobody. When it returns false no window has been opened
// or closed, and the caller has to find another place for the player.
bool GuildDialog::EnterAgain() {
  const bool isMember = GuildManager::Get().IsJoinGuild();
  if (isMember) Enter();
  return isMember;
}

// The others may have enlarged the airship meanwhile, and the war's store looks at that.
bool GuildDialog::DoShow() {
  // Nothing here waits for the reply: the window opens with what is known, and the airship's
  // record is updated when the answer comes.
  GetGuildAirShipInfoCommand.Fetch({});
  return GuildWindow::DoShow();
}

// Fills the whole window from the guild it is given, so it can be called again after any change.
// The row of the guild's level supplies the two limits, the experience needed and the number of
// seats.
void GuildDialog::ShowGuild(const ::GuildHallInfo& guild) {
  const GuildLevelPrototype& level = GuildLevelPrototypeDatas[guild.level()];
  GuildName->SetText(guild.name());
  Badge->SetData(guild.icon(), guild.iconbg());
  Level->SetText(engine::ToText(guild.level()));
  ShowProgress(guild.exp(), level.LevelNeedExp, *Bar, *Experience);
  Announcement->SetText(guild.announcement());
  // Members before seats: 28 members at a level with a MaxNum of 30 give "28/30".
  Count->SetParameter("Value", engine::Format("{0}/{1}", guild.members_size(), level.MaxNum));
  // The order comes from GuildManager and not from the guild's own list, so that members stand by
  // rank.
  Members->RefreshData<GuildHallMember>(GuildManager::Get().MembersByRank());
}

REGISTER(GuildDialog)

}  // namespace game
