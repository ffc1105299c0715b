/*
 * Keeps the register in which each answer enters itself when constructed and is found by its
 * command.
 */
#include "server/Answer.h"

namespace server {

namespace {

std::map<std::string, const AnswerBase*>& Answers() {
  // Built on first use, so answers constructed as statics elsewhere can register in any order.
  static std::map<std::string, const AnswerBase*> answers;
  return answers;
}

}  // namespace

AnswerBase::AnswerBase(const char* command) {
  Answers()[command] = this;
}

const AnswerBase* AnswerBase::Find(const std::string& command) {
  auto found = Answers().find(command);
  return found == Answers().end() ? nullptr : found->second;
}

}  // namespace server
