/*
 * Shows the map of the war with both guilds, the cities, the roads, the guild's chat and the times
 * of the round, and leads on to the other dialogs. Enter asks the server first, and the reply
 * decides between the map and the schedule. The map has two modes: a click on a city opens it,
 * unless ChooseCityFor has set a thing to use, which the click then uses there. OnBackground ends
 * that second mode. The parts of the map read the war from GuildPvPManager, and a city asks the
 * dialog only whether to wear its mark.
 */
#include "features/guildwar/GvGMainDialog.h"

#include "chat.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/chat/ChatList.h"
#include "features/friends/FriendsMainDialog.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildBattleExplainDialog.h"
#include "features/guildwar/GuildBattleKnapsackDialog.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildBattleSeleteFormationDialog.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGCityDialog.h"
#include "features/guildwar/GvGScheduleDialog.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/guildwar/SeasonDates.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp.pb.h"
#include "model/PlayerData.h"
#include "ui/Countdown.h"
#include "ui/DateText.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

// Nothing refers to this object by name; it does its work by being constructed. The way in is on
// offer only to a player who is in a guild.
const FeatureDoor door("GuildWar", [] { GvGMainDialog::Enter(); },
                       {.IsOnOffer = [] { return GuildManager::Get().IsJoinGuild(); }});

const GuildPvPManager& War() {
  return GuildPvPManager::Get();
}

// One of the two guilds, in a corner above.
class GvGSideItem final : public Refreshed {
 public:
  // One class serves both corners, and this tells which of the two guilds to read.
  bool IsRed = false;
  engine::Ref<engine::ui::Label> GuildName, Score;
  engine::Ref<GuildFlagItem> Badge;
  FIELDS(Refreshed, IsRed, GuildName, Score, Badge)

  void Refresh() override {
    const ::GuildBattleInfo& side = IsRed ? War().Round().red() : War().Round().blue();
    GuildName->SetText(side.name());
    const bool isOurs = War().PlayerCityTeam() == (IsRed ? CityTeam::RED : CityTeam::BLUE);
    GuildName->SetColor(*engine::Style::FindColor(isOurs ? "Gold" : "Cream"));
    Score->SetText(engine::Format("{0:n0}", side.score()));
    Badge->SetData(side.icon(), side.iconbg(), side.guildid());
  }
};

// A city on the map.
class GvGCityItem final : public Refreshed {
 public:
  int CityID = 0;
  engine::Ref<engine::ui::Sprite> City, State;
  engine::Ref<engine::SceneObject> Mark;  // here it can be used
  engine::Ref<engine::Localizer> CityName;
  engine::Ref<engine::ui::Label> Fighting;
  FIELDS(Refreshed, CityID, City, State, Mark, CityName, Fighting)

  void Refresh() override {
    const GuildCityData city = War().GetGuildCityData(CityID);
    City->SetSpriteName(city.Icon());
    CityName->SetTerm(city.Proto.Name);
    // Indexed by CityTeam less one, so the teams must begin at 1 and keep the order of no guild,
    // blue, red. GvGRoad counts on the same.
    constexpr const char* colors[] = {"OnPaper", "BlueSide", "RedSide"};
    CityName->Get<engine::ui::Label>()->SetColor(
        *engine::Style::FindColor(colors[static_cast<int>(city.Team()) - 1]));
    const int battles = city.Info ? city.Info->battleteamcount() : 0;
    const std::string icon = city.StateIcon();
    // A battle takes the place of the state's icon, and the sign is hidden only if there is
    // neither.
    State->Host()->SetActive(battles > 0 || !icon.empty());
    State->SetSpriteName(battles > 0 ? "icon-battle" : icon);
    Fighting->Host()->Parent()->SetActive(battles > 0);
    Fighting->SetText(engine::ToText(battles));
    const auto* map = Host()->FindInParents<GvGMainDialog>();
    // The order matters: CanUseIn reads m_Item, which is null unless a thing is being placed.
    Mark->SetActive(map->IsChoosing() && map->CanUseIn(city));
  }
  bool IsTimed() const override { return true; }

  void OnClick() { Host()->FindInParents<GvGMainDialog>()->OnCity(CityID); }
  METHODS(Refreshed, OnClick)
};

// The way between two cities has the colour of whoever holds both.
class GvGRoad final : public Refreshed {
 public:
  int From = 0, To = 0;
  engine::Ref<engine::ui::Sprite> Dashes;
  FIELDS(Refreshed, From, To, Dashes)

