// The tutorial steps that talk to the player, point at controls and switch them on and off.

#include "battle/actors/VornActorCharacter.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/social/ChatRecords.h"
#include "social/chat/VornChatMessageManager.h"
#include "tutorial/steps/MatchStep.h"
#include "ui/common/guides/AssetPopupBanner.h"
#include "ui/common/guides/VornLayerNPCDialog.h"
#include "ui/common/guides/VornLayerPopupBanner.h"
#include "ui/hud/controls/VornLayerCombatControl.h"
#include "ui/hud/controls/VornLayerNavigationControl.h"

namespace tutorial {
namespace {

using engine::Routine;
using framework::SoundManager;
using framework::SoundType;
using std::string;
using ui::TypeArrowPoint;
using ui::VornLayerNPCDialog;
using Clip = engine::Shared<engine::AudioClip>;

constexpr const char* Overlay = "NPCDialog/VornLayerNPCDialog";
constexpr const char* SkillButtons = "BattleGround/VornLayerCombatControl";

// Stops the last voice-over and plays the clip, if there is one.
void Speak(const Clip& clip) {
  // The stop comes before the check, so an empty clip still silences the voice that is playing.
  // HideDialog relies on this when it passes nullptr.
  SoundManager::StopAudio(SoundType::VoiceOver);
  if (clip) SoundManager::PlayAudio(SoundType::VoiceOver, clip, false);
}

class VornTutorialBaseDialogStep : public MatchStep {
 public:
  // Play overwrites HeaderKey and Keys with their translations before ShowDialog reads them. When
  // Show is false they keep the raw keys, so HideDialog must not treat them as texts.
  string HeaderKey;
  std::vector<string> Keys;
  bool Show = true;
  bool IsWaiting = false;
  // Seconds before the box appears. With IsWaiting false and Delay 2, Waits returns false, so the
  // next step starts at once and the box opens two seconds later beside it. With Delay 0 the step
  // is waited for, but it ends as soon as the box is shown.
  float Delay = 0;
  FIELDS(HeaderKey, Keys, Show, IsWaiting, Delay)

 protected:
  // When this is called, HeaderKey and Keys contain the translated texts.
  virtual void ShowDialog(VornLayerNPCDialog& overlay, engine::Callback<> onFinished) = 0;
  virtual void HideDialog(VornLayerNPCDialog& overlay) = 0;

 private:
  // If the tutorial does not wait for the box, the box must still be shown before the next step
  // begins, because that may replace it.
  bool Waits() const override { return IsWaiting || Delay <= 0; }

  Routine Play() override {
    auto& overlay = Screen<VornLayerNPCDialog>(Overlay);
    // Hiding skips the translation, the delay and the wait for the player.
    if (!Show) co_return HideDialog(overlay);
    if (!HeaderKey.empty()) HeaderKey = data::LocalizeSystem::Get(HeaderKey);
    for (string& key : Keys) key = data::LocalizeSystem::Get(key);
    if (Delay > 0) co_await engine::Seconds(Delay);
    // Finish only sets a flag, so it may run during ShowDialog as well as later. If the flag is
    // already set on return, the loop below ends without waiting a frame.
    ShowDialog(overlay, {this, &VornTutorialBaseDialogStep::Finish});
    while (IsWaiting && !m_IsFinished) co_await engine::NextFrame();
  }

  void Finish() { m_IsFinished = true; }

  // Nothing resets this, so it describes a single run of the step.
  bool m_IsFinished = false;
};

REGISTER_STEP(VornTutorialBaseDialogStep);

class VornTutorialNPCFullDialogStep : public VornTutorialBaseDialogStep {
 public:
  FIELDS(BASE(VornTutorialBaseDialogStep), m_NpcName, m_AudioClipArray)

 private:
  void ShowDialog(VornLayerNPCDialog& overlay, engine::Callback<> onFinished) override {
    overlay.CallNPCFullDialog(HeaderKey, Keys, m_NpcName, 0, std::move(onFinished),
                              [clips = m_AudioClipArray](int line) {
                                Speak(line < int(clips.size()) ? clips[std::size_t(line)] : Clip());
                              });
  }
  void HideDialog(VornLayerNPCDialog& overlay) override {
    overlay.CloseNPCFullDialog();
    Speak(nullptr);
  }

  ui::NPCName m_NpcName = {};
  std::vector<Clip> m_AudioClipArray;
};
REGISTER_STEP(VornTutorialNPCFullDialogStep);

class VornTutorialNPCTipsDialogStep : public VornTutorialBaseDialogStep {
 public:
  FIELDS(BASE(VornTutorialBaseDialogStep), m_NpcName, m_TimeToClose, m_AudioClip)

