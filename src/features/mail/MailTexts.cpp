#include "features/mail/MailTexts.h"

#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "features/mail/MailPrototype.h"
#include "mail.pb.h"
#include "settings/LocalContent.h"

namespace game {

// None for one that the server has written.
static const MailPrototype* FindRow(const ::PlayerMail& mail) {
  constexpr int sheet = 4;  // may be empty, for the server to write on
  const bool isWritten = mail.mailid() == 0 || (mail.mailid() == sheet && !mail.content().empty());
  return isWritten ? nullptr : MailDatas.Find(mail.mailid());
}

MailTexts::MailTexts(const ::PlayerMail& mail) {
  const MailPrototype* row = FindRow(mail);
  IsWritten = !row;
  auto text = [&](const std::string& term, const std::string& written) {
    return engine::Replace(row ? engine::Language::Text(term) : GetLocalContent(written), "\\n", "\n");
  };
  Title = text(row ? row->TitleKey : "", mail.title());
  Content = text(row ? row->ContentKey : "", mail.content());
  Sender = text(row ? row->SenderKey : "", mail.sendname());
  if (row) Icon = row->Icon;
}

void MailTexts::Show(engine::ui::Label& label, const std::string& text) const {
  constexpr int readable = 30;  // characters in a line; what somebody has written may be longer, and is cut
  label.SetMarkup(!IsWritten);
  const bool hasRoom = !IsWritten || label.MaxLines() == 0;
  label.SetText(hasRoom ? text : engine::CutCodePoints(text, readable * label.MaxLines()));
}

}  // namespace game
