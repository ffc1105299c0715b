/*
 * Names Id as the key field of the row types for notices, mails, avatar frames, player icons and
 * social rewards; DesignTables.cpp keys their tables by the same field.
 */
#include "data/RowClass.h"
#include "features/social/GamePushNoticePrototype.h"
#include "features/social/MailPrototype.h"
#include "features/social/PlayerAvatarIconPrototype.h"
#include "features/social/PlayerIconPrototype.h"
#include "features/social/SocialRewardPrototype.h"

namespace game {

DESIGN_ROW(GamePushNoticePrototype, Id)
DESIGN_ROW(MailPrototype, Id)
DESIGN_ROW(PlayerAvatarIconPrototype, Id)
DESIGN_ROW(PlayerIconPrototype, Id)
DESIGN_ROW(SocialRewardPrototype, Id)

}  // namespace game
