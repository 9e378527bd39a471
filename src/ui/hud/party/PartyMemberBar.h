#pragma once

#include <cstdint>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace engine {
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace ui {

// Name, class and hit points of a party member. It follows the member's actor.
class PartyMemberBar : public engine::Component {
 public:
  int32_t Uid = -1;  // id of the user

  // Also shows the bar.
  virtual void SetInfo(battle::CharacterRef actor);
  void SetNewWeaponIcon(const engine::Shared<engine::Sprite>& sprite);
  virtual void UpdateConnection(bool isConnected);
  // Hits are not shown before the match.
  void SetIsLobby(bool isLobby) { m_IsLobby = isLobby; }

  battle::CharacterRef Actor() const { return m_Actor; }
  bool IsAlive() const { return m_IsAlive; }
  bool IsKnockdown() const { return m_IsKnockdown; }

  FIELDS(m_PlayerOrder, m_WeaponIcon, m_PlayerName, m_HpBar, m_KnockBar, m_KnockdownEffect,
         m_DisconnectIcon)

 protected:
  virtual void Unsubscribe(battle::VornActorCharacter& actor);
  virtual void ShowBars();

  engine::Ref<engine::Image> m_PlayerOrder;

 private:
  void OnActorHitPoint(float ratio);
  void OnActorIncapacitated(battle::ActorRef actor, bool isKnockdown);
  void OnActorDead(battle::ActorRef actor, battle::ActorRef killer);

  engine::Ref<engine::Image> m_WeaponIcon;
  engine::Ref<engine::Label> m_PlayerName;
  engine::Ref<engine::Object> m_HpBar;
  engine::Ref<engine::Object> m_KnockBar;
  engine::Ref<engine::Object> m_KnockdownEffect;
  engine::Ref<engine::Object> m_DisconnectIcon;

  battle::CharacterRef m_Actor;
  float m_Ratio = 1;  // share of the hit points, or of the spare ones while knocked down
  bool m_IsKnockdown = false;
  bool m_IsAlive = true;
  bool m_IsLobby = false;
};

}  // namespace ui
