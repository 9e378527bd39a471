/*
 * Connects the minimap to the loaded map, the spawn manager and the characters, and keeps one
 * relic effect in the world. AddScreens binds the map screen, and most other methods then reach it
 * through Minimap(). Show registers a new character and its death handler, while Follow moves the
 * restrictions of the view to the watched character. The relic marker is set from a message or
 * from a character's record, and both ways end in SetActiveRelicIndicator. m_RelicCarrierId and
 * m_RelicIndicator describe the present carrier, and ReturnRelicIndicator resets them together.
 */
#include "battleground/hud/MapHud.h"

#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/VornWorldMapObject.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battleground/MatchView.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorRelicObject.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "engine/core/Object.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ScreenSet.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/position/Position.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "ui/hud/map/VornLayerMinimap.h"

namespace battleground {

using framework::ZarnCharacterType;

namespace {

// At this scale, 50 metres of ground take 400 units.
constexpr float MinimapScale = 8;  // units per metre

}  // namespace

MapHud::MapHud(HudVisibility& visibility, MatchView& view)
    : m_Visibility(visibility), m_View(view) {
  view.OnMapLoaded.Add(this, &MapHud::OnMapLoaded);
  visibility.OnChanged.Add(this, &MapHud::OnHudStateChanged);
  // The marker ends when the carrier's body returns to its pool.
  framework::ZarnFramework::GetSystem<battle::VornMapSystem>()->OnRemoveActor.Add(
      this, [this](int32_t userId) {
        // The event reports other actors too, so the id decides. Only the effect and the carrier
        // id are cleared here; the icon on the minimap is not touched.
        if (userId == m_RelicCarrierId) ReturnRelicIndicator();
      });
}

void MapHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("Minimap/VornLayerMinimap", framework::Shown, *this, &MapHud::BindMinimap);
}

// Valid only after BindMinimap has run, because the reference is not tested. OnHudStateChanged is
// registered in the constructor and can run earlier, so it tests m_LayerMinimap itself.
ui::VornLayerMinimap& MapHud::Minimap() const {
  return *m_LayerMinimap;
}

void MapHud::BindMinimap(ui::VornLayerMinimap& minimap) {
  using ui::VornLayerMinimap;
  m_LayerMinimap = &minimap;
  minimap.Init();
  minimap.SetAllowSwitchMap(true);
  minimap.SetRefPlayzone(&m_View.PlayZone());
  minimap.OnPointerClickOnMap.Add(
      this, [this](net::ZarnPingType type, engine::Shared<net::Position> position) {
        OnPing(type, position);
      });
  // The event reports true for the small map, so the flag is its opposite: a switch with false
  // sets FullMapOpen.
  minimap.OnMapSwitch.Add(this,
                          [this](bool isMinimap) { m_Visibility.Set(FullMapOpen, !isMinimap); });

  auto& spawns = battle::client::VornSpawnManager::I();
  // The handlers on the spawn manager are registered with the minimap as their owner, because they
  // call the screen directly and must not outlive it.
  spawns.OnNotificationAirdrop.Add(&minimap, &VornLayerMinimap::SpawnAirdropNotificationIcon);
  spawns.OnNotificationMonster.Add(&minimap, &VornLayerMinimap::SpawnMonsterNotificationIcon);
  spawns.OnLootItem.Add(
      &minimap, [&minimap](int32_t, int32_t itemId, framework::ObjectType type, int32_t parentUid) {
        minimap.CheckAndRemoveChest(itemId, type, parentUid);
      });
  m_Visibility.ShowUnless(minimap, OutOfMatch | Practising | Dead | HudHidden);
}

void MapHud::OnMapLoaded(const data::WorldMap& row, const battle::VornWorldMapObject& map) {
  Minimap().SetMap(map.FullMapSprite, map.MinimapSprite, row.SizeX, row.SizeZ, map.MinimapPadding,
                   MinimapScale);
}

void MapHud::OnHudStateChanged() {
  // Practising and HudHidden are left out: they hide the screen through ShowUnless in BindMinimap,
  // but do not close the full map.
  const bool mustClose = m_Visibility.IsAny(OutOfMatch | Dead | BackpackOpen | ShopOpen);
  if (mustClose && m_LayerMinimap && Minimap().IsFullMapOpen()) Minimap().CloseFullMap(false);
}

