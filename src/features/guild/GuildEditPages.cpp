// The pages on which officers change their guild. Each saves only what is different.
#include "data/PlayerLevelPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "features/guild/GuildBadgeChoice.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildFlagPrototype.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildSeleteBadgeAndFlagDialog.h"
#include "guild.pb.h"
#include "model/Price.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/Refreshed.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// Sends one edit of the guild. Numbers travel as text, and a second value goes along only for the
// edits that need two, the badge with its ground and the two notices. GuildManager::OnEditGuild
// reads type, param and param2 in this same meaning, so both places must change together.
void Change(GuildEdit what, const std::string& value, const std::string& second = "") {
  GuildEditRequest request;
  request.set_type(static_cast<int>(what));
  request.set_param(value);
  request.set_param2(second);
  GuildEditCommand.Send(request);
}

// Decides when a page takes over the guild's values and when Save can be pressed. A page fills its
// fields in Begin and compares them with the guild in IsDifferent; whatever changes a field must
// cause a Refresh, or Save keeps its old state.
class GuildEditPage : public Refreshed {
 public:
  engine::Ref<engine::ui::Button> Save;
  FIELDS(Refreshed, Save)

  // What he has chosen stays while another window lies over it.
  void OnTurnedTo() {
    // Only a mark, because the guild may not be known yet. The next Refresh that finds one does
    // the filling.
    m_IsNew = true;
    RefreshSoon();
  }
  METHODS(Refreshed, OnTurnedTo)

  void Refresh() override {
    const ::GuildHallInfo* guild = GuildManager::Get().GuildHalInfo();
    if (!guild) return;
    // The mark is cleared as it is read, so a later refresh, such as one after a keystroke, leaves
    // the fields alone. It stands behind the check for a guild, so that the mark survives until
    // there is one.
    if (std::exchange(m_IsNew, false)) Begin(*guild);
    // Compared with the guild as it is now, not as it was at Begin, so Save goes dark once the
    // guild has taken over the same values.
    Save->SetEnabled(IsDifferent(*guild));
  }

 protected:
  // With what the guild has now.
  virtual void Begin(const ::GuildHallInfo& guild) = 0;
  virtual bool IsDifferent(const ::GuildHallInfo& guild) const = 0;

 private:
  bool m_IsNew = false;
};

class GuildBadgePage final : public GuildEditPage {
 public:
  engine::Ref<GuildBadgeChoice> Badge;
  engine::Ref<CostCell> Cost;
  FIELDS(GuildEditPage, Badge, Cost)

  void OnSave() {
    // Nothing is sent while there is a reason against paying. Badge and ground go together even if
    // one of them is unchanged, since one edit sets both.
    if (!PriceOfBadge().WhyNotPay(WhenShort::OfferShop).Tell())
      Change(GuildEdit::Badge, engine::ToText(Badge->Badge()), engine::ToText(Badge->Ground()));
  }
  METHODS(GuildEditPage, OnSave)

 private:
  void Begin(const ::GuildHallInfo& guild) override {
    Badge->SetData(guild.icon(), guild.iconbg());
    Cost->SetData(PriceOfBadge());
  }
  bool IsDifferent(const ::GuildHallInfo& guild) const override {
    return Badge->Badge() != guild.icon() || Badge->Ground() != guild.iconbg();
  }
};

// Both texts go in a single edit, even if one of them is unchanged, because OnEditGuild overwrites
// both: with an empty param2 the declaration would be blanked.
class GuildNoticePage final : public GuildEditPage {
 public:
  engine::Ref<engine::ui::TextInput> Inside, Outside;
  FIELDS(GuildEditPage, Inside, Outside)

  void OnSave() { Change(GuildEdit::Notice, Inside->Value(), Outside->Value()); }
  METHODS(GuildEditPage, OnSave)

