/*
 * Fills a blessing's card, or its smaller bookmark, from the blessing's row. SignOf turns whom the
 * blessing is for into a sprite name, which the card shows on its seal.
 */
#include "features/waysdown/RougeLikeBuffCell.h"

#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"

namespace game {

// Who is meant; "" for everybody.
static std::string SignOf(const RougeBuffPrototype& buff) {
  // The numbers are those of BuffBelong: Kind is 3, so {3, 2} finds "icon-tower". A 1 has no entry
  // and gives no sign.
  enum { People = 2, Kind, Hero, Trade, Movement };
  static const std::map<std::pair<int, int>, const char*> signs = {
      {{People, 1}, "race-human"},        {{People, 2}, "race-orc"},    {{People, 3}, "race-elf"},
      {{People, 4}, "race-evil"},         {{People, 5}, "race-ice"},    {{Kind, 1}, "icon-heroes"},
      {{Kind, 2}, "icon-tower"},          {{Kind, 3}, "icon-squad"},    {{Trade, 1}, "icon-unharmed"},
      {{Trade, 2}, "icon-battle"},        {{Trade, 3}, "item-jam-jar"}, {{Movement, 1}, "item-slippers"},
      {{Movement, 2}, "relic-reed-pipes"}};
  // Without a parameter 0 is used, which no entry of signs has, so the sign stays empty.
  const int whom = buff.BuffBelongPara.empty() ? 0 : buff.BuffBelongPara.front();
  if (buff.BuffBelong == Hero) {
    const UnitPrototype* hero = FindUnitPrototypeByIntBaseUnitId(whom);
    return hero ? hero->HeadIcon : "";
  }
  auto sign = signs.find({buff.BuffBelong, whom});
  return sign == signs.end() ? "" : sign->second;
}

void RougeLikeBuffCell::OnInit(int buffId) {
  const RougeBuffPrototype& buff = RougeBuffPrototypeDatas[buffId];
  BuffIcon->SetSpriteName(buff.BuffIcon);
  BuffName->SetTerm(buff.BuffName);
  // A bookmark ends here: the fields used below are optional as well and may be missing.
  if (!Card) return;
  // The clamp keeps to the three papers: a rarity of 0 gets blessing-card-1, and 5 gets
  // blessing-card-3.
  Card->SetSpriteName(engine::Format("blessing-card-{0}", std::clamp(buff.BuffRarity, 1, 3)));
  BuffDesc->SetTerm(buff.BuffDesc);
  const std::string sign = SignOf(buff);
  // The seal is hidden where it would just repeat the blessing's own picture.
  Seal->SetActive(!sign.empty() && sign != buff.BuffIcon);
  BelongIcon->SetSpriteName(sign);
}

REGISTER(RougeLikeBuffCell)

}  // namespace game