void MapHud::Show(battle::VornActorCharacter& actor) {
  // The same character object can be shown again, so the former handler is removed first.
  // Otherwise one death would be handled twice.
  actor.OnDead.RemoveAll(this);
  actor.OnDead.Add(this, &MapHud::OnActorDead);
  Minimap().SpawnActor(actor.UID(), net::Position(actor.Position()));
  if (actor.CharacterType == ZarnCharacterType::Enemy) {
    Minimap().ChangeClassActor(actor.UID());
  } else {
    Minimap().SetMemberWeapon(&actor);
  }
  // The character may already wear the relic when it appears, so the marker comes from its record
  // without waiting for a message.
  CheckAndSetActiveRelicIndicator(actor, true);
}

void MapHud::Follow(battle::VornActorCharacter& actor) {
  // Replacing the owner drops the handlers on the character followed before. This must come before
  // the new handlers are added, as they need the new owner.
  m_Following = std::make_unique<engine::Tracked>();
  Minimap().SetMainTarget(&actor.GetObject());
  // Restrictions on the view of the previous player do not apply any more.
  Minimap().OnBlind(actor.Dynamic().IsBlind);
  // The event below tells only of later changes, so an observer begins with the reveal switched
  // off.
  if (battle::IsObserving()) Minimap().OnSkillRevealChest(false, 0);
  actor.OnBlind.Add(m_Following.get(),
                    [this](battle::ActorRef, bool isBlind) { Minimap().OnBlind(isBlind); });
  actor.ActorSkill().OnSkillRevealChest.Add(
      m_Following.get(),
      [this](bool reveals, float distance) { Minimap().OnSkillRevealChest(reveals, distance); });
}

void MapHud::OnActorDead(battle::ActorRef actor, battle::ActorRef killer) {
  // The minimap is not told of the local player's own death, but the relic marker is cleared for
  // whoever died.
  if (actor->CharacterType != ZarnCharacterType::Self) Minimap().OnActorDead(actor, killer);
  CheckAndSetActiveRelicIndicator(*actor->AsCharacter(), false);
}

void MapHud::CheckAndSetActiveRelicIndicator(battle::VornActorCharacter& actor, bool isActive) {
  // HasRelic is asked before the Special slot is read, because the id is taken from the item in
  // that slot without another test.
  if (!actor.UserDetail || !actor.UserDetail->Inventory->HasRelic()) return;
  const auto& worn = actor.UserDetail->Inventory->EquipmentDict;
  SetActiveRelicIndicator(actor, worn[net::EquipmentSubType::Special]->ItemId, isActive);
}

void MapHud::SetActiveRelicIndicator(battle::VornActorCharacter& actor, int32_t itemId,
                                     bool isActive) {
  const auto item = battle::InventoryHelper::GetEquipment(itemId);
  if (!item || item->SubType != net::EquipmentSubType::Special) return;
  Minimap().SetActiveRelicIndicatorOnActor(actor.UID(), isActive);
  // Only one effect exists, so a new carrier takes it from the former one. Switching off counts
  // only for the present carrier: if 7 carries the relic and a late "off" arrives for 5, the
  // effect on 7 stays.
  if (isActive || actor.UID() == m_RelicCarrierId) ReturnRelicIndicator();
  const auto asset =
      data::CatalogAssetManager::Get<data::Equipment, data::VornActorRelicObject>(itemId);
  if (!isActive || !asset) return;
  // Stored before the effect is requested, so UpdateRelicIndicator can still clear the carrier's
  // icon when no effect was obtained.
  m_RelicCarrierId = actor.UID();
  m_RelicIndicator = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, asset->ParticleName, true);
  if (!m_RelicIndicator) return;
  m_RelicIndicator->IsCheckVisible = true;
  m_RelicIndicator->Attach(&actor.GetObject());
}

void MapHud::UpdateRelicIndicator() {
  // The icon goes first, because ReturnRelicIndicator sets the id to -1 and with it forgets whose
  // icon it was.
  if (m_RelicCarrierId >= 0) Minimap().SetActiveRelicIndicatorOnActor(m_RelicCarrierId, false);
  ReturnRelicIndicator();
  for (const auto& [userId, entry] : data::UserCache()->ActorDict) {
    const auto actor = entry.As<battle::VornActorCharacter>();
    if (actor && !actor->GetIsDead()) CheckAndSetActiveRelicIndicator(*actor, true);
  }
}

void MapHud::ReturnRelicIndicator() {
  m_RelicCarrierId = -1;
  // The member is emptied before the effect is returned, so a repeated call finds null and does
  // not return the same effect twice.
  if (const auto marker = std::exchange(m_RelicIndicator, nullptr)) marker->Return();
}

}  // namespace battleground
