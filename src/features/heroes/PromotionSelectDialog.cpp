/*
 * Offers a list of cards, or a text when there are none, and hands the chosen card to the caller's
 * callback.
 */
#include "features/heroes/PromotionSelectDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/heroes/CardChoice.h"

namespace game {

void PromotionSelectDialog::SetData(const std::vector<Card>& cards, const Question& question,
                                    engine::Callback<void(const Card&)> choose) {
  // Kept as a member because the cells call it long after SetData has returned.
  m_Choose = std::move(choose);
  Title->SetTerm(question.Title);
  Empty->Host()->SetActive(cards.empty());
  Empty->SetTerm(question.WhenEmpty);
  for (const engine::TextParameter& parameter : question.Parameters)
    Empty->SetParameter(parameter.Name, parameter.Value);
  Cards->Show(cards, CardTemplate, [this](CardChoice& cell, const Card& card) {
    cell.SetData(card, {this, [this, card] {
                          // Closes first, so whatever the callback opens comes after this dialog
                          // has been closed.
                          CloseDialog();
                          m_Choose(card);
                        }});
  });
}

REGISTER(PromotionSelectDialog)

}  // namespace game
