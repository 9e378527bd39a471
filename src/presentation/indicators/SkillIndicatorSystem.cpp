/*
 * Keeps two renderers, one for the range and one for the area of effect, in step with what
 * SkillAiming reports. OnLateUpdate reads the shapes and the aim, switches the two objects on or
 * off, passes the values to the Draw methods and then places the objects relative to the local
 * character. The Draw methods remember the last value and return early when it repeats, so the
 * costly work happens on changes. Init disables the system on a server or without a CombatConfig,
 * because the other methods use the config and the renderers without checking them.
 */
#include "presentation/indicators/SkillIndicatorSystem.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/aiming/SkillAiming.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "presentation/indicators/ProceduralPririmitiveMeshDrawer.h"
#include "presentation/indicators/TargettingSystem.h"

namespace presentation {

using battle::client::SkillIndicatorData;
using data::AreaType;
using engine::Color;
using engine::Vector3;
using Drawer = ProceduralPririmitiveMeshDrawer;

REGISTER_CLASS(CombatConfig, "Zarn.Vorn.Combat.CombatConfig");
REGISTER_CLASS(SkillIndicatorSystem, "Zarn.Vorn.Combat.SkillIndicatorSystem");

namespace {

// Raises the shapes by 6 cm, since surfaces in the same plane as the floor would flicker against
// it.
constexpr Vector3 AboveFloor(0, 0.06f, 0);
constexpr float FullCircle = 360;

// Without a sprite all sizes are zero, which makes DrawRactangle choose its simple form.
SlicedImage SlicesOf(const engine::Shared<engine::Sprite>& sprite) {
  if (!sprite) return {};
  return {sprite->Width(), sprite->Height(), sprite->Border.w, sprite->Border.y};
}

// Scales the colour but not the alpha: with an intensity of 2, (0.5, 0.2, 0, 1) becomes (1, 0.4,
// 0, 1). Materials left empty in the config are skipped.
void Tint(const engine::Shared<engine::Material>& material, Color tint, float intensity) {
  if (!material) return;
  material->Emission = {tint.r * intensity, tint.g * intensity, tint.b * intensity, tint.a};
}

// Draws a circle without a border.
void DrawPlainCircle(engine::Mesh& mesh, float radius, float theta, int segment) {
  Drawer::DrawSimpleCircle(mesh, radius, theta, segment, Color::White);
  // The border is the last sub-mesh, so removing it leaves the fill alone, to go with the single
  // material that plain circles get. The border's vertices stay in the mesh but no index uses
  // them.
  mesh.SubMeshes.pop_back();
  mesh.Changed();
}

}  // namespace

void SkillIndicatorSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "SkillIndicatorSystem";
  m_CombatConfig = config.As<CombatConfig>();
  // Must come before the renderers are made, as the lines below read the config.
  if (framework::IsServer() || !m_CombatConfig) return SetEnabled(false);
  m_Aiming = framework::ZarnFramework::GetSystem<battle::client::SkillAiming>();
  m_SkillRangeRenderer = MakeRenderer("SkillRange", 1);
  m_SkillRangeRenderer->SetSharedMaterial(m_CombatConfig->SkillIndicatorRange);
  m_SkillAoELineRenderer = MakeRenderer("SkillArea", 2);
  // The target markers are set up from here, so they too exist only where this system is enabled.
  GetObject().AddComponent<TargettingSystem>()->Follow(m_Aiming->Targets());
}

// Gives each renderer a mesh of its own, which the Draw methods refill in place. The object stays
// inactive until OnLateUpdate has something to show.
engine::Ref<engine::MeshRenderer> SkillIndicatorSystem::MakeRenderer(const std::string& name,
                                                                     int sortingOrder) {
  const auto object = engine::Object::Create(name, &GetObject());
  object->SetActive(false);
  const auto renderer = object->AddComponent<engine::MeshRenderer>();
  renderer->SharedMesh = engine::New<engine::Mesh>();
  renderer->SortingOrder = sortingOrder;
  return renderer;
}

