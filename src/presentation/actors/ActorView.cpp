/*
 * Turns the events of one actor into colours, outlines, animations and sounds on its body. Bind
 * subscribes to the events and Unbind removes the handlers, so the view can serve one actor after
 * another. Tints, flashes and outlines reach the renderers through ForEachSkin, except that a
 * character's tint goes through its shape holder. OnUpdate fades the flash and renews the outline
 * when the actor changes sides. Apart from OnUpdate and Unbind, the methods expect a bound actor.
 */
#include "presentation/actors/ActorView.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/CombatSystem.h"
#include "engine/content/Assets.h"
#include "engine/core/Time.h"
#include "engine/graphics/OutlineBehind.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "presentation/actors/EquipmentActivation.h"
#include "presentation/actors/VornActorAnimation.h"
#include "presentation/actors/parts/VornActorEquip.h"
#include "presentation/actors/parts/VornActorShape.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace presentation {

using data::AnimationType;
using engine::Color;
using engine::Ref;
using framework::ZarnCharacterType;
using framework::ZarnFramework;

namespace {

constexpr float FlashSeconds = 0.14f;
constexpr float FlashBrightness = 0.7f;
// Metres per second at which the running clip plays at normal speed.
constexpr float RunClipSpeed = 3;
constexpr const char* LevelUpSound = "Sound/SFX/StatusEffect/S_Status_LevelingUp";

// The materials have the colours of the bars above the heads.
const char* OutlineOf(const battle::VornActorBase& actor) {
  if (!actor.IsCharacter()) return "Material/Behind/Monster";
  switch (actor.CharacterType) {
    case ZarnCharacterType::Self:
      return "Material/Behind/Own";
    case ZarnCharacterType::Ally:
      return "Material/Behind/Ally";
    // Every type but Self and Ally ends up here, None included.
    default:
      return "Material/Behind/Enemy";
  }
}

}  // namespace

void ActorView::Bind(battle::VornActorBase& actor) {
  // Binding twice would otherwise leave two sets of handlers, and each hit would be shown twice.
  Unbind();
  m_Actor = &actor;
  if (!m_Activation) m_Activation = GetObject().AddComponent<EquipmentActivation>();
  actor.OnTakeDamage.Add(this, &ActorView::ShowHit);
  actor.OnHidingLook.Add(this, &ActorView::ShowHiding);
  actor.OnMaterialColor.Add(this, &ActorView::ShowTint);
  actor.OnIncapacitated.Add(this, &ActorView::SoundFall);
  actor.OnLevelUp.Add(this, &ActorView::ShowLevelUp);
  actor.OnActivateEquipment.Add(m_Activation.Get(), &EquipmentActivation::SetActivateEquipment);
  actor.OnClearActivationEquipment.Add(m_Activation.Get(), &EquipmentActivation::Clear);
}

void ActorView::Unbind() {
  m_IsHiding = false;
  // With None, the first OnUpdate after the next Bind finds a different side and sets the outline,
  // unless the actor's own type is None.
  m_OutlinedSide = ZarnCharacterType::None;
  m_FlashLeft = 0;
  if (!m_Actor) return;
  // Done while the actor is still known, so that a tint or a half-faded flash does not stay on the
  // baked mesh.
  if (m_Actor->BakedSkinnedMesh) m_Actor->BakedSkinnedMesh->Overrides.Clear();
  m_Actor->OnTakeDamage.RemoveAll(this);
  m_Actor->OnHidingLook.RemoveAll(this);
  m_Actor->OnMaterialColor.RemoveAll(this);
  m_Actor->OnIncapacitated.RemoveAll(this);
  m_Actor->OnLevelUp.RemoveAll(this);
  m_Actor->OnActivateEquipment.RemoveAll(m_Activation.Get());
  m_Actor->OnClearActivationEquipment.RemoveAll(m_Activation.Get());
  m_Actor = nullptr;
}

void ActorView::Animate(engine::Shared<engine::AnimatorController> controller) {
  m_Actor->SetUpActorControl(std::move(controller));
  if (const auto animation = GetObject().GetComponentInChildren<VornActorAnimation>(true)) {
    animation->SetOwner(m_Actor);
  }
  battle::VornActorControl& control = *m_Actor->AC;
  control.ActorSoundObject = m_Actor->ActorSoundObject;
  // Monsters need only the control set up above. The states below are for characters, and need an
  // animator.
  if (!m_Actor->AsCharacter() || !control.Anim()) return;

  // The actor had no animator while its body was loading, so its current state is applied now.
  const auto combat = ZarnFramework::GetSystem<battle::CombatSystem>();
  control.SetBoolean(AnimationType::OnBattle, combat && combat->IsOnBattle);
  control.SetBoolean(AnimationType::Down, m_Actor->GetIsIncapacitated());
  control.SetBoolean(AnimationType::Die, m_Actor->GetIsDead());
  if (m_Actor->GetIsDead()) control.Anim()->PlayEnd("Die");
  control.SetBoolean(AnimationType::Run, m_Actor->IsMoving);
  const float speed = m_Actor->Static().MovementSpeed;
  // A speed of 4.5 gives 4.5 / 3 = 1.5, so the clip runs half as fast again and the feet keep pace
  // with the ground. A speed of zero or less leaves the parameter alone.
  if (speed > 0) control.SetFloat("movespeed", speed / RunClipSpeed);
}

