#pragma once

#include <string>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "engine/graphics/Camera.h"
#include "engine/text/Font.h"
#include "engine/ui/RectTransform.h"
#include "framework/core/ZarnSingleton.h"

namespace battle {
struct Hit;
}

namespace battle {
struct StatusText;
}

namespace presentation {

class DamageUIObject;
class StatusEffectFeedbackUIObject;

// The floating numbers and texts in a fight. The combat service informs it about hits and misses.
// It shows nothing until it has a camera.
class DamageUISystem : public framework::ZarnSingleton<DamageUISystem> {
 public:
  struct Damage {
    int32_t Amount = 0;
    engine::Vector3 Position;  // the target's feet
    float Angle = 0;           // in degrees; numbers fly to the right if the sine is negative
    bool IsCrit = false;
    bool IsTeam = false;  // the target is not an enemy
    bool IsHeal = false;
    int32_t HitCount = 1;  // the amount is divided into this many numbers, with the sum above them
    // If set, the skill's hit effect is shown with each damage number.
    battle::ActorRef Target;
    battle::ActorRef Caster;
    int32_t SkillId = 0;
  };

  void SetUp(engine::Ref<engine::RectTransform> overlay) { m_OverlayRect = overlay; }
  void SetMainCamera(engine::Ref<engine::Camera> camera) { m_MainCamera = camera; }

  void ShowDamage(const Damage& damage);
  void ShowMiss(const engine::Vector3& position, bool isTeam);
  // False if nothing is shown.
  bool ShowStatusEffect(engine::Ref<engine::Object> target, const battle::StatusText& status);
  // Removes everything from the screen.
  void Clear();

  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override { Clear(); }

  std::string CriticalVfxName = "P_CriticalHit";
  // If one is none, the theme's font is used.
  engine::Shared<engine::Font> WhiteFont, YellowFont, RedFont, GreenFont;
  float MultiHitInteval = 0.2f;
  engine::Ref<engine::Object> DamageObjectTemplate;
  engine::Ref<engine::Object> StatusEffectObjectTemplate;
  FIELDS(CriticalVfxName, WhiteFont, YellowFont, RedFont, GreenFont, MultiHitInteval,
         DamageObjectTemplate, StatusEffectObjectTemplate)

 private:
  struct MultiHit {
    Damage Whole;
    engine::Ref<DamageUIObject> Total;  // none outside the screen
    int32_t Shown = 0;                  // number of parts shown so far
    double DueAt = 0;
  };

  bool IsShowing() const { return m_MainCamera && m_OverlayRect && IsActiveAndEnabled(); }
  bool CanNumberBeSeen(const engine::Vector3& position) const;
  template <class T>
  T& Take(std::vector<engine::Ref<T>>& copies, const engine::Ref<engine::Object>& original);
  DamageUIObject& TakeNumber(const engine::Vector3& start);
  void DoShowDamage(const Damage& damage, int32_t amount);
  void ShowNextPart(MultiHit& hit);
  void OnShowHitAndDamage(battle::ActorRef target, const battle::Hit& hit);
  void OnShowMiss(battle::ActorRef actor);

  engine::Ref<engine::RectTransform> m_OverlayRect;
  engine::Ref<engine::Camera> m_MainCamera;
  // All objects created so far. Inactive ones are free.
  std::vector<engine::Ref<DamageUIObject>> m_DamageObjects;
  std::vector<engine::Ref<StatusEffectFeedbackUIObject>> m_StatusEffectObjects;
  std::vector<MultiHit> m_MultiHits;
};

}  // namespace presentation
