#include "net/CommandBase.h"

#include "base.pb.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/text/Language.h"
#include "features/tutorials/TutorialsUtils.h"
#include "foundation/LoggerHelper.h"
#include "net/CommandManager.h"
#include "net/CommandType.h"
#include "startup/LoadingManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

constexpr int SERVER_UNEXPECTED_ERROR = 5002;

struct LastSeqId {
  int Value = 0;
};
engine::Static<LastSeqId> lastSeqId;

}  // namespace

int CommandBase::GenerateSeqId() {
  return ++lastSeqId->Value;
}

CommandBase::CommandBase(const CommandType& type, const google::protobuf::Message* request,
                         engine::CallbackBase action)
    : m_Type(type),
      m_Action(std::move(action)),
      m_RequestData(std::make_unique<::Request>()),
      m_SeqId(GenerateSeqId()) {
  m_RequestData->set_seqid(m_SeqId);
  if (request) m_RequestData->mutable_param()->PackFrom(*request);
}

CommandBase::~CommandBase() = default;

std::string CommandBase::CmdName() const {
  return m_Type.Name;
}

void CommandBase::SendToServer() {
  CommandManager* manager = CommandManager::Instance();
  if (!manager) return;  // the game is ending
  m_SendTime = engine::Clock::RealTime();
  manager->SendToServer(this);
  if (m_Type.Options.HasSpinner)
    m_LoadingHandler = LoadingManager::Instance()->ShowLoading(LoadingType::MSG, m_Type.Options.SpinnerDelay);
}

void CommandBase::ResendToServer() {
  if (m_ResendTimes < 1) return;
  m_SendTime = engine::Clock::RealTime();
  CommandManager::Instance()->SendToServer(this);
  --m_ResendTimes;
}

void CommandBase::HideSpinner() {
  if (m_LoadingHandler > 0) LoadingManager::Instance()->HideLoading(std::exchange(m_LoadingHandler, 0));
}

void CommandBase::HandleReply(const ::Response& response) {
  HideSpinner();
  response.status() ? HandleSuccess(response) : HandleFail(response);
}

void CommandBase::HandleSuccess(const ::Response& response) {
  m_Type.ApplyReply(m_RequestData->param(), response.detail(), m_Action);
  TutorialsUtils::BroadcastTutorialsHandlerCommand(CmdName());
  if (SuccessCallBack) SuccessCallBack();
}

void CommandBase::HandleFail(const ::Response& response) {
  auto detail = TryReadMessage<::Error>(response.detail());
  const ::Error* error = detail ? &*detail : nullptr;
  m_Type.Options.Fail ? m_Type.Options.Fail(error) : ShowError(error);
  if (FailCallBack) FailCallBack(error);
}

void CommandBase::ShowError(const ::Error* error) {
  if (!error) return;
  std::string code = std::to_string(error->code());
  const std::string* text = engine::Language::FindText("Error/" + code);
  if (error->code() == SERVER_UNEXPECTED_ERROR)
    LoggerHelper::Error("Server Unexpected Error " + code);
  else if (text && !text->empty())
    TipDialog::Show("Error/" + code);
  else
    LoggerHelper::Error("Unknown Command Error " + code);
}

void CommandBase::CallOnFailure(engine::Callback<> callback) {
  FailCallBack = {engine::Nobody, [callback](const ::Error*) { callback(); }};
  GiveUpCallBack = callback;
}

void CommandBase::GiveUp() {
  HideSpinner();
  // It comes while another command is sent.
  if (GiveUpCallBack) engine::Guarded(GiveUpCallBack);
}

}  // namespace game
