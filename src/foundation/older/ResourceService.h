#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace game {

// Names a resource. How urgent a request is does not make it another one.
struct ResourceId {
  std::string AssetId;
  std::string Category;
  int RequestedPriority = 0;

  bool operator==(const ResourceId& other) const {
    return AssetId == other.AssetId && Category == other.Category;
  }
};

using ResourceReady = engine::Callback<void(const ResourceId& id, engine::Object* resource)>;
using ResourceError = engine::Callback<void(const ResourceId& id, const std::string& errorMSG, bool timedOut,
                                            const std::exception_ptr& failure)>;

// A source of resources, in a tree of them.
class AbstractResourceNode {
 public:
  AbstractResourceNode(std::string nodeName, std::string category)
      : NodeName(std::move(nodeName)), Category(std::move(category)) {}
  virtual ~AbstractResourceNode() = default;

  const std::string NodeName;
  const std::string Category;
  std::vector<std::string> DependentNodes;

  // The routine ends when one of the callbacks has been called. It may be none, if that is done already.
  virtual engine::Routine GetResource(ResourceId id, ResourceReady ready, ResourceError error) = 0;
  // Itself, or one below it; none when nothing has that name.
  virtual AbstractResourceNode* GetNode(const ResourceId& id);
  // Adds itself and those below it that match.
  using Matches = engine::Callback<bool(const AbstractResourceNode& node)>;
  virtual void GetNodes(const Matches& match, std::vector<AbstractResourceNode*>& store);
  virtual engine::Routine Preload(int requestedPriority);
  virtual void Cleanup(bool force, bool unloadAssets) = 0;
};

class IResourceService {
 public:
  virtual void LoadResource(const ResourceId& id, ResourceReady ready, ResourceError error) = 0;
  virtual AbstractResourceNode* GetResourceRoot() = 0;

 protected:
  ~IResourceService() = default;
};

// Loads at once: a callback has been called when LoadResource returns. For tools, which run no frames.
class ToolResourceService final : public IResourceService {
 public:
  explicit ToolResourceService(AbstractResourceNode* rootNode) : m_RootNode(rootNode) {}
  void LoadResource(const ResourceId& id, ResourceReady ready, ResourceError error) override;
  AbstractResourceNode* GetResourceRoot() override { return m_RootNode; }

 private:
  AbstractResourceNode* m_RootNode;
};

}  // namespace game

template <>
struct std::hash<game::ResourceId> {
  size_t operator()(const game::ResourceId& id) const {
    return std::hash<std::string>()(id.AssetId) * 31 + std::hash<std::string>()(id.Category);
  }
};
