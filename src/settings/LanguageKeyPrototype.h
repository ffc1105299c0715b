#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct LanguageKeyPrototype : engine::Row {
  int Id = Read("id");
  int Sort = Read("sort");
  // 1 = offered to the player; any other value = not offered (the row still resolves a stored choice).
  int isOpen = Read("isOpen");
  std::string ShowText = Read("ShowText");
  std::string LanguageKey = Read("LanguageKey");
};

extern Table<LanguageKeyPrototype> LanguageKeyDatas;

}  // namespace game
