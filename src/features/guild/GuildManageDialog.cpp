/*
 * Lets the player change the job of one member who ranks below him, or remove him. SetData names
 * the member, and ShowGuild looks him up again and shows the buttons that fit both ranks. Every
 * button ends in GiveJob, whose request closes the window when it is answered.
 */
#include "features/guild/GuildManageDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildManager.h"
#include "guild.pb.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/TipManagerDialog.h"

namespace game {

void GuildManageDialog::SetData(int64_t member) {
  m_Member = member;
  RefreshSoon();
}

void GuildManageDialog::ShowGuild(const ::GuildHallInfo&) {
  const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo();
  const ::GuildMemberInfo* member = GuildManager::Get().FindMember(m_Member);
  // A lower number is a higher rank: a deputy (2) may go on with a member (3), but not with
  // another deputy, as 2 >= 2. This also closes the window when either of them is no longer in the
  // guild.
  if (!me || !member || me->permissions() >= member->permissions()) return CloseDialog();
  Player->SetData(member->icon(), member->avatarframeid(), member->uid());
  Player->SetNameAndLevel(member->name(), member->level());
  const bool isLeader = me->permissions() == GuildJob::Leader;
  Appoint->SetActive(isLeader && member->permissions() == GuildJob::Member);
  Dismiss->SetActive(isLeader && member->permissions() == GuildJob::Deputy);
  Transfer->SetActive(isLeader);
  Buttons->Reposition();
}

void GuildManageDialog::GiveJob(int job) {
  GuildMemberManageRequest request;
  request.set_memberuid(m_Member);
  request.set_permissions(job);
  GuildMemberManageCommand.Send(request, engine::Bind<&GuildManageDialog::CloseDialog>(this));
}

void GuildManageDialog::OnAppoint() {
  GiveJob(GuildJob::Deputy);
}

void GuildManageDialog::OnDismiss() {
  GiveJob(GuildJob::Member);
}

void GuildManageDialog::OnTransfer() {
  // Sent only from the answer to the question, because the leader gives away his own rank with it.
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO,
                                                     "Guild/TransferThePossession",
                                                     {this, [this] { GiveJob(GuildJob::Leader); }});
}

void GuildManageDialog::OnKick() {
  // Removal is a job too: for None, OnChangeMemberPermission takes the member out of the list.
  GiveJob(GuildJob::None);
}

REGISTER(GuildManageDialog)

}  // namespace game
