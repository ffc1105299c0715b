/*
 * Lets the player pick a face and a frame on two tabs, and sends only what differs from what he
 * wears. The choice lives in m_CurIconId and m_CurAvatarId until OnClickYesBtn sends it. A click
 * goes from PlayerIconItem to OnChangeSelect, which sets one of the two and draws the tab again,
 * so that the items show the new combination. SetData must come first, since it supplies the owned
 * faces and the starting choice.
 */
#include "features/profile/ChangePlayerIconDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerAvatarIconPrototype.h"
#include "features/profile/PlayerCommands.h"
#include "features/profile/PlayerIconPrototype.h"
#include "model/PlayerData.h"
#include "player.pb.h"
#include "ui/Countdown.h"
#include "ui/PlayerIconCell.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

const PlayerAvatarFrames& Frames() {
  return PlayerData::Get().Record<PlayerAvatarFrames>();
}

// A face in the chosen frame, or a frame around the chosen face.
class PlayerIconItem final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Chosen;
  engine::Ref<Countdown> TimeLeft;
  FIELDS(Component, Chosen, TimeLeft)

  void SetData(int id, int icon, int frame, bool isOwned, bool isChosen) {
    m_Id = id;
    m_IsOwned = isOwned;
    auto* portrait = Get<PlayerIconCell>();
    portrait->SetData(icon, frame, 0);
    constexpr float grey = 0.5f;
    const engine::Color tint = isOwned ? engine::Color{} : engine::Color{grey, grey, grey, 1};
    for (const auto& part : {portrait->Icon, portrait->AvatarBgIcon, portrait->AvatarFgIcon})
      part->SetTint(tint);
    Chosen->SetActive(isChosen);
    // Countdown and tip are reset here, so ShowTimeLeft and Explain have an effect only when
    // called after SetData.
    TimeLeft->Host()->SetActive(false);
    Get<ToolTipHandler>()->ToolTipKeyText = "";
  }
  void ShowTimeLeft(int64_t endTime) {
    TimeLeft->Host()->SetActive(true);
    TimeLeft->ShowUntil(endTime);
  }
  // Explains how to get it.
  void Explain(const std::string& term) { Get<ToolTipHandler>()->ToolTipKeyText = term; }

  void OnClick() {
    // For what he lacks, the click shows the text that Explain left, and the choice stays as it
    // was.
    if (!m_IsOwned) return TipDialog::Refuse(Get<ToolTipHandler>()->ToolTipKeyText);
    Host()->FindInParents<ChangePlayerIconDialog>()->OnChangeSelect(m_Id);
  }
  METHODS(Component, OnClick)

 private:
  int m_Id = 0;
  bool m_IsOwned = false;
};

REGISTER(PlayerIconItem)

}  // namespace

void ChangePlayerIconDialog::SetData(std::vector<int> iconIds) {
  m_IconDatas = std::move(iconIds);
  m_CurIconId = PlayerData::Get().PlayerIcon;
  m_CurAvatarId = Frames().AvatarFrameId;
  m_CurrentIconType = PlyaerIconBtnType::Icon;
  // The enum starts at 1 and its values serve as tab numbers, here and in OnTab.
  Tabs->Choose(static_cast<int>(m_CurrentIconType));
  RefreshSoon();
}

void ChangePlayerIconDialog::OnTab(int type) {
  m_CurrentIconType = static_cast<PlyaerIconBtnType>(type);
  Refresh();
  // Done for a new tab only: OnChangeSelect refreshes without it, so that choosing an item doesn't
  // send the list back.
  View->ReturnToStart();
}

void ChangePlayerIconDialog::Refresh() {
  m_CurrentIconType == PlyaerIconBtnType::Icon ? ShowFaces() : ShowFrames();
}

void ChangePlayerIconDialog::ShowFaces() {
  const auto offered = PlayerIconDatas.FindAll(
      [](const PlayerIconPrototype& row) { return row.unlockType == 1 || row.unlockType == 2; });
  Items->Show(offered, ItemTemplate, [this](PlayerIconItem& item, const PlayerIconPrototype* row) {
    const bool isOwned = std::ranges::count(m_IconDatas, row->Id) > 0;
    // Each face is drawn in the frame chosen so far, even when that frame isn't saved yet.
    item.SetData(row->Id, row->Id, m_CurAvatarId, isOwned, row->Id == m_CurIconId);
    if (!isOwned) item.Explain("Profile/Portrait/Locked");
  });
}

void ChangePlayerIconDialog::ShowFrames() {
  std::vector<const PlayerAvatarIconPrototype*> all =
      PlayerAvatarIconDatas.FindAll([](const auto&) { return true; });
  // Stable, so frames with equal Sort stay in the order in which FindAll gave them.
  std::ranges::stable_sort(all, {}, &PlayerAvatarIconPrototype::Sort);
  Items->Show(all, ItemTemplate, [this](PlayerIconItem& item, const PlayerAvatarIconPrototype* row) {
    constexpr int forSomeTime = 2;
    const bool isOwned = Frames().IsHasAvaterFrame(row->Id);
    item.SetData(row->Id, m_CurIconId, row->Id, isOwned, row->Id == m_CurAvatarId);
    // The order of the branches matters: an owned frame has an end time on record, so the second
    // may dereference what Find gives. An end of -1 means no limit and shows no countdown.
    if (!isOwned)
      item.Explain(row->Desc);
    else if (const int64_t end = *Frames().EndTimes().Find(row->Id); row->LimitType == forSomeTime && end > 0)
      item.ShowTimeLeft(end);
  });
}

void ChangePlayerIconDialog::OnChangeSelect(int id) {
  (m_CurrentIconType == PlyaerIconBtnType::Icon ? m_CurIconId : m_CurAvatarId) = id;
  Refresh();
}

void ChangePlayerIconDialog::OnClickYesBtn() {
  const bool isNewIcon = m_CurIconId != PlayerData::Get().PlayerIcon;
  const bool isNewFrame = m_CurAvatarId != Frames().AvatarFrameId;
  // With nothing changed there is no answer to wait for, so the dialog closes at once; otherwise
  // the callbacks close it.
  if (!isNewIcon && !isNewFrame) return CloseDialog();
  if (isNewIcon) {
    ::UpdateIconRequest request;
    request.set_iconid(m_CurIconId);
    UpdateIconCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
  }
  if (isNewFrame) {
    ::SetPlayerAvatarFrameRequest request;
    request.set_avatarframeid(m_CurAvatarId);
    SetPlayerAvatarFrameCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
  }
}

REGISTER(ChangePlayerIconDialog)

}  // namespace game
