/*
 * Checks that a model published while the game runs can be worn in the same run, once the player
 * has passed the title screen again. Publish writes the list that the web folder offers, and Pack
 * writes an archive and returns the matching entry, so the archives exist before the list names
 * them.
 */
#include <gtest/gtest.h>

#include "../engine/content/ZipFile.h"
#include "School.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "ui/common/OpenLayer.h"

namespace hall {
namespace {

using framework::ZarnFramework;

class PatchTest : public testing::Test, public School {
 protected:
  PatchTest() {
    Write("content/Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
          R"(<ZarnPatcherConfig isUse="true"/>)");
    Publish("");
  }
  void Publish(const std::string& files) {
    Write("web/StandaloneLinux64/PatcherServer.xml",
          R"(<Patch Project="School" Version="1">)" + files + "</Patch>");
  }
  // Returns the entry for the list of files.
  std::string Pack(const std::string& path, const std::string& name, const std::string& file,
                   const std::string& text) {
    const std::string folder = m_Folder + "/web/StandaloneLinux64/1/" + path;
    std::filesystem::create_directories(folder);
    engine::PackZip(folder + "/" + name, {{file, text}});
    // The size is taken after packing, since Byte is that of the archive and not of the text.
    return engine::Format(
        R"(<File Path="{0}" Name="{1}" Version="1" Byte="{2}" Crc="0" State="Basic"/>)", path, name,
        std::filesystem::file_size(folder + "/" + name));
  }
};

TEST_F(PatchTest, ANewModelIsWornWithoutARestart) {
  Phone& ann = Enter();
  Publish(Pack("scriptableobject/fashion", "partyhat", "ScriptableObject/Fashion/PartyHat.xml",
               R"(<VornActorItemObject ObjectId="2202" ObjectName="SunHat"/>)") +
          Pack("prefab/actor/fashion", "sunhat", "Prefab/Actor/Fashion/SunHat.xml",
               R"(<object name="SunHat"/>)"));
  // OpenStartLayer takes no phone and acts on the current application, so ann must be it.
  ann.Use();
  ui::OpenStartLayer();
  ann.SignIn();
  ann.Tap("ConfirmButton");
  ann.AwaitHall();
  battle::VornActorCharacter& own = *battle::LocalCharacter();
  // 2202 is the ObjectId in the first archive, whose ObjectName SunHat names the object in the
  // second, so the check needs both.
  ZarnFramework::GetSystem<battle::VornActorSystem>()->Editor().ModiflyActorShapeIfNeeds(
      own, net::EquipmentSubType::UpperHead, 2202, own.UserDetail->Data->GenderId);
  EXPECT_TRUE(ann.Shows("SunHat"));
}

}  // namespace
}  // namespace hall
