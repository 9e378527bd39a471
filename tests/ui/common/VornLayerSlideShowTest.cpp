/*
 * Checks that a show of three slides moves on by itself only after its full wait has passed
 * without a move or a drag, and that a wait of 0 keeps it still.
 */
#include "ui/common/VornLayerSlideShow.h"

#include <gtest/gtest.h>

#include "../../framework/layers/Program.h"
#include "engine/core/Object.h"
#include "engine/ui/LoopingScroller.h"
#include "engine/ui/PointerEvent.h"

namespace ui {
namespace {

TEST(VornLayerSlideShowTest, MovesOnWhenNobodyHasMovedItForAWhile) {
  framework::Program program;
  program.Start({"Zarn.Core.Resource.ZarnResourceSystem", "Zarn.Core.Dialog.ZarnDialogSystem"});
  const auto show = program.CreateScreen<VornLayerSlideShow>("Patcher/VornLayerSlideShow");
  program.Step(10);
  const auto row = show->GetObject().GetComponentInChildren<engine::LoopingScroller>();
  ASSERT_EQ(row->Contents.size(), 3u);

  show->StartAutoSlide(0);
  program.Step(150);
  EXPECT_EQ(row->Index(), 0);

  show->StartAutoSlide(2.5f);
  program.Step(100);
  show->MoveSlideRight();
  // 200 steps have passed since the start but only 100 since the move, too few for a wait of 2.5;
  // 150 are enough.
  program.Step(100);
  EXPECT_EQ(row->Index(), 1) << "a move begins the wait anew";
  program.Step(50);
  EXPECT_EQ(row->Index(), 2);

  engine::PointerEvent finger;
  row->OnDragBegin(finger);
  program.Step(200);
  row->OnDragEnd(finger);
  program.Step(100);
  EXPECT_EQ(row->Index(), 2) << "a finger holds it";
  program.Step(50);
  // The wait began when the finger was lifted, and after the last slide comes the first.
  EXPECT_EQ(row->Index(), 0);
}

}  // namespace
}  // namespace ui
