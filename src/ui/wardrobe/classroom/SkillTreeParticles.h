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

// The sparkle of a skill tree: around the chosen skill, along the line to one that has become
// learnable, and over one that has been learnt.
class SkillTreeParticles : public engine::Component {
 public:
  void SetSelectedParticle(const SkillTreeButton& node);
  // Ends in the sparkle of a learnt skill at the second one.
  void SetLineParticle(const SkillTreeButton& start, SkillTreeButton& end);
  // Does nothing on a locked skill.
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
  float m_LineParticleMoveSpeed = 6;  // the share of the way left that it covers in a second

  battle::ShownEffect m_SelectedParticle;
  std::map<std::pair<int32_t, int32_t>, Traveller> m_LineParticleDict;  // by the two skills
  std::map<int32_t, battle::ShownEffect> m_ConfirmParticleDict;
};

}  // namespace ui
