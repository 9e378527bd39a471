#pragma once

#include <map>
#include <vector>

#include "battle/skills/ActorLife.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace battle {
class VornActorBase;
}

namespace presentation {

class VornBaseStatusUI;

// Shows a panel above the head of every registered actor that is on the screen. The component is on
// the element that contains the panels. It does nothing until it has a camera.
class WorldSpaceUISystem : public engine::Component {
 public:
  struct TargetStatusGroup {
    net::eActorType Type = {};
    engine::Ref<engine::Object> Template;
    FIELDS(Type, Template)
  };

  virtual void SetMainCamera(engine::Ref<engine::Camera> camera) { m_MainCamera = camera; }
  // These apply to all panels.
  bool IsShowUI() const { return GetObject().IsActive(); }
  void SetIsShowUI(bool isShown) { GetObject().SetActive(isShown); }

  bool HasActorTypeUI(net::eActorType type) const { return m_Kinds.contains(type); }
  // None if the actor has no panel.
  engine::Ref<VornBaseStatusUI> GetTrackStatusUI(net::eActorType type, int32_t id) const;
  bool IsOnScreen(const engine::Vector3& worldPosition) const;

  void OnCreate() override;
  // Runs after actors and the camera have moved in this frame.
  void OnLateUpdate() override;
  void OnDestroy() override;

  std::vector<TargetStatusGroup> m_TargetGroupArray;
  FIELDS(m_TargetGroupArray)

 protected:
  virtual void Init() {}
  virtual void UpdateTrackActor();
  virtual battle::VornActorBase* GetTrackActor(net::eActorType type, int32_t id) const;
  virtual bool CheckActiveUI(battle::VornActorBase& actor) const;
  // Gives the actor a panel if it has none, and moves it to the right position.
  virtual VornBaseStatusUI& SetCharacterUI(net::eActorType type, battle::VornActorBase& actor);
  std::vector<engine::Ref<VornBaseStatusUI>> Panels() const;

 private:
  static constexpr int MostCopiesAFrame = 8;

  struct Kind {
    engine::Ref<engine::Object> Template;
    std::vector<engine::Ref<VornBaseStatusUI>> Idle;
  };
  struct Tracked {
    net::eActorType Type;
    int32_t Uid;
    battle::ActorLife Actor;
    engine::Ref<VornBaseStatusUI> Panel;
  };

  engine::Ref<VornBaseStatusUI> GetStatusUI(net::eActorType type);
  void ReturnStatusUI(net::eActorType type, VornBaseStatusUI& status);
  void ReturnStalePanels();

  std::map<net::eActorType, Kind> m_Kinds;
  std::vector<Tracked> m_StatusUIDict;
  engine::Ref<engine::Camera> m_MainCamera;
  int m_CopiesThisFrame = 0;
};

}  // namespace presentation
