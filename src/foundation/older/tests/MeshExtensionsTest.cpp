#include "foundation/older/MeshExtensions.h"

#include "foundation/older/ListPool.h"

namespace game {
namespace {

using engine::Vector4;

TEST(MeshExtensionsTest, VerticesAtOnePlaceShareASoftNormal) {
  // A flat square of two triangles, and a third one that stands up from its edge and is half as large.
  auto mesh = std::make_shared<Mesh>();
  mesh->Vertices = {{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 0, 0}, {1, 1, 0},
                    {0, 1, 0}, {0, 0, 0}, {1, 0, 0}, {0, 0, 1}};
  mesh->Triangles = {0, 1, 2, 3, 4, 5, 6, 7, 8, 0, 0, 1};
  MeshExtensions::SoftNormalsInTangents(mesh);
  const auto& tangents = mesh->Tangents;
  EXPECT_EQ(tangents[2], Vector4(0, 0, 1, 0));
  EXPECT_EQ(tangents[4], tangents[2]);
  EXPECT_EQ(tangents[0], tangents[6]);
  EXPECT_LT(glm::distance(tangents[0], Vector4(0, -1, 2, 0) / std::sqrt(5.f)), 0.00001f);
  MeshExtensions::Invert(*mesh);
  MeshExtensions::SoftNormalsInTangents(mesh);
  EXPECT_EQ(mesh->Tangents[2], Vector4(0, 0, -1, 0));
}

TEST(ListPoolTest, GivesTheSmallestListThatHasRoom) {
  for (int capacity : {32, 4, 16}) {
    std::vector<int> list;
    list.reserve(capacity);
    ListPool<int>::ReturnList(std::move(list));
  }
  for (size_t capacity : {16, 32, 4}) EXPECT_EQ(ListPool<int>::GetList(10).capacity(), capacity);
}

}  // namespace
}  // namespace game
