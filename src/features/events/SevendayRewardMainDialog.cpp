/*
 * Runs the hub of the events: it gathers those that are open, lists them at the left and activates
 * the panel of the chosen one. Panels make themselves known by EventPanel objects, whose looks
 * gather in one map. EventsNow joins that map with the sign activities and builds its list anew at
 * each call, for the door as well as for the dialog. A click on a cell goes to OnLeftCellClick,
 * which changes m_Current and redraws; cells and panels read the choice back through CurLeftCell.
 */
#include "features/events/SevendayRewardMainDialog.h"

#include "activity_list.pb.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/events/ActivityPrototype.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/SevendayRewardPrototype.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

using Event = SevendayRewardMainDialog::Event;

// Made at its first use, because EventPanel constants in several .cpp files fill it at startup, in
// no fixed order. A plain global could still be unconstructed then.
std::map<ActivityTag, EventPanel::Look>& Looks() {
  static std::map<ActivityTag, EventPanel::Look> looks;
  return looks;
}

// Events with a tag are turned away first: their Id is a row of ActivityPrototypeDatas and could
// equal the id of a sign activity by chance.
const PlayerSignActivity::Activity* FindPresents(const Event& event) {
  if (event.Tag != ActivityTag::Null) return nullptr;
  return PlayerData::Get().Record<PlayerSignActivity>().Activities().Find(event.Id);
}

const EventPanel week(ActivityTag::SevenDayActivity,
                      {"Week", "event-dry-week",
                       [] { return PlayerData::Get().Record<PlayerSevenDayActivity>().HasTaskCanGet(); }});

// The seven dry days are listed under each of their names.
std::vector<const ActivityPrototype*> RowsOf(ActivityTag tag) {
  // The number of a tag is the id of its row. For the week it is compared with Type instead, so
  // several rows can match and each gets its own cell.
  const int id = static_cast<int>(tag);
  if (tag != ActivityTag::SevenDayActivity) return {&ActivityPrototypeDatas[id]};
  return ActivityPrototypeDatas.FindAll([id](const ActivityPrototype& row) { return row.Type == id; });
}

std::vector<Event> EventsNow() {
  std::vector<Event> events;
  // Presents come before the tagged events, and those without a row are left out. The look points
  // to the icon's text inside the table row, so the row must outlive the event.
  for (const auto& [id, activity] : PlayerData::Get().Record<PlayerSignActivity>().Activities())
    if (const SevendayRewardPrototype* row = SevendayRewardDatas.Find(id))
      events.push_back({ActivityTag::Null, id, row->Name, {"Lanterns", row->Icon.c_str()}});
  for (const auto& [tag, look] : Looks())
    if (PlayerData::Get().Record<PlayerActivities>().CheckIsOpen(tag))
      for (const ActivityPrototype* row : RowsOf(tag))
        events.push_back({tag, row->Id, row->ActivityName, look});
  return events;
}

bool HasNews(const Event& event) {
  if (const auto* presents = FindPresents(event)) return presents->HasRewardToReceive();
  return event.Look.HasNews && event.Look.HasNews();
}

// For presents the days left are counted with today: of 7 days, day 3 leaves 7 - 3 + 1 = 5, and
// the last day leaves 1.
int64_t EndOf(const Event& event) {
  if (const auto* presents = FindPresents(event))
    return TimeUtils::GetServerTimeStamp(SevendayRewardDatas[event.Id].LastTime - presents->LoginDay + 1,
                                         true);
  return PlayerData::Get().Record<PlayerActivities>().Of(event.Tag).endtime();
}

const FeatureDoor door("Events", [] { DialogManager::PopDialog<SevendayRewardMainDialog>()->OnInit(); },
                       {.IsOnOffer = [] { return !EventsNow().empty(); },
                        .HasNews = [] { return std::ranges::any_of(EventsNow(), &HasNews); }});

class SevendayRewardMainDialogLeftCell final : public LoopGridBaseItem<Event> {
 public:
  engine::Ref<engine::ui::Sprite> Picture, Tag;
  engine::Ref<engine::Localizer> Name;
  engine::Ref<engine::SceneObject> Chosen, Shade, RedPoint;
  engine::Ref<Countdown> TimeLeft;
  FIELDS(Component, Picture, Tag, Name, Chosen, Shade, RedPoint, TimeLeft)

  void FillItem(const std::vector<Event>& events, int index) override {
    // A copy, as OnClick needs the event later, when the list that it came from may be gone.
    m_Event = events[index];
    const bool isChosen = Hub()->CurLeftCell() == m_Event;
    Picture->SetSpriteName(m_Event.Look.Picture);
    Tag->SetSpriteName(isChosen ? "row-own" : "tag");
    Name->SetTerm(m_Event.Name);
    Chosen->SetActive(isChosen);
    Shade->SetActive(!isChosen);
    RedPoint->SetActive(HasNews(m_Event));
    TimeLeft->ShowUntil(EndOf(m_Event));
  }

  void OnClick() { Hub()->OnLeftCellClick(m_Event); }
  METHODS(Component, OnClick)

 private:
  SevendayRewardMainDialog* Hub() const { return Host()->FindInParents<SevendayRewardMainDialog>(); }

  Event m_Event;
};
REGISTER(SevendayRewardMainDialogLeftCell)

}  // namespace

// The first look for a tag stays; emplace ignores a second one.
EventPanel::EventPanel(ActivityTag tag, Look look) {
  Looks().emplace(tag, look);
}

// A cell without rewards is hidden as a whole. It is shown again as soon as there are some, so
// cells can be used again.
void ShowPrize(BaseItemCell& cell, const std::vector<int>& rewardIds, PrizeState state) {
  const auto rewards = RewardManager::GetRewardDatas(rewardIds);
  cell.Host()->SetActive(!rewards.empty());
  if (rewards.empty()) return;
  cell.SetData(rewards.front());
  cell.SetReceived(state == PrizeState::Claimed);
  cell.Glow->SetActive(state == PrizeState::Claimable);
  cell.RedPoint->SetActive(state == PrizeState::Claimable);
}

void SevendayRewardMainDialog::OnInit() {
  const auto events = EventsNow();
  const auto news = std::ranges::find_if(events, &HasNews);
  // Chosen before the list is created, since the cells compare themselves with it as they are
  // filled. Without events it becomes an empty Event, whose missing name Refresh recognises.
  m_Current = news != events.end() ? *news : events.empty() ? Event() : events.front();
  Events->CreateScrollView<SevendayRewardMainDialogLeftCell>(events);
  Refresh();
}

void SevendayRewardMainDialog::OnLeftCellClick(const Event& event) {
  m_Current = event;
  Refresh();
  // Two of them may share a panel.
  for (Refreshed* part : Panels->GetAllInTree<Refreshed>()) part->RefreshSoon();
}

// The chosen one may be over by now.
void SevendayRewardMainDialog::Refresh() {
  const auto events = EventsNow();
  // With no events left the dialog closes, but not while the name is empty, for then nothing has
  // been chosen yet.
  if (events.empty()) return m_Current.Name.empty() ? void() : CloseDialog();
  const auto chosen = std::ranges::find(events, m_Current);
  m_Current = chosen == events.end() ? events.front() : *chosen;
  Events->RefreshData<SevendayRewardMainDialogLeftCell>(events);
  // Compared by name and not by tag, so that events with the same look name use one panel.
  for (int i = 0; i < Panels->ChildCount(); ++i)
    Panels->Child(i)->SetActive(Panels->Child(i)->Name() == m_Current.Look.Name);
}

REGISTER(SevendayRewardMainDialog)

}  // namespace game
