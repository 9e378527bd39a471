#pragma once

#include <map>

#include "engine/content/Asset.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/guides/FocusPoints.h"

namespace ui {

ENUM(NPCName, int32_t, Teacher, Headmaster, Nurse, Coach, Librarian, Cook, Caretaker, Gardener,
     Shopkeeper, Prefect, Scientist, Classmate, Rival);

struct DataNPCDialog {
  ui::NPCName NPCName = {};
  engine::Shared<engine::Sprite> NPCSprite;
  engine::Shared<engine::Sprite> NPCIcon;
  FIELDS(NPCName, NPCSprite, NPCIcon)
};

// The portraits of the speakers.
class AssetNPCDialog : public engine::Asset {
 public:
  // Without pictures if the speaker has no row.
  DataNPCDialog GetDataNPCDialog(NPCName npcName) const;

  FIELDS(m_DataNPCDialogs)

 private:
  std::vector<DataNPCDialog> m_DataNPCDialogs;
};

// The overlay that guides the player: dialogs, tips, tooltips, arrows and highlight frames. Texts
// are shown as they are, and not as keys. There can be several tooltips, arrows and frames, each
// with its own id. The empty id is the one in the template.
class VornLayerNPCDialog : public framework::ZarnBaseDialog {
 public:
  static constexpr const char* Path = "Prefab/Layer/NPCDialog/VornLayerNPCDialog";

  // Call it whenever another part of the game starts to use the screen.
  void Init();
  // Replaces a dialog or tip that is still open, whose callback is then not called.
  void CallNPCFullDialog(const std::string& header, std::vector<std::string> dialogs,
                         NPCName npcName, float timeSkip, engine::Callback<> callbackFinish,
                         engine::Callback<int> callbackStartSentences = {});
  // The position (0, 0) means the default position.
  void CallNPCTipsDialog(const std::string& header, const std::string& dialog, NPCName npcName,
                         float timeClose, engine::Callback<> callbackFinish,
                         engine::Vector2 localPosition = {},
                         engine::Ref<engine::RectTransform> parent = nullptr);
  void CallToolTipsDialog(const std::string& header, const std::string& dialog,
                          TypeArrowPoint arrowPoint, const FocusTarget& target, float timeClose,
                          engine::Callback<> callbackFinish, const std::string& keyId,
                          bool interactable);
  void CallArrowFocus(TypeArrowPoint arrowPoint, const FocusTarget& target,
                      const std::string& keyId);
  // An arrow that points to the left, rotated around the target by this angle.
  void CallArrowFocus(float angle, const FocusTarget& target, const std::string& keyId);
  void CallHighlightFocus(const FocusTarget& target, const std::string& keyId);

  // While a window is open, the tip is below it, and arrows to covered targets are hidden.
  void MakeWay(bool isWindowOpen);

  void CloseNPCFullDialog();
  void CloseNPCTipsDialog();
  void CloseToolTipsDialog(const std::string& keyId);
  void CloseToolTipsDialog();
  void CloseArrowFocus(const std::string& keyId);
  void CloseHighlightFocus(const std::string& keyId);
  // Removes all frames except the one without an id.
  void CloseFocusPoint();
  void CloseAllDialog();
  void DialogHide() override;
  void DialogDelete() override;

  FIELDS(BASE(ZarnBaseDialog), m_DialogParent, m_FocusPointParent, m_NPCTipsDialogBox,
         m_NPCFullDialogBox, m_ToolTipsDialogBox, m_ArrowFocus, m_HighlightFocus)

 private:
  DataNPCDialog GetDataNPCDialog(NPCName npcName) const;
  template <class Point>
  Point& SetFocusPoint(Point& builtIn, const FocusTarget& target, const std::string& keyId);
  void CloseFocusPoint(BaseFocusPoint& builtIn, const std::string& keyId);

  engine::Ref<engine::Object> m_DialogParent;
  engine::Ref<engine::Object> m_FocusPointParent;
  engine::Ref<NPCTipsDialogBox> m_NPCTipsDialogBox;
  engine::Ref<NPCFullDialogBox> m_NPCFullDialogBox;
  engine::Ref<ToolTipsDialogBox> m_ToolTipsDialogBox;
  engine::Ref<ArrowFocus> m_ArrowFocus;
  engine::Ref<BaseFocusPoint> m_HighlightFocus;
  std::map<std::string, engine::Ref<ToolTipsDialogBox>> m_DialogToolTipsDict;
  std::map<std::string, engine::Ref<BaseFocusPoint>> m_FocusPointDict;
  engine::Shared<AssetNPCDialog> m_AssetNPCDialog;
  engine::Vector2 m_DefaultPositionNPCTips;
};

}  // namespace ui
