#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MailPrototype : engine::Row {
  int Id = Read("id");
  std::string TitleKey = Read("title");
  std::string ContentKey = Read("content");
  std::string SenderKey = Read("sender");
  std::string Icon = Read("icon");
};

extern Table<MailPrototype> MailDatas;

}  // namespace game
