#pragma once

#include <map>
#include <string>
#include <utility>

#include "battle/skills/casting/SkillVisuals.h"
#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"

namespace ui {

class SkillTreeButton;

// The particle effects of a skill tree: around the selected skill, along the line to a skill that
// has become available, and on a skill that was learned.
class SkillTreeParticles : public engine::Component {
 public:
  void SetSelectedParticle(const SkillTreeButton& node);
  // Moves an effect along the line, followed by the effect of a learned skill at the end.
  void SetLineParticle(const SkillTreeButton& start, SkillTreeButton& end);
  // Ignored for a locked skill.
  void SetConfirmParticle(const SkillTreeButton& node);
  void ReturnAll();

  FIELDS(m_LineParent, m_CircleSelectedParticleName, m_HexagonSelectedParticleName,
         m_LineParticleName, m_ConfirmParticleName, m_LineParticleMoveSpeed)

 private:
  struct Traveller {
    engine::RoutineHandle Way;
    battle::ShownEffect Effect;
  };

  static battle::ShownEffect Show(const std::string& name,
                                  const engine::Ref<engine::Object>& parent, bool isLoop);
  engine::Routine MoveLineParticle(battle::ShownEffect shown, engine::Vector3 place,
                                   engine::Ref<SkillTreeButton> end);

  engine::Ref<engine::Object> m_LineParent;
  std::string m_CircleSelectedParticleName;
  std::string m_HexagonSelectedParticleName;
  std::string m_LineParticleName;
  std::string m_ConfirmParticleName;
  float m_LineParticleMoveSpeed = 6;  // share of the remaining distance covered in a second

  battle::ShownEffect m_SelectedParticle;
  std::map<std::pair<int32_t, int32_t>, Traveller> m_LineParticleDict;  // by the ids of both skills
  std::map<int32_t, battle::ShownEffect> m_ConfirmParticleDict;
};

}  // namespace ui
