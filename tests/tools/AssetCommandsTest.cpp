/*
 * Runs the asset commands on small content trees and checks the exit code, the printed report and
 * the files that remain. A test lays out its input with Write, runs one or more commands through
 * Output and compares the result with Read. All paths are relative, so this works only while the
 * fixture's temporary folder is the current one.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "../../tools/assets/Commands.h"
#include "engine/device/Files.h"

namespace tools {
namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

// The commands change content/ in the current folder, so the test switches to a temporary one.
class AssetCommandsTest : public testing::Test {
 protected:
  AssetCommandsTest() {
    fs::create_directories(m_Folder);
    fs::current_path(m_Folder);
  }
  // The current folder goes back first, so that the process does not stand in a folder that is
  // being deleted.
  ~AssetCommandsTest() override {
    fs::current_path(m_Top);
    fs::remove_all(m_Folder);
  }

  // The stream does not create folders, so they are made first. It is a temporary that closes at
  // the end of the statement, which puts the text on disk before a command reads it.
  static void Write(const std::string& file, const std::string& text) {
    fs::create_directories(fs::path("content/" + file).parent_path());
    std::ofstream("content/" + file) << text;
  }
  static std::string Read(const std::string& file) {
    return engine::ReadWholeFile("content/" + file).value();
  }
  // The capture ends before the exit code is compared, so a failure can print what the command
  // said.
  static std::string Output(std::vector<std::string> words, int exitCode) {
    testing::internal::CaptureStdout();
    const int result = RunCommand(std::move(words));
    std::string output = testing::internal::GetCapturedStdout();
    EXPECT_EQ(result, exitCode) << output;
    return output;
  }

 private:
  // Initialised before the constructor body changes the current folder, so it holds the place to
  // return to.
  const fs::path m_Top = fs::current_path();
  // The process id keeps test processes that run at the same time out of each other's folders.
  const fs::path m_Folder =
      fs::temp_directory_path() / ("asset-commands-" + std::to_string(getpid()));
};

// Names are matched without their prefixes: SM_Desk and P_Desk both leave Desk. SM_Lamp has no
// partner, which makes the exit code 1, yet the desk is still written. The XML comment and the
// line breaks must survive the change.
TEST_F(AssetCommandsTest, PutsMeshesIntoTemplatesThatAreNamedAlikeAndKeepsTheRest) {
  Write("Mesh/SM_Desk.obj", "");
  Write("Mesh/SM_Lamp.obj", "");
  Write("Prefab/P_Desk.xml", "<!-- A desk. -->\n<object>\n  <MeshRenderer/>\n</object>\n");
  EXPECT_EQ(Output({"meshes", "content/Mesh/", "SM_", "Prefab", "P_", "Material/Wood"}, 1),
            "SourceObject total: 2\nTargetObject total: 1\n"
            "Mesh SM_Desk > P_Desk : success!\nCannot find target of SM_Lamp\n");
  EXPECT_EQ(
      Read("Prefab/P_Desk.xml"),
      "<!-- A desk. -->\n<object>\n"
      "  <MeshRenderer SharedMesh=\"Mesh/SM_Desk\" Materials=\"Material/Wood\"/>\n</object>\n");
  EXPECT_THAT(Output({"meshes", "Nowhere", "SM_", "Prefab", "P_"}, 1),
              HasSubstr("SourceObject is 0"));
}

// Pond stands at x 30 and is turned by 90 degrees, so Mud's offset of 20 along z points along x
// and puts it at 50. With sections 40 wide that is section [1,0]. Far ends up at 30 + 90 = 120,
// which is [3,0], and no scene exists for it, hence the exit code 1.
TEST_F(AssetCommandsTest, MovesAreasIntoTheSectionsWhereTheyStand) {
  Write("Scene/Park_x0_z0.xml",
        R"(<scene><object name="Pond" position="30,0,0" rotation="0,90,0">)"
        R"(<object name="Mud" position="0,0,20"><AreaEffect/></object>)"
        R"(<object name="Far" position="0,0,90"><AreaEffect/></object></object></scene>)");
  Write("Scene/Park_x1_z0.xml", "<scene/>");
  const std::string output = Output({"areas", "Scene", "40"}, 1);
  EXPECT_THAT(output, HasSubstr("Loaded map Park_x1_z0 as [1,0]"));
  EXPECT_THAT(output, HasSubstr("Cannot relocate Far to grid [3,0]"));
  EXPECT_THAT(Read("Scene/Park_x0_z0.xml"), testing::Not(HasSubstr("Mud")));
  // The position is still the one in the world, not one relative to the section, and the parent's
  // rotation is now written on the object itself.
  EXPECT_THAT(Read("Scene/Park_x1_z0.xml"),
              HasSubstr(R"(<object name="Mud" position="50,0,0" rotation="0,90,0">)"));
}

// The area keeps its place in the world: Grove's scale of 2 turns the offset 1,0,1 into 2,0,2, and
// added to 10,0,5 that gives 12,0,7. The scale moves onto the area because its new parent has
// none.
TEST_F(AssetCommandsTest, GathersHidingAreasWithoutMovingThem) {
  Write("Scene/Wood.xml", R"(<scene><object name="Grove" position="10,0,5" scale="2,2,2">)"
                          R"(<object name="HidingArea" position="1,0,1"/></object></scene>)");
  Output({"hidings", "Scene/Wood"}, 0);
  EXPECT_THAT(
      Read("Scene/Wood.xml"),
      HasSubstr(
          R"(<object name="hidings"><object name="HidingArea" position="12,0,7" scale="2,2,2")"));
}

// The commands run one after another on the same file, so each works on what the last one left.
// Terrain_1 and the collider inside it both end at x 11, which is 10 from Street plus 1 from
// Terrain_1.
TEST_F(AssetCommandsTest, TidiesASceneStepByStep) {
  Write("Scene/Town.xml",
        R"(<scene><object name="Colliders"/><object name="Street" position="10,0,0">)"
        R"(<object name="Prefab_Inn"><object name="Group5_a"/><object name="Group2_b"/></object>)"
        R"(<object name="Lamp"><object name="Terrain_1" position="1,0,0">)"
        R"(<object name="ObstacleCollider_1"><BoxCollider/></object></object></object>)"
        R"(<object name="NavBlocks"><object name="NavBlock"/></object></object></scene>)");
  Output({"unsetparent", "Scene/Town"}, 0);
  // An unknown parent is refused, and the comparison at the end would show anything this call had
  // changed.
  EXPECT_THAT(Output({"colliders", "Scene/Town", "Nowhere"}, 1),
              HasSubstr("Please set a new collider parent"));
  Output({"colliders", "Scene/Town", "Colliders"}, 0);
  Output({"houses", "Scene/Town"}, 0);
  Output({"navblocks", "Scene/Town"}, 0);
  // Compares the whole scene, so leftovers count too: NavBlocks is gone, while Lamp stays although
  // it has lost its children.
  EXPECT_EQ(
      Read("Scene/Town.xml"),
      R"(<scene><object name="Colliders">)"
      R"(<object name="ObstacleCollider_1" position="11,0,0"><BoxCollider/></object></object>)"
      R"(<object name="Street" position="10,0,0"><object name="Lamp"/></object>)"
      R"(<object name="Prefab_Inn" position="10,0,0"><object name="Group5_a">)"
      R"(<InsideHouseSingleTrigger TriggerHouseObject="../Group2_b"/></object>)"
      R"(<object name="Group2_b"/></object><object name="Terrain_1" position="11,0,0"/></scene>)");
}

TEST_F(AssetCommandsTest, GivesMaterialsByNameAndListsSections) {
  Write("Material/M_Top.xml", "");
  Write("Material/M_Unused.xml", "");
  // The later section is written first to show that the list comes out sorted. ParkHouses also
  // begins with Park but must not be listed.
  for (const char* scene : {"Park_x0_z1", "Park_x0_z0", "ParkHouses_x0_z0"})
    Write("Scene/" + std::string(scene) + ".xml", "");
  Write(
      "Park.xml",
      R"(<object><VornStreamer Path="Scene/"/><object name="Top"><MeshRenderer/></object></object>)");
  Output({"materials", "Park", "Material"}, 0);
  Output({"sections", "content/Park.xml", "Park"}, 0);
  EXPECT_THAT(Read("Park.xml"), HasSubstr(R"(<MeshRenderer Materials="Material/M_Top"/>)"));
  EXPECT_THAT(Read("Park.xml"), HasSubstr(R"(Names="Park_x0_z0,Park_x0_z1")"));
}

TEST_F(AssetCommandsTest, CopiesSecondCoordinatesOnlyBetweenMeshesOfOneLength) {
  // The third and fourth numbers of each vt line are the second coordinates. Only they come from
  // Lit.obj; the first two stay those of the target mesh.
  const std::string plain = "v 0 0 0\nvt 0 1\nvt 1 1\n",
                    copied = "v 0 0 0\nvt 0 1 0.1 0.2\nvt 1 1 0.3 0.4\n";
  Write("Lit.obj", "vt 0 0 0.1 0.2\nvt 0 0 0.3 0.4\n");
  Write("Source/Lit_Wall.xml",
        R"(<object name="Old_WALL"><MeshRenderer SharedMesh="Lit"/></object>)");
  // A row whose Before and After are equal stands for a refused copy. The one-line mesh is refused
  // because Lit has two vt lines, and New_Roof because Roof does not match Wall, unless --force is
  // given. Upper and lower case make no difference, as Old_WALL and the prefix LIT_ show.
  const struct {
    std::vector<std::string> Words;
    std::string Mesh, Before, After, Says;
  } cases[] = {
      {{"uv", "Source/Lit_Wall", "Mesh/New_Wall.obj"},
       "New_Wall",
       plain,
       copied,
       "Transfer UV2 from Old_WALL to New_Wall success!!"},
      {{"uv", "Source/Lit_Wall", "Mesh/New_Wall"}, "New_Wall", "vt 0 1\n", "vt 0 1\n", " fail!!"},
      {{"uv", "Source/Lit_Wall", "Mesh/New_Roof"}, "New_Roof", plain, plain, ""},
      {{"uv", "Source/Lit_Wall", "Mesh/New_Roof", "--force"},
       "New_Roof",
       plain,
       copied,
       "success!!"},
      {{"uv", "Source/Gone", "Mesh/New_Wall"},
       "New_Wall",
       plain,
       plain,
       "Can't Find Source Object"},
      {{"uvs", "Source", "LIT_", "Mesh", "new_"},
       "New_Wall",
       plain,
       copied,
       "Lit_Wall > New_Wall : success!"},
  };
  for (const auto& [words, mesh, before, after, says] : cases) {
    SCOPED_TRACE(testing::PrintToString(words));
    // Clears the mesh of the previous row, which the uvs command would otherwise find when it goes
    // through the folder.
    fs::remove_all("content/Mesh");
    Write("Mesh/" + mesh + ".obj", before);
    EXPECT_THAT(Output(words, before == after ? 1 : 0), HasSubstr(says));
    EXPECT_EQ(Read("Mesh/" + mesh + ".obj"), after);
  }
}

}  // namespace
}  // namespace tools
