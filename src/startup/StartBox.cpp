#include "startup/StartBox.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "platform/TessilSDKClient.h"
#include "settings/LocalContent.h"
#include "ui/DialogManager.h"
#include "ui/OpenPage.h"

namespace game {

namespace {

constexpr double SecondsUntilNextTry = 12;

struct Look {
  const char *Portrait, *Picture;
};
Look LookOf(StartProblem problem) {
  switch (problem) {
    case StartProblem::Unreachable:
    case StartProblem::Refused:
      return {"hero-oda", "picture-unreachable"};
    case StartProblem::Full:
    case StartProblem::Unwritable:
    case StartProblem::MobileData:
    case StartProblem::Running:
      return {"hero-yssa", "picture-full"};
    default:
      return {"hero-gorrum", "picture-maintenance"};
  }
}

}  // namespace

engine::Routine StartBox::Ask(StartProblem problem, std::vector<engine::TextParameter> parameters,
                              std::string text) {
  engine::Ref<StartBox> box = DialogManager::PopDialog<StartBox>();
  box->Show(problem, std::move(parameters), text);
  while (box && !box->m_IsAnswered) co_await engine::NextFrame();
}

void StartBox::Show(StartProblem problem, std::vector<engine::TextParameter> parameters,
                    const std::string& text) {
  Portrait->SetSpriteName(LookOf(problem).Portrait);
  Picture->SetSpriteName(LookOf(problem).Picture);
  std::string terms = "Start/Box/" + engine::NameOf(problem);
  Title->SetTerm(terms + "/Title");
  Heading->Parameters = Text->Parameters = std::move(parameters);
  Heading->SetTerm(terms + "/Heading");
  Text->SetTerm(text.empty() ? terms + "/Text" : "");
  if (!text.empty())
    Text->Get<engine::ui::Label>()->SetText(engine::Replace(GetLocalContent(text), "\\n", "\n"));
  MainText->SetTerm(engine::Language::FindText(terms + "/Button") ? terms + "/Button" : "Start/TryAgain");
  News->SetActive(problem == StartProblem::Maintenance && !GameConfig::Get().Facebook.PageURL.empty());
  const UserData& user = TessilSDKClient::GetUserData();
  Account->SetParameter("Value", user.AccountId.empty() ? user.DeviceId : user.AccountId);
  Account->Host()->SetActive(problem == StartProblem::Refused);
  Buttons->Reposition();
  m_IsAnswered = false;
  bool mayHelp = problem == StartProblem::Unreachable;
  m_NextTry = mayHelp ? engine::Clock::RealTime() + SecondsUntilNextTry : 0;
  OnUpdate();
}

void StartBox::OnUpdate() {
  if (m_NextTry == 0) return;
  auto seconds = static_cast<int>(std::ceil(m_NextTry - engine::Clock::RealTime()));
  if (seconds <= 0) return OnMain();
  if (std::exchange(m_ShownSeconds, seconds) != seconds) Text->SetParameter("Value", std::to_string(seconds));
}

void StartBox::OnMain() {
  m_NextTry = 0;
  m_IsAnswered = true;
  CloseDialog();
}

void StartBox::OnNews() {
  OpenPage(GameConfig::Get().Facebook.PageURL);
}

void StartBox::OnQuitGame() {
  engine::Device::Quit();
}

REGISTER(StartBox)

}  // namespace game
