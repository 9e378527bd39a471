/*
 * Extends the base system's panels to monsters and wards, sorts them into drawing groups, and
 * keeps them from covering each other. Init creates one canvas for each group. In each frame the
 * base first returns stale panels, then UpdateTrackActor places the panels of monsters and
 * players, and StackPanels lifts those that overlap. SetCharacterUI adds what depends on the kind
 * of actor and moves the panel to its group.
 */
#include "presentation/overhead/BattleActorWorldSpaceUISystem.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"
#include "presentation/overhead/numbers/DamageUISystem.h"
#include "presentation/overhead/panels/VornActorCharacterStatusUI.h"
#include "presentation/overhead/panels/VornActorSummonStatusUI.h"

namespace presentation {

using battle::VornActorBase;
using battle::VornActorMonster;
using data::CharacterMonsterType;
using engine::Ref;
using framework::ZarnCharacterType;
using net::eActorType;
using Order = BaseStatusUISortingOrderType;

REGISTER_CLASS(BattleActorWorldSpaceUISystem,
               "Zarn.Vorn.Common.WorldSpaceUI.BattleActorWorldSpaceUISystem");

namespace {

// Within a group, all texts are drawn after all bars. That takes only two draw calls per group.
int SortingOrderOf(Order group) {
  // The gap of 2 leaves room for the texts: bosses, group 2, have bars at 4 and texts at 5, and
  // the next group starts at 6.
  return 2 * int(group);
}

// An actor that is not a character is cast without a check, so it must be a monster.
Order GroupOf(const VornActorBase& actor) {
  if (!actor.IsCharacter()) {
    const CharacterMonsterType type = static_cast<const VornActorMonster&>(actor).MonsterType;
    if (type == CharacterMonsterType::Boss) return Order::Boss;
    return type == CharacterMonsterType::MiniBoss ? Order::MiniBoss : Order::Default;
  }
  switch (actor.CharacterType) {
    case ZarnCharacterType::Self:
      return Order::Self;
    case ZarnCharacterType::Ally:
      return Order::CharacterAlly;
    case ZarnCharacterType::Enemy:
      return Order::CharacterEnemy;
    default:
      return Order::Default;
  }
}

}  // namespace

void BattleActorWorldSpaceUISystem::Init() {
  for (const auto& [name, value] : EnumTableOf(Order()).Members()) {
    const auto group = engine::Object::Create(name, &GetObject());
    engine::RectOf(*group);
    group->AddComponent<engine::Canvas>()->SortingOrder = SortingOrderOf(Order(value));
    // The value of the group is the index, so the array needs a place for each member of the enum;
    // at() throws if one is added without enlarging it.
    m_StatusParentDict.at(std::size_t(value)) = group;
  }
  if (m_Numbers) m_Numbers->SetUp(&engine::RectOf(GetObject()));
}

void BattleActorWorldSpaceUISystem::SetMainCamera(engine::Ref<engine::Camera> camera) {
  WorldSpaceUISystem::SetMainCamera(camera);
  if (m_Numbers) m_Numbers->SetMainCamera(camera);
}

void BattleActorWorldSpaceUISystem::UpdateTrackActor() {
  // The panels copied here count towards the base's limit per frame, because they come before the
  // players. The limit itself holds back only new player panels.
  for (const auto& [uid, known] : data::UserCache()->MonsterDict) {
    auto* monster = static_cast<VornActorMonster*>(known.Get());
    if (!monster || !HasActorTypeUI(eActorType::Monster) || !CheckActiveUI(*monster)) continue;
    const bool isWard = monster->MonsterType == CharacterMonsterType::Ward;
    engine::Guard(
        [&] { SetCharacterUI(isWard ? eActorType::Summon : eActorType::Monster, *monster); });
  }
  WorldSpaceUISystem::UpdateTrackActor();
  // Has to come last, because it compares the places that all panels have got in this frame.
  StackPanels();
}

// In a melee, panels that would cover each other are stacked. The own one keeps its place.
void BattleActorWorldSpaceUISystem::StackPanels() {
  constexpr float speed = 300;  // units per second
  constexpr float lead = 12;    // two who stand side by side do not change places all the time
  const VornActorBase* own = battle::LocalCharacter().Get();
  std::vector<Ref<VornBaseStatusUI>> panels = Panels();
  // The own panel comes first and so finds nothing in its way; the others follow from bottom to
  // top. A panel that is already lifted counts as 12 units higher: lifted at 100, it sorts as 112
  // and stays above a neighbour at 105 until that one rises past 112.
  std::ranges::sort(panels, {}, [&](const Ref<VornBaseStatusUI>& panel) {
    const float height = panel->Place().y + (panel->Lift() > 1 ? lead : 0);
    return std::pair(panel->Actor() != own, height);
  });
  std::vector<engine::Rect> taken;
  for (const Ref<VornBaseStatusUI>& panel : panels) {
    const engine::Vector2 room = panel->Room();
    engine::Rect place(panel->Place().x - room.x / 2, panel->Place().y, room.x, room.y);
    const auto covered = [&] {
      return std::ranges::find_if(taken, [&](const auto& other) { return other.Overlaps(place); });
    };
    // Moves the panel up to the top edge of whatever covers it until it is free. At 100, with a
    // taken area from 90 to 110, it goes to 110, a lift of 10. The loop ends only if Overlaps is
    // false for areas that merely touch.
    for (auto below = covered(); below != taken.end(); below = covered()) place.y = below->Max().y;
    // The final place is stored, not the animated one, so the layout does not depend on how far
    // the lifts have moved.
    taken.push_back(place);
    // Also lowers the panel again when the space below is free, since the target is then 0. At 300
    // units per second, a frame of 0.02 seconds moves it by at most 6.
    panel->SetLift(engine::MoveTowards(panel->Lift(), place.y - panel->Place().y,
                                       speed * engine::Time::Delta()));
  }
}

VornActorBase* BattleActorWorldSpaceUISystem::GetTrackActor(eActorType type, int32_t id) const {
  // Wards are monsters with a panel type of their own, so both types are looked up in the same
  // place.
  if (type == eActorType::Monster || type == eActorType::Summon) {
    return battle::FindMonster(id).Get();
  }
  return WorldSpaceUISystem::GetTrackActor(type, id);
}

bool BattleActorWorldSpaceUISystem::CheckActiveUI(VornActorBase& actor) const {
  if (actor.GetIsDead() || !actor.Dynamic().IsVisible) return false;
  const battle::MonsterRef monster = actor.AsMonster();
  // Monsters get a panel only while they are targeting; wards are exempt.
  if (monster && !monster->IsTargetting && monster->MonsterType != CharacterMonsterType::Ward) {
    return false;
  }
  return WorldSpaceUISystem::CheckActiveUI(actor) &&
         !actor.ActorStatistics().IsUnTarget(battle::LocalCharacter(), data::TargetType::All);
}

VornBaseStatusUI& BattleActorWorldSpaceUISystem::SetCharacterUI(eActorType type,
                                                                VornActorBase& actor) {
  VornBaseStatusUI& panel = WorldSpaceUISystem::SetCharacterUI(type, actor);
  const Order group = GroupOf(actor);
  if (type == eActorType::Summon) {
    const battle::CharacterRef local = battle::LocalCharacter();
    // The cast throws if the template for this type has a panel of another class. The same holds
    // for the character panel below.
    if (local) dynamic_cast<VornActorSummonStatusUI&>(panel).SetCurrentTypeHp(local->PartyId());
  } else if (type == eActorType::Character) {
    dynamic_cast<VornActorCharacterStatusUI&>(panel).ActiveInvisIcon(
        actor.Dynamic().IsInvisibility || actor.Dynamic().IsHiding);
  }
  // Checked in each frame, because a new panel starts outside the groups and a reused one may come
  // from another group.
  SetStatusUIParent(panel, group);
  return panel;
}

void BattleActorWorldSpaceUISystem::SetStatusUIParent(VornBaseStatusUI& statusUI, Order orderType) {
  const engine::Ref<engine::Object>& group = m_StatusParentDict[std::size_t(orderType)];
  if (statusUI.GetObject().Parent() == group) return;
  statusUI.GetObject().SetParent(group);
  // The order is set only together with the parent, so the return above may skip both.
  if (statusUI.m_Texts) statusUI.m_Texts->SortingOrder = SortingOrderOf(orderType) + 1;
}

}  // namespace presentation
