#pragma once

#include <string>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "data/catalogue/AnimationType.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace tutorial {

// The sets of the tutorial's cinematics, far from its map: the hall of prologue and epilogue, and
// the warp. It has figures of its own stand in for the party.
class TutorialStage : public engine::Component {
 public:
  // Ends when the hall can be seen. The users' figures take the hall's places in their order.
  engine::Routine OpenHall(std::vector<int32_t> userIds, data::AnimationType gesture);
  // Ends when the party has dived through the gate.
  engine::Routine PlayWarp();
  // Takes away whatever set stands, or is on its way.
  engine::Routine Strike();

  FIELDS(m_HallScene, m_WarpScene, m_HallView, m_Places)

 private:
  engine::Routine Load(std::string scene);
  void PlaceFigure(int32_t userId, engine::Ref<engine::Object> place, data::AnimationType gesture);
  void CloseHall();

  std::string m_HallScene;
  std::string m_WarpScene;
  engine::Ref<engine::Object> m_HallView;  // The hall's camera and its fades.
  std::vector<engine::Ref<engine::Object>> m_Places;
  std::vector<battle::ActorRef> m_Figures;
  int m_LoadCount = 0;  // scenes that are on their way
};

}  // namespace tutorial