 private:
  void ShowDialog(VornLayerNPCDialog& overlay, engine::Callback<> onFinished) override {
    // Miss throws, so Keys[0] below is not reached with an empty list. Entries after the first are
    // ignored.
    if (Keys.empty()) Miss("line to say");
    overlay.CallNPCTipsDialog(HeaderKey, Keys[0], m_NpcName, m_TimeToClose, std::move(onFinished));
    Speak(m_AudioClip);
  }
  void HideDialog(VornLayerNPCDialog& overlay) override {
    overlay.CloseNPCTipsDialog();
    Speak(nullptr);
  }

  ui::NPCName m_NpcName = {};
  float m_TimeToClose = 0;
  Clip m_AudioClip;
};
REGISTER_STEP(VornTutorialNPCTipsDialogStep);

// Points at a control with a text. Without a text, only an arrow is shown. Without a screen, the
// position is a fraction of the display's size.
class VornTutorialToolTipsDialogStep : public VornTutorialBaseDialogStep {
 public:
  FIELDS(BASE(VornTutorialBaseDialogStep), m_ArrowPointType, m_LayerType, m_ObjectName, m_Position,
         m_TimeToClose, m_KeyId, m_Interactable)

 private:
  // Called from ShowDialog, so after the delay: a control on a screen has to exist only by then.
  // If it is still absent, Element ends the step through Miss.
  ui::FocusTarget Target() const {
    if (m_LayerType.empty()) return m_Position;
    return engine::RectOf(Element(m_LayerType, m_ObjectName));
  }
  void ShowDialog(VornLayerNPCDialog& overlay, engine::Callback<> onFinished) override {
    if (Keys.empty()) {
      overlay.CallArrowFocus(m_ArrowPointType, Target(), m_KeyId);
      // An arrow alone gives the overlay no callback to run, so the step reports itself finished.
      // Without this call, a step with IsWaiting set would loop forever.
      return onFinished();
    }
    overlay.CallToolTipsDialog(HeaderKey, Keys[0], m_ArrowPointType, Target(), m_TimeToClose,
                               std::move(onFinished), m_KeyId, m_Interactable);
  }
  void HideDialog(VornLayerNPCDialog& overlay) override {
    // Only the presence of a key matters here, not its text. A step that hides a tooltip must
    // therefore list a key and use the same m_KeyId as the step that showed it; with empty Keys it
    // would close an arrow instead.
    Keys.empty() ? overlay.CloseArrowFocus(m_KeyId) : overlay.CloseToolTipsDialog(m_KeyId);
  }

  TypeArrowPoint m_ArrowPointType = {};
  string m_LayerType;
  string m_ObjectName;
  engine::Vector2 m_Position;
  float m_TimeToClose = 0;
  string m_KeyId;
  bool m_Interactable = false;
};
REGISTER_STEP(VornTutorialToolTipsDialogStep);

// Idle shows the screen without a focus, Highlight shows it and points at the element, and Close
// hides it. Idle and Close both remove the arrow focus.
ENUM(LayerHighlightState, int32_t, Idle, Highlight, Close);

class VornTutorialHighlightLayerStep : public MatchStep {
 public:
  FIELDS(m_LayerType, m_ObjectName, m_HighlightState, m_ArrowPoint, m_Delay)

 private:
  Routine Play() override {
    auto& overlay = Screen<VornLayerNPCDialog>(Overlay);
    framework::ZarnBaseDialog& screen = AnyScreen(m_LayerType);
    // Derived from the two names, so a later Idle or Close step with the same names finds the
    // focus that a Highlight step opened. Screen "A" and element "B" give "A/B".
    const string keyId = m_LayerType + "/" + m_ObjectName;
    m_HighlightState == LayerHighlightState::Close ? screen.DialogHide() : screen.DialogShow();
    if (m_HighlightState != LayerHighlightState::Highlight)
      co_return overlay.CloseArrowFocus(keyId);
    // The screen is already shown at this point. The element is looked up and measured only after
    // the delay, so the focus uses the rectangle it has then.
    if (m_Delay > 0) co_await engine::Seconds(m_Delay);
    const ui::FocusTarget target = engine::RectOf(Element(m_LayerType, m_ObjectName));
    if (m_ArrowPoint == TypeArrowPoint::None) co_return overlay.CallHighlightFocus(target, keyId);
    overlay.CallArrowFocus(m_ArrowPoint, target, keyId);
  }

  string m_LayerType;
  string m_ObjectName;
  LayerHighlightState m_HighlightState = {};
  TypeArrowPoint m_ArrowPoint = {};
  float m_Delay = 0;
};
REGISTER_STEP(VornTutorialHighlightLayerStep);

struct BannerOfLanguage {
  framework::Culture Language = {};
  engine::Shared<ui::AssetPopupBanner> AssetPopupBanner;
  FIELDS(Language, AssetPopupBanner)
};
REGISTER_RECORD(BannerOfLanguage);

// Shows pictures until the player closes them. Does nothing if there are none in the player's
// language.
class VornTutorialPopupBannerStep : public MatchStep {
 public:
  FIELDS(m_PopupBannerObjectArray)

