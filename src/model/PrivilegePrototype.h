#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct PrivilegePrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("Icon");
  int Type = Read("type");
  std::vector<int> Parama = Read("param");  // parameters; Parama[0] is the bonus of privileges 6, 9 and 10
  std::string DesKey = Read("DesKey");
};

extern Table<PrivilegePrototype> PrivilegeDatas;

}  // namespace game
