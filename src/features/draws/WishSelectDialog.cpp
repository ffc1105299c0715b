/*
 * Lets the player pick one hero from a grid. A tap on an item calls Mark, which keeps the choice
 * and moves the mark; the Yes button closes the dialog and hands the choice to the callback.
 */
#include "features/draws/WishSelectDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "model/HeroData.h"
#include "ui/HeroIconItem.h"

namespace game {

// A hero whom the player may choose.
class WishSelectItem final : public engine::Component {
 public:
  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> Mark;
  FIELDS(Component, Card, Mark)

  void SetData(int heroId, engine::Callback<> onClick) {
    m_OnClick = std::move(onClick);
    // The card wants hero data, so a local hero is made up from the unit's config id. An unknown
    // id leaves the card as it is.
    if (const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(heroId))
      Card->SetData(*HeroData::CreateALocalHeroDataByConfigId({.HeroId = unit->Id}));
  }

  void OnClick() { m_OnClick(); }
  METHODS(Component, OnClick)

 private:
  engine::Callback<> m_OnClick;
};
REGISTER(WishSelectItem)

void WishSelectDialog::SetData(std::vector<int> heroIds, int wanted, engine::Callback<void(int)> onChosen) {
  m_HeroIds = std::move(heroIds);
  m_OnChosen = std::move(onChosen);
  // Mark finds the items by their index, so the children have to stay in the order of m_HeroIds.
  Heroes->Show(m_HeroIds, HeroTemplate, [this](WishSelectItem& item, int heroId) {
    item.SetData(heroId, {this, [this, heroId] { Mark(heroId); }});
  });
  Mark(wanted);
}

void WishSelectDialog::Mark(int heroId) {
  m_Wanted = heroId;
  // 0 stands for no choice: no Yes button, and no hero marked.
  YesButton->SetActive(heroId != 0);
  for (size_t i = 0; i < m_HeroIds.size(); ++i)
    Heroes->Host()
        ->Child(static_cast<int>(i))
        ->Get<WishSelectItem>()
        ->Mark->SetActive(m_HeroIds[i] == heroId);
}

void WishSelectDialog::OnClickYesBtn() {
  CloseDialog();
  m_OnChosen(m_Wanted);
}

REGISTER(WishSelectDialog)

}  // namespace game
