/*
 * Keeps the icons of the map in step with the events of VornMapSystem. Each position event creates
 * or moves an entry under its type and id through Place, and Remove returns the icon to the pool.
 * The local character and allies are handed to m_PartyIcons instead. Enemies, monsters and chests
 * are also shown or hidden by their distance from the own position; changes that affect many of
 * them set m_IsRevealStale, and OnLateUpdate does the work once. The relic mark is kept by type
 * and id in m_RelicHolder, so it outlives the icon it is shown on.
 */
#include "ui/hud/map/ManageMiniMapIcon.h"

#include <optional>
#include <utility>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/resources/VornObjectPool.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/position/Position.h"
#include "ui/hud/map/BaseIcon.h"
#include "ui/hud/map/PartyIcons.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Ref;
using engine::Shared;
using engine::Sprite;

using framework::ZarnCharacterType;
using net::Position;

REGISTER_CLASS(ManageMiniMapIcon, "Zarn.Vorn.Widget.ManageMiniMapIcon");

namespace {

constexpr float AirdropScale = 0.7f;
constexpr float ChestScale = 0.5f;

Shared<Sprite> EnemyPicture(const battle::VornActorCharacter& enemy) {
  const auto characterClass = ClassOfWeapon(enemy.UserDetail->WeaponId);
  return characterClass ? characterClass->EnemyIcon : nullptr;
}

template <class Row>
Shared<Sprite> ItemPicture(int32_t id) {
  const auto item = FindAsset<Row, data::VornActorItemObject>(id);
  return item ? item->ItemSprite : nullptr;
}

// The result is a position in m_MonsterIconSprites: 0 for a boss, 1 for a mini boss and 2 for the
// rest, including monsters without a row.
int MonsterPictureIndex(const battle::VornActorMonster& monster) {
  const auto row = FindRow<data::CharacterMonster>(monster.MonsterDetail->MonsterId);
  if (row && row->Type == data::CharacterMonsterType::Boss) return 0;
  return row && row->Type == data::CharacterMonsterType::MiniBoss ? 1 : 2;
}

}  // namespace

// Finds the entry or creates it, then moves its icon. The picture is passed as a function because
// it is needed just for a new icon; the frequent position updates then skip the table lookups. A
// picture that changes later has to be set separately, as ChangeClassActor does.
template <class Picture>
ManageMiniMapIcon::Entry& ManageMiniMapIcon::Place(ETypeIcon type, int32_t id,
                                                   const Position& position, float baseScale,
                                                   Picture picture) {
  Entry& entry = Of(type)[id];
  if (!entry.Icon) {
    entry.Icon = m_IconPool->GetObject<BaseIcon>(true);
    entry.Icon->GetObject().SetParent(m_ParentIcon, false);
    entry.Icon->Init(id, baseScale);
    entry.Icon->SetSprite(picture());
    // Set for each type, because a pooled icon may have belonged to an enemy before.
    entry.Icon->SetHostile(type == ETypeIcon::Enemy);
    // The relic may have been given to this id before it had an icon, and Init has just cleared
    // the mark.
    ShowRelic(true);
  }
  entry.Icon->WorldPosition = position.ToVector2();
  entry.Icon->UpdatePosition(m_View);
  return entry;
}

