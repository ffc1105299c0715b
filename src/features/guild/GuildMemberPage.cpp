/*
 * Lists the members of the player's guild, one row for each, with the buttons he may use there.
 * GuildMemberPage hands the sorted copy from GuildManager to the grid at each refresh, and
 * GuildMemberItem fills a row from it. From a row he opens GuildManageDialog for a member ranking
 * below him, or leaves the guild through his own.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildManageDialog.h"
#include "features/guild/GuildManager.h"
#include "guildModel.pb.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/Refreshed.h"
#include "ui/TipManagerDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// A member with his spoon, which is as large as his job.
class GuildMemberItem final : public LoopGridBaseItem<::GuildMemberInfo> {
 public:
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::ui::Sprite> Background, Spoon;
  engine::Ref<engine::Localizer> Level, Job;
  engine::Ref<engine::ui::Label> Week, Total;
  engine::Ref<engine::SceneObject> Manage, Quit;
  FIELDS(Component, Player, Background, Spoon, Level, Job, Week, Total, Manage, Quit)

  void FillItem(const std::vector<::GuildMemberInfo>& members, int index) override {
    const ::GuildMemberInfo& member = members[index];
    const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo();
    const bool isMe = member.uid() == PlayerData::Get().Uuid;
    // Kept for OnManage, which runs long after the filling; the reference to the member must not
    // be kept, since the list is a copy.
    m_Uid = member.uid();
    Player->SetData(member.icon(), member.avatarframeid(), member.uid());
    Player->SetName(member.name());
    Background->SetSpriteName(isMe ? "row-own" : "row");
    // Called for other rows too, so that a row which showed the player before loses his style.
    WriteOn(isMe ? "Plain" : "");
    Spoon->SetSpriteName(SpoonOf(member.permissions()));
    Level->SetParameter("Value", engine::ToText(member.level()));
    // The number of the job is part of the term: a deputy gets UI/Guild/job2. A new job therefore
    // needs its own text.
    Job->SetTerm(engine::Format("UI/Guild/job{0}", member.permissions()));
    Week->SetText(engine::Format("{0:n0}", member.weekvalue()));
    Total->SetText(engine::Format("/ {0:n0}", member.totalvalue()));
    Quit->SetActive(isMe);
    // The same rule by which GuildManageDialog stays open, so the button does not lead to a window
    // that closes at once. It also hides the button in his own row, where the ranks are equal.
    Manage->SetActive(me && me->permissions() < member.permissions());
  }

  void OnManage() { DialogManager::PopDialog<GuildManageDialog>()->SetData(m_Uid); }
  void OnQuit() {
    auto question = DialogManager::PopDialog<TipManagerDialog>();
    // The request goes out only from the answer to the question, and the dialogs close only when
    // the server has replied.
    question->Show(MessageBoxShowBtnType::TWO, "Guild/EnsureQuitGuild",
                   {engine::Nobody, [] {
                      GuildQuitCommand.Send({engine::Nobody, [](const auto&) { DialogManager::CloseAll(); }});
                    }});
    engine::ApplyStyle(*question->m_RightBtn->Get<engine::ui::Button>(), "button-danger");
  }
  METHODS(Component, OnManage, OnQuit)

 private:
  static const char* SpoonOf(int job) {
    // Whatever is neither leader nor deputy gets the member's spoon.
    return job == GuildJob::Leader ? "icon-leader" : job == GuildJob::Deputy ? "icon-deputy" : "icon-member";
  }

  // One's own row is of yellow paper.
  void WriteOn(const std::string& paper) {
    // The paper is appended to the name of the style: "Title36Plain" in his own row, "Title36" in
    // the others. Both variants must exist for each size used here.
    for (engine::ui::Label* large : {Player->NameLabel.Get(), Week.Get()})
      engine::ApplyStyle(*large, "Title36" + paper);
    for (engine::SceneObject* small : {Level->Host(), Job->Host(), Total->Host()})
      engine::ApplyStyle(*small->Get<engine::ui::Label>(), "Bold26" + paper);
  }

  int64_t m_Uid = 0;
};

class GuildMemberPage final : public Refreshed {
 public:
  engine::Ref<UILoopTitleGrid> Members;
  FIELDS(Refreshed, Members)

  void Refresh() override { Members->RefreshData<GuildMemberItem>(GuildManager::Get().MembersByRank()); }
};

REGISTER(GuildMemberItem)
REGISTER(GuildMemberPage)

}  // namespace

}  // namespace game
