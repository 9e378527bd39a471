/*
 * Shows kills one at a time: records wait in a queue, and a single routine takes them from the
 * front, fills the headline and both portraits, and switches the banner on and off. AnnounceKill
 * adds a record and starts the routine when none is running, while ShowLast cuts the queue down to
 * its newest record and starts afresh. Whatever kind of actor a portrait is given, it ends up in
 * Show.
 */
#include "ui/hud/notices/VornLayerKillAnnouncement.h"

#include <string>

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "ui/hud/notices/KillNames.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Routine;
using engine::Seconds;
using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(KillPortrait, "Zarn.Vorn.Widget.KillPortrait");
REGISTER_CLASS(VornLayerKillAnnouncement, "Zarn.Vorn.Layer.BattleGround.VornLayerKillAnnouncement");

namespace {

constexpr const char* ANIMATION_KEY = "IsShow";

}  // namespace

void KillPortrait::ShowCharacter(const std::string& name, int32_t weaponId,
                                 net::CharacterGender gender) {
  const auto characterClass = ClassOfWeapon(weaponId);
  // A weapon id without a class still gets its name, with the sprite for others in place of a
  // class portrait.
  if (!characterClass) return ShowOther(name);
  Show(name, ClassPortrait(weaponId, gender), characterClass->ClassIcon, m_DefaultCharacterFrame);
}

void KillPortrait::ShowMonster(int32_t monsterId) {
  const auto row = FindRow<data::CharacterMonster>(monsterId);
  const std::string name = row ? row->Name : "";
  const auto monster = FindAsset<data::CharacterMonster, data::VornActorMonsterObject>(monsterId);
  // The name comes from the table and the pictures from the asset, so a monster with a row but no
  // asset still shows its name.
  if (!monster) return ShowOther(name);
  Show(name, monster->EnableIcon, monster->Icon,
       monster->Frame ? monster->Frame : m_DefaultCharacterFrame);
}

void KillPortrait::ShowOther(const std::string& name) {
  Show(name, m_OtherSprite, nullptr, m_DefaultCharacterFrame);
}

void KillPortrait::Show(const std::string& name, const Shared<Sprite>& image,
                        const Shared<Sprite>& icon, const Shared<Sprite>& frame) {
  m_Name->SetPlainText(name);
  ShowSprite(m_Image, image);
  ShowSprite(m_Icon, icon == image ? nullptr : icon);
  ShowSprite(m_Frame, frame);
}

void VornLayerKillAnnouncement::AnnounceKill(const net::KillBroadcast& record) {
  if (!GetObject().IsActiveInScene()) return;
  // The queue keeps its own record, because the routine may read it long after the caller's
  // reference has ended.
  m_KillQueue.push_back(engine::New<net::KillBroadcast>(record));
  if (!IsShowing()) m_AnnouncementRoutine = StartRoutine(ShowQueue());
}

void VornLayerKillAnnouncement::ShowLast() {
  m_System->CommandChangeSort(DialogType(), framework::ZarnDialogSort::Medium);
  if (m_KillQueue.empty()) return;
  // Of three waiting kills the first two go and the third stays. The check for an empty queue must
  // come first, as end() - 1 needs an element.
  m_KillQueue.erase(m_KillQueue.begin(), m_KillQueue.end() - 1);
  // Without this stop, two routines would take records from the same queue and drive the same
  // animator.
  m_AnnouncementRoutine.Stop();
  m_AnnouncementRoutine = StartRoutine(ShowQueue());
}

void VornLayerKillAnnouncement::OnDisable() {
  m_KillQueue.clear();
  SetShown(m_Particle, false);
}

Routine VornLayerKillAnnouncement::ShowQueue() {
  while (!m_KillQueue.empty()) {
    // Copying the shared pointer before pop_front keeps the record alive after its entry has left
    // the queue.
    const Shared<net::KillBroadcast> record = m_KillQueue.front();
    m_KillQueue.pop_front();
    SetShown(m_Particle, true);
    Announce(*record);
    m_Animator->SetBool(ANIMATION_KEY, true);
    // With the default times a kill takes 1 + 0.5 seconds, so three in a row take 4.5.
    co_await Seconds(m_AnnounceDuration);
    m_Animator->SetBool(ANIMATION_KEY, false);
    co_await Seconds(m_AnnouceeDelay);
    SetShown(m_Particle, false);
  }
}

void VornLayerKillAnnouncement::Announce(const net::KillBroadcast& record) {
  m_Description->Text = record.VoiceAnnounce;
  if (record.KillerType == net::eActorType::Character) {
    m_Killer->ShowCharacter(record.KillerName, record.KillerClass, record.KillerGender);
  } else if (record.KillerType == net::eActorType::Monster) {
    m_Killer->ShowMonster(record.KillerId);
  } else {
    m_Killer->ShowOther(KillerOf(record));
  }
  if (record.VictimType == net::eActorType::Monster) {
    m_Victim->ShowMonster(record.VictimId);
  } else {
    m_Victim->ShowCharacter(record.VictimName, record.VictimClass, record.VictimGender);
  }
}

}  // namespace ui
