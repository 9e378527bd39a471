/*
 * Opens the screens of a fight and fills them for the local character and its party, so that a
 * test can start in the middle of a match. The constructor first opens the screens, then connects
 * the skill buttons, the party and the match information. The struct owns none of them: its
 * members refer to what the scene has opened, so the scene must outlive it. Spend changes the
 * character's skills and not a screen, so the buttons have to pick the change up from there.
 */
#pragma once

#include "HudScene.h"
#include "battle/skills/state/VornActorSkill.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "ui/hud/controls/VornLayerActionButton.h"
#include "ui/hud/controls/VornLayerCombatChargeGauge.h"
#include "ui/hud/controls/VornLayerCombatControl.h"
#include "ui/hud/controls/VornLayerInteract.h"
#include "ui/hud/controls/VornLayerNavigationControl.h"
#include "ui/hud/controls/VornLayerZoomOption.h"
#include "ui/hud/notices/VornLayerAirdropWarning.h"
#include "ui/hud/notices/VornLayerBloodScreen.h"
#include "ui/hud/notices/VornLayerChat.h"
#include "ui/hud/notices/VornLayerKillAnnouncement.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"
#include "ui/hud/notices/VornLayerZoneWarning.h"
#include "ui/hud/party/VornLayerPartyInfo.h"

namespace ui {

// The screens that are visible during a fight, for the party of the local character.
struct FightHud {
  // Members are initialised in the order of their declaration, whatever the order here. The stick
  // has to be opened first to lie behind the others, so both lists must be kept in step.
  explicit FightHud(HudScene& scene)
      : Stick(scene.Open<VornLayerNavigationControl>("Common/VornLayerNavigationControl")),
        Blood(scene.OpenBattle<VornLayerBloodScreen>("BloodScreen")),
        Controls(scene.OpenBattle<VornLayerCombatControl>("CombatControl")),
        Gauge(scene.OpenBattle<VornLayerCombatChargeGauge>("CombatChargeGauge")),
        Party(scene.OpenBattle<VornLayerPartyInfo>("PartyInfo")),
        Map(scene.OpenMinimap()),
        Zone(scene.OpenBattle<VornLayerZoneWarning>("ZoneWarning")),
        Information(scene.OpenBattle<VornLayerMatchInformation>("MatchInformation")),
        Airdrop(scene.OpenBattle<VornLayerAirdropWarning>("AirdropWarning")),
        Log(scene.OpenBattle<VornLayerChat>("Chat")),
        Kills(scene.OpenBattle<VornLayerKillAnnouncement>("KillAnnouncement")),
        Interact(scene.OpenBattle<VornLayerInteract>("InteractButton")),
        Actions(scene.OpenBattle<VornLayerActionButton>("ActionButton")),
        Zoom(scene.OpenBattle<VornLayerZoomOption>("ZoomOption")) {
    Controls.SetChargeGauge(&Gauge);
    // Takes 600 seconds off the running cooldowns before the buttons are set, so that no skill is
    // still waiting when a test begins.
    scene.Own->ActorSkill().UpdateAllCurrentSkillCooldown(-600);
    Controls.SetSkillButtons(scene.Own);
    Controls.ShowPvpPveButtons(true);
    Party.SetParty(scene.Map().GetPartyMember(HudScene::Me));
    // Each id must belong to a character that already exists in the scene, as the result is used
    // without a check.
    for (const int32_t userId : scene.Map().GetPartyMember(HudScene::Me)) {
      const battle::CharacterRef member = battle::FindCharacter(userId);
      Party.SetMember(member, member->CharacterType);
    }
    Zone.Init();
    Zone.ActiveUI(true);
    Information.OnClickSkillInfo = [] {};
    Information.Init();
    // A match in progress, with 17 of 24 left; the backpack below holds 4 of 10.
    Information.SetSurvivorCount(17);
    Information.SetMaxSurvivorCount(24);
    Information.SetMatchTimeStart(true);
    Actions.RegisterCallback();
    Actions.OpenCompactPing();
    Actions.UpdateBackpackItemCount(4, 10);
  }

  // Uses the skill of this button, which then takes so many seconds to return. Returns its id.
  static int32_t Spend(int slot, float cooldown) {
    // Always the local character, whoever the buttons show at the moment.
    battle::VornActorSkill& skills = battle::FindCharacter(HudScene::Me)->ActorSkill();
    // Buttons count from 0 and skill sequences from 1: Spend(1, 10) spends sequence 2 for ten
    // seconds. The id is read before the charge is spent, so it names the skill that was used.
    const int32_t skillId = skills.GetSkillSequence(slot + 1).SkillId;
    skills.SpendCharge(slot + 1, skillId, cooldown, 0);
    return skillId;
  }

  VornLayerNavigationControl& Stick;  // behind everything else
  VornLayerBloodScreen& Blood;
  VornLayerCombatControl& Controls;
  VornLayerCombatChargeGauge& Gauge;
  VornLayerPartyInfo& Party;
  VornLayerMinimap& Map;
  VornLayerZoneWarning& Zone;
  VornLayerMatchInformation& Information;
  VornLayerAirdropWarning& Airdrop;
  VornLayerChat& Log;
  VornLayerKillAnnouncement& Kills;
  VornLayerInteract& Interact;
  VornLayerActionButton& Actions;
  VornLayerZoomOption& Zoom;
};

}  // namespace ui
