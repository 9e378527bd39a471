/*
 * Connects the control screens of the HUD to combat, navigation, the camera and the saved
 * settings. AddScreens registers the screens, and their binders set the callbacks and tell
 * HudVisibility which states hide them. Follow then attaches the bound buttons to a character, so
 * it must run after binding. HudVisibility works in both directions: SetActiveUI and the stick
 * editor set states in it, and OnHudStateChanged passes changes on to the stick and the action
 * bar.
 */
#include "battleground/hud/ControlsHud.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/aiming/CombatControls.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/ActorLife.h"
#include "battle/world/movement/NavigationSystem.h"
#include "battleground/hud/HudVisibility.h"
#include "data/catalogue/AnimationType.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/ui/RectTransform.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/position/Position.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "ui/common/guides/VornLayerScreenGuideBanner.h"
#include "ui/common/guides/VornScreenGuideManager.h"
#include "ui/hud/controls/VornLayerActionButton.h"
#include "ui/hud/controls/VornLayerClassPreview.h"
#include "ui/hud/controls/VornLayerCombatChargeGauge.h"
#include "ui/hud/controls/VornLayerCombatControl.h"
#include "ui/hud/controls/VornLayerInteract.h"
#include "ui/hud/controls/VornLayerNavigationControl.h"
#include "ui/hud/controls/VornLayerRelocateControl.h"
#include "ui/hud/controls/VornLayerZoomOption.h"
#include "ui/widgets/buttons/JoyStickButton.h"

namespace battleground {

using battle::CombatSystem;
using battle::NavigationSystem;
using engine::Vector2;
using framework::Hidden;
using framework::ZarnFramework;

namespace {

constexpr uint32_t NoButtons = NotInControl | BackpackOpen | CharacterInfoOpen | HudHidden;

}  // namespace

ControlsHud::ControlsHud(HudVisibility& visibility, presentation::MainCameraFollowTarget& camera)
    : m_Visibility(visibility), m_Camera(camera) {
  visibility.OnChanged.Add(this, &ControlsHud::OnHudStateChanged);
}

// The stick comes before its editor and the interaction button, the skill buttons before the
// charge gauge, and the class picker before its guide, because the later binders use what the
// earlier entries stored.
void ControlsHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("Common/VornLayerNavigationControl", Hidden, *this, &ControlsHud::BindJoystick);
  screens.Add("Common/VornLayerRelocateControl", Hidden, *this, &ControlsHud::BindRelocation);
  screens.Add("BattleGround/VornLayerCombatControl", Hidden, *this, &ControlsHud::BindSkillButtons);
  screens.Add("BattleGround/VornLayerCombatChargeGauge", Hidden, *this,
              &ControlsHud::BindChargeGauge);
  screens.Add("BattleGround/VornLayerActionButton", Hidden, *this, &ControlsHud::BindActionBar);
  screens.Add("BattleGround/VornLayerInteractButton", Hidden, *this, &ControlsHud::BindInteraction);
  screens.Add("BattleGround/VornLayerZoomOption", Hidden, *this, &ControlsHud::BindZoom);
  screens.Add("BattleGround/VornLayerClassPreview", Hidden, m_LayerClassPreviewLayer);
  screens.Add("PopupBanner/VornLayerScreenGuideBanner", Hidden, *this, &ControlsHud::BindGuide);
}

void ControlsHud::BindJoystick(ui::VornLayerNavigationControl& stick) {
  m_LayerNavigationController = &stick;
  stick.GetObject().SetAsFirstSibling();
  stick.SetOnNavigate(ZarnFramework::GetSystem<NavigationSystem>().Get(),
                      &NavigationSystem::Navigate);
  stick.SetForceUnlockDpad(false);
  // HudHidden is left out because OnHudStateChanged applies it through SetVisible. An open
  // backpack does not hide the stick either.
  m_Visibility.ShowUnless(stick, NotInControl | ShopOpen | Relocating);
}

void ControlsHud::BindRelocation(ui::VornLayerRelocateControl& editor) {
  m_LayerRelocateControl = &editor;
  const Vector2 stored = framework::Settings()->Data.DpadPosition();
  editor.OnSetJoystickPosition = {this, &ControlsHud::OnSetJoystickPosition};
  editor.OnCancelSetJoystick = {this, &ControlsHud::EndRelocation};
  // A stored position outside the editor's clickable area is ignored, and the stick keeps the
  // place it has.
  if (editor.IsClickableArea(stored)) m_LayerNavigationController->OnRelocateJoystick(stored);
  m_Visibility.HideOn(editor, OutOfMatch);
}

void ControlsHud::BeginRelocation() {
  m_Visibility.Set(HudHidden | Relocating, true);
  // Set before the editor opens, so that hiding it for another reason, such as the OutOfMatch
  // rule, also clears both states. Otherwise the stick would stay hidden.
  m_LayerRelocateControl->OnHide = {this, &ControlsHud::EndRelocation};
  m_LayerRelocateControl->Init(m_LayerNavigationController->interactiveButton->JoystickPosition());
  m_LayerRelocateControl->DialogShow();
}

