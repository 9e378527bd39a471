#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/graphics/PictureFile.h"
#include "engine/graphics/SpriteAtlas.h"

namespace engine {
namespace {

TEST(SpriteTest, ComesFromAPictureItsDescriptionOrAnAtlas) {
  const std::string folder = testing::TempDir() + "sprites";
  std::filesystem::create_directories(folder);
  Application application({.IsHeadless = false, .ContentFolders = {folder}});
  Application::Scope scope(application);
  ASSERT_TRUE(SavePng(Texture(8, 4), folder + "/plain.png"));
  ASSERT_TRUE(SavePng(Texture(8, 4), folder + "/Panel.png"));
  std::ofstream(folder + "/Panel.xml") << R"(<Sprite Picture="Panel" Border="2,1,2,1"/>)";
  std::ofstream(folder + "/Icons.xml") << R"(<SpriteAtlas Picture="plain"><Parts>
      <item Name="Sword" Region="4,0,4,2"/><item Name="Bow" Region="0,0,4,2"/></Parts>
      </SpriteAtlas>)";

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

}  // namespace
}  // namespace engine
