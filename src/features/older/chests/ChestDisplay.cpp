/*
 * Fills the chest's cell from its table row: tags choose the frame and the ribbon, the first
 * filter tells the race or quality, and the numbers of units become a description. Texts take
 * their values from tokens, so each token is set before the text that uses it is fetched. The text
 * for the kind of chest is itself a token of the whole description.
 */
#include "features/older/chests/ChestDisplay.h"

#include "battle/sim/UnitEnums.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/RacePrototype.h"
#include "features/older/chests/ChestPrototype.h"
#include "model/PlayerData.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

// Of the filter for its first cards: "!+" and the like are no part of the value.
std::string FirstValue(const ChestPrototype& chest, std::string_view wanted) {
  // Keys are lowered before they are compared, so the wanted one must be given in lower case.
  // "!+orc" gives "orc"; a value of signs alone gives an empty text, because the start is held to
  // the length. Args has at least one filter, which front() relies on.
  for (const auto& [key, values] : chest.Args.front())
    if (engine::ToLower(key) == wanted && !values.empty())
      return values.front().substr(std::min(values.front().find_first_not_of("!+"), values.front().size()));
  return "";
}

// "all of one people: Kettle Horde"
std::string GetChestTypeDesc(const ChestPrototype& chest) {
  // Race goes before quality: a filter with both is described by its race alone.
  if (auto race = engine::FindEnum<Race>(FirstValue(chest, "race"))) {
    I18NManager::SetToken("race", engine::Language::Text(Races[*race].LocKeySingular));
    return GameManager::GetText("UI_CHEST_DESC_RACE_EXCLUSIVE");
  }
  const std::string quality = FirstValue(chest, "quality");
  // Neither a known race nor a quality: the cards count as random.
  if (quality.empty()) return GameManager::GetText("UI_CARDSHOP_TYPE_RANDOM");
  I18NManager::SetToken("qlty", GameManager::GetText("UNITQUALITY_" + engine::ToUpper(quality)));
  return GameManager::GetText("UI_CHEST_DESC_QUALITY_GUARANTEE");
}

// "10 to 40 cards, from anywhere": in tens, the lower end rounded down and the upper one up.
std::string GetChestFullDescription(const ChestPrototype& chest) {
  // Both ends grow by the same number: an increment of 1.5 at level 10 adds 15.
  const int more = engine::RoundToInt(chest.IncrUnits * static_cast<float>(PlayerData::Get().PlayerLevel()));
  const int fewest = chest.MinUnits + more, most = chest.MaxUnits + more;
  if (fewest == 0 && most == 0) return GameManager::GetText("UI_CARDSHOP_DESCRIPTION_NOCARD");
  I18NManager::SetToken("type", GetChestTypeDesc(chest));
  // With equal ends there is one number, rounded down: 25 is shown as "20+".
  if (fewest == most) {
    I18NManager::SetToken("value", engine::Format("{0:N0}+", fewest / 10 * 10));
    return GameManager::GetText("UI_CARDSHOP_DESCRIPTION_CARDS");
  }
  I18NManager::SetToken("min", engine::Format("{0:N0}", fewest / 10 * 10));
  // Adding 9 before the division rounds up and leaves full tens alone: 37 becomes 40, and 40 stays
  // 40. The lower end just drops its ones, so 13 becomes 10.
  I18NManager::SetToken("max", engine::Format("{0:N0}", (most + 9) / 10 * 10));
  return GameManager::GetText("UI_CARDSHOP_DESCRIPTION_CARDRANGE");
}

}  // namespace

void ChestDisplay::Init(const ChestPrototype& chest) {
  auto isTagged = [&](const char* tag) { return StringUtils::AnyMatching(chest.Tags, tag, false); };
  // "huge" is asked first, so a chest with both tags gets frame 3.
  Frame->SetSpriteName(BaseItemCell::FrameOf(isTagged("huge") ? 3 : isTagged("big") ? 2 : 1));
  ChestNode->SetSpriteName(chest.Template);
  RacialRibbon->Host()->SetActive(isTagged("racial"));
  RacialRibbon->SetSpriteName("race-" + engine::ToLower(FirstValue(chest, "race")));
  RibbonTitle->SetTerm(chest.LocKey);
  DescriptionLabel->SetText(GetChestFullDescription(chest));
}

REGISTER(ChestDisplay)

}  // namespace game
