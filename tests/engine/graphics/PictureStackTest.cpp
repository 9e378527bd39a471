/*
 * Checks that icons drawn from shared picture stacks look the same as icons with a texture each.
 * Draw fills a canvas with the icons of a folder, runs one frame, removes them and returns the
 * pixels. The test calls it twice per folder, with shared and with cloned pictures, and compares
 * the bytes. Both calls must list the folder in the same order, because the running count sets
 * size and place.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

class PictureStackTest : public testing::Test {
 protected:
  void SetUp() override { m_Canvas->AddComponent<Canvas>(); }

  // Draws all icons of a folder in different sizes.
  std::vector<uint8_t> Draw(const std::string& folder, bool areAlone) {
    const Ref<Object> all = Object::Create("All", m_Canvas);
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator("content/" + folder)) {
      const Ref<Image> image = Object::Create("Icon", all)->AddComponent<Image>();
      image->Sprite = Assets::Current().Load<Sprite>(folder + "/" + file.path().stem().string());
      if (areAlone) {
        // Brings the pixels into memory before the picture is cloned. The sprite is cloned as
        // well, because the loaded one is shared and must keep its picture.
        PixelsOf(*image->Sprite->Picture);
        image->Sprite = image->Sprite.Clone();
        image->Sprite->Picture = image->Sprite->Picture.Clone();
      }
      // The sides run from 20 to 68 units. That is less than the spacing of 78 by 72, so icons do
      // not overlap. Ten fit in a row, and eight rows fit into the height of 600.
      const float side = float(20 + count % 5 * 12);
      image->GetRectTransform().SetSize({side, side});
      image->GetRectTransform().SetAnchoredPosition(
          {float(count % 10) * 78 - 351, float(count / 10) * 72 - 252});
      ++count;
    }
    m_Application.Step(0.02);
    // The icons must be gone at once, or they would appear in the next picture too. The finished
    // frame can still be read afterwards.
    all->DestroyNow();
    return Graphics::Current().ReadFrame()->Pixels();
  }

  Application m_Application{{.IsHeadless = false,
                             .ContentFolders = {"content"},
                             .WindowWidth = 800,
                             .WindowHeight = 600}};
  Application::Scope m_Scope{m_Application};
  // Must come after m_Scope, since members are created in this order and the object needs a
  // current application.
  Ref<Object> m_Canvas = Object::Create("Canvas");
};

TEST_F(PictureStackTest, IconsLookAsIfEachHadItsOwnTexture) {
  // More icons than one stack has layers, and then others that take them over.
  for (const std::string folder : {"Picture/Icon/Hair", "Picture/Icon/Skill", "Picture/Icon/Hud"}) {
    const std::vector<uint8_t> together = Draw(folder, false), alone = Draw(folder, true);
    int differences = 0;
    // Devices round in their own way when they make the smaller versions.
    for (std::size_t i = 0; i < alone.size(); ++i)
      differences += std::abs(alone[i] - together[i]) > 4;
    EXPECT_EQ(differences, 0) << folder;
    EXPECT_GT(std::ranges::count_if(alone, [](uint8_t part) { return part > 100; }), 100'000);
  }
}

}  // namespace
}  // namespace engine
