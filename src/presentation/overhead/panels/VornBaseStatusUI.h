#pragma once

#include <string_view>

#include "battle/actors/BattleTypes.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace presentation {

// A panel that follows the head of an actor. WorldSpaceUISystem assigns and places it, and clears
// it for the next actor.
class VornBaseStatusUI : public engine::Component {
 public:
  void Init(battle::VornActorBase& actor, engine::Ref<engine::RectTransform> targetCanvas);
  void RepositionUI(const engine::Camera& camera);
  // Where it stands on the overlay, above the actor's head, unless it is lifted.
  engine::Vector2 Place() const { return m_Place; }
  // The room that bar and name need.
  engine::Vector2 Room() const;
  // Makes room for a panel below.
  float Lift() const { return m_Lift; }
  void SetLift(float lift);
  virtual void Clear();

  // Null while it is not in use.
  battle::VornActorBase* Actor() const { return m_Actor.Get(); }
  // Shows the name without interpreting tags.
  void SetName(std::string_view name) { m_ActorName->SetPlainText(name); }
  bool IsActiveName() const { return m_NameGroupRect->IsActive(); }
  void SetIsActiveName(bool isActive) { m_NameGroupRect->SetActive(isActive); }

  engine::Ref<engine::Object> m_NameGroupRect;
  engine::Ref<engine::Label> m_ActorName;
  // Contains all labels, so that the labels of many panels need only one draw call.
  engine::Ref<engine::Canvas> m_Texts;
  FIELDS(m_NameGroupRect, m_ActorName, m_Texts)

 protected:
  static constexpr float CharacterHeadRoom = 1.1f;  // factor for the character's height

  virtual void SetupStatusUI();

  battle::ActorRef m_Actor;
  float m_ActorHeight = 0;

 private:
  engine::Ref<engine::RectTransform> m_StatusRect;
  engine::Ref<engine::RectTransform> m_TargetCanvas;
  engine::Vector2 m_Place;
  float m_Lift = 0;
};

}  // namespace presentation
