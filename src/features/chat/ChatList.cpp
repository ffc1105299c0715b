/*
 * Keeps a scrolling column of chat lines in step with the list it is given. Show compares that
 * list with the one shown last: if it only goes on, the new lines are added below; otherwise all
 * are built anew. OnUpdate takes the hint about new lines away once the reader reaches the end.
 */
#include "features/chat/ChatList.h"

#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "foundation/TransformExtensions.h"

namespace game {

void ChatList::Show(const ChatLines& lines) {
  // Compares pointers, not words: a late line sorted in between breaks the match and leads to a
  // rebuild.
  const bool goesOn = !m_Shown.empty() && lines.size() >= m_Shown.size() &&
                      std::equal(m_Shown.begin(), m_Shown.end(), lines.begin());
  if (!goesOn) Clear();
  Nobody->Host()->SetActive(lines.empty());
  if (lines.empty()) ScrollBar->SetVisible(false);
  if (lines.size() == m_Shown.size()) return;
  // Asked before Add, as the new lines move the end.
  const bool follows = !goesOn || IsAtEnd();
  for (size_t i = m_Shown.size(); i < lines.size(); ++i) Add(*lines[i]);
  m_Shown = lines;
  View->UpdateBounds();
  ScrollBar->SetVisible(View->TakesDrags());
  follows ? ShowNewest() : NewBelow->SetActive(true);
}

void ChatList::Clear() {
  TransformExtensions::DestroyAllChildren(Lines);
  m_Shown.clear();
  m_Height = 0;
  NewBelow->SetActive(false);
}

void ChatList::Add(const ChatData& line) {
  auto* item = engine::Instantiate(LineTemplate, Lines)->Get<ChatLine>();
  item->Host()->SetLocalPosition({0, -m_Height, 0});
  item->SetData(line);
  m_Height += item->GetCellHeight();
}

bool ChatList::IsAtEnd() const {
  constexpr float nearly = 0.9f;
  // Lines that all fit can't be scrolled and count as the end.
  return !View->TakesDrags() || View->Progress().y > nearly;
}

void ChatList::ShowNewest() {
  NewBelow->SetActive(false);
  View->SetProgress({0, 1});
}

void ChatList::OnUpdate() {
  constexpr float end = 0.999f;
  if (NewBelow->IsActive() && View->Progress().y >= end) NewBelow->SetActive(false);
}

REGISTER(ChatList)

}  // namespace game
