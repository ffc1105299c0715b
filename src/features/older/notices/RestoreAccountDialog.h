#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

enum class SocialNetworkType : int;

// The account that the player connects has a game of its own. He decides which one he goes on with.
class RestoreAccountDialog final : public AbstractDialog {
 public:
  // A game, so far as the dialog shows it.
  struct Progress {
    std::string Name;
    int Level = 0;
  };
  // Hears whether he wants the game of that account. Nothing when he doesn't connect it after all.
  using LinkPromise = engine::Callback<void(bool isRestored)>;
  void Init(SocialNetworkType type, const Progress& previous, LinkPromise linkPromise);

  engine::Ref<engine::ui::Label> BodyText;
  engine::Ref<engine::ui::Label> CurrentPlayerNameText, CurrentLevelText;    // on this device
  engine::Ref<engine::ui::Label> PreviousPlayerNameText, PreviousLevelText;  // of the account
  FIELDS(AbstractDialog, BodyText, CurrentPlayerNameText, CurrentLevelText, PreviousPlayerNameText,
         PreviousLevelText)

  void RestoreAccount() { Choose(true); }
  void KeepExisting() { Choose(false); }
  METHODS(AbstractDialog, RestoreAccount, KeepExisting)

 private:
  void Choose(bool isRestored);

  LinkPromise m_LinkPromise;
};

}  // namespace game
