#pragma once

#include <string>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "data/catalogue/AnimationType.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace tutorial {

// The scenes for the tutorial's cinematics, far away from its map: the hall for prologue and
// epilogue, and the warp. Separate figures play the party.
class TutorialStage : public engine::Component {
 public:
  // Ends when the hall is visible. The figures take the places in the order of the users.
  engine::Routine OpenHall(std::vector<int32_t> userIds, data::AnimationType gesture);
  // Ends when the party has passed through the gate.
  engine::Routine PlayWarp();
  // Removes the present scene, even if it is still being loaded.
  engine::Routine Strike();

  FIELDS(m_HallScene, m_WarpScene, m_HallView, m_Places)

 private:
  engine::Routine Load(std::string scene);
  void PlaceFigure(int32_t userId, engine::Ref<engine::Object> place, data::AnimationType gesture);
  void CloseHall();

  std::string m_HallScene;
  std::string m_WarpScene;
  engine::Ref<engine::Object> m_HallView;  // the camera of the hall and its fades
  std::vector<engine::Ref<engine::Object>> m_Places;
  std::vector<battle::ActorRef> m_Figures;
  int m_LoadCount = 0;  // number of scenes that are being loaded
};

}  // namespace tutorial
