#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace engine {
class Animator;
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace net {
struct KillBroadcast;
}  // namespace net

namespace ui {

// One of the two sides of an entry in the kill feed.
class KillPortrait : public engine::Component {
 public:
  void ShowCharacter(const std::string& name, int32_t weaponId, net::CharacterGender gender);
  void ShowMonster(int32_t monsterId);
  // For the zone and others without a portrait.
  void ShowOther(const std::string& name);

  FIELDS(m_Image, m_Icon, m_Frame, m_Name, m_DefaultCharacterFrame, m_OtherSprite)

 private:
  void Show(const std::string& name, const engine::Shared<engine::Sprite>& image,
            const engine::Shared<engine::Sprite>& icon,
            const engine::Shared<engine::Sprite>& frame);

  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_Frame;
  engine::Ref<engine::Label> m_Name;
  engine::Shared<engine::Sprite> m_DefaultCharacterFrame;
  engine::Shared<engine::Sprite> m_OtherSprite;
};

// The kill feed. It shows one kill at a time, in order. Hiding it drops the waiting ones.
class VornLayerKillAnnouncement : public framework::ZarnBaseDialog {
 public:
  // The headline is in the VoiceAnnounce of the record.
  void AnnounceKill(const net::KillBroadcast& record);
  // For the end of the match: shows only the last kill, in front of the result's banner.
  void ShowLast();
  bool IsShowing() const { return m_AnnouncementRoutine.IsRunning(); }

  void OnDisable() override;

  FIELDS(BASE(ZarnBaseDialog), m_Killer, m_Victim, m_Description, m_AnnounceDuration,
         m_AnnouceeDelay, m_Particle, m_Animator)

 private:
  engine::Routine ShowQueue();
  void Announce(const net::KillBroadcast& record);

  engine::Ref<KillPortrait> m_Killer;
  engine::Ref<KillPortrait> m_Victim;
  engine::Ref<engine::Label> m_Description;
  float m_AnnounceDuration = 1;  // seconds
  float m_AnnouceeDelay = 0.5f;
  engine::Ref<engine::Object> m_Particle;
  engine::Ref<engine::Animator> m_Animator;

  std::deque<engine::Shared<net::KillBroadcast>> m_KillQueue;
  engine::RoutineHandle m_AnnouncementRoutine;
};

}  // namespace ui
