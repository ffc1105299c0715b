/*
 * Turns a notice's row and parameters into text. Notices of the type Written find their words
 * through the first parameter; for others the ids of units and gear give way to names, the
 * parameters are set as A1, A2 and so on, and the row's term is shown.
 */
#include "features/chat/NoticeText.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/chat/GamePushNoticePrototype.h"
#include "model/EquipPrototype.h"
#include "settings/LocalContent.h"

namespace game {

namespace {

// Values of a row's Type, not of its Id.
enum NoticeType { UnitFound = 3, GearSharpened = 4, StarRisen = 6, Written = 999 };

void NameUnit(std::string& id) {
  if (const UnitPrototype* unit = Units.Find(id)) id = engine::Language::Text(unit->LocKey);
}

void NameGear(std::string& id) {
  const EquipPrototype* gear = EquipDatas.Find(engine::ParseNumber(id, 0));
  if (gear) id = engine::Language::Text(gear->NameKey);
}

// Mostly [player, thing, its level or stars]; a star of the player's own card is [unit, stars].
void NameThings(int type, std::vector<std::string>& param) {
  // For StarRisen, [Ann, 1001, 5] has its unit at 1, but [1001, 5] has it at 0, provided that 1001
  // is in Units.
  const size_t thing = type == StarRisen && !param.empty() && Units.Contains(param[0]) ? 0 : 1;
  if (thing >= param.size()) return;
  if (type == UnitFound || type == StarRisen) NameUnit(param[thing]);
  if (type == GearSharpened) NameGear(param[thing]);
}

}  // namespace

// Works on its own copy of param, since NameThings writes names over the ids; the caller's ids
// stay as they are.
void ShowNotice(engine::Localizer& text, int noticeId, std::vector<std::string> param) {
  const GamePushNoticePrototype& notice = GameNoticeDatas[noticeId];
  if (notice.Type == Written && !param.empty()) {
    text.SetTerm("");
    return text.Get<engine::ui::Label>()->SetText(GetLocalContent(param[0]));
  }
  NameThings(notice.Type, param);
  for (size_t i = 0; i < param.size(); ++i)
    text.SetParameter("A" + std::to_string(i + 1), param[i], engine::Localizer::Refresh::Later);
  // Comes last, so that the parameters are there when the text is put together.
  text.SetTerm(notice.DescKey);
}

}  // namespace game