void ManageMiniMapIcon::AddCallbackVornMapSystem(battle::VornMapSystem& map) {
  m_RevealIconDistance = data::GameConfigModel::I().RevealMapIconDistance;
  map.OnUpdateParty.Add(this, &ManageMiniMapIcon::UpdateParty);
  map.OnUpdatePositionActor.Add(this, &ManageMiniMapIcon::UpdatePositionActor);
  map.OnUpdatePositionMonster.Add(this, &ManageMiniMapIcon::UpdatePositionMonster);
  map.OnUpdatePositionShop.Add(this, &ManageMiniMapIcon::UpdatePositionShop);
  map.OnUpdatePositionAirDrop.Add(this, &ManageMiniMapIcon::UpdatePositionAirDrop);
  map.OnUpdatePositionChest.Add(this, &ManageMiniMapIcon::UpdatePositionChest);
  map.OnUpdatePositionBackpack.Add(this, &ManageMiniMapIcon::UpdatePositionBackpack);
  map.OnUpdatePositionEquipment.Add(this, &ManageMiniMapIcon::UpdatePositionRelic);
  map.OnRemoveActor.Add(this, [this](int32_t userId) {
    // An id without an enemy icon is treated as a party member. Its icon is not removed here,
    // unlike in RemoveActor.
    if (!Remove(ETypeIcon::Enemy, userId)) m_PartyIcons->PlaceAll();
  });
  map.OnRemoveMonster.Add(this, [this](int32_t uid) { Remove(ETypeIcon::Monster, uid); });
  map.OnRemoveShop.Add(this, [this](int32_t uid) { Remove(ETypeIcon::Shop, uid); });
  map.OnRemoveEquipment.Add(this, [this](int32_t uid) { Remove(ETypeIcon::Relic, uid); });
  map.OnRemoveReward.Add(this, &ManageMiniMapIcon::RemoveReward);
  map.OnOpenBoxReward.Add(this, &ManageMiniMapIcon::OnOpenBoxReward);
}

void ManageMiniMapIcon::SetView(const MapView& view) {
  // Kept for icons that are placed later; the existing ones are updated below.
  m_View = view;
  m_PartyIcons->SetView(view);
  for (const Entries& entries : m_Icons) {
    for (const auto& [id, entry] : entries) entry.Icon->UpdatePosition(view);
  }
}

void ManageMiniMapIcon::UpdateParty(const std::vector<int32_t>& userIds) {
  m_PartyIcons->UpdateParty(userIds);
  // When a spectator switches to another party, its members were shown as enemies until then.
  for (const int32_t userId : userIds) Remove(ETypeIcon::Enemy, userId);
  // If the holder of the relic has just become a party member, its mark must now appear on the
  // party icon.
  ShowRelic(true);
  m_IsRevealStale = true;
}

void ManageMiniMapIcon::UpdateMemberWeapon(int32_t userId) {
  m_PartyIcons->UpdateWeapon(userId);
}

void ManageMiniMapIcon::ChangeClassActor(int32_t userId) {
  const battle::CharacterRef actor = battle::FindCharacter(userId);
  const Ref<BaseIcon> icon = FindIcon(ETypeIcon::Enemy, userId);
  if (actor && icon) icon->SetSprite(EnemyPicture(*actor));
}

void ManageMiniMapIcon::UpdatePositionActor(int32_t userId, const Position& position, bool) {
  const battle::CharacterRef actor = battle::FindCharacter(userId);
  if (!actor || actor->GetIsDead()) return;
  if (actor->CharacterType == ZarnCharacterType::Self) {
    m_PartyIcons->MoveOwn(position.ToVector2());
    // Each distance depends on the own position. The flag gathers several moves in a frame into
    // one pass.
    m_IsRevealStale = true;
  } else if (actor->CharacterType == ZarnCharacterType::Ally) {
    m_PartyIcons->MoveMember(userId, position.ToVector2());
  } else if (actor->CharacterType == ZarnCharacterType::Enemy) {
    Entry& entry =
        Place(ETypeIcon::Enemy, userId, position, 1, [&] { return EnemyPicture(*actor); });
    // Must come before Reveal, which hides an entry that has no actor.
    Watch(entry, actor);
    Reveal(ETypeIcon::Enemy, entry);
  }
}

void ManageMiniMapIcon::UpdatePositionMonster(int32_t uid, const Position& position) {
  const battle::MonsterRef monster = battle::FindMonster(uid);
  if (!monster) return;
  Entry& entry = Place(ETypeIcon::Monster, uid, position, 1, [&] {
    return ElementAt(m_MonsterIconSprites, MonsterPictureIndex(*monster));
  });
  Watch(entry, monster);
  Reveal(ETypeIcon::Monster, entry);
}

