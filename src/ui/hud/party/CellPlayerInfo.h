#pragma once

#include <cstdint>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/hud/party/PartyMemberBar.h"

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

// One member in the party panel, with the level and a mark while the member is hidden.
class CellPlayerInfo : public PartyMemberBar {
 public:
  void SetInfo(battle::CharacterRef actor) override;
  void UpdateConnection(bool isConnected) override;
  void SetLevel(uint8_t level);
  // The player's bar has another colour than those of team mates.
  void SetIsSelf(bool isSelf);

  FIELDS(BASE(PartyMemberBar), m_DefaultSprite, m_DisconnectSprite, m_SelfHpBar, m_PartyMemberHpBar,
         m_SelfMemberHpBar, m_InvisibleIcon, m_LevelIndicatorText)

 protected:
  void Unsubscribe(battle::VornActorCharacter& actor) override;

 private:
  void OnActorInvisible(battle::ActorRef actor, bool isInvisible);

  engine::Shared<engine::Sprite> m_DefaultSprite;
  engine::Shared<engine::Sprite> m_DisconnectSprite;
  engine::Ref<engine::Image> m_SelfHpBar;
  engine::Shared<engine::Sprite> m_PartyMemberHpBar;
  engine::Shared<engine::Sprite> m_SelfMemberHpBar;
  engine::Ref<engine::Object> m_InvisibleIcon;
  engine::Ref<engine::Label> m_LevelIndicatorText;
};

}  // namespace ui
