/*
 * Checks that HUD elements which can be visible together never cover each other or the character,
 * on three display shapes. The table of blocks says which elements of which screen show in which
 * phases. LayOut copies those screens below an inactive root of the display's size, measures the
 * elements and returns plain rectangles. The test then compares them in pairs, and two rectangles
 * clash if they share a phase as well as some space.
 */
#include <gmock/gmock.h>

#include "HudScene.h"
#include "engine/text/Format.h"

namespace ui {
namespace {

using engine::Vector2;

// What the player is doing. Several values mean that an element shows in all of these phases.
enum Phase {
  // Each phase is its own bit, so phases are combined with | and compared with &. Walking, for
  // example, is 1 + 2 + 4 + 8 = 15.
  Waiting = 1,
  Playing = 2,
  Lesson = 4,  // the tutorial
  Practising = 8,
  Dropping = 16,
  Fallen = 32,  // watching a team mate
  Observing = 64,
  TeamResult = 128,
  OwnResult = 256,
  Reporting = 512,
  InMatch = Waiting | Playing,
  Walking = InMatch | Lesson | Practising
};

// One row of the table. A screen whose elements show in different phases has several rows, and
// each row gets its own copy of the screen. The elements are names or paths for HudScene::Find,
// which throws if one does not exist.
struct Block {
  const char* Screen;
  std::vector<const char*> Elements;
  int ShownWhile;
};

// Everything that can be visible at the same time.
const Block Blocks[] = {
    {"Minimap/VornLayerMinimap", {"UIMapRect"}, InMatch | Lesson | Observing},
    {"Common/VornLayerNavigationControl", {"ControllerBackground"}, Walking},
    {"Common/VornLayerVoiceChatBattleLobby", {"Row"}, InMatch | Observing},
    {"Common/VornLayerVoiceChatAside",
     {"Row"},
     Practising | Dropping | Fallen | TeamResult | OwnResult},
    {"Common/VornLayerTutorialHideUI", {"HideInBattle"}, InMatch},
    {"BattleGround/VornLayerZoomOption", {"BattleGroundPoint"}, InMatch | Lesson},
    {"BattleGround/VornLayerZoomOption", {"PracticeRoomPoint"}, Practising},
    {"BattleGround/VornLayerPartyInfo", {"PlayerInfoList"}, InMatch | Lesson},
    {"BattleGround/VornLayerChat", {"Window"}, InMatch | Lesson | Fallen | Observing},
    {"BattleGround/VornLayerMatchInformation",
     {"MenuButton", "SkillInfoButton", "Session"},
     InMatch | Fallen | Observing},
    {"BattleGround/VornLayerActionButton", {"BackpackButton", "PingButton"}, InMatch | Lesson},
    {"BattleGround/VornLayerActionButton", {"ExpressionButton"}, InMatch},
    {"BattleGround/VornLayerCombatControl",
     {"Attack", "Skill1", "Skill2", "Skill3", "CancelWidget", "InvalidTarget"},
     Walking},
    {"BattleGround/VornLayerCombatChargeGauge", {"ChargeGaugeGroup"}, Walking},
    {"BattleGround/VornLayerBattleLobbyStatus", {"Panel"}, Waiting},
    {"BattleGround/VornLayerClassPreview", {"Picker", "PreviewHeader", "QuestionButton"}, Waiting},
    {"BattleGround/VornLayerZoneWarning", {"WarningBar"}, Playing | Lesson | Observing},
    {"BattleGround/VornLayerKillAnnouncement", {"Entry"}, Playing | Fallen | Observing},
    {"BattleGround/VornLayerAirdropWarning", {"AirdropAnimator"}, Playing | Fallen | Observing},
    {"Announcement/VornLayerNotiMVPBoss", {"Banner"}, Playing | Fallen | Observing},
    {"BattleGround/VornLayerQuickSlot", {"Bar"}, Playing | Lesson},
    {"BattleGround/VornLayerBuffStatusEffect", {"Strip"}, Playing | Lesson},
    {"BattleGround/VornLayerDropList", {"List"}, Playing | Lesson},
    {"BattleGround/VornLayerSearchItem", {"OpenBoxButton"}, Playing | Lesson},
    {"BattleGround/VornLayerShopButton", {"OpenShopBtn"}, Playing},
    {"BattleGround/VornLayerInteractButton", {"RescueButton"}, Playing | Lesson},
    {"NPCDialog/VornLayerNPCDialog", {"NPCTipsDialogBox"}, Lesson},
    {"Tutorial/VornLayerTutorial", {"SkipButton"}, Lesson},
    {"Tutorial/VornLayerLessons", {"List"}, Lesson},
    {"Tutorial/VornLayerTutorialPatcherDownload", {"DownloadPanel"}, Lesson},
    {"BattleGround/VornLayerWeaponPreview", {"Container", "ToggleButton"}, Practising},
    {"BattleGround/VornLayerPracticeBar",
     {"InviteButton", "FriendsButton", "CommunityHallButton"},
     Practising},
    {"BattleGround/VornLayerDropout", {"Sheet", "Side"}, Dropping},
    {"BattleGround/VornLayerPartyBroadcast",
     {"PlayerInfoList", "CloseButton", "FoldButton"},
     Fallen},
    {"BattleGround/VornLayerObserver", {"Header", "Side"}, Observing},
    {"Result/VornLayerResult",
     {"Rank", "Statistics", "Team/ShareButton", "Btn_OpenReport", "StepButton"},
     TeamResult},
    {"Result/VornLayerResult",
     {"ResultBoard/Card", "ResultBoard/ShareButton", "NextButton"},
     OwnResult},
    {"Result/VornLayerResult", {"ExitButton"}, TeamResult | OwnResult},
    {"Result/VornLayerResult", {"LayerReport/Window"}, Reporting}};

// A measured element, in interface units with the origin in the middle of the display. Min is its
// lower left corner and Max its upper right one.
struct Area {
  std::string Name;
  Vector2 Min, Max;
  int ShownWhile;

