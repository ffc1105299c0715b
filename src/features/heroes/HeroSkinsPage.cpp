/*
 * Lists the skins of a unit and lets the player put one on. The page numbers the skins from 1 and
 * fills a cell for each; the cell shows its look, bonus and state from the unit's skin row and
 * from the skins the player owns. A tap sends HeroReplaceSkinCommand or tells how the skin is to
 * be had.
 */
#include "battle/sim/UnitPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/SkinData.h"
#include "model/UnitSkinPrototype.h"
#include "ui/BaseItemCell.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class KnapSkinItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Frame, Portrait;
  engine::Ref<engine::Localizer> SkinName, Rarity, Help;
  engine::Ref<engine::ui::Label> Bonus;
  engine::Ref<engine::SceneObject> Worn, Shade;
  FIELDS(Component, Frame, Portrait, SkinName, Rarity, Help, Bonus, Worn, Shade)

  void SetData(const std::shared_ptr<HeroData>& card, int skin) {
    m_Card = card;
    m_Skin = skin;
    // Dereferenced without a test, because the page makes no cells for a card that has no skin
    // row.
    const UnitSkinPrototype& row = *card->UnitSkinPrototype();
    SkinLook look = row.Skin(skin);
    // Skins count from 1, the lists from 0: skin 1 has place 0. A place beyond the end of Raritys
    // gets rarity 0, which hides the label but still has a frame.
    size_t place = skin - 1;
    const int rarity = place < row.Raritys.size() ? row.Raritys[place] : 0;
    Frame->SetSpriteName(BaseItemCell::FrameOf(rarity + 1));
    Rarity->Host()->SetActive(rarity > 0);
    Rarity->SetTerm(engine::Format("UI/Knapsack/Skin/Quality{0}", rarity));
    Portrait->SetSpriteName(look.Icon);
    SkinName->SetTerm(look.Name);
    const std::string bonus = look.BonusText();
    Bonus->SetText(bonus);
    Worn->SetActive(card->WearSkin == skin);
    // A temporary card shows its skins unshaded, whether the player owns them or not.
    Shade->SetActive(!card->IsTemp() && !IsOwned());
    // It helps its owner whether or not he wears it.
    Help->Host()->SetActive(skin > 1 && !bonus.empty());
    Help->SetTerm(IsOwned() ? "UI/Skin/Unlock" : "UI/Skin/Locked");
    Help->Get<engine::ui::Label>()->SetColor(*engine::Style::FindColor(IsOwned() ? "Gain" : "OnPaperQuiet"));
  }

  void OnClick() {
    // Nothing happens on a card that is not the player's own, nor on the skin it already wears.
    if (PlayerData::Get().GetPlayerHero(m_Card->Uuid) != m_Card || m_Card->WearSkin == m_Skin) return;
    if (!IsOwned()) return ExplainLock();
    HeroReplaceSkinRequest request;
    request.set_herouuid(m_Card->Uuid);
    request.set_skinid(m_Skin);
    // The cell marks nothing yet; the card changes when the reply passes through UpdateHero.
    HeroReplaceSkinCommand.Send(request);
  }
  METHODS(Component, OnClick)

 private:
  // Skin 1 belongs to everybody. The others are recorded by unit, not by card, so two cards of one
  // unit share them. Without a record just skin 1 is owned.
  bool IsOwned() const {
    auto owned = PlayerData::Get().GetSkinDataById(m_Card->UnitProto->BaseUnitId());
    return m_Skin == 1 || (owned && std::ranges::count(owned->SkinIDList, m_Skin) > 0);
  }

  // The second skin of the first heroes comes with their stars.
  void ExplainLock() const {
    constexpr int starRow = 20, firstLaterHero = 1000;
    // Skin 2 of unit 999 gets the text about stars, with the number from the system table. Skin 2
    // of unit 1000, or skin 3 of any, gets the text with the skin's name.
    if (m_Skin == 2 && m_Card->UnitProto->IntBaseUnitId < firstLaterHero)
      return TipDialog::Show("UI/UnitSkin/ErrorTips1", {{"Star", std::to_string(SystemPara(starRow))}});
    const std::string name = engine::Language::Text(m_Card->UnitSkinPrototype()->Skin(m_Skin).Name);
    TipDialog::Show("UI/UnitSkin/ErrorTips2", {{"SkinName", name}});
  }

  std::shared_ptr<HeroData> m_Card;
  int m_Skin = 1;
};

class HeroSkinsPage final : public HeroPage {
 public:
  engine::Ref<engine::ui::Grid> Skins;
  engine::Ref<engine::SceneObject> SkinTemplate, Empty;
  FIELDS(HeroPage, Skins, SkinTemplate, Empty)

  void Show(const std::shared_ptr<HeroData>& card) override {
    const UnitSkinPrototype* row = card->UnitSkinPrototype();
    std::vector<int> skins;
    // The numbers come from the position, not from the values in SkinIdList: three entries give 1,
    // 2 and 3. Without a row the loop does not start, and Empty is shown.
    for (size_t i = 0; row && i < row->SkinIdList.size(); ++i) skins.push_back(static_cast<int>(i) + 1);
    Skins->Show(skins, SkinTemplate, [&](KnapSkinItem& cell, int skin) { cell.SetData(card, skin); });
    Empty->SetActive(skins.empty());
  }
};

REGISTER(KnapSkinItem)
REGISTER(HeroSkinsPage)

}  // namespace

}  // namespace game
