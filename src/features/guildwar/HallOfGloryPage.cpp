/*
 * Shows the honoured guilds of one season and lets the player praise one of them. GvGHallOfGloryUI
 * keeps the last reply from the server and rebuilds both the season tabs and the places from it. A
 * tap on a tab or a thumb goes back up through FindInParents to Ask, whose reply replaces the kept
 * one and causes the next refresh. Tabs and places must therefore sit below that component in the
 * scene.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp.pb.h"
#include "ui/Refreshed.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

struct HallSeasonData {
  int SeasonID;
  bool IsChosen;
};

// A place on the wall of a season. The player praises one guild a day.
class GvGHallOfGloryItem final : public engine::Component {
 public:
  int Index = 1;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<engine::ui::Label> GuildName, Thumbs;
  engine::Ref<engine::ui::Button> Thumb;
  FIELDS(Component, Index, Badge, GuildName, Thumbs, Thumb)

  void SetData(const ::GuildPvpHallOfGloryResponse& season) {
    m_Season = season.seasonid();
    // Places are matched by the index field and not by their position in the reply, so a reply may
    // skip some or list them in another order.
    const auto place = std::ranges::find(season.info(), Index, &::GuildPvpHallOfGloryInfo::index);
    const bool isTaken = place != season.info().end();
    Badge->Host()->SetActive(isTaken);
    Thumb->Host()->SetActive(isTaken);
    Thumbs->Host()->SetActive(isTaken);
    if (!isTaken) return GuildName->SetText(engine::Language::Text("Arena/HallOfFameNoHero"));
    Badge->SetData(place->guildicon(), place->guildiconbg(), place->guildid());
    GuildName->SetText(place->guildname());
    Thumbs->SetText(engine::Format("{0:n0}", place->thumbcount()));
    const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo();
    // Without member data hasPraised stays false, which also keeps the later reads of me behind it
    // from touching a null pointer.
    const bool hasPraised = me && TimeUtils::IsOneDay(me->lastclickthumbtime());
    engine::ApplyStyle(*Thumb,
                       hasPraised && me->clickthumbindex() == Index ? "button-small-chosen" : "button-small");
    // After today's praise only the thumb with the praised index stays enabled, and OnThumb
    // ignores a tap on it. The index is compared without the season, so the same place is marked
    // in each season.
    Thumb->SetEnabled(!hasPraised || me->clickthumbindex() == Index);
  }

  void OnThumb();
  METHODS(Component, OnThumb)

 private:
  int m_Season = 0;
};

class GvGHallOfGloryTabItem final : public LoopGridBaseItem<HallSeasonData> {
 public:
  engine::Ref<engine::ui::Sprite> Row;
  engine::Ref<engine::Localizer> Season;
  FIELDS(Component, Row, Season)

  void FillItem(const std::vector<HallSeasonData>& seasons, int index) override;
  void OnClick();
  METHODS(Component, OnClick)

 private:
  HallSeasonData m_Season{};
};

class GvGHallOfGloryUI final : public Refreshed {
 public:
  engine::Ref<UILoopTitleGrid> Seasons;
  engine::Ref<engine::SceneObject> Places;
  FIELDS(Refreshed, Seasons, Places)

  // The server chooses the first one.
  void OnEnable() override { Ask(m_Shown->seasonid()); }

  void Ask(int season) {
    ::GuildPvpHallOfGloryRequest request;
    request.set_seasonid(season);
    GetGvGHallOfGloryCommand.Send(request, {this, [this](const ::GuildPvpHallOfGloryResponse& reply) {
                                              *m_Shown = reply;
                                              // A season of 0 in the reply becomes 1, so that a
                                              // tab can match it and a later praise names a season
                                              // that exists in the list.
                                              m_Shown->set_seasonid(std::max(reply.seasonid(), 1));
                                              RefreshSoon();
                                            }});
  }

  void Refresh() override {
    std::vector<HallSeasonData> seasons;
    // Seasons count from 1 up to the current one: with curseasonid 3 there are three tabs, and
    // with 0 there are none.
    for (int season = 1; season <= m_Shown->curseasonid(); ++season)
      seasons.push_back({season, season == m_Shown->seasonid()});
    Seasons->RefreshData<GvGHallOfGloryTabItem>(seasons);
    for (auto* place : Places->GetAllInTree<GvGHallOfGloryItem>()) place->SetData(*m_Shown);
  }

 private:
  // Empty until the first reply, so its season is 0 in the first request, and a refresh before
  // that shows no tabs and no taken places.
  std::shared_ptr<::GuildPvpHallOfGloryResponse> m_Shown = std::make_shared<::GuildPvpHallOfGloryResponse>();
};

void GvGHallOfGloryItem::OnThumb() {
  const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo();
  // The day is checked again here because the button of the praised place is still enabled.
  if (!me || TimeUtils::IsOneDay(me->lastclickthumbtime())) return;
  ::GuildPvpHallOfGloryClickThumbRequest request;
  request.set_seasonid(m_Season);
  request.set_index(Index);
  // The count is not raised locally; once the praise is answered, the season is asked for again
  // and the new number comes with that reply.
  GetGvGHallOfGloryThumbCommand.Send(
      request, {this, [this](const auto&) { Host()->FindInParents<GvGHallOfGloryUI>()->Ask(m_Season); }});
}

void GvGHallOfGloryTabItem::FillItem(const std::vector<HallSeasonData>& seasons, int index) {
  m_Season = seasons[index];
  Row->SetSpriteName(m_Season.IsChosen ? "row-own" : "row");
  engine::ApplyStyle(*Season->Get<engine::ui::Label>(), m_Season.IsChosen ? "Title36Plain" : "Title36");
  Season->SetParameter("A1", engine::ToText(m_Season.SeasonID));
}

void GvGHallOfGloryTabItem::OnClick() {
  // The season already shown is not requested again.
  if (!m_Season.IsChosen) Host()->FindInParents<GvGHallOfGloryUI>()->Ask(m_Season.SeasonID);
}

REGISTER(GvGHallOfGloryItem)
REGISTER(GvGHallOfGloryTabItem)
REGISTER(GvGHallOfGloryUI)

}  // namespace

}  // namespace game
