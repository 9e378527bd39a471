/*
 * Handles pings in both directions. A choice on the ping wheel becomes a point in metres from the
 * picture's corner and is passed on through OnPointerPingDropUp. A received broadcast is checked
 * first and then shown as a pin, a world effect, a line of news and a voice announcement. Init
 * must run first, since it connects the wheel and requests the popup.
 */
#include "ui/hud/map/ManagePing.h"

#include <string>
#include <string_view>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/Enum.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "framework/layers/RequestScreen.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/position/Position.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "social/chat/VornChatMessageManager.h"
#include "ui/common/VornLayerPopup.h"
#include "ui/hud/map/CompactPing.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Color;
using engine::Format;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Vector2;

REGISTER_CLASS(ManagePing, "Zarn.Vorn.Widget.ManagePing");

namespace {

struct PingKind {
  const char* Particle;
  const char* Message;
};

// One entry per ping type.
constexpr PingKind PingKinds[] = {
    {"P_PingEnemy", "QM_ENEMYSPOTTED"}, {"P_PingRetreat", "QM_RETREAT"}, {"P_PingHelp", "QM_HELP"},
    {"P_PingAttack", "QM_ATTACK"},      {"P_PingHold", "QM_DEFEND"},     {"P_PingLoot", "QM_LOOT"}};

// Plays the effect at the position and gives it back after the given seconds. Without an effect of
// that name, the rest of the ping is still shown.
void PlayInWorld(const char* particle, const net::Position& position, float seconds) {
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, particle, true);
  if (!effect) return;
  effect->SetPosition(position.ToVector3());
  effect->Return(seconds);
}

}  // namespace

void ManagePing::Init() {
  m_CompactPing->OnPingSelect = {this, &ManagePing::OnPingSelect};
  framework::RequestScreen<VornLayerPopup>("Common/VornLayerPopup", framework::Hidden,
                                           [self = Ref(this)](Ref<VornLayerPopup> popup) {
                                             // The popup arrives through a callback, so this
                                             // component is tested before it is used. Until then
                                             // m_LayerPopup is empty and Create leaves out the
                                             // texts.
                                             if (self) self->m_LayerPopup = popup;
                                           });
}

CompactPing& ManagePing::Wheel() const {
  return *m_CompactPing;
}

void ManagePing::OnPingSelect(net::ZarnPingType type, Vector2 screenPoint) {
  if (type == net::ZarnPingType::None) return;
  Vector2 point;
  TargetRect->ScreenToLocal(screenPoint, point);
  // Local points count from the rectangle's own origin, so its minimum is subtracted to count from
  // the corner. If the rectangle starts at x = -400, a local x of -100 is 300 units; with 2 units
  // per metre that gives 150 metres.
  const Vector2 world = m_View.ToWorldUnpadded(point - TargetRect->GetRect().Min());
  OnPointerPingDropUp(type, engine::New<net::Position>(world.x, world.y));
}

void ManagePing::Create(const net::PingBroadcast& broadcast) {
  const int type = int(broadcast.PingType);
  // The type comes from the network and is used as an index below, so it must be checked against
  // the table first.
  if (type < 0 || type >= int(std::size(PingKinds)) || !broadcast.Position) return;
  const PingKind& kind = PingKinds[type];
  // A ping whose message cannot be found creates no pin, effect or sound, just a failure text that
  // names the type.
  if (!social::VornChatMessageManager::I().GetMessage(kind.Message)) {
    const std::string text = data::LocalizeSystem::Get("PING_REQUEST_FAILED");
    if (m_LayerPopup) m_LayerPopup->Show(Format(text, engine::EnumText(broadcast.PingType)), false);
    return;
  }
  const battle::CharacterRef sender = battle::FindCharacter(broadcast.UserId);
  if (!sender) return;

  const float seconds = data::GameConfigModel::I().CooldownDisappear;
  const Shared<Sprite> picture = ElementAt(m_PingSprites, type);
  // Passing the sender's object keeps the pin within the box around the sender on the minimap.
  SpawnIcon(picture, broadcast.Position->ToVector2(), seconds, &sender->GetObject());
  PlayInWorld(kind.Particle, *broadcast.Position, seconds);
  const bool hasOwnIcon = broadcast.TeamMemberId >= 2 && broadcast.TeamMemberId <= 4;
  // Members 2 to 4 use sprites 1 to 3; any other number falls back to sprite 0.
  const Shared<Sprite> ally =
      ElementAt(m_AllyIconSprites, hasOwnIcon ? broadcast.TeamMemberId - 1 : 0);
  if (m_LayerPopup) m_LayerPopup->ShowNotification(kind.Message, ally, picture, Color::White);
  VoiceAnnouncementManager::I().Play(broadcast.PingType);
}

}  // namespace ui
