/*
 * Checks that the service for tools has a resource ready when LoadResource returns, even if its
 * node needs a frame to load it.
 */
#include "foundation/older/ResourceService.h"

#include "engine/testing/EngineTest.h"

namespace game {
namespace {

using ResourceServiceTest = engine::EngineTest;

TEST_F(ResourceServiceTest, ToolsGetResourcesAtOnce) {
  struct Pictures : AbstractResourceNode {
    using AbstractResourceNode::AbstractResourceNode;
    // Static and with arguments by value, so the coroutine keeps what it needs across the wait.
    static engine::Routine Load(ResourceId id, ResourceReady ready) {
      co_await engine::NextFrame();
      ready(id, nullptr);
    }
    engine::Routine GetResource(ResourceId id, ResourceReady ready, ResourceError) override {
      return Load(std::move(id), std::move(ready));
    }
    void Cleanup(bool, bool) override {}
  };
  Pictures pictures("Pictures", "UI");
  std::string loaded;
  ToolResourceService(&pictures).LoadResource(
      {"Axe", "UI"}, {engine::Nobody, [&](const ResourceId& id, engine::Object*) { loaded = id.AssetId; }},
      {});
  // No frame was run in between: the service itself must take the routine past its wait.
  EXPECT_EQ(loaded, "Axe");
}

}  // namespace
}  // namespace game
