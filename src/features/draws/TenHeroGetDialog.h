#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class RewardList;

namespace game {

class CostCell;
class RewardShelf;
struct Price;

// All cards that came at once, side by side: from a draw, or from the shop.
class TenHeroGetDialog final : public AbstractDialog {
 public:
  void SetData(const ::RewardList& rewards);
  // A button that draws or buys once more. Without this there is none.
  void OfferAgain(const Price& price, engine::Callback<> again, const char* term = "Draw/Result/Again");

  engine::Ref<RewardShelf> RewardNode;
  engine::Ref<engine::SceneObject> AgainButton;
  engine::Ref<CostCell> AgainPrice;
  FIELDS(AbstractDialog, RewardNode, AgainButton, AgainPrice)

  void OnClickAgain();
  METHODS(AbstractDialog, OnClickAgain)

 private:
  engine::Callback<> m_Again;
};

// Cards that were drawn together, at one of the doors: first its movies, then each comes in, then the
// callback gets the dialog with all of them, for what there is to say there.
void ShowWhoCame(std::shared_ptr<const ::RewardList> cards, int poolId,
                 engine::Callback<void(TenHeroGetDialog& all)> then);

}  // namespace game
