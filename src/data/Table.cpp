#include "data/Table.h"

namespace game {

void AnyTable::Take(const std::shared_ptr<const TableRows>& rows, Repeated rule) {
  if (rows == m_LastTaken) return;
  m_LastTaken = rows;
  if (IsEmpty()) {
    m_Rows = rows;
    return;
  }
  auto all = std::make_shared<TableRows>(*m_Rows);
  all->Add(*rows, rule);
  m_Rows = all;
}

}  // namespace game