  // The comparisons are strict, so elements that merely touch are fine: one ending at x = 40 and
  // one starting at 40 do not overlap.
  bool Overlaps(const Area& other) const {
    return (ShownWhile & other.ShownWhile) != 0 && Min.x < other.Max.x && other.Min.x < Max.x &&
           Min.y < other.Max.y && other.Min.y < Max.y;
  }
};

// Elements that only group others normally get their RectTransform when they are first shown, which
// never happens here.
void AddRectangles(engine::Object& element) {
  // Called for its side effect of adding a missing RectTransform. HudScene::Find searches through
  // these components, so this has to run before any element is looked up.
  engine::RectOf(element);
  for (const auto& child : element.Children()) AddRectangles(*child);
}

// The table of a party of four.
void FillTable(const engine::Object& screen) {
  // Screens without such a table are left as they are.
  const auto rows = screen.Find("Team/Statistics/Rows");
  if (!rows) return;
  const auto row = engine::Assets::Current().LoadTemplate("Prefab/Hud/ResultRow");
  for (int player = 0; player < 4; ++player) engine::Object::Copy(row, rows);
  // No frame runs during the measuring, so the new rows take up their space only when the layout
  // is rebuilt here. It starts at the parent, which has to make room for them too.
  engine::RebuildLayout(engine::RectOf(*rows->Parent()));
}

std::vector<Area> LayOut(Vector2 display) {
  const auto root = engine::Object::Create("Display");
  // Switched off before any screen is added, so the copies are never shown and stay as their
  // prefabs lay them out.
  root->SetActive(false);
  engine::RectOf(*root).SetSize(display);
  std::vector<Area> areas;
  for (const Block& block : Blocks) {
    const auto original =
        engine::Assets::Current().LoadTemplate(std::string("Prefab/Layer/") + block.Screen);
    const auto screen = engine::Object::Copy(original, root);
    // Both steps have to come before the corners are read, since they can change what is found and
    // how large it is.
    AddRectangles(*screen);
    FillTable(*screen);
    for (const char* name : block.Elements) {
      // Corners 0 and 2 are opposite each other, which is enough to describe the rectangle.
      const auto corners =
          engine::RectOf(HudScene::Find(engine::RectOf(*screen), name)).WorldCorners();
      areas.push_back({std::string(block.Screen) + "/" + name, corners[0].XY(), corners[2].XY(),
                       block.ShownWhile});
    }
  }
  return areas;
}

// The sizes are those of displays with 16:9, 20:9 and 4:3, in interface units.
TEST(HudLayoutTest, NothingOverlapsAnythingElseOrTheCharacter) {
  HudScene scene;
  for (const Vector2 display : {Vector2(1280, 720), {1600, 720}, {1280, 960}}) {
    std::vector<Area> areas = LayOut(display);
    // A box 180 wide and 165 high, just above the middle of the display, stands for the character
    // in the phases where it must stay in view.
    areas.push_back({"the character", {-90, 30}, {90, 195}, Walking | Fallen | Observing});
    for (auto area = areas.begin(); area != areas.end(); ++area) {
      SCOPED_TRACE(engine::Format("{0} at {1}x{2}", area->Name, display.x, display.y));
      // An element without a real width has probably not been laid out, and checking it for
      // overlaps would prove little.
      EXPECT_GT(area->Max.x - area->Min.x, 40);
      // The larger value is the farthest reach from the middle to either side. On a display 1280
      // wide, an element starting at -650 reaches 650 and fails, as the limit is 640.
      EXPECT_LE(std::max(-area->Min.x, area->Max.x), display.x / 2);
      EXPECT_LE(std::max(-area->Min.y, area->Max.y), display.y / 2);
      // Stopping at the current area compares each pair once and nothing with itself.
      for (auto other = areas.begin(); other != area; ++other)
        EXPECT_FALSE(area->Overlaps(*other)) << other->Name;
    }
  }
}

}  // namespace
}  // namespace ui
