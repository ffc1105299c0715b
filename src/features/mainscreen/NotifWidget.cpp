/*
 * Picks one mark under the host to be loud or, failing that, one to show a gift.
 * NotifVoices::Refresh gathers the marks, searches by the configured lists and hands each mark its
 * voice through SetNotifsActive. The marks answer for themselves whether they stand for a piece of
 * news and whether the settings let them show it.
 */
#include "features/mainscreen/NotifWidget.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "model/PlayerData.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

bool NotifWidget::StandsFor(RedPointFunctionBranch news) const {
  return std::ranges::count(Get<RedPointNode>()->Branches, news) > 0;
}

bool NotifWidget::IsTypeEnabled(bool isHard) const {
  const GameConfig& config = GameConfig::Get();
  const PlayerData& player = PlayerData::Get();
  // Progress counts as part of a level: level 4 with a progress of 0.5 is 4.5, still below a
  // requirement of 5.
  const float level = static_cast<float>(player.PlayerLevel()) + player.PlayerLevelProgress();
  if (level < (isHard ? config.HardNotifLevelRequirement : config.SoftNotifLevelRequirement)) return false;

  const auto type = engine::FindEnum<NotifType>(Type);
  if (!type) return true;
  const auto& enabled = isHard ? config.EnabledHardNotif : config.EnabledSoftNotif;
  // The place in the enum is the index into the levels: Quests, the third, reads levels[2]. A kind
  // beyond the end of the list has no limit of its own. Whoever inserts a kind must shift the
  // list, too.
  const auto place = static_cast<size_t>(*type);
  const auto& levels = config.SpecificNotifLevelRequirement;
  return std::ranges::any_of(enabled,
                             [type](auto& name) { return engine::FindEnum<NotifType>(name) == type; }) &&
         (place >= levels.size() || level >= levels[place]);
}

void NotifWidget::SetNotifsActive(NotifVoice voice) {
  // Loud isn't checked against the settings here, since FindMark has done so. Setting all three
  // each time clears the look that the mark had before.
  HardNotif->SetActive(voice == NotifVoice::Loud);
  GiftNotif->SetActive(voice == NotifVoice::Gift && IsTypeEnabled(true));
  SoftNotif->SetActive(voice == NotifVoice::New && IsTypeEnabled(false));
}

using Marks = std::vector<NotifWidget*>;

// The first mark that fits and may speak up at the player's level, or none.
template <class Condition>
static const NotifWidget* FindMark(const Marks& marks, Condition fits) {
  const auto mark =
      std::ranges::find_if(marks, [&](const auto* each) { return fits(*each) && each->IsTypeEnabled(true); });
  return mark == marks.end() ? nullptr : *mark;
}

static const NotifWidget* FindMarkOf(const Marks& marks, const std::vector<RedPointFunctionBranch>& kinds) {
  // The order of the kinds outranks that of the marks. A kind that is held, but whose marks may
  // not speak up yet, gives way to the next kind.
  for (RedPointFunctionBranch news : kinds) {
    if (!RedPointSystem::Holds(news)) continue;
    if (auto* mark = FindMark(marks, [news](const auto& each) { return each.StandsFor(news); })) return mark;
  }
  return nullptr;
}

void NotifVoices::Refresh() {
  const auto marks = Host()->GetAllInTree<NotifWidget>();
  const NotifWidget* loudest = FindMarkOf(marks, Loud);
  const NotifWidget* gift = loudest ? nullptr : FindGift(marks);
  for (NotifWidget* mark : marks)
    mark->SetNotifsActive(mark == loudest ? NotifVoice::Loud
                          : mark == gift  ? NotifVoice::Gift
                                          : NotifVoice::New);
}

std::string NotifVoices::LoudPlace() const {
  // Searches afresh instead of relying on the last Refresh, so the answer fits the present news.
  const NotifWidget* loudest = FindMarkOf(Host()->GetAllInTree<NotifWidget>(), Loud);
  const auto* button = loudest ? loudest->Host()->FindInParents<UnLockBtnItemComponent>() : nullptr;
  return button ? button->Text->Text() : "";
}

const NotifWidget* NotifVoices::FindGift(const std::vector<NotifWidget*>& marks) const {
  // News from Gifts comes first. After that the order of the marks decides; FeaturesWithGifts just
  // says which features count.
  if (auto* mark = FindMarkOf(marks, Gifts)) return mark;
  return FindMark(marks, [this](const NotifWidget& mark) {
    const std::string& feature = mark.Get<RedPointNode>()->Feature;
    return std::ranges::count(FeaturesWithGifts, feature) > 0 && FeatureDoor::HasNews(feature);
  });
}

REGISTER(NotifWidget)
REGISTER(NotifVoices)

}  // namespace game
