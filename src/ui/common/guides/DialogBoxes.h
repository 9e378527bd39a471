#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

class InteractivePureButton;

// A box with a header and a text. It informs its owner once when it closes.
class BaseDialogBox : public engine::Component {
 public:
  float TimeDelayClose = 0;  // seconds; 0: stays open
  engine::Callback<> CallbackFinish;

  // An empty text hides its label.
  void SetHeaderText(const std::string& text);
  void SetDialogText(const std::string& text);
  void ClearContent();
  // Hides the box without informing anybody.
  virtual void Init();
  virtual void Show();
  virtual void Close();

  FIELDS(m_HeaderText, m_DialogText)

 private:
  engine::Ref<engine::Label> m_HeaderText;
  engine::Ref<engine::Label> m_DialogText;
};

// A short text next to the speaker's icon.
class NPCTipsDialogBox : public BaseDialogBox {
 public:
  // Without a picture, the last one stays.
  void SetIconAvatar(const engine::Shared<engine::Sprite>& picture);

  FIELDS(BASE(BaseDialogBox), m_NPCImage)

 private:
  engine::Ref<engine::Image> m_NPCImage;
};

// A portrait with text that appears letter by letter. The first tap shows the whole line, and the
// next one continues.
class NPCFullDialogBox : public BaseDialogBox {
 public:
  float TimePreviewCharacter = 0;  // seconds per character
  float TimeSkipAuto = 0;          // seconds that a complete line stays; 0: waits for a tap
  std::vector<std::string> Dialogs;
  engine::Callback<int> CallbackStartSentences;

  // Without a picture, the last one stays.
  void SetAvatar(const engine::Shared<engine::Sprite>& picture);
  void SkipDialog();
  void Init() override;
  void Show() override;

  FIELDS(BASE(BaseDialogBox), m_NPCImage, m_AnimArrow, m_ButtonArea)

 private:
  void CheckFinish();
  engine::Routine RunDialog(std::string line);
  void RunDialogFinish();

  engine::Ref<engine::Image> m_NPCImage;
  engine::Ref<engine::Object> m_AnimArrow;
  engine::Ref<InteractivePureButton> m_ButtonArea;
  std::size_t m_CountDialog = 0;  // the line being typed, or the next one
  bool m_IsRunDialog = false;
};

}  // namespace ui