void ManageMiniMapIcon::UpdatePositionShop(int32_t uid, int32_t shopId, const Position& position) {
  Place(ETypeIcon::Shop, uid, position, 1, [&] { return ItemPicture<data::Shop>(shopId); });
}

void ManageMiniMapIcon::UpdatePositionAirDrop(int32_t uid, const Position& position,
                                              bool isOpened) {
  // An opened airdrop gets no new icon. An icon that exists already is removed by OnOpenBoxReward
  // or RemoveReward.
  if (!isOpened)
    Place(ETypeIcon::Reward, uid, position, AirdropScale, [&] { return m_AirDropIconSprite; });
}

void ManageMiniMapIcon::UpdatePositionChest(int32_t uid, const Position& position, bool isOpened) {
  if (isOpened) return;
  Reveal(ETypeIcon::Chest,
         Place(ETypeIcon::Chest, uid, position, ChestScale, [&] { return m_ChestIconTexture; }));
}

void ManageMiniMapIcon::UpdatePositionBackpack(int32_t uid, const Position& position) {
  // Backpacks share the entries of the chests, so RemoveReward finds them and SetRevealChest
  // applies to them as well.
  Place(ETypeIcon::Chest, uid, position, ChestScale, [&] { return m_ChestIconTexture; });
  MoveRelic(ETypeIcon::Chest, uid);
}

void ManageMiniMapIcon::UpdatePositionRelic(int32_t uid, int32_t equipmentId,
                                            const Position& position) {
  const auto row = FindRow<data::Equipment>(equipmentId);
  // Other equipment on the ground has no icon.
  if (!row || row->SubType != net::EquipmentSubType::Special) return;
  Place(ETypeIcon::Relic, uid, position, 1,
        [&] { return ItemPicture<data::Equipment>(equipmentId); });
  MoveRelic(ETypeIcon::Relic, uid);
}

void ManageMiniMapIcon::RemoveActor(int32_t userId) {
  if (!Remove(ETypeIcon::Enemy, userId)) m_PartyIcons->Remove(userId);
}

void ManageMiniMapIcon::RemoveReward(int32_t uid) {
  // The event does not say which kind of reward it was, so the chests are tried first and the
  // airdrops after them.
  if (!Remove(ETypeIcon::Chest, uid)) Remove(ETypeIcon::Reward, uid);
}

void ManageMiniMapIcon::OnOpenBoxReward(int32_t uid, net::ZarnDropItemType type) {
  using enum net::ZarnDropItemType;
  // Both kinds of box are entered as chests, and airdrops as rewards. The type therefore decides
  // where to look.
  if (type == MonsterBox || type == RewardBox) Remove(ETypeIcon::Chest, uid);
  if (type == AirDropBox) Remove(ETypeIcon::Reward, uid);
}

// Returns false if there was no such entry, which lets callers try another type or the party.
bool ManageMiniMapIcon::Remove(ETypeIcon type, int32_t id) {
  // Takes the entry out of the map but keeps it alive until the end of the method, so its actor
  // and icon can still be released.
  auto removed = Of(type).extract(id);
  if (!removed) return false;
  Watch(removed.mapped(), nullptr);
  m_IconPool->Pool(&removed.mapped().Icon->GetObject());
  return true;
}

// Ties the entry to its actor and moves the OnInvisible handler along, so the former actor no
// longer reports here. Null just ends the tie.
void ManageMiniMapIcon::Watch(Entry& entry, battle::ActorRef actor) {
  if (entry.Actor == actor) return;
  if (entry.Actor) entry.Actor->OnInvisible.Remove(this, &ManageMiniMapIcon::OnInvisible);
  entry.Actor = actor;
  if (actor) actor->OnInvisible.Add(this, &ManageMiniMapIcon::OnInvisible);
}

Ref<BaseIcon> ManageMiniMapIcon::FindIcon(ETypeIcon type, int32_t id) const {
  // Party icons belong to m_PartyIcons and have no entries here.
  if (type == ETypeIcon::Party) return m_PartyIcons->Find(id);
  const Entries& entries = m_Icons.at(std::size_t(type));
  const auto found = entries.find(id);
  return found == entries.end() ? nullptr : found->second.Icon;
}