  void Refresh() override {
    const CityTeam from = War().GetGuildCityData(From).Team(), to = War().GetGuildCityData(To).Team();
    constexpr const char* colors[] = {"Road", "BlueRoad", "RedRoad"};
    // Index 0 serves for different holders and also for two cities that no guild holds. Blue to
    // blue takes index 1, blue to red takes 0.
    Dashes->SetColor(*engine::Style::FindColor(colors[from == to ? static_cast<int>(from) - 1 : 0]));
  }
  bool IsTimed() const override { return true; }
};

// Smaller than in the guild's own chat: who says it, and what; below his name if it is more than a line.
class GvGChatItem final : public ChatLine {
 public:
  engine::Ref<engine::ui::Label> Who, Words;
  FIELDS(ChatLine, Who, Words)

  void SetData(const ChatData& line) override {
    constexpr float width = 556, gap = 12, between = 8;
    Who->SetText(line.Message->playername());
    // The width is set before the measuring below, because it decides where the words wrap and so
    // how large they are.
    Words->SetWidth(width);
    Words->SetText(line.Message->content());
    const engine::Vector2 name = Who->PrintedSize(), words = Words->PrintedSize();
    // A name of 100 and words of 440 need 552 and share the line; with words of 450 it would be
    // 562, more than 556, so they go below.
    const bool isBeside = name.x + gap + words.x <= width;
    const engine::Vector3 beside(name.x + gap, 0, 0), below(0, -name.y, 0);
    Words->Host()->SetLocalPosition(Who->Host()->LocalPosition() + (isBeside ? beside : below));
    // Side by side the taller one counts, otherwise the sum: a name of 30 above words of 60 makes
    // 98 with the space between. GetCellHeight returns this, so it is right only after SetData.
    m_Height = (isBeside ? std::max(name.y, words.y) : name.y + words.y) + between;
  }
  float GetCellHeight() const override { return m_Height; }

 private:
  float m_Height = 0;
};

// What is said in the guild.
class GvGChatPanel final : public Refreshed {
 public:
  engine::Ref<ChatList> Lines;
  FIELDS(Refreshed, Lines)

  void Refresh() override { Lines->Show(PlayerData::Get().Record<ChatManager>().AllChatData(GUILD_CHAT)); }
};

// While the guild rests, or for good.
void TellWhenWarBegins() {
  const GvGTimePrototype& phase = GvGTimeDatas[War().Progress()];
  const int64_t begin = BeginOfPhase(phase);
  // The beginning of the phase is worth telling only if the guild takes part in it and it still
  // lies ahead. In all other cases the player hears the day of the next season.
  if (!TakesPartIn(phase) || !TimeUtils::IsAhead(begin))
    return TipDialog::Refuse("War/Groups/NoWarToday", {{"A1", DayText(BeginOfNextSeason())}});
  TipDialog::Refuse("War/Groups/NextRound", {{"A1", DateAndTimeText(begin)}});
}

}  // namespace

// Without the reply's flag there is no map to show, so the schedule opens; if it is already in
// front of the player, he is told when the war begins instead. The callback runs only if the map
// opens, and is copied into the handler because the reply comes after this method has returned.
void GvGMainDialog::Enter(engine::Callback<> onMap) {
  GetGvGInfoCommand.Send({engine::Nobody, [onMap](const ::GuildPvpInfoResponse& reply) {
                            if (!reply.flag()) {
                              auto* schedule = DialogManager::FindDialog<GvGScheduleDialog>();
                              if (schedule && schedule->IsShowing()) return TellWhenWarBegins();
                              return DialogManager::ForceDialog<GvGScheduleDialog>()->SetData();
                            }
                            // Going through OnBackground also ends a choosing left over from
                            // before, so the map opens in its plain mode.
                            DialogManager::ForceDialog<GvGMainDialog>()->OnBackground();
                            if (onMap) onMap();
                          }});
}

void GvGMainDialog::ShowGuild(const ::GuildHallInfo&) {
  const GvGTimePrototype& phase = GvGTimeDatas[War().Progress()];
  Stage->SetTerm(phase.GuildCount == 16  ? "GvGMainDialog/BattleStage2"
                 : phase.GuildCount == 8 ? "GvGMainDialog/BattleStage3"
                 : phase.GuildCount == 4 ? "GvGMainDialog/BattleStage4"
                 : phase.GuildCount == 2 ? "GvGMainDialog/BattleStage5"
                                         : "GvGMainDialog/BattleStage");
  Stage->SetParameter("A1", engine::ToText(War().Progress()));
  Buttons->SetActive(!IsChoosing());
  Choosing->SetActive(IsChoosing());
  ShowTime();
}

