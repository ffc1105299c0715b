/*
 * Gives resource nodes their defaults, those of a node with nothing below it and nothing to
 * preload, and lets a tool load through the root node without frames.
 */
#include "foundation/older/ResourceService.h"

namespace game {

AbstractResourceNode* AbstractResourceNode::GetNode(const ResourceId& id) {
  return id == ResourceId{NodeName, Category} ? this : nullptr;
}

void AbstractResourceNode::GetNodes(const Matches& match, std::vector<AbstractResourceNode*>& store) {
  if (match(*this)) store.push_back(this);
}

engine::Routine AbstractResourceNode::Preload(int) {
  co_return;
}

void ToolResourceService::LoadResource(const ResourceId& id, ResourceReady ready, ResourceError error) {
  engine::Routine loading = m_RootNode->GetResource(id, std::move(ready), std::move(error));
  // An empty routine means the answer has already come.
  while (loading && loading.Advance()) {
  }
}

}  // namespace game
