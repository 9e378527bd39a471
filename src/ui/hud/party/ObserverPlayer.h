#pragma once

#include <cstdint>
#include <string>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Button;
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace net {
struct UserFullDetail;
}  // namespace net

namespace ui {

class IconProfile;

// One player's row in the spectator's panel. The hit points must be set, because spectators do not
// see every actor.
class ObserverPlayer : public engine::Component {
 public:
  int32_t UserId = -1;
  int32_t Kill = 0;
  int32_t Level = 0;
  int32_t Gold = 0;
  engine::Callback<> OnDead;
  engine::Ref<engine::Button> Selector;

  void SetInfo(const net::UserFullDetail& player);
  void SetClass(int32_t weaponId);
  // Shows when this character hides, falls and gets up.
  void Follow(battle::CharacterRef actor);
  const std::string& PlayerName() const { return m_Name; }
  engine::Shared<engine::Sprite> ClassIcon() const;
  void UpdateConnection(bool isConnected);
  void UpdateSpectating(bool isWatched);

  // While the player is knocked down, this is the share of the spare hit points.
  void SetHp(float ratio);
  bool IsKnockdown() const { return m_IsKnockdown; }
  // The bar is full after both changes.
  void SetKnockdown(bool isKnockdown);
  bool IsAlive() const { return m_IsAlive; }
  void SetAlive(bool isAlive);

  FIELDS(Selector, m_PlayerIconProfile, WeaponIcon, PlayerNameText, m_HidingIcon,
         m_IncapacitatedIcon, m_ConnectionIcon, m_Watched, m_IsDeadObj, m_HpBar, m_KnockBar)

 private:
  void OnActorHiding(battle::ActorRef actor, bool isHiding);

  engine::Ref<IconProfile> m_PlayerIconProfile;
  engine::Ref<engine::Image> WeaponIcon;
  engine::Ref<engine::Label> PlayerNameText;
  engine::Ref<engine::Object> m_HidingIcon;
  engine::Ref<engine::Object> m_IncapacitatedIcon;
  engine::Ref<engine::Object> m_ConnectionIcon;  // visible while the connection is lost
  engine::Ref<engine::Object> m_Watched;
  engine::Ref<engine::Object> m_IsDeadObj;
  engine::Ref<engine::Object> m_HpBar;
  engine::Ref<engine::Object> m_KnockBar;

  battle::CharacterRef m_Actor;
  std::string m_Name;
  bool m_IsKnockdown = false;
  bool m_IsAlive = true;
};

}  // namespace ui