void SkillIndicatorSystem::OnLateUpdate() {
  const battle::client::AimShapes& shapes = m_Aiming->Shapes();
  const battle::client::Aim& aim = m_Aiming->CurrentAim();
  // A null character stands for both "no skill is aimed" and "no local character". It hides the
  // two objects and ends the update, while the remembered shapes stay, so aiming the same skill
  // again needs no new mesh.
  const battle::CharacterRef character = aim.IsAimSkill ? battle::LocalCharacter() : nullptr;
  engine::Object& range = m_SkillRangeRenderer->GetObject();
  engine::Object& area = m_SkillAoELineRenderer->GetObject();
  range.SetActive(character && shapes.RangeDistance > 0);
  area.SetActive(character && shapes.IsAreaShown);
  if (!character) return;

  DrawCancelSkillAreaOfEffect(shapes.IsCancelling);
  const Vector3 feet = character->Position() + AboveFloor;
  if (range.IsActive()) {
    DrawSkillAreaRange(shapes.RangeDistance);
    range.SetPosition(feet);
  }
  if (area.IsActive()) {
    DrawSkillAreaOfEffect(shapes.Area);
    // Circles keep a fixed rotation whatever the aim. Lines and cones are built along z, so they
    // have to be turned towards the aim.
    const bool isRound = shapes.Area.AreaType == AreaType::Circle;
    area.SetPlacement(feet + aim.AreaOffset,
                      engine::Quaternion::LookRotation(isRound ? Vector3::Forward : aim.Direction));
  }
}

void SkillIndicatorSystem::DrawSkillAreaRange(float distance) {
  // std::exchange stores the new distance and returns the old one. The field starts at 0 and only
  // distances above 0 get here, so a first range of 5, for example, builds the mesh.
  if (engine::Approximately(std::exchange(m_CurrentDistance, distance), distance)) return;
  DrawPlainCircle(*m_SkillRangeRenderer->SharedMesh, distance, FullCircle, m_CombatConfig->Segment);
}

void SkillIndicatorSystem::DrawSkillAreaOfEffect(const SkillIndicatorData& area) {
  // The remembered area starts as an empty optional, which equals no area, so the first call
  // draws.
  if (std::exchange(m_CurrentSkillIndicatorData, area) == area) return;
  const CombatConfig& config = *m_CombatConfig;
  engine::MeshRenderer& renderer = *m_SkillAoELineRenderer;
  engine::Mesh& mesh = *renderer.SharedMesh;
  if (area.AreaType == AreaType::Linear) {
    // The pivot puts the middle of the near edge at the origin: a width of 2 and a height of 6
    // cover x from -1 to 1 and z from 0 to 6.
    Drawer::DrawRactangle(mesh, area.Width, area.Height, SlicesOf(config.IndicatorArrowSprite),
                          Color::White, {0.5f, 0});
    renderer.Materials = {config.SkillIndicatorArrow};
  } else if (area.AreaType == AreaType::Circle) {
    // A Theta of 0 means a full circle here, whereas the cone below passes its Theta on unchanged.
    DrawPlainCircle(mesh, area.Width != 0 ? area.Width : area.Radius,
                    area.Theta > 0 ? area.Theta : FullCircle, config.Segment);
    renderer.Materials = {config.SkillIndicatorCircle};
  } else {
    // The battle rules use the height as the length of a cone, so its table row may have no radius.
    Drawer::DrawSimpleCircle(mesh, area.Radius != 0 ? area.Radius : area.Height, area.Theta,
                             config.Segment, Color::White);
    // The order matters: the fill is the first sub-mesh and the border the second.
    renderer.Materials = {config.SkillIndicatorCone, config.SkillIndicatorBorder};
  }
}

void SkillIndicatorSystem::DrawCancelSkillAreaOfEffect(bool isCancelling) {
  // An empty optional differs from both true and false, so the first call sets the tint in either
  // state.
  if (std::exchange(m_IsOnSkilCancelling, isCancelling) == isCancelling) return;
  // These materials are used by indicators only, so they can be tinted directly.
  const CombatConfig& config = *m_CombatConfig;
  const Color tint =
      isCancelling ? config.SkillIndicatorColorCancel : config.SkillIndicatorColorDefault;
  for (const auto& material :
       {config.SkillIndicatorCircle, config.SkillIndicatorCone, config.SkillIndicatorArrow}) {
    Tint(material, tint, config.SkillIndicatorColorIntensity);
  }
  Tint(config.SkillIndicatorBorder, tint, config.SkillIndicatorBorderColorIntensity);
  Tint(config.SkillIndicatorRange, tint, 1);
}

}  // namespace presentation
