/*
 * Builds two small flat terrains, makes them neighbours, and reads the shown meshes before and
 * after to see the shared edge settle on one height.
 */
#include "engine/graphics/Terrain.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace engine {
namespace {

TEST(TerrainTest, NeighborsMeetAtTheSameHeight) {
  Application application;
  Application::Scope scope(application);
  const auto add = [](uint8_t height) {
    Shared<TerrainData> data = New<TerrainData>();
    data->Size = {10, 255, 10};
    data->Heights = New<Texture>(2, 2);
    // Sixteen bytes are 2 x 2 pixels of four bytes each. With a size of 255 in height, a byte of
    // 10 stands 10 high.
    data->Heights->Pixels().assign(16, height);
    return Terrain::Create(data)->GetComponent<Terrain>();
  };
  Ref<Terrain> left = add(10), right = add(30);
  const auto height = [](Ref<Terrain> land, float x) {
    for (const Vector3& point : land->ShownMesh()->Vertices) {
      if (point.x == x) return point.y;
    }
    return -1.0f;
  };
  EXPECT_EQ(height(left, 10), 10);
  left->SetNeighbors(nullptr, nullptr, right, nullptr);
  right->SetNeighbors(left, nullptr, nullptr, nullptr);
  // The edge takes the mean of both sides, (10 + 30) / 2 = 20.
  EXPECT_EQ(height(left, 10), 20);
  EXPECT_EQ(height(right, 0), 20);
  EXPECT_EQ(height(right, 10), 30);
}

}  // namespace
}  // namespace engine
