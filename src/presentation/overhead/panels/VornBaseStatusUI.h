#pragma once

#include <string_view>

#include "battle/actors/BattleTypes.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace presentation {

// A panel that follows an actor's head. The tracker binds it, places it and clears it for the next
// actor.
class VornBaseStatusUI : public engine::Component {
 public:
  void Init(battle::VornActorBase& actor, engine::Ref<engine::RectTransform> targetCanvas);
  void RepositionUI(const engine::Camera& camera);
  virtual void Clear();

  // Null while it is idle.
  battle::VornActorBase* Actor() const { return m_Actor.Get(); }
  // Never read as markup.
  void SetName(std::string_view name) { m_ActorName->SetPlainText(name); }
  bool IsActiveName() const { return m_NameGroupRect->IsActive(); }
  void SetIsActiveName(bool isActive) { m_NameGroupRect->SetActive(isActive); }

  engine::Ref<engine::Object> m_NameGroupRect;
  engine::Ref<engine::Label> m_ActorName;
  // Holds all labels, so that those of many panels are drawn in one go.
  engine::Ref<engine::Canvas> m_Texts;
  FIELDS(m_NameGroupRect, m_ActorName, m_Texts)

 protected:
  static constexpr float CharacterHeadRoom = 1.1f;  // A factor on a character's height.

  virtual void SetupStatusUI();

  battle::ActorRef m_Actor;
  float m_ActorHeight = 0;

 private:
  engine::Ref<engine::RectTransform> m_StatusRect;
  engine::Ref<engine::RectTransform> m_TargetCanvas;
};

}  // namespace presentation
