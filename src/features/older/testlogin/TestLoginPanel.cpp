/*
 * Fills a login form for test servers and fetches a token for the account typed in; it opens only
 * where cheats are allowed. Choosing a server splits its entry into the two fields for address and
 * port.
 */
#include "features/older/testlogin/TestLoginPanel.h"

#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/TextInput.h"
#include "net/WWWLoader.h"
#include "settings/CheatsData.h"
#include "startup/AccountManager.h"
#include "startup/ConfigFileParser.h"
#include "ui/DialogManager.h"

namespace game {

bool TestLoginPanel::DoShow() {
  return CheatsData::IsCheatable() && AbstractDialog::DoShow();
}

void TestLoginPanel::OnStart() {
  for (const std::string& server : engine::Split(ConfigFileParser::Setting("CONFIG_OF_TEST_SERVERS"), ","))
    ServerList->Items.push_back(engine::Trim(server));
  if (const AccountInstance* account = AccountManager::CurrentAccount()) AID->SetValue(account->Aid);
  ServerList->OnChange += engine::Bind<&TestLoginPanel::OnClickServer>(this);
  ServerList->SetValue(ServerList->Items.front());
  // Called by hand so that the fields match the first server before anybody has chosen one.
  OnClickServer(ServerList->Value());
}

void TestLoginPanel::OnClickServer(const std::string& server) {
  const size_t colon = server.find(':');
  IP->SetValue(server.substr(0, colon));
  // "host:9933" gives "host" and "9933". Without a colon the whole entry goes into IP, as substr
  // takes npos for the end, and Port is emptied.
  Port->SetValue(colon == server.npos ? "" : server.substr(colon + 1));
}

void TestLoginPanel::OnClickGetToken() {
  StartRoutine(GetToken());
}

engine::Routine TestLoginPanel::GetToken() {
  constexpr float atMost = 10;
  const std::string host = ConfigFileParser::Setting("CONFIG_OF_TEST_ACCOUNT_HOST");
  auto answer =
      WWWLoader::FetchPost(host + "/test/getToken?aid=" + engine::UrlEscape(AID->Value()), {}, atMost);
  co_await answer;
  if (answer->Error().empty()) co_return Token->SetValue(answer->Body());
  DialogManager::Tip(answer->Error());
}

REGISTER(TestLoginPanel)

}  // namespace game
