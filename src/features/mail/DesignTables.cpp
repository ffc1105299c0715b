#include "data/DesignTable.h"
#include "features/mail/MailPrototype.h"

namespace game {

DESIGN_TABLE(MailDatas, "td_mail_data", Id, Refuse)

}  // namespace game
