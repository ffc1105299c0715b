/*
 * Fills the account page from the sign-in state and carries out its buttons. Linking takes one of
 * two paths: with a user signed in, LinkTo adds the provider through FireBaseUtils, and without
 * one it starts Bind, whose refusal can lead to PlayOtherAccount once the player agrees. Both
 * paths ask for a refresh when they have an answer, so the page shows the new state. Apart from
 * the account, the page also deletes the squads that are kept for the game's modes, after a
 * question.
 */
#include "features/settings/PlayerSettingsUI.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "platform/FacebookHelper.h"
#include "platform/FireBaseUtils.h"
#include "platform/TessilSDKClient.h"
#include "settings/SavedFormation.h"
#include "startup/GameManager.h"
#include "startup/update/VersionManager.h"
#include "ui/DateText.h"
#include "ui/DialogManager.h"
#include "ui/OpenPage.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

using engine::SignIn;

// With nobody signed in this is false, since the empty optional is tested before its links are
// read.
bool IsLinkedTo(SignIn::Provider provider) {
  const std::optional<SignIn::User> user = SignIn::Get().CurrentUser();
  return user && std::ranges::count(user->Links, provider, &SignIn::Link::Provider) > 0;
}

// Linked may be passed as true only while somebody is signed in, because the user is then read
// without a test. Both calls in Refresh keep to this, as they derive it from the same current
// user.
void ShowState(engine::Localizer& state, bool isLinked) {
  const std::optional<SignIn::User> user = SignIn::Get().CurrentUser();
  if (isLinked) state.SetParameter("Value", FireBaseUtils::NameOf(*user));
  state.SetTerm(isLinked ? "UI/Setting/Binding" : "UI/Setting/NoBind");
}

void ForgetSquads() {
  using enum EPlayerSettingKey;
  constexpr int peoples = 4;
  // The saved squad goes first and the player's data loads it again afterwards. In the other order
  // the old squad would come back into memory.
  auto forget = [](EPlayerSettingKey kind, int group = 0) {
    SavedFormation(kind, group).Delete();
    PlayerData::Get().OnLoadModeFormation(kind, group);
  };
  for (EPlayerSettingKey kind :
       {BossBattle, PKBattle, RougeLikeBattle, EndLess, Tower, MainStoryBranch, GuildBoss})
    forget(kind);
  // Race battles keep one squad for each group from 1 to 4, so the default group 0 is not used for
  // them.
  for (int people = 1; people <= peoples; ++people) forget(RaceBattle, people);
  SavedFormation(ArenaPvpBattle).Delete();  // the player goes on with it until the next start
}

}  // namespace

void PlayerSettingsUI::Refresh() {
  AccountNumber->SetText(engine::ToText(PlayerData::Get().Aid()));
  Time->SetText(DateAndTimeText(TimeUtils::GetServerTimeMS()));
  const bool isSignedIn = SignIn::Get().CurrentUser().has_value();
  ShowState(*State, isSignedIn);
  // The first link is offered only while nobody is signed in. The one for the network below stays
  // on offer to a signed-in player who lacks that provider.
  Link->SetActive(!isSignedIn);
  const bool isInNetwork = IsLinkedTo(SignIn::Provider::SocialNetwork);
  ShowState(*NetworkState, isInNetwork);
  Network->SetActive(FacebookHelper::IsFacebookShow());
  LinkNetwork->SetActive(!isInNetwork);
}

void PlayerSettingsUI::OnLink() {
  LinkTo(SignIn::Provider::PlayGames);
}

void PlayerSettingsUI::OnLinkNetwork() {
  LinkTo(SignIn::Provider::SocialNetwork);
}

// Links the account to a provider. A player who is signed in gets a further way to sign in; for anybody else
// it is the first one, and the account belongs to it from then on.
void PlayerSettingsUI::LinkTo(SignIn::Provider provider) {
  if (!SignIn::Get().CurrentUser()) {
    StartRoutine(Bind(provider));
    return;
  }
  FireBaseUtils::LinkAccount(provider, {this, [this](FireBaseUtils::Linked result, const std::string&) {
                                          if (result != FireBaseUtils::Linked::Done)
                                            TipDialog::Show("Account_Bind_Failed");
                                          RefreshSoon();
                                        }});
}

// The result starts as Failed, so a binding that ends without setting it counts as a failure.
// Failed ends with a tip, Refused goes on to the question about the other account, and any other
// result ends here in silence.
engine::Routine PlayerSettingsUI::Bind(SignIn::Provider provider) {
  using enum TessilSDKClient::Change;
  TessilSDKClient::Change change = Failed;
  co_await TessilSDKClient::BindAccount(provider, &change);
  RefreshSoon();
  if (change == Failed) TipDialog::Refuse("Account_Bind_Failed");
  if (change != Refused) co_return;
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "Settings/OtherAccount",
      {this, [this, provider] { StartRoutine(PlayOtherAccount(provider)); }});
}

// Only Done reloads the game. Here a refusal gets the same tip as a failure, as there is no
// further question to ask.
engine::Routine PlayerSettingsUI::PlayOtherAccount(SignIn::Provider provider) {
  TessilSDKClient::Change change = TessilSDKClient::Change::Failed;
  co_await TessilSDKClient::SwitchAccount(provider, &change);
  if (change == TessilSDKClient::Change::Done)
    GameManager::ReloadGame();
  else
    TipDialog::Refuse("Account_Bind_Failed");
}

// Begins a letter to the support with the version and the account's number, which it would ask for.
void PlayerSettingsUI::OnMail() {
  // The number is read back from the label, so Refresh must have filled it. For account 42 the
  // text ends in "User:42", and it goes into the subject as well as the top of the letter.
  const std::string about =
      "Version:" + VersionManager::GetLocalBigVersion() + " User:" + AccountNumber->Text();
  WriteMail(GameConfig::Get().SupportEmail, engine::Language::Text("EmailToUs/Title") + " " + about,
            about + "\n\n");
}

void PlayerSettingsUI::OnTerms() {
  OpenTermsOfService();
}

void PlayerSettingsUI::OnPrivacy() {
  OpenPrivacyPolicy();
}

void PlayerSettingsUI::OnForgetSquads() {
  // The function is only handed over here; nothing is deleted until the player answers.
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "PlayerSettingUI/ClearData",
                                                     &ForgetSquads);
}

REGISTER(PlayerSettingsUI)

}  // namespace game
