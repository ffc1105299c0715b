#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class RewardIconQuantityPair;

// Older letters have a text of their own, or the term of one.
std::string TextOrTerm(const std::string& text);

// One of the older letters. Whoever has read it throws it away, or collects what is in it.
class MailPlainTextDialog final : public AbstractDialog {
 public:
  void LoadMessage(const std::string& id);

  engine::Ref<engine::ui::Label> TitleLabel, DescriptionLabel;
  engine::Ref<RewardIconQuantityPair> Reward;
  engine::Ref<engine::SceneObject> Delete, Collect;  // one of them
  FIELDS(AbstractDialog, TitleLabel, DescriptionLabel, Reward, Delete, Collect)

  void DeleteMessage();
  void CollectReward();
  METHODS(AbstractDialog, DeleteMessage, CollectReward)

 private:
  std::string m_MessageId;
};

}  // namespace game