  void OnStart() override {
    for (const auto& input : {Inside, Outside}) {
      input->CharacterLimit = LongestNotice();
      // Without this Save would not follow the typing, as it is set only in Refresh.
      input->OnChange += engine::Bind<&GuildNoticePage::RefreshSoon>(this);
    }
  }

 private:
  void Begin(const ::GuildHallInfo& guild) override {
    Inside->SetValue(guild.announcement());
    Outside->SetValue(guild.declaration());
  }
  bool IsDifferent(const ::GuildHallInfo& guild) const override {
    return Inside->Value() != guild.announcement() || Outside->Value() != guild.declaration();
  }
};

class GuildSettingPage final : public GuildEditPage {
 public:
  engine::Ref<engine::ui::Sprite> Flag;
  engine::Ref<engine::ui::TextInput> JoinLevel;
  engine::Ref<engine::ui::Toggle> AutoJoin;
  FIELDS(GuildEditPage, Flag, JoinLevel, AutoJoin)

  void OnStart() override {
    JoinLevel->OnChange += engine::Bind<&GuildSettingPage::RefreshSoon>(this);
    AutoJoin->OnChange += {this, [this](bool) { RefreshSoon(); }};
  }

  void Refresh() override {
    // Comes first, since it may call Begin, which sets the m_Flag that the next line draws.
    GuildEditPage::Refresh();
    Flag->SetSpriteName(GuildFlagPrototypeDatas[m_Flag].Icon);
  }

  void OnChangeFlag() {
    DialogManager::ForceDialog<GuildSeleteBadgeAndFlagDialog>()->OnInit(GuildChangeBadgeType::Flag, m_Flag,
                                                                        {this, [this](int flag) {
                                                                           // The choice stays on the page until OnSave; the
                                                                           // refresh shows the new flag and wakes Save.
                                                                           m_Flag = flag;
                                                                           RefreshSoon();
                                                                         }});
  }

  void OnSave() {
    // The guild may be gone while the page is open, and the next line dereferences it.
    if (!GuildManager::Get().IsJoinGuild()) return;
    const ::GuildHallInfo& guild = *GuildManager::Get().GuildHalInfo();
    // Flag, auto join and level are edits of different types, so one press sends up to three
    // requests and leaves out what is unchanged.
    if (m_Flag != guild.flag()) Change(GuildEdit::Flag, engine::ToText(m_Flag));
    if (AutoJoin->Value() != guild.autojoin())
      Change(GuildEdit::AutoJoin, AutoJoin->Value() ? "True" : "False");
    // Takes the last row as the highest level, so the table must not be empty and must rise by
    // level.
    const int level = Level(guild), highest = PlayerLevelDatas.At(PlayerLevelDatas.Size() - 1).Level;
    if (level > highest)
      return TipDialog::Refuse("Guild/ChangeLevelTips", {{"Value", engine::ToText(highest)}});
    if (level != guild.joinlevel()) Change(GuildEdit::JoinLevel, engine::ToText(level));
  }
  METHODS(GuildEditPage, OnChangeFlag, OnSave)

 private:
  // What is no number changes nothing. Everybody has level 1.
  int Level(const ::GuildHallInfo& guild) const {
    // If the guild asks for level 12, an empty field gives 12 and so counts as unchanged, while
    // "0" is raised to 1.
    return std::max(engine::ParseNumber(JoinLevel->Value(), static_cast<int>(guild.joinlevel())), 1);
  }
  void Begin(const ::GuildHallInfo& guild) override {
    m_Flag = guild.flag();
    JoinLevel->SetValue(engine::ToText(guild.joinlevel()));
    AutoJoin->SetValue(guild.autojoin());
  }
  bool IsDifferent(const ::GuildHallInfo& guild) const override {
    return m_Flag != guild.flag() || AutoJoin->Value() != guild.autojoin() ||
           Level(guild) != guild.joinlevel();
  }

  int m_Flag = 1;
};

REGISTER(GuildBadgePage)
REGISTER(GuildNoticePage)
REGISTER(GuildSettingPage)

}  // namespace

}  // namespace game
