/*
 * Carries one command from its request to its end. The constructor numbers and packs the request,
 * and SendToServer hands the command to the manager. The manager later calls HandleReply, which
 * applies the reply or reports the refusal, or GiveUp when no answer came. A reply that can't be
 * applied also ends in GiveUp. Callbacks run under Guarded, so that one that throws doesn't stop
 * the steps after it.
 */
#include "net/CommandBase.h"

#include "base.pb.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "model/PlayerNews.h"
#include "net/CommandManager.h"
#include "net/CommandType.h"
#include "net/SessionManager.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/TipDialog.h"

namespace game {

using engine::Guarded;

namespace {

// ShowError logs this code and shows no tip, even if the language has a text for it.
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
                         engine::CallbackBase action, bool hasSpinner)
    : m_Type(type),
      m_Action(std::move(action)),
      m_HasSpinner(hasSpinner),
      m_RequestData(std::make_unique<::Request>()),
      m_SeqId(GenerateSeqId()) {
  m_RequestData->set_seqid(m_SeqId);
  // PackFrom serializes the message, so the sender's request need not outlive this call. Without a
  // request the param stays unset.
  if (request) m_RequestData->mutable_param()->PackFrom(*request);
}

// Defined here because the header only declares Request and Loading, and unique_ptr needs the
// whole types to delete them.
CommandBase::~CommandBase() = default;

std::string CommandBase::CmdName() const {
  return m_Type.Name;
}

void CommandBase::SendToServer() {
  CommandManager* manager = CommandManager::Instance();
  if (!manager) return;  // the game is ending
  if (HasSpinner()) m_Loading = std::make_unique<Loading>(LoadingType::MSG, m_Type.Options.SpinnerDelay);
  manager->SendToServer(this);
}

// Drops the callback of an owner that ends in this frame: it would still be called.
static void DropIfEnded(engine::CallbackBase& callback) {
  if (callback.IsOwnerDestroyed()) callback = engine::CallbackBase();
}

void CommandBase::HandleReply(const ::Response& response) {
  // The spinner goes first, so it no longer covers what the callbacks may open.
  m_Loading = nullptr;
  DropIfEnded(m_Action);
  DropIfEnded(SuccessCallBack);
  DropIfEnded(FailCallBack);
  response.status() ? HandleSuccess(response) : HandleFail(response);
}

void CommandBase::HandleSuccess(const ::Response& response) {
  // The steps may have thrown halfway, which leaves the model in doubt; GiveUp then passes that
  // doubt to the session.
  if (!Guarded([&] { m_Type.ApplyReply(m_RequestData->param(), response.detail(), m_Action); })) {
    LoggerHelper::Error("The reply of " + CmdName() + " could not be applied");
    return GiveUp();
  }
  PlayerNews::TellApplied(CmdName());
  if (SuccessCallBack) Guarded(SuccessCallBack);
}

void CommandBase::HandleFail(const ::Response& response) {
  auto detail = TryReadMessage<::Error>(response.detail());
  // Points into detail, so it is valid only until this method returns. It is null when the error
  // can't be read.
  const ::Error* error = detail ? &*detail : nullptr;
  // Guarded apart from FailCallBack, which is therefore still called if showing the error throws.
  Guarded([&] { m_Type.Options.Fail ? m_Type.Options.Fail(error) : ShowError(error); });
  if (FailCallBack) Guarded([&] { FailCallBack(error); });
}

void CommandBase::ShowError(const ::Error* error) {
  if (!error) return;
  std::string code = std::to_string(error->code());
  // Error code 17, for example, looks up "Error/17"; a missing or empty text is logged instead.
  const std::string* text = engine::Language::FindText("Error/" + code);
  if (error->code() == SERVER_UNEXPECTED_ERROR)
    LoggerHelper::Error("Server Unexpected Error " + code);
  else if (text && !text->empty())
    TipDialog::Refuse("Error/" + code);
  else
    LoggerHelper::Error("Unknown Command Error " + code);
}

void CommandBase::CallOnFailure(engine::Callback<> callback) {
  FailCallBack = {engine::Nobody, [callback](const ::Error*) { callback(); }};
  GiveUpCallBack = callback;
}

// Stays longer than other tips, since the player may have stopped looking after a minute.
static void TellNoAnswer() {
  constexpr float seconds = 4;
  if (auto tip = DialogManager::NewDialog<TipDialog>()) tip->ShowTerm("Tip/NoAnswer", seconds);
}

void CommandBase::GiveUp() {
  // A second call returns here, so the sender is told once and the session doubts its state once.
  if (std::exchange(m_IsGivenUp, true)) return;
  m_Loading = nullptr;
  // Cleared before the sender hears of the failure, so neither success callback can run after it.
  m_Action = engine::Callback<>();
  SuccessCallBack = nullptr;
  if (m_HasSpinner) TellNoAnswer();
  if (GiveUpCallBack) Guarded(GiveUpCallBack);
  if (SessionManager* session = SessionManager::Instance()) session->DoubtState();
}

}  // namespace game
