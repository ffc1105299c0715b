#pragma once

#include "engine/ui/Widgets.h"
#include "features/mail/MailManager.h"
#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;

// The player's letters, and the one that he reads.
class MailBoxDialog final : public AbstractDialog {
 public:
  // With all letters closed.
  void SetData();

  void OnClickMailTitle(int64_t uuid);
  int64_t CurMailUuid() const { return m_CurMailUuid; }  // 0 while none is open

  engine::Ref<UILoopTitleGrid> Letters;
  engine::Ref<engine::SceneObject> Letter;  // the paper with what is written on it
  engine::Ref<engine::ui::Sprite> Sender;
  engine::Ref<engine::ui::Label> MailTitle, SenderName, Content;
  engine::Ref<engine::ui::ScrollView> ContentView, RewardsView;
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> RewardTemplate;
  engine::Ref<engine::Localizer> NoLetter;                    // why there is nothing to read
  engine::Ref<engine::SceneObject> TakeBtn, DeleteBtn;        // of the open letter
  engine::Ref<engine::SceneObject> TakeAllBtn, DeleteAllBtn;  // of the list
  FIELDS(AbstractDialog, Letters, Letter, Sender, MailTitle, SenderName, Content, ContentView, RewardsView,
         Rewards, RewardTemplate, NoLetter, TakeBtn, DeleteBtn, TakeAllBtn, DeleteAllBtn)

  // Each takes what there is, or else deletes.
  void OnClickCurBtn();
  void OnClickAllBtn();
  METHODS(AbstractDialog, OnClickCurBtn, OnClickAllBtn)

  void Refresh() override;

 private:
  void ShowMail(const ::PlayerMail& mail);

  int64_t m_CurMailUuid = 0;
};

}  // namespace game
