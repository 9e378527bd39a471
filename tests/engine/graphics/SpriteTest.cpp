/*
 * Checks the way of pictures from files to sprites and onto the screen. The tests write small
 * files into a temporary folder, load them as assets or decode them directly, compare pixels,
 * borders and regions, and delete the files at the end. They also cover when pixels are held in
 * memory, which files are refused, and what colour clear pixels get.
 */
#include <gtest/gtest.h>

#include <SDL_image.h>
#include <filesystem>
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/device/Files.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/PictureFile.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

TEST(SpriteTest, ComesFromAPictureItsDescriptionOrAnAtlas) {
  const std::string folder = testing::TempDir() + "sprites";
  std::filesystem::create_directories(folder);
  Application application({.IsHeadless = false, .ContentFolders = {folder}});
  Application::Scope scope(application);
  ASSERT_TRUE(SavePng(Texture(8, 4), folder + "/plain.png"));
  ASSERT_TRUE(SavePng(Texture(8, 4), folder + "/Panel.png"));
  // A picture of the same name exists as well. The description must win, or the border would be
  // lost.
  std::ofstream(folder + "/Panel.xml") << R"(<Sprite Picture="Panel" Border="2,1,2,1"/>)";
  // The region of the sword starts at x = 4 in a picture of 8 by 4 pixels and measures 4 by 2. As
  // shares of the picture this is (0.5, 0, 0.5, 0.5).
  std::ofstream(folder + "/Icons.xml") << R"(<SpriteAtlas Picture="plain"><Parts>
      <item Name="Sword" Region="4,0,4,2"/><item Name="Bow" Region="0,0,4,2"/></Parts>
      </SpriteAtlas>)";

  // The file is named in lower case, so names must be found regardless of case. The same holds for
  // the parts of an atlas, where both spellings must lead to one and the same sprite.
  const Shared<Sprite> plain = Assets::Current().Load<Sprite>("Plain");
  EXPECT_EQ(plain->Width(), 8);
  EXPECT_EQ(plain->Picture, Assets::Current().Load<Texture>("Plain"));
  EXPECT_EQ(Assets::Current().Load<Sprite>("Panel")->Border, Vector4(2, 1, 2, 1));
  const Shared<Sprite> sword = Assets::Current().Load<Sprite>("Icons/sword");
  EXPECT_EQ(sword->Picture, plain->Picture);
  EXPECT_EQ(sword->UvRect(), Rect(0.5f, 0, 0.5f, 0.5f));
  EXPECT_EQ(sword, Assets::Current().Load<Sprite>("Icons/Sword"));
  EXPECT_FALSE(Assets::Current().Load<Sprite>("Icons/Spear"));
  std::filesystem::remove_all(folder);
}

TEST(SpriteTest, PicturesFromFilesFreeTheirPixelsAndGetThemBackWhenNeeded) {
  const std::string folder = testing::TempDir() + "freed";
  Application application({.IsHeadless = false, .ContentFolders = {folder}});
  Application::Scope scope(application);
  Texture halves(2, 1);
  // The clear pixel is red like its neighbour. Clear pixels take the colour of the nearest seen
  // one, so another colour would not come back unchanged and the comparison below would fail.
  const std::vector<uint8_t> pixels{255, 0, 0, 255, 255, 0, 0, 0};  // the right one is clear
  halves.Pixels() = pixels;
  ASSERT_TRUE(SavePng(halves, folder + "/Halves.png"));
  const Ref<Object> canvas = Object::Create("Canvas");
  canvas->AddComponent<Canvas>();
  const Ref<Image> image = Object::Create("Image", canvas)->AddComponent<Image>();
  image->Sprite = Assets::Current().Load<Sprite>("Halves");
  image->AlphaThreshold = 0.5f;
  const Texture& picture = *image->Sprite->Picture;
  // The first frame brings the picture to the device, after which the copy in memory is no longer
  // held.
  application.Step(0.02);
  EXPECT_TRUE(picture.Pixels().empty());

  // The threshold makes the hit depend on the alpha at that point, so this call has to fetch the
  // pixels again.
  EXPECT_TRUE(image->IsHit({-10, 0}));
  EXPECT_FALSE(image->IsHit({10, 0}));
  EXPECT_EQ(picture.Pixels(), pixels);
  application.Step(0.02);
  // Row 360, column 320 of a frame 1280 pixels wide is in the left half, where red must still be
  // visible after the pixels were fetched.
  EXPECT_GT(Graphics::Current().ReadFrame()->Pixels()[(360 * 1280 + 320) * 4], 200);
  std::filesystem::remove_all(folder);
}

