#include "features/guild/GuildEventDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/guild/GuildManager.h"
#include "foundation/TimeUtils.h"
#include "ui/DateText.h"

namespace game {

namespace {

// What lies over one of the weekends while it is closed, with the time when it opens.
class GuildEventItem final : public Refreshed {
 public:
  int PlayID = 0;
  engine::Ref<engine::SceneObject> GreyCover;
  engine::Ref<engine::Localizer> Begins;
  FIELDS(Refreshed, PlayID, GreyCover, Begins)

  void Refresh() override {
    const int64_t begin = GuildManager::Get().NextBeginOfEvent(PlayID);
    GreyCover->SetActive(!GuildManager::Get().IsEventOpen(PlayID));
    Begins->Host()->Parent()->SetActive(begin != 0);
    Begins->SetParameter("A1", DayText(begin));
    Begins->SetParameter("A2", TimeUtils::GetTimeByStamp(begin, "HH:mm"));
  }
  bool IsTimed() const override { return true; }
};

REGISTER(GuildEventItem)

}  // namespace

REGISTER(GuildEventDialog)

}  // namespace game
