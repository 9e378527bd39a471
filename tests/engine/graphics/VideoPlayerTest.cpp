/*
 * Plays a clip from a temporary folder of four pictures and records the reported frames, with a
 * handler that jumps back while it is being called.
 */
#include "engine/graphics/VideoPlayer.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/PictureFile.h"

namespace engine {
namespace {

TEST(VideoPlayerTest, ReportsFramesAndJumpsBack) {
  const std::string folder = testing::TempDir() + "video";
  std::filesystem::create_directories(folder + "/Film");
  for (const char* name : {"0", "1", "2", "3"}) {
    ASSERT_TRUE(SavePng(Texture(1, 1), folder + "/Film/" + name + ".png"));
  }
  Application application({.IsHeadless = false, .ContentFolders = {folder}});
  Application::Scope scope(application);
  Ref<VideoPlayer> player = Object::Create("Film")->AddComponent<VideoPlayer>();
  player->Clip = New<VideoClip>();
  player->Clip->Folder = "Film";
  player->Clip->FrameRate = 10;
  std::vector<int64_t> seen;
  player->FrameReady.Add(player.Get(), [&](int64_t frame) {
    seen.push_back(frame);
    // Each report of frame 2 sends the player back to 1, so frame 3 is not reported.
    if (frame == 2) player->SetFrame(1);
  });
  // Slightly more than the 0.1 s of one frame, so rounding cannot leave a step just short of the
  // next frame.
  for (int i = 0; i < 6; ++i) application.Step(0.1001);
  EXPECT_THAT(seen, testing::ElementsAre(0, 1, 2, 1, 2, 1));
  EXPECT_EQ(player->Picture(), player->Clip->Frames()[1]);
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace engine