void ControlsHud::OnSetJoystickPosition(Vector2 position) {
  framework::Settings()->Data.SetDpadPosition(position);
  framework::Settings()->Save();
  m_LayerNavigationController->OnRelocateJoystick(position);
  EndRelocation();
}

void ControlsHud::EndRelocation() {
  m_Visibility.Set(HudHidden | Relocating, false);
}

void ControlsHud::BindSkillButtons(ui::VornLayerCombatControl& buttons) {
  m_LayerCombatController = &buttons;
  battle::client::CombatControls::Plug(&buttons);
  const CombatSystem& combat = CombatSystem::I();
  buttons.SetOnSkillStartCallback(combat.OnSkillStart);
  buttons.SetOnSkillDragCallback(combat.OnSkillDrag);
  buttons.SetOnSkillUsedCallback([](uint8_t index, uint8_t step, Vector2) {
    CombatSystem::I().OnSkillUse(index, step, nullptr);
  });
  buttons.SetOnSkillCancelCallback(combat.OnSkillCancel);
  buttons.SetOnSkillEnterCancelCallback(combat.OnSkillEnterCancel);
  buttons.ShowPvpPveButtons(framework::Settings()->Data.ShowPvpPveButtons);
  m_Visibility.ShowUnless(buttons, NoButtons);
}

void ControlsHud::BindChargeGauge(ui::VornLayerCombatChargeGauge& gauge) {
  gauge.UpdateChargeGauge(false, 0);
  battle::client::ChargeGauge::Plug(&gauge);
  m_LayerCombatController->SetChargeGauge(&gauge);
  m_Visibility.ShowUnless(gauge, NoButtons);
}

void ControlsHud::BindActionBar(ui::VornLayerActionButton& bar) {
  m_LayerActionButton = &bar;
  bar.SetOnBackpackClick([self = engine::Ref(this)] { self->OnBackpackClick(); });
  bar.OnPointerClickOnMap.Add(
      this, [this](net::ZarnPingType type, engine::Shared<net::Position> position) {
        OnPing(type, position);
      });
  bar.OnPingTap = [self = engine::Ref(this)] {
    self->OnToast(data::LocalizeSystem::Get("HUD_PING_HINT"));
  };
  bar.RegisterCallback();
  bar.OpenCompactPing();
  // Leaves the bar without a chat list until ExpressionsHud::Bind supplies one. Run after that
  // call, this line would take the list away again.
  bar.SetLayer(nullptr);
  m_Visibility.ShowUnless(bar, NoButtons | Practising);
}

void ControlsHud::BindInteraction(ui::VornLayerInteract& button) {
  m_LayerInteract = &button;
  button.OnStartRescue = [this](battle::CharacterRef mate) {
    StandStill();
    battle::PlayerCommands::Current()->Rescue(mate->UID());
  };
  // Copies the reference at this moment, so the stick must be bound already. With an empty copy,
  // the stick would stay paused after a long interaction.
  button.OnEnd = [stick = m_LayerNavigationController] {
    if (stick) stick->interactiveButton->Resume();
  };
  battle::client::VornSpawnManager::I().OnStartOpeningBox.Add(
      &button, [&button](int32_t userId, float seconds) {
        if (const battle::CharacterRef opener = battle::FindCharacter(userId)) {
          button.StartInteract(opener, seconds, data::AnimationType::Interact);
        }
      });
  m_Visibility.ShowUnless(button, NotInControl);
}

void ControlsHud::BindZoom(ui::VornLayerZoomOption& zoom) {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  zoom.SetZoomLevel(config.ZoomLevelGameplayPosition, config.ZoomLevelGameplayRotation);
  zoom.SetFollowCamera(&m_Camera);
  // Chosen once, when the screen is bound, so Practising must be set before that.
  m_Visibility.IsAny(Practising) ? zoom.SetPracticeRoomPoint() : zoom.SetBattleGroundPoint();
  m_Visibility.ShowUnless(zoom, NotInControl | FullMapOpen | HudHidden);
}

void ControlsHud::BindGuide(ui::VornLayerScreenGuideBanner& guide) {
  m_LayerScreenGuideBanner = &guide;
  ui::VornScreenGuideManager& guides = ui::VornScreenGuideManager::I();
  guides.StartRoutine(guides.Initialize());
  m_LayerClassPreviewLayer->OnClickGuide = [guide = m_LayerScreenGuideBanner] {
    guide->DialogShow(ui::GuideCategory::Battleground, 0);
  };
  // HideOn rather than ShowUnless: the guide opens on request and must not appear by itself when
  // the states end.
  m_Visibility.HideOn(guide, OutOfMatch | Playing);
}

