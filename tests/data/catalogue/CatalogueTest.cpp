/*
 * Checks how a table row's id leads to its asset: the row's asset_path is looked up in the table,
 * and the XML file stored under that path becomes the typed object. The direct and the routine
 * form must hand out the same object, and a lookup must follow tables and files that change later.
 * The fixture writes its rows and one file first, since each test builds on them.
 */
#include "../../boot/BootTest.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"

namespace data {
namespace {

using engine::Shared;
using net::CharacterGender;

class CatalogueTest : public boot::BootTest {
 protected:
  // Both tables use id 3, so only the class of the row tells the hat from the owl. The owl's file
  // does not exist yet.
  CatalogueTest() {
    Load<CharacterMonster>(R"([{"id": 3, "asset_path": "Catalogue/Owl"}])");
    Load<Equipment>(R"([{"id": 3, "asset_path": "Catalogue/Hat"}])");
    Add("Catalogue/Hat.xml", R"(<VornActorItemObject ObjectName="Hat">
        <CharacterModelList><item Gender="Female"/></CharacterModelList>
      </VornActorItemObject>)");
  }
  void Add(const std::string& path, const std::string& text) {
    Write(path, text);
    // Refresh comes after the write, so that the lookups that follow can find the new file.
    engine::Assets::Current().Refresh();
  }
};

TEST_F(CatalogueTest, RowsHaveTheirAssetLoadedOnce) {
  const auto hat = CatalogAssetManager::Get<Equipment, VornActorItemObject>(3);
  ASSERT_TRUE(hat);
  EXPECT_EQ(hat->ObjectName, "Hat");
  EXPECT_TRUE(hat->IsShowDamageReceive);
  // The file lists a model for Female alone, so asking for Male gives null and not the other
  // model.
  EXPECT_EQ(hat->GetItemSpriteByGender(CharacterGender::Male), nullptr);

  int calls = 0;
  const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
  database->StartRoutine(CatalogAssetManager::GetAsync<Equipment, VornActorItemObject>(
      3, [&](Shared<VornActorItemObject> asset) {
        ++calls;
        EXPECT_EQ(asset, hat);
      }));
  // The callback arrives through the routine, so the application has to step before the count can
  // be checked.
  m_Application.Step(0.01);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE((CatalogAssetManager::Get<Equipment, VornActorItemObject>(4)));
}

TEST_F(CatalogueTest, LaterTablesAndPatchesCount) {
  const auto owl = [] {
    return CatalogAssetManager::Get<CharacterMonster, VornActorMonsterObject>(3);
  };
  EXPECT_FALSE(owl());
  Add("Catalogue/Owl.xml", "<VornActorMonsterObject/>");
  EXPECT_TRUE(owl());
  // Id 3 moves to another path. The result must come from the new row, not from the owl found
  // before.
  Add("Catalogue/Eagle.xml", "<VornActorMonsterObject ObjectName='Eagle'/>");
  Load<CharacterMonster>(R"([{"id": 3, "asset_path": "Catalogue/Eagle"}])");
  EXPECT_EQ(owl()->ObjectName, "Eagle");
}

TEST_F(CatalogueTest, SoundTablesHoldEveryMovementOnce) {
  // The list comes out with 31 entries whatever the file holds. Of the two Hit rows the first
  // one's loop flag survives, and the flag of Skill1 appears in no entry.
  Add("Sounds.xml", R"(<VornActorSoundObject><AnimationSoundList>
      <item AnimationType="Skill1" IsLoop="true"/><item AnimationType="Hit" IsLoop="true"/>
      <item AnimationType="Hit"/></AnimationSoundList></VornActorSoundObject>)");
  const auto sounds = engine::Assets::Current().Load<VornActorSoundObject>("Sounds");
  ASSERT_EQ(sounds->AnimationSoundList.size(), 31);
  EXPECT_EQ(sounds->AnimationSoundList.front().AnimationType, AnimationType::IdleNormal);
  EXPECT_EQ(sounds->AnimationSoundList.back().AnimationType, AnimationType::IsWalkToFront);
  for (const AnimationSound& sound : sounds->AnimationSoundList) {
    EXPECT_EQ(sound.IsLoop, sound.AnimationType == AnimationType::Hit);
  }
  EXPECT_EQ(sounds->GetAnimationSound(AnimationType::Hit), nullptr) << "it has no clip";
}

}  // namespace
}  // namespace data