void GvGMainDialog::ShowTime() {
  const ::GuildPvpInfoResponse& round = War().Round();
  const bool isCounterattack = War().IsCounterattack(), isPreparing = War().IsPrepareStage();
  TimeLeft->Get<engine::Localizer>()->SetTerm(isCounterattack ? "GVG/MainDialog/CouterattackTimer"
                                              : isPreparing   ? "GvGMainDialog/Stage1Time"
                                                              : "GvGMainDialog/Stage2Time");
  // When a stage runs out the round is fetched again, as the times of the next one come from the
  // server. The countdown below chooses in the same order as the term above, with the
  // counterattack first, so that text and time belong together.
  engine::Callback<> next{engine::Nobody, [] { GetGvGInfoCommand.Fetch(); }};
  TimeLeft->ShowUntil(isCounterattack ? round.overtime()
                      : isPreparing   ? round.starttime()
                                      : round.endtime(),
                      next);
  Alarm->SetActive(isCounterattack);
  Points->SetActive(!isPreparing);
  NextPoints->ShowUntil(War().NextClearing());
}

// --- A thing for a city ---

void GvGMainDialog::ChooseCityFor(const GuildBattlePvPItemPrototype& item) {
  // Only the address is kept, so the item must outlive the choosing.
  m_Item = &item;
  // The map has to lie free.
  if (auto* city = DialogManager::FindDialog<GvGCityDialog>()) city->CloseDialog();
  RefreshSoon();
}

void GvGMainDialog::OnBackground() {
  m_Item = nullptr;
  RefreshSoon();
}

void GvGMainDialog::OnBackPressed() {
  // While a city is being chosen, going back ends only that; the next press closes the map.
  IsChoosing() ? OnBackground() : CloseDialog();
}

// Needs m_Item, so callers check IsChoosing first, as GvGCityItem and OnCity do.
bool GvGMainDialog::CanUseIn(const GuildCityData& city) const {
  return m_Item->IsForCity(city.IsOurs());
}

// A city on the wrong side brings only a hint, and the choosing goes on. The same holds if the
// player declines the question; the mode ends only when the reply to the request has come.
void GvGMainDialog::UseIn(int cityId) {
  if (!CanUseIn(War().GetGuildCityData(cityId))) return TipDialog::Show("GVG/Item/UseItemTip2");
  ::GuildPvpUseItemRequest request;
  request.set_useid(m_Item->Id);
  request.set_cityid(cityId);
  // The request is copied, so the id of the thing and the city stay those the player was asked
  // about.
  auto use = [this, request] {
    GuildPvpUseItemCommand.Send(request, {this, [this](const auto&) {
                                            TipDialog::Show("GVG/Item/UseItemTip1");
                                            OnBackground();
                                          }});
  };
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "GVG/Item/UseItemTip",
                                                     {this, use}, nullptr,
                                                     {{"Value", engine::Language::Text(m_Item->Name)}});
}

// --- Where one can go from here ---

void GvGMainDialog::OnCity(int cityId) {
  if (IsChoosing()) return UseIn(cityId);
  DialogManager::PopDialog<GvGCityDialog>()->SetData(cityId);
}

void GvGMainDialog::OnCities() {
  // Starts at the first row of the table, so the table must not be empty; the other cities can be
  // reached from the list in that dialog.
  OnCity(GvGCityDatas.At(0).Id);
}

void GvGMainDialog::OnSquads() {
  DialogManager::PopDialog<GuildBattleSeleteFormationDialog>()->ShowForChange();
}

void GvGMainDialog::OnStore() {
  DialogManager::PopDialog<GuildBattleKnapsackDialog>();
}

void GvGMainDialog::OnRanks() {
  // The schedule opens only after the reply, so that it begins with the ranks just fetched.
  GetGuildPvPRankCommand.Send(
      {engine::Nobody, [](const auto&) { DialogManager::PopDialog<GvGScheduleDialog>()->SetData(); }});
}

void GvGMainDialog::OnChat() {
  DialogManager::PopDialog<FriendsMainDialog>()->OnShowGuildChat();
}

void GvGMainDialog::OnRules() {
  DialogManager::PopDialog<GuildBattleExplainDialog>()->OnInit();
}

REGISTER(GvGSideItem)
REGISTER(GvGCityItem)
REGISTER(GvGRoad)
REGISTER(GvGChatItem)
REGISTER(GvGChatPanel)
REGISTER(GvGMainDialog)

}  // namespace game