void ControlsHud::Follow(battle::VornActorCharacter& actor) {
  // Replacing the owner drops the handlers of the previous call. Without this, following the same
  // character again after a change of class would run its handlers twice.
  m_Following = std::make_unique<engine::Tracked>();
  engine::Tracked* owner = m_Following.get();
  actor.OnInvalidTarget.Add(owner, [this] { m_LayerCombatController->OnInvalidTarget(); });
  actor.OnApplyDamage.Add(owner, [this, &actor] {
    // A loss of health ends every action that takes time. The server reports the end first.
    if (m_LayerInteract->HasJustEnded() && battle::IsStanding(actor))
      OnToast(data::LocalizeSystem::Get("HUD_HARMED"));
  });
  actor.OnIncapacitated.Add(
      owner, [this](battle::ActorRef self, bool isDown) { SetActiveUI(*self, isDown); });
  // A silence that starts or ends while the character is down is skipped here. SetActiveUI reads
  // the current value when the character gets up.
  actor.OnSilence.Add(owner, [this](battle::ActorRef self, bool isSilenced) {
    if (!self->GetIsIncapacitated()) m_LayerCombatController->OnSilence(isSilenced);
  });
  actor.OnStopMoving.Add(owner,
                         [] { ZarnFramework::GetSystem<NavigationSystem>()->ResetDirection(); });

  CombatSystem& combat = CombatSystem::I();
  // Ends the aiming before the buttons are replaced. SetActiveUI comes last, because the character
  // may already be down or silenced, and the events above tell of later changes.
  combat.ResetAimSkill();
  m_LayerCombatController->SetSkillButtons(&actor);
  combat.UpdateCombatControllerFromDataUseSkill(actor.UID(), nullptr);
  SetActiveUI(actor, actor.GetIsIncapacitated());
}

// Runs when a character is followed, knocked down or back up. Example: a silence begins while the
// character is down, and the handler in Follow ignores it; on getting up, isIncapacitated is false
// and IsSilence is true, so the buttons are silenced then. Setting KnockedDown reaches the action
// bar through OnHudStateChanged.
void ControlsHud::SetActiveUI(battle::VornActorBase& actor, bool isIncapacitated) {
  CombatSystem::I().SetActiveCombatSystemUI(false, true);
  m_LayerCombatController->SetActiveUI(!isIncapacitated);
  if (!isIncapacitated && actor.Dynamic().IsSilence) m_LayerCombatController->OnSilence(true);
  m_Visibility.Set(KnockedDown, isIncapacitated);
}

// Can run before the screens are bound, hence the null checks. The rule of the action bar does not
// list KnockedDown or Sparring, so the bar stays and receives them as arguments.
void ControlsHud::OnHudStateChanged() {
  if (m_LayerActionButton) {
    m_LayerActionButton->SetActiveUI(!m_Visibility.IsAny(KnockedDown),
                                     !m_Visibility.IsAny(Sparring));
  }
  if (m_LayerNavigationController)
    m_LayerNavigationController->SetVisible(!m_Visibility.IsAny(HudHidden));
}

// The aimed skill is cancelled on disabling, but the direction is reset both ways, so that the
// character does not walk on in an old direction once the controls return.
void ControlsHud::SetEnabled(bool isEnabled) {
  if (!isEnabled) CombatSystem::I().OnCancelCurrentAimSkill();
  if (m_LayerNavigationController) m_LayerNavigationController->SetEnabled(isEnabled);
  ZarnFramework::GetSystem<NavigationSystem>()->ResetDirection();
}

// Pauses the stick and gives the interaction one second to begin. If the countdown is running by
// then, the stick stays paused until OnEnd of the interact button resumes it; if not, the timer
// resumes it, so a request that came to nothing cannot block the player.
void ControlsHud::StandStill() {
  constexpr float SecondsToBegin = 1;
  const auto stick = m_LayerNavigationController->interactiveButton;
  stick->Pause();
  // Drops the timer of an earlier interaction. With calls at 0 and 0.8 seconds, the first timer
  // would fire at 1.0 and could resume the stick just 0.2 seconds into the second wait.
  m_Standing.Stop();
  m_Standing = stick->CallAfter(SecondsToBegin, [stick, countdown = m_LayerInteract] {
    if (!countdown->IsCounting()) stick->Resume();
  });
}

void ControlsHud::OfferClasses(const std::vector<int32_t>& weaponIds) {
  // The weapons are set first, because ShowUnless shows the picker at once if none of its states
  // applies.
  m_LayerClassPreviewLayer->Initialise(weaponIds);
  m_Visibility.ShowUnless(*m_LayerClassPreviewLayer, NoButtons | Playing | FullMapOpen);
}

void ControlsHud::UpdateBackpackItemCount(int count, int capacity) {
  if (m_LayerActionButton) m_LayerActionButton->UpdateBackpackItemCount(count, capacity);
}

}  // namespace battleground