TEST(SpriteTest, OnlyPngAndJpegFilesWithinTheLimitAreDecoded) {
  Application application;
  Application::Scope scope(application);
  // The name has no ending, and DecodePicture gets nothing but the bytes, so the format must be
  // recognised from the content.
  const std::string file = testing::TempDir() + "limit";
  SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, 20, 300, 32, SDL_PIXELFORMAT_RGBA32);
  for (const bool isPng : {true, false}) {
    ASSERT_EQ(isPng ? IMG_SavePNG(picture, file.c_str()) : IMG_SaveJPG(picture, file.c_str(), 80),
              0);
    const std::string bytes = *ReadWholeFile(file);
    // The limit applies to the longer side and includes its own value: 300 passes and 299 does
    // not.
    EXPECT_TRUE(DecodePicture(bytes, 300));
    EXPECT_FALSE(DecodePicture(bytes, 299));
    // With 14 bytes the size of the picture cannot be known, so there is no result. Half a file
    // still gives a picture of full size, with 20 * 300 * 4 bytes.
    EXPECT_FALSE(DecodePicture(bytes.substr(0, 14)));
    const Shared<Texture> damaged = DecodePicture(bytes.substr(0, bytes.size() / 2));
    EXPECT_EQ(PixelsOf(*damaged).size(), 20u * 300 * 4);
  }
  // A valid picture, but in a format that must be refused.
  ASSERT_EQ(SDL_SaveBMP(picture, file.c_str()), 0);
  EXPECT_FALSE(DecodePicture(*ReadWholeFile(file)));
  SDL_FreeSurface(picture);
  std::filesystem::remove(file);
}

TEST(SpriteTest, ClearPixelsHaveTheColourOfTheNearestSeenOne) {
  Application application;
  Application::Scope scope(application);
  Texture picture(4, 2);
  picture.Pixels().assign(4 * 2 * 4, 0);
  const uint8_t red[] = {255, 0, 0, 255}, blue[] = {0, 0, 255, 255};
  // Only the first and the last pixel of row 0 can be seen. Pixel 1 is nearer to the red one and
  // pixel 2 to the blue one, and the row below follows the same columns, which gives rrbb twice.
  std::copy_n(red, 4, picture.Pixels().begin());
  std::copy_n(blue, 4, picture.Pixels().begin() + 3 * 4);
  const std::string file = testing::TempDir() + "clear.png";
  ASSERT_TRUE(SavePng(picture, file));
  const Shared<Texture> read = DecodePicture(*ReadWholeFile(file));
  std::string colors;
  for (std::size_t i = 0; i < 8; ++i) {
    const uint8_t* pixel = &PixelsOf(*read)[i * 4];
    colors += pixel[0] == 255 ? 'r' : pixel[2] == 255 ? 'b' : '-';
    // Only the colour is filled in. The alpha stays 0, so the pixels remain invisible, but smooth
    // drawing mixes no black into the edges.
    EXPECT_EQ(pixel[3], i == 0 || i == 3 ? 255 : 0);
  }
  EXPECT_EQ(colors, "rrbbrrbb");
  std::filesystem::remove(file);
}

}  // namespace
}  // namespace engine