void ActorView::OnPartsChanged() {
  if (const Ref<engine::Animator> animator = m_Actor->AC->Anim()) {
    animator->CulledWith = engine::CanCopyTextures() ? m_Actor->BakedSkinnedMesh : nullptr;
  }
  // New materials know nothing of the current state, so it is applied again. This also renews the
  // outline, since ShowHiding ends with ShowOutline.
  ShowHiding(m_IsHiding);
}

void ActorView::ShowHiding(bool isHiding) {
  m_IsHiding = isHiding;
  const auto mode = isHiding ? VornActorRenderingMode::Hiding : VornActorRenderingMode::Normal;
  ShapeOf(*m_Actor).SetMaterial(mode);
  EquipOf(*m_Actor).SetMaterial(mode);
  ShowOutline();
}

// Trees hide fighters. The hall has many avatars, but nothing that hides them.
void ActorView::ShowOutline() {
  // Stored even when no outline is shown. Otherwise OnUpdate would see a difference and call this
  // method in every frame.
  m_OutlinedSide = m_Actor->CharacterType;
  const auto combat = ZarnFramework::GetSystem<battle::CombatSystem>();
  const bool isOutlined = combat && combat->IsOnBattle && !m_IsHiding;
  const auto look =
      isOutlined ? engine::Assets::Current().Load<engine::Material>(OutlineOf(*m_Actor)) : nullptr;
  ForEachSkin([&](const engine::SkinnedMeshRenderer& skin) {
    // A null look is written too, because it has to replace the one from before when the actor
    // hides or is not in battle.
    skin.GetObject().GetOrAddComponent<engine::OutlineBehind>()->Look = look;
  });
}

void ActorView::ShowTint(Color color) {
  // A character's colour goes through the shape holder, while a monster's renderers are coloured
  // directly.
  if (m_Actor->AsCharacter()) return ShapeOf(*m_Actor).SetMaterialColor(color);
  ForEachSkin([&](engine::SkinnedMeshRenderer& skin) { skin.Overrides.SetColor("_Color", color); });
}

void ActorView::ShowHit(const battle::Hit& hit) {
  // Healing, hits without net damage and hits without a caster show nothing.
  if (hit.IsHeal || hit.Net <= 0 || !hit.Caster) return;
  m_FlashLeft = FlashSeconds;
  Flash(1);
  // The battle rules make monsters flinch. A student only does so when no other animation is
  // playing.
  const Ref<engine::Animator> animator = m_Actor->AC->Anim();
  if (!m_Actor->AsCharacter() || !animator) return;
  const std::string_view state = animator->CurrentState();
  if (state == "Idle" || state == "Ready") animator->CrossFade("Flinch", 0.03f);
}

void ActorView::OnUpdate() {
  // An observer's friends are those of the player who is being watched.
  if (m_Actor && m_Actor->CharacterType != m_OutlinedSide) ShowOutline();
  // Time is left only while an actor is bound, because Unbind sets it to zero. Flash relies on
  // this, as it uses the actor without a check.
  if (m_FlashLeft <= 0) return;
  m_FlashLeft = std::max(0.0f, m_FlashLeft - engine::Time::Delta());
  // With 0.105 of the 0.14 seconds left, the strength is 0.75 and the light 0.75 * 0.7 = 0.525.
  // The lower bound of zero makes the last call set the emission to exactly black, and later
  // frames return early.
  Flash(m_FlashLeft / FlashSeconds);
}

void ActorView::Flash(float strength) {
  const float light = strength * FlashBrightness;
  ForEachSkin([&](engine::SkinnedMeshRenderer& skin) {
    skin.Overrides.SetColor("_EmissionColor", {light, light, light});
  });
}

void ActorView::ForEachSkin(const std::function<void(engine::SkinnedMeshRenderer&)>& act) {
  // A baked mesh stands for the whole body, so the separate parts are visited only when there is
  // none. Entries without a renderer are skipped.
  if (m_Actor->BakedSkinnedMesh) return act(*m_Actor->BakedSkinnedMesh);
  for (const auto& skin : m_Actor->Shape().GetShapes()) {
    if (skin) act(*skin);
  }
}

// The clips for falling and crawling loop, so they cannot trigger this sound themselves.
void ActorView::SoundFall(battle::ActorRef actor, bool isDown) {
  // The event also comes with false, which must stay silent.
  if (isDown) actor->AC->PlayOneShot(AnimationType::Down);
}

void ActorView::ShowLevelUp(uint8_t) {
  const engine::Object& object = GetObject();
  // A character without an active first child gets neither effect nor sound.
  if (!m_Actor->AsCharacter() || object.ChildCount() == 0 || !object.Child(0)->IsActive()) return;
  if (const auto effect =
          ParticleEffectManager::GetParticleEffect(ParticleEffectType::Effect, "P_Levelup")) {
    // The effect may be missing. The sound below is played all the same.
    effect->Attach(&GetObject());
  }
  const auto loader = ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
  m_Actor->AC->PlayOneShot(loader->LoadAssetBundleAsset<engine::AudioClip>(LevelUpSound, true));
}

}  // namespace presentation
