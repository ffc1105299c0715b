/*
 * Shows another player's profile: his portrait and guild, a squad as a row of paper figures, and
 * two tabs of facts. Open asks the server and creates the dialog only when the answer is there;
 * Show then keeps the answer and fills the window from it. SquadOf turns the heroes of the answer
 * into local cards, which serve both the row of figures and the average mana cost. Changing tabs
 * needs no new request, since OnTab reads the kept answer.
 */
#include "features/profile/OtherPlayerInfoDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/arena/Duel.h"
#include "features/guild/GuildFlagItem.h"
#include "features/profile/Facts.h"
#include "features/profile/PlayerCommands.h"
#include "features/relics/MonsterRelics.h"
#include "foundation/TransformExtensions.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "player.pb.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

using Card = std::shared_ptr<HeroData>;

// The tower first, then the hero. Cards that the tables don't know are left out.
std::vector<Card> SquadOf(const ::PlayerInfoResponse& player) {
  std::vector<Card> cards;
  for (const ::ShowHero& hero : player.hero())
    if (Units.Contains(hero.configid()))
      cards.push_back(HeroData::CreateALocalHeroDataByConfigId({.HeroId = hero.configid(),
                                                                .Level = hero.herolevel(),
                                                                .Star = hero.star(),
                                                                .WearSkin = hero.wearskin(),
                                                                .Relics = NoRelics()}));
  // Tower 0, hero 1, others 2; being stable, it leaves the others in the order in which the server
  // sent them.
  std::ranges::stable_sort(cards, {}, [](const Card& card) {
    return card->IsTower() ? 0 : card->IsHero() ? 1 : 2;
  });
  return cards;
}

std::vector<Fact> FactsAboutPerson(const ::PlayerInfoResponse& player) {
  // The totals in "7 / 10" come from one's own data; the answer supplies only the other player's
  // share.
  const PlayerData& own = PlayerData::Get();
  return {{"Profile/Relics", PartOf(player.relic(), own.GetAllRelicCount()), "icon-relics"},
          {"Profile/RelicStars", engine::ToText(player.relictotalstar()), "star-lit"},
          {"Profile/RelicLevels", engine::ToText(player.relictotallevel(), "n0"), "icon-experience"},
          {"Profile/Gallery", PartOf(player.pictorialbook(), own.GetAllHeroCount()), "icon-heroes"},
          {"Profile/Mana", engine::ToText(AverageCost(SquadOf(player))), "icon-mana"}};
}

// A card as a figure of paper.
class Pawn final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Figure;
  engine::Ref<engine::SceneObject> Shield;
  engine::Ref<engine::ui::Label> Level;
  FIELDS(Component, Figure, Shield, Level)

  void SetData(const HeroData& card) {
    const std::string& face = card.UnitProto->HeadIcon;  // hero-oda, tower-mossjaw
    // "hero-oda" becomes "pawn-oda". Without a hyphen find gives npos, at which substr would
    // throw; cut to the length, it leaves plain "pawn".
    Figure->SetSpriteName("pawn" + face.substr(std::min(face.find('-'), face.size())));
    // Comes before the scaling, so that the factor applies to the sprite's own size and not to the
    // size the figure had before.
    Figure->MakePixelPerfect();
    constexpr float tower = 1.35f, others = 0.8f;
    const float scale = card.IsTower() ? tower : others;
    Figure->SetSize(Figure->Width() * scale, Figure->Height() * scale);
    Level->SetText(engine::ToText(card.Level));
  }
  // Right only after SetData, which gives the figure its sprite and size.
  float Width() const { return Figure->Width(); }
  // With its feet there.
  void StandAt(float x) {
    Host()->SetLocalPosition({x, 0, 0});
    Shield->SetLocalPosition({Width() * 0.32f, 0, 0});
  }
};

REGISTER(Pawn)

}  // namespace

void OtherPlayerInfoDialog::Open(const ::PlayerInfoRequest& who) {
  // Copied into the callback by value, as the request may be gone when the answer comes.
  const auto squad = static_cast<FormationType>(who.formationtype());
  PlayerInfoCommand.Send(who, {engine::Nobody, [squad](const ::PlayerInfoResponse& player) {
                                 DialogManager::PopDialog<OtherPlayerInfoDialog>()->Show(player, squad);
                               }});
}

void OtherPlayerInfoDialog::Show(const ::PlayerInfoResponse& player, FormationType squad) {
  // A copy of its own, since the tabs and OnDuel read it long after this call. It must be set
  // before ShowSquad and OnTab, which dereference it.
  m_ResponseData = std::make_shared<::PlayerInfoResponse>(player);
  m_FormationType = squad;
  Portrait->SetData(player.icon(), player.avatarframeid(), 0);
  Portrait->SetNameAndLevel("", player.level());
  PlayerName->SetText(player.name());
  Number->SetParameter("Value", engine::ToText(player.aid()));
  GuildName->SetText(player.guildname());
  Badge->SetData(player.guildforeiconid(), player.guildbackiconid());
  ShowSquad();
  Duel->SetActive(player.uid() != PlayerData::Get().Uuid);
  constexpr int first = static_cast<int>(OtherPlayerPage::Person);
  Tabs->Choose(first);
  OnTab(first);
}

void OtherPlayerInfoDialog::OnTab(int page) {
  const bool isPerson = page == static_cast<int>(OtherPlayerPage::Person);
  About->Show(isPerson ? FactsAboutPerson(*m_ResponseData) : FactsAboutBattles(*m_ResponseData), LineTemplate,
              [](FactLine& line, const Fact& fact) { line.SetData(fact); });
}

void OtherPlayerInfoDialog::OnDuel() {
  StartDuel(*m_ResponseData, m_FormationType);
}

// From left to right, as close as they need.
void OtherPlayerInfoDialog::ShowSquad() {
  TransformExtensions::DestroyAllChildren(Squad);
  // Two passes, since the spacing depends on the width of all the pawns together.
  std::vector<Pawn*> pawns;
  float width = 0;
  for (const Card& card : SquadOf(*m_ResponseData)) {
    Pawn* pawn = pawns.emplace_back(engine::Instantiate(PawnTemplate, Squad)->Get<Pawn>());
    pawn->SetData(*card);
    width += pawn->Width();
  }
  constexpr float room = 1060;
  // Squeezes the spacing, not the figures: a width of 1325 gives 1060 / 1325 = 0.8, while 800
  // stays at 1. The inner max keeps an empty squad from dividing by zero.
  const float step = std::min(1.f, room / std::max(width, 1.f));
  float x = 0;
  for (Pawn* pawn : pawns) {
    // x is the left edge of the pawn's place, and the pawn stands in the middle: at step 1, widths
    // of 200 and 100 stand at 100 and 250.
    pawn->StandAt(x + pawn->Width() * step / 2);
    x += pawn->Width() * step;
  }
}

REGISTER(OtherPlayerInfoDialog)

}  // namespace game
