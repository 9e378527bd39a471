#include <gmock/gmock.h>

#include "HudScene.h"
#include "engine/text/Format.h"

namespace ui {
namespace {

using engine::Vector2;

enum Phase { Waiting = 1, Playing = 2, Always = Waiting | Playing };

struct Block {
  const char* Screen;
  std::vector<const char*> Elements;
  Phase ShownWhile = Always;
};

// Everything that can be visible at the same time while the player walks.
const Block Blocks[] = {
    {"Minimap/VornLayerMinimap", {"UIMapRect"}},
    {"Common/VornLayerNavigationControl", {"ControllerBackground"}},
    {"Common/VornLayerVoiceChatBattleLobby", {"Row"}},
    {"Common/VornLayerTutorialHideUI", {"HideInBattle"}},
    {"BattleGround/VornLayerZoomOption", {"BattleGroundPoint"}},
    {"BattleGround/VornLayerPartyInfo", {"PlayerInfoList"}},
    {"BattleGround/VornLayerChat", {"Window"}},
    {"BattleGround/VornLayerMatchInformation", {"MenuButton", "SkillInfoButton", "Session"}},
    {"BattleGround/VornLayerActionButton", {"BackpackButton", "ExpressionButton", "PingButton"}},
    {"BattleGround/VornLayerCombatControl",
     {"Attack", "Skill1", "Skill2", "Skill3", "CancelWidget"}},
    {"BattleGround/VornLayerCombatChargeGauge", {"ChargeGaugeGroup"}},
    {"BattleGround/VornLayerBattleLobbyStatus", {"Panel"}, Waiting},
    {"BattleGround/VornLayerClassPreview", {"Picker", "PreviewHeader", "QuestionButton"}, Waiting},
    {"BattleGround/VornLayerZoneWarning", {"WarningBar"}, Playing},
    {"BattleGround/VornLayerKillAnnouncement", {"Entry"}, Playing},
    {"BattleGround/VornLayerAirdropWarning", {"AirdropAnimator"}, Playing},
    {"Announcement/VornLayerNotiMVPBoss", {"Banner"}, Playing},
    {"BattleGround/VornLayerQuickSlot", {"Bar"}, Playing},
    {"BattleGround/VornLayerBuffStatusEffect", {"Strip"}, Playing},
    {"BattleGround/VornLayerDropList", {"List"}, Playing},
    {"BattleGround/VornLayerSearchItem", {"OpenBoxButton"}, Playing},
    {"BattleGround/VornLayerShopButton", {"OpenShopBtn"}, Playing},
    {"BattleGround/VornLayerInteractButton", {"RescueButton"}, Playing}};

struct Area {
  std::string Name;
  Vector2 Min, Max;
  Phase ShownWhile = Always;

  bool Overlaps(const Area& other) const {
    return (ShownWhile & other.ShownWhile) != 0 && Min.x < other.Max.x && other.Min.x < Max.x &&
           Min.y < other.Max.y && other.Min.y < Max.y;
  }
};

// Elements that only group others normally get their RectTransform when they are first shown, which
// never happens here.
void AddRectangles(engine::Object& element) {
  engine::RectOf(element);
  for (const auto& child : element.Children()) AddRectangles(*child);
}

std::vector<Area> LayOut(Vector2 display) {
  const auto root = engine::Object::Create("Display");
  root->SetActive(false);
  engine::RectOf(*root).SetSize(display);
  std::vector<Area> areas;
  for (const Block& block : Blocks) {
    const auto original =
        engine::Assets::Current().LoadTemplate(std::string("Prefab/Layer/") + block.Screen);
    const auto screen = engine::Object::Copy(original, root);
    AddRectangles(*screen);
    for (const char* name : block.Elements) {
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
    areas.push_back({"the character", {-90, -40}, {90, 130}});
    for (auto area = areas.begin(); area != areas.end(); ++area) {
      SCOPED_TRACE(engine::Format("{0} at {1}x{2}", area->Name, display.x, display.y));
      EXPECT_GT(area->Max.x - area->Min.x, 40);
      EXPECT_LE(std::max(-area->Min.x, area->Max.x), display.x / 2);
      EXPECT_LE(std::max(-area->Min.y, area->Max.y), display.y / 2);
      for (auto other = areas.begin(); other != area; ++other)
        EXPECT_FALSE(area->Overlaps(*other)) << other->Name;
    }
  }
}

}  // namespace
}  // namespace ui
