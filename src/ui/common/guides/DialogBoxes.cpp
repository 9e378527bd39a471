/*
 * Shows guide texts in boxes that close after a delay or at the end of a conversation. In the full
 * box, CheckFinish starts the next line or closes, RunDialog types the line, and RunDialogFinish
 * completes it and moves the count on. Dialogs, times and callbacks must be set before Show.
 */
#include "ui/common/guides/DialogBoxes.h"

#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(BaseDialogBox, "Zarn.Vorn.Layer.BaseDialogBox");
REGISTER_CLASS(NPCTipsDialogBox, "Zarn.Vorn.Layer.NPCTipsDialogBox");
REGISTER_CLASS(NPCFullDialogBox, "Zarn.Vorn.Layer.NPCFullDialogBox");

namespace {

void ShowText(const engine::Ref<engine::Label>& label, const std::string& text) {
  SetText(label, text);
  SetShown(label, !text.empty());
}

// In UTF-8, the bytes after the first one of a character have the form 10xxxxxx. For 0xC3 0xA9,
// the masked values are 0xC0 and 0x80, so only the second byte continues a character.
bool ContinuesCharacter(char byte) {
  return (byte & 0xC0) == 0x80;
}

}  // namespace

void BaseDialogBox::SetHeaderText(const std::string& text) {
  ShowText(m_HeaderText, text);
}

void BaseDialogBox::SetDialogText(const std::string& text) {
  ShowText(m_DialogText, text);
}

void BaseDialogBox::ClearContent() {
  SetHeaderText("");
  SetDialogText("");
}

void BaseDialogBox::Init() {
  GetObject().SetActive(false);
}

void BaseDialogBox::Show() {
  GetObject().SetActive(true);
  if (TimeDelayClose > 0) CallAfter(TimeDelayClose, [this] { Close(); });
}

void BaseDialogBox::Close() {
  GetObject().SetActive(false);
  CallbackFinish.Take()();
}

void NPCTipsDialogBox::SetIconAvatar(const engine::Shared<engine::Sprite>& picture) {
  if (picture) m_NPCImage->Sprite = picture;
}

void NPCFullDialogBox::SetAvatar(const engine::Shared<engine::Sprite>& picture) {
  if (!picture) return;
  m_NPCImage->Sprite = picture;
  m_NPCImage->SetNaturalSize();
}

void NPCFullDialogBox::Init() {
  m_ButtonArea->SetOnPointerUp({this, &NPCFullDialogBox::SkipDialog});
  BaseDialogBox::Init();
}

// Does not call the base version, so TimeDelayClose has no effect here. Without any lines,
// CheckFinish closes the box at once.
void NPCFullDialogBox::Show() {
  GetObject().SetActive(true);
  SetDialogText("");
  m_CountDialog = 0;
  CheckFinish();
}

void NPCFullDialogBox::SkipDialog() {
  m_IsRunDialog ? RunDialogFinish() : CheckFinish();
}

void NPCFullDialogBox::CheckFinish() {
  // Typing that is still running must not go on into the next line.
  StopAllRoutines();
  if (m_CountDialog >= Dialogs.size()) return Close();
  CallbackStartSentences(int(m_CountDialog));
  StartRoutine(RunDialog(Dialogs[m_CountDialog]));
}

// Takes the line by value, because the routine still needs it after the call has returned.
engine::Routine NPCFullDialogBox::RunDialog(std::string line) {
  SetShown(m_AnimArrow, false);
  m_IsRunDialog = true;
  for (std::size_t end = 1; end <= line.size(); ++end) {
    // Never cuts a character in half: with the bytes 0xC3 0xA9 0x21, the text is shown at the ends
    // 2 and 3, not at 1. At the last end, line[end] is the terminating null, which may be read.
    if (ContinuesCharacter(line[end])) continue;
    SetDialogText(line.substr(0, end));
    co_await engine::Seconds(TimePreviewCharacter);
  }
  RunDialogFinish();
}

void NPCFullDialogBox::RunDialogFinish() {
  StopAllRoutines();
  m_IsRunDialog = false;
  // The count now means the next line. After the last of 3 lines it is 3, so the arrow stays
  // hidden and the next CheckFinish closes the box.
  SetDialogText(Dialogs[m_CountDialog++]);
  SetShown(m_AnimArrow, m_CountDialog < Dialogs.size());
  if (TimeSkipAuto > 0) CallAfter(TimeSkipAuto, [this] { CheckFinish(); });
}

}  // namespace ui
