/*
 * Lines the party up on standing points, the local player first and then the members in the party
 * record. The open flag is mirrored in Avatars as IsFrozen. While it is set, the whole row is laid
 * out again whenever an avatar leaves or has loaded. Each place holds either the avatar that the
 * hall already has or a body loaded just for the stage. IsSpawn in the slot tells them apart,
 * because only a loaded body is returned to the pool when the place is emptied.
 */
#include "hall/PartyStage.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/VornActorSystem.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Pointers.h"
#include "framework/core/ZarnFramework.h"
#include "hall/HallScene.h"
#include "hall/avatars/Avatars.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/overhead/WorldSpaceUISystem.h"
#include "ui/widgets/PlayerSlotData.h"

namespace hall {
namespace {

using battle::CharacterRef;
using battle::FindCharacter;
using battle::VornActorCharacter;
using data::UserCache;

constexpr float SecondsBetweenEmotes = 1.5F;

battle::VornActorSystem& ActorSystem() {
  return *framework::ZarnFramework::GetSystem<battle::VornActorSystem>();
}

const data::VornPartySetupCache& Party() {
  return *framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
}

// Its uid is the negative of the user id, so it never takes the place of a hall avatar.
CharacterRef LoadStagingBody(const net::UserData& user) {
  const auto detail = engine::New<net::UserFullDetail>();
  detail->Data = engine::New<net::UserDetail>();
  detail->Data->GenderId = user.Gender;
  // A user without appearance data still gets a newly made appearance object, because the same
  // object is also handed to the loader below.
  detail->UserAppearance = engine::New<net::UserAppearance>();
  if (user.Appearance) detail->UserAppearance->Copy(user.Appearance);
  detail->IsHall = true;
  return ActorSystem().LoadActorFromAsset(detail, framework::ZarnCharacterType::None, nullptr,
                                          {.Group = -user.UserId,
                                           .Appearance = detail->UserAppearance,
                                           .IsHideWeapon = true,
                                           .IsHideCart = true});
}

// Stops both the move routine and the agent, so that neither carries the avatar away from its
// standing point. Close() enables the agent again for the avatars of the hall.
void Halt(VornActorCharacter& avatar) {
  avatar.StopMoveRoutine();
  avatar.Agent()->SetEnabled(false);
}

}  // namespace

PartyStage::PartyStage(const HallScene& scene, Avatars& avatars)
    : m_Scene(scene), m_Avatars(avatars) {
  for (const auto& slot : m_Scene.PlayerSlotList) {
    slot->Empty();
    // Both lambdas look up the callback when the button is pressed, so OnInvite and OnKick can be
    // assigned after construction.
    slot->SetEventToInviteBtn([self = engine::Ref(this)] { self->OnInvite(); });
    slot->SetEventToKickBtn([self = engine::Ref(this)](int32_t userId) { self->OnKick(userId); });
  }
  // Either event can change which kind of body a member needs. When an avatar leaves, its member
  // gets a temporary body, and when one has loaded, it replaces the temporary body.
  avatars.OnLeft.Add(this, [this](int32_t) { SetupPartyLobby(); });
  avatars.OnLoaded.Add(this, [this](VornActorCharacter&) { SetupPartyLobby(); });
}

void PartyStage::Open() {
  // Set before the layout, because SetupPartyLobby() returns at once while the flag is false.
  m_IsOnPartyLobby = m_Avatars.IsFrozen = true;
  UseStageCamera(true);
  SetupPartyLobby();
}

void PartyStage::Close() {
  // Comes first, so that the temporary bodies are returned and the slots no longer refer to hall
  // avatars when these go back to the lobby.
  UnSetPartyLobby();
  m_IsOnPartyLobby = m_Avatars.IsFrozen = false;
  for (const auto& [userId, actor] : UserCache()->ActorDict) {
    const CharacterRef avatar = FindCharacter(userId);
    avatar->SetActive(true);
    Avatars::PutBack(*avatar);
    avatar->Agent()->SetEnabled(true);
  }
  UseStageCamera(false);
}

void PartyStage::SetupPartyLobby() {
  if (!m_IsOnPartyLobby) return;
  std::vector members = Party().TeamDataList.Items();
  // The local player has to be at index 0, because SetPartySlot() recognises the player by that
  // index.
  members.insert(members.begin(), UserCache()->CurrentCharacterFullData()->Data);
  for (const auto& [userId, actor] : UserCache()->ActorDict) {
    Halt(*FindCharacter(userId));
    // Avatars outside the party are only hidden, not removed, so Close() can show them again.
    actor->SetActive(std::ranges::any_of(
        members, [id = userId](const auto& member) { return member->UserId == id; }));
  }
  for (std::size_t i = 0; i < m_Scene.PlayerSlotList.size(); ++i) {
    // With three members and five places, places 0 to 2 are filled and 3 and 4 are emptied.
    // Members beyond the last place are not shown.
    i < members.size() ? SetPartySlot(i, *members[i]) : UnSetPartySlot(*m_Scene.PlayerSlotList[i]);
  }
}

void PartyStage::UnSetPartyLobby() {
  for (const auto& slot : m_Scene.PlayerSlotList) UnSetPartySlot(*slot);
}

void PartyStage::SetLevel(int32_t userId, int32_t level) const {
  for (const auto& slot : m_Scene.PlayerSlotList) {
    if (slot->UserId == userId) slot->SetLevel(level);
  }
}

void PartyStage::ShowWidgets(bool isShown) const {
  for (const auto& slot : m_Scene.PlayerSlotList) slot->GetObject().SetActive(isShown);
}

void PartyStage::EnableButtons(bool isEnabled) const {
  for (const auto& slot : m_Scene.PlayerSlotList) slot->ActiveButton(isEnabled);
}

void PartyStage::PlaceWidgets() const {
  if (!m_IsOnPartyLobby) return;
  for (std::size_t i = 0; i < m_Scene.PlayerSlotList.size(); ++i) {
    const auto feet = m_Scene.LobbyCamera->WorldToScreen(m_Scene.SlotTransformList[i]->Position());
    m_Scene.PlayerSlotList[i]->GetObject().SetPosition({feet.x, feet.y, 0});
  }
}

// Empty places take no time, but a filled place without a body still does. Three filled places
// start at 0, 1.5 and 3 seconds, and the routine ends at 4.5.
engine::Routine PartyStage::PlayEmote() const {
  for (const auto& slot : m_Scene.PlayerSlotList) {
    if (slot->IsEmpty) continue;
    if (const auto body = slot->ActorObject.As<VornActorCharacter>()) {
      body->AC->SetTrigger(data::AnimationType::Emote1);
    }
    co_await engine::Seconds(SecondsBetweenEmotes);
  }
}

void PartyStage::SetPartySlot(std::size_t index, const net::UserData& user) {
  ui::PlayerSlotData& slot = *m_Scene.PlayerSlotList[index];
  if (slot.UserId != user.UserId) engine::Pointers::Current().Renew(slot.GetObject());
  CharacterRef body = FindCharacter(user.UserId);
  const bool isSelf = index == 0;
  // The local player never gets a temporary body. If their avatar is not there yet, the place is
  // filled without one, and the layout after loading adds it.
  const bool needsOwnBody = !body && !isSelf;
  // The same member still stands here in a temporary body, so it is kept instead of being loaded
  // again at each layout.
  if (needsOwnBody && slot.IsSpawn && slot.UserId == user.UserId) {
    body = slot.ActorObject.As<VornActorCharacter>();
  } else {
    // A member who moves up may still have a body in a later place.
    for (const auto& other : m_Scene.PlayerSlotList) {
      // If a member moves from place 2 to place 1, both are emptied. This returns the temporary
      // bodies of the member and of whoever stood in place 1 before ActorObject is overwritten.
      if (other == &slot || other->UserId == user.UserId) UnSetPartySlot(*other);
    }
    if (needsOwnBody) body = LoadStagingBody(user);
  }
  slot.FillPlayerToSlot(user);
  slot.ActorObject = body;
  // Records ownership: UnSetPartySlot() returns the body to the pool only if this is true, so a
  // hall avatar stays in the hall.
  slot.IsSpawn = needsOwnBody;
  slot.SetActiveHost(Party().IsInParty() && Party().OwnerId == user.UserId);
  slot.SetActiveKickBtn(Party().IsOwner() && !isSelf);
  if (!body) return;
  Halt(*body);
  body->IsShowActor = true;
  if (!needsOwnBody) body->SetMesh(true);
  const engine::Object& point = *m_Scene.SlotTransformList[index];
  // Whoever stands there already may have turned in front of the mirror.
  if (body->Position() == point.Position()) return;
  body->GetObject().SetPlacement(point.Position(), point.Rotation());
}

void PartyStage::UnSetPartySlot(ui::PlayerSlotData& slot) {
  // The body is returned before Empty(), while the slot still refers to it.
  if (slot.IsSpawn && slot.ActorObject) {
    ActorSystem().ReturnShapeToPool(slot.ActorObject.As<battle::VornActorBase>());
  }
  slot.Empty();
}

void PartyStage::UseStageCamera(bool isUsed) const {
  // The standing points, and likewise the widgets, are switched through the parent of the first
  // one, so neither list may be empty.
  m_Scene.SlotTransformList.front()->Parent()->SetActive(isUsed);
  m_Scene.PlayerSlotList.front()->GetObject().Parent()->SetActive(isUsed);
  m_Scene.LobbyCamera->GetObject().SetActive(isUsed);
  m_Scene.CameraFollow->GetObject().SetActive(!isUsed);
  m_Scene.WorldSpaceUISystem->SetIsShowUI(!isUsed);
  // Enabled in both cases, because the controller switches this camera off at the start-up.
  m_Scene.Camera->SetEnabled(true);
}

}  // namespace hall
