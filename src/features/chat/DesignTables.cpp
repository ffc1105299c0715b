/*
 * Defines GameNoticeDatas, the table of notices from td_notice_data, keyed by Id.
 */
#include "data/DesignTable.h"
#include "features/chat/GamePushNoticePrototype.h"

namespace game {

DESIGN_TABLE(GameNoticeDatas, "td_notice_data", Id, Replace)

}  // namespace game
