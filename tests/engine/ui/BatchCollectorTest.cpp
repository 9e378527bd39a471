/*
 * Checks how drawn rectangles are gathered into few batches without changing what is seen. A
 * rectangle may join an earlier batch with the same picture if nothing in between lies under it.
 * Arrange adds the items in order, lets the collector build the final picture and reads back which
 * rectangle ended up in which batch.
 */
#include "engine/ui/BatchCollector.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"

namespace engine {
namespace {

// Each batch as the numbers of its rectangles, which are the left edges of their texture
// coordinates.
using Numbers = std::vector<std::vector<int>>;

struct Item {
  Rect Place;
  int Picture;
  Rect Clip;  // empty: not clipped
};

Numbers Arrange(const std::vector<Item>& items) {
  static const Shared<Texture> pictures[] = {New<Texture>(), New<Texture>()};
  BatchCollector batches;
  batches.Begin({1280, 720});
  float number = 0;
  for (const auto& [place, picture, clip] : items) {
    // All four corners carry the number of the item, so it can still be recognised after its
    // vertices were merged with others.
    const Vector2 min = place.Min(), max = place.Max(), uv{number++, 0};
    batches.Add(
        {.Picture = pictures[picture], .IsClipped = clip.width > 0, .Clip = clip},
        std::vector<CanvasVertex>{{min, uv}, {{min.x, max.y}, uv}, {max, uv}, {{max.x, min.y}, uv}},
        std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
  }
  CanvasPicture result;
  batches.MoveTo(result);
  Numbers numbers;
  for (const CanvasBatch& batch : result.Batches) {
    numbers.emplace_back();
    // Each rectangle has two triangles, which makes six indices. The first corner is enough to
    // read the number.
    for (uint32_t i = 0; i < batch.IndexCount; i += 6) {
      const uint32_t corner = result.Indices[batch.FirstIndex + i];
      numbers.back().push_back(int(result.Vertices[corner].Uv.x));
    }
  }
  return numbers;
}

TEST(BatchCollectorTest, WhatCoversNothingJoinsAnEarlierBatch) {
  Application application;
  const Application::Scope scope(application);
  // The canvas has its origin in the middle, so "all" covers it exactly.
  const Rect left{-600, 0, 100, 100}, right{500, 0, 100, 100}, all{-640, -360, 1280, 720};
  // Number 2 touches nothing in the batch of number 1 and joins number 0. In the next case it
  // would slip below number 1, so it needs a third batch.
  EXPECT_EQ(Arrange({{left, 0}, {left, 1}, {right, 0}, {right, 1}}), Numbers({{0, 2}, {1, 3}}));
  EXPECT_EQ(Arrange({{left, 0}, {left, 1}, {left, 0}, {right, 1}}), Numbers({{0}, {1, 3}, {2}}))
      << "the third lies over the second";
  EXPECT_EQ(Arrange({{left, 0}, {all, 1}, {right, 0}}), Numbers({{0}, {1}, {2}}));
  EXPECT_EQ(Arrange({{left, 0}, {all, 1, left}, {right, 0}}), Numbers({{0, 2}, {1}}))
      << "only the visible part counts";
  // Number 1 lies completely within its clip, so it needs no clipping and joins the unclipped
  // batch. Number 2 lies completely outside and is dropped.
  EXPECT_EQ(Arrange({{left, 0}, {right, 0, all}, {left, 0, right}}), Numbers({{0, 1}}))
      << "within its clip, or outside of it";
  // Comparisons with NaN are false, so such a rectangle could pass as visible or break the bounds
  // of its batch. Numbers 1 and 2 must disappear.
  const float none = std::numeric_limits<float>::quiet_NaN();
  EXPECT_EQ(Arrange({{left, 0}, {{none, 0, 100, 100}, 0}, {{0, 0, 100, none}, 1}, {right, 1}}),
            Numbers({{0}, {3}}));
}

}  // namespace
}  // namespace engine