 private:
  Routine Play() override {
    const engine::Ref screen =
        &Screen<ui::VornLayerPopupBanner>("Tutorial/VornLayerTutorialPopupBanner");
    // The first entry for the language wins, and there is no fallback to another language.
    const auto entry =
        std::ranges::find(m_PopupBannerObjectArray, framework::Settings()->Data.Language,
                          &BannerOfLanguage::Language);
    if (entry == m_PopupBannerObjectArray.end() || !entry->AssetPopupBanner) co_return;
    // This must come before the loop, which ends the step as soon as the screen is not visible.
    screen->DialogShow(entry->AssetPopupBanner);
    while (screen->IsVisible()) co_await engine::NextFrame();
  }

  std::vector<BannerOfLanguage> m_PopupBannerObjectArray;
};
REGISTER_STEP(VornTutorialPopupBannerStep);

// Makes a character say a phrase or show an emotion, as if its player had chosen it.
class VornTutorialQuickChatMessageStep : public MatchStep {
 public:
  FIELDS(m_Uid, m_QuickChatMessageId)

 private:
  void Do() override {
    // Checked first, so an unknown phrase ends the step before a message is built.
    if (!data::FindRow<data::QuickChatMessage>(m_QuickChatMessageId))
      Miss("phrase " + std::to_string(m_QuickChatMessageId));
    const auto expression = engine::New<net::ExpressionBroadcast>();
    // m_Uid is the id from the state files, while the message needs the actor's own. For PlayerId,
    // Character finds the local character, whatever its UID is.
    expression->UserId = Character(m_Uid).UID();
    expression->MessageId = m_QuickChatMessageId;
    // The record goes straight to the chat manager's handler; this step sends nothing over the
    // network.
    social::VornChatMessageManager::I().OnExpressionBroadcast(expression);
  }

  int32_t m_Uid = PlayerId;
  int32_t m_QuickChatMessageId = 0;
};
REGISTER_STEP(VornTutorialQuickChatMessageStep);

class VornTutorialEnableButtonStep : public MatchStep {
 public:
  FIELDS(m_LayerType, m_ObjectName, m_IsEnabled)

 private:
  Routine Play() override {
    const auto button = Element(m_LayerType, m_ObjectName).GetComponent<engine::Button>();
    if (!button) Miss("button on " + m_ObjectName);
    button->SetEnabled(m_IsEnabled);
    // Keeps the step running until the next frame, so the following step does not start in the
    // frame of the change.
    co_await engine::NextFrame();
  }

  string m_LayerType;
  string m_ObjectName;
  bool m_IsEnabled = false;
};
REGISTER_STEP(VornTutorialEnableButtonStep);

// Sets movement and the combat buttons together. Both flags default to false, so a state file that
// names only one of them switches the other off.
class VornTutorialEnableMovementStep : public MatchStep {
 public:
  FIELDS(m_IsEnabled, m_IsCombatEnabled)

 private:
  void Do() override {
    Screen<ui::VornLayerNavigationControl>("Common/VornLayerNavigationControl")
        .SetEnabled(m_IsEnabled);
    // The method takes the opposite sense: m_IsCombatEnabled true passes false.
    Screen<ui::VornLayerCombatControl>(SkillButtons).SetAllButtonsDisable(!m_IsCombatEnabled, 0);
  }

  bool m_IsEnabled = false;
  bool m_IsCombatEnabled = false;
};
REGISTER_STEP(VornTutorialEnableMovementStep);

class VornTutorialSetupCombatControlStep : public MatchStep {
 public:
  FIELDS(m_ButtonActiveList)

 private:
  void Do() override {
    // The conversion turns every nonzero number into true, so {1, 0, 1} becomes shown, hidden,
    // shown, in list order.
    Screen<ui::VornLayerCombatControl>(SkillButtons)
        .SetActiveUI(std::vector<bool>(m_ButtonActiveList.begin(), m_ButtonActiveList.end()));
  }

  std::vector<int32_t> m_ButtonActiveList;  // 1 shows a button, 0 hides it
};
REGISTER_STEP(VornTutorialSetupCombatControlStep);

class VornTutorialEnableSearchItemStep : public MatchStep {
 public:
  FIELDS(m_IsEnabled)

 private:
  // StopWork takes the opposite sense: m_IsEnabled false passes true and stops the manager's work.
  void Do() override { battle::client::VornSpawnManager::I().StopWork(!m_IsEnabled); }

  bool m_IsEnabled = false;
};
REGISTER_STEP(VornTutorialEnableSearchItemStep);

class VornTutorialEnableObstacleStep : public MatchStep {
 public:
  FIELDS(m_EnableObstacleEvent)

 private:
  Routine Play() override {
    // The event is raised with the contents read from the state file, and the step then lasts one
    // more frame.
    Raise(m_EnableObstacleEvent);
    co_await engine::NextFrame();
  }

  EnableObstacleEvent m_EnableObstacleEvent;
};
REGISTER_STEP(VornTutorialEnableObstacleStep);

}  // namespace
}  // namespace tutorial
