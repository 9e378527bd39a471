#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

// A pair of voice switches with a status text. It has its own state and does not use the voice
// manager. The owner sets it up and handles OnChangeVoiceChat. The switches depend on each other in
// the same way as those of the manager.
class UIVoiceChat : public engine::Component {
 public:
  struct Data {
    bool isMicrophone = false;
    bool isVoice = false;

    void SetDefault() { *this = {}; }
    bool operator==(const Data&) const = default;
  };
  using EventSwitch = engine::Event<const Data&>;
  // Asks the player for consent, and calls its argument if the player agrees.
  using Confirm = engine::Callback<engine::Callback<>>;

  EventSwitch OnChangeVoiceChat;
  engine::Callback<bool> OnSetInteracBtn;
  engine::Callback<bool, bool> OnSetUI;  // microphone, voice

  void SetIsOpenUI(bool isOpen);
  // 0 means that the system is turned off.
  void SetStatusOpenSystem(int status);
  void SetStrStatus(const std::string& status);
  bool GetIsConnection() const { return isConnection; }
  engine::Ref<engine::Object> GetObjectContainer() const { return objContainer; }

  void SetOnConnect(Data state);
  void SetOnNotConnect();
  void SetUI(bool isMicrophone, bool isVoice);
  void SetInteracBtn(bool isInterac);
  void ShowToggleButton(bool isShown);
  void SetUpVoIPEnable(bool isActive) { m_IsVoiceEnable = isActive; }
  // The callback is called after the player has agreed and the switch has changed.
  void SetVoIPConfirm(Confirm confirm, engine::Callback<> callback);

  void HandleSwitchMicrophone();
  void HandleSwitchVoice();

  void OnCreate() override;

  FIELDS(spMicrophones, spVoices, txtStatus, objContainer, imgMicrophone, imgVoice, txtDisable)

 private:
  using Switch = void (UIVoiceChat::*)();

  void SwitchWithConsent(Switch flip);
  void SwitchMicrophone();
  void SwitchVoice();
  void Announce();

  std::vector<engine::Shared<engine::Sprite>> spMicrophones;  // both: off, on
  std::vector<engine::Shared<engine::Sprite>> spVoices;
  engine::Ref<engine::Label> txtStatus;
  engine::Ref<engine::Object> objContainer;
  engine::Ref<engine::Image> imgMicrophone;  // both are buttons too
  engine::Ref<engine::Image> imgVoice;
  engine::Ref<engine::Label> txtDisable;

  Data data;
  bool isConnection = false;
  bool m_IsVoiceEnable = false;
  Confirm OnVoIPConfirm;
  engine::Callback<> OnCallBackConfirm;
};

}  // namespace ui
