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

// A pair of voice switches with a status line that keeps its own state and drives nothing: its
// owner sets it up and listens to OnChangeVoiceChat. The switches are coupled like those of the
// manager.
class UIVoiceChat : public engine::Component {
 public:
  struct Data {
    bool isMicrophone = false;
    bool isVoice = false;

    void SetDefault() { *this = {}; }
    bool operator==(const Data&) const = default;
  };
  using EventSwitch = engine::Event<const Data&>;
  // Asks for consent, and runs what it is given if the player agrees.
  using Confirm = engine::Callback<engine::Callback<>>;

  EventSwitch OnChangeVoiceChat;
  engine::Callback<bool> OnSetInteracBtn;
  engine::Callback<bool, bool> OnSetUI;  // microphone, voice

  void SetIsOpenUI(bool isOpen);
  // Zero says that the system is switched off.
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
  // The callback runs after a switch that the player had to agree to.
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