void ManageMiniMapIcon::SetActiveParentIcon(bool isActive) {
  m_ParentIcon->Parent()->SetActive(isActive);
}

void ManageMiniMapIcon::SetRevealChest(bool isReveal, float distance) {
  // A call that repeats the present state is ignored, even with another distance. To change the
  // distance, revealing has to be turned off first.
  if (isReveal == m_RevealChestDistance.has_value()) return;
  m_RevealChestDistance = isReveal ? std::optional(distance) : std::nullopt;
  for (const auto& [uid, entry] : Of(ETypeIcon::Chest)) Reveal(ETypeIcon::Chest, entry);
}

void ManageMiniMapIcon::OnLateUpdate() {
  // The flag is cleared as it is read, so frames without a change cost nothing more.
  if (!std::exchange(m_IsRevealStale, false)) return;
  // Shops, airdrops and relics on the ground are not listed, because their visibility does not
  // depend on distance.
  for (const ETypeIcon type : {ETypeIcon::Enemy, ETypeIcon::Monster, ETypeIcon::Chest}) {
    // Without a chest distance, this pass leaves the chest icons as they are.
    if (type == ETypeIcon::Chest && !m_RevealChestDistance) continue;
    for (const auto& [id, entry] : Of(type)) Reveal(type, entry);
  }
}

void ManageMiniMapIcon::Reveal(ETypeIcon type, const Entry& entry) const {
  // Comparing squares avoids the root: 30 by 40 metres gives 2500, which is just within a distance
  // of 50.
  const float squared = (entry.Icon->WorldPosition - m_PartyIcons->OwnPosition()).LengthSquared();
  const auto isWithin = [&](float distance) { return squared <= distance * distance; };
  if (type == ETypeIcon::Chest) {
    return entry.Icon->SetVisible(m_RevealChestDistance && isWithin(*m_RevealChestDistance));
  }
  if (!entry.Actor) return entry.Icon->SetVisible(false);
  const auto& state = entry.Actor->Dynamic();
  // An enemy is seen at any distance while it holds the relic, a monster if it is always active.
  // Hiding or invisibility outweighs both.
  const bool isAlwaysSeen = type == ETypeIcon::Enemy
                                ? m_RelicHolder == std::pair(type, entry.Icon->GetId())
                                : entry.Actor->AlwaysActive();
  entry.Icon->SetVisible(!state.IsHiding && !state.IsInvisibility &&
                         (isAlwaysSeen || isWithin(m_RevealIconDistance)));
}

void ManageMiniMapIcon::SetActiveRelicIndicatorOnActor(int32_t userId, bool isActive) {
  if (isActive) return MoveRelic(ETypeIcon::Enemy, userId);
  // The relic may have moved on to a backpack or another character already. A late message about
  // the former holder must not clear the new mark.
  if (m_RelicHolder != std::pair(ETypeIcon::Enemy, userId)) return;
  ShowRelic(false);
  m_RelicHolder.reset();
  // The former holder is subject to the distance again.
  m_IsRevealStale = true;
}

void ManageMiniMapIcon::MoveRelic(ETypeIcon type, int32_t id) {
  // The old mark has to go before m_RelicHolder changes, since ShowRelic finds the icon through
  // it.
  ShowRelic(false);
  m_RelicHolder = {type, id};
  ShowRelic(true);
  m_IsRevealStale = true;
}

void ManageMiniMapIcon::ShowRelic(bool isShown) const {
  if (!m_RelicHolder) return;
  const auto [type, id] = *m_RelicHolder;
  Ref<BaseIcon> icon = FindIcon(type, id);
  // Characters are recorded as Enemy whichever side they are on, so a holder without an enemy icon
  // is looked for in the party. If no icon is found there either, Place shows the mark once an
  // entry is created.
  if (!icon && type == ETypeIcon::Enemy) icon = FindIcon(ETypeIcon::Party, id);
  if (icon) icon->SetActiveRelicIndicator(isShown);
}

}  // namespace ui
