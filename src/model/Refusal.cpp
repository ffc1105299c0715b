/*
 * Tells the player of a refusal: its own callback goes before a term.
 */
#include "model/Refusal.h"

#include "ui/TipDialog.h"

namespace game {

bool Refusal::Tell() const {
  if (m_Tell)
    m_Tell();
  else if (!m_Term.empty())
    TipDialog::Refuse(m_Term, m_Parameters);
  return bool(*this);
}

}  // namespace game
