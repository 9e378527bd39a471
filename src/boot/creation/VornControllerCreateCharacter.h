#pragma once

#include <vector>

#include "boot/creation/CharacterHairUI.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/List.h"
#include "engine/ui/InputField.h"
#include "framework/layers/ScreenSet.h"
#include "framework/layers/VornBaseController.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace framework {
class VornObjectPool;
class VornObjectPoolingPreloader;
}  // namespace framework
namespace net {
struct CreateCharacterRequest;
struct CreateCharacterResponse;
}  // namespace net
namespace ui {
class VornLayerLoadingPopup;
class VornLayerPopup;
}  // namespace ui

namespace boot {

class CreationStage;

// The layer in which a new account chooses its name, gender and hair.
class VornControllerCreateCharacter : public framework::VornBaseController {
 public:
  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;

  void OnClickSelectGender(int32_t genderId);
  void OnClickSelectHair(CharacterHairUI& hair);
  // Ignored while waiting for an answer.
  void SubmitButton();
  // Cancels the login.
  void NavigateBackButton();
  bool EscapeLayer() override;

  engine::Ref<CreationStage> m_Stage;
  engine::Ref<engine::Image> m_MaleButtonImage, m_FemaleButtonImage;
  // Each list has the sprite of an unselected button, then that of a selected one.
  std::vector<engine::Shared<engine::Sprite>> MaleButtonStatus, FemaleButtonStatus;
  engine::Ref<engine::InputField> m_InputfieldName;
  engine::Shared<engine::AudioClip> m_TitleSound;
  engine::Ref<framework::VornObjectPool> m_HairObjectPool;
  engine::Ref<engine::Object> m_HardContentParent;
  engine::Ref<framework::VornObjectPoolingPreloader> m_ObjectPoolPreloader;
  // These are disabled while the figures change places.
  std::vector<engine::Ref<engine::Button>> m_Buttons;
  int32_t m_TimeoutDuration = 20;
  float m_TimeAnimateWait = 1.5f;
  int32_t m_TotalTask = 5;
  FIELDS(BASE(VornBaseController), m_Stage, m_MaleButtonImage, m_FemaleButtonImage,
         MaleButtonStatus, FemaleButtonStatus, m_InputfieldName, m_TitleSound, m_HairObjectPool,
         m_HardContentParent, m_ObjectPoolPreloader, m_Buttons, m_TimeoutDuration,
         m_TimeAnimateWait, m_TotalTask)
  OPERATIONS(&VornControllerCreateCharacter::OnClickSelectGender,
             &VornControllerCreateCharacter::SubmitButton,
             &VornControllerCreateCharacter::NavigateBackButton)

 private:
  struct HairChoice {
    std::vector<engine::Ref<CharacterHairUI>> Items;
    engine::Ref<CharacterHairUI> Selected;
  };

  HairChoice& HairOf(net::CharacterGender gender);
  // A hair style without a row or an asset gets no button.
  engine::Routine CreateHair(net::CharacterGender gender, engine::List<int32_t> rowIds);
  void UpdateProgress();
  void SetInteractable(bool isInteractable);
  void StopWaiting();
  void OnCreateCharacter(const engine::Shared<net::CreateCharacterResponse>& response);
  void RememberCharacter() const;

  framework::ScreenSet m_Screens;
  engine::Ref<ui::VornLayerPopup> m_LayerPopup;
  engine::Ref<ui::VornLayerLoadingPopup> m_LayerLoadingPopup;
  HairChoice m_MaleHair, m_FemaleHair;
  net::CharacterGender m_SelectedGender = net::CharacterGender::None;
  engine::Shared<net::CreateCharacterRequest> m_Submitted;
  engine::RoutineHandle m_TimeOut;
  engine::RoutineHandle m_Unlock;
  int32_t m_FinishedTask = 0;
  bool m_IsLeaving = false;
};

}  // namespace boot
