#pragma once

#include <functional>
#include <map>
#include <string>

#include "tutorial/tour/Overlay.h"
#include "ui/common/guides/InputOverlays.h"
#include "ui/common/guides/VornLayerNPCDialog.h"

namespace tutorial {

// A button, a cell of items or a toggle of the game's own screens.
class Control {
 public:
  Control() = default;
  // A button may be at the path below the element; a toggle is its own. None where it is missing or
  // not shown.
  Control(const engine::Ref<engine::Object>& element, const std::string& childPath);

  // Whether it can still be seen.
  explicit operator bool() const;
  engine::Object& Element() const { return *m_Element; }
  const std::string& ChildPath() const { return m_ChildPath; }
  bool CanInteract() const;
  // As a tap does.
  void Press() const;
  // Calls once after the player's next tap.
  void Listen(engine::Tracked& owner, engine::Callback<> onPress) const;

 private:
  engine::Ref<engine::Object> m_Element;
  engine::Ref<engine::Object> m_Holder;
  std::string m_ChildPath;
};

// A line of advice below a pointer.
struct DataNPCTip {
  float PointX = 0;  // From the control's middle. Without a place it stands at the top.
  float PointY = 0;
  ui::NPCName NpcName = {};
  std::string HeaderKey;
  std::string DialogKey;
  std::string DialogDefault;
  FIELDS(PointX, PointY, NpcName, HeaderKey, DialogKey, DialogDefault)
};

// Leaves the player only some controls to press, with an arrow at each. All others are dimmed.
class Spotlight {
 public:
  // The player has pressed what stands for a control. Nothing is done yet.
  engine::Callback<const std::string&> OnPress;

  engine::Routine Open() const;
  void Show(const std::string& key, const Control& control, ui::TypeArrowPoint arrowPoint);
  // The tip must stay until this is cleared.
  void ShowTip(const std::string& key, const DataNPCTip& tip);
  // Until this is so, or a control has moved or gone, so that all must be shown anew. Pop-ups that
  // the player has to close stay in front.
  engine::Routine Hold(std::function<bool()> isOver);
  // Leaves the display dim.
  void Clear();

 private:
  struct Shown {
    Control Target;
    engine::Vector3 Place;
    std::ptrdiff_t Pictures = 0;
    const DataNPCTip* Tip = nullptr;  // The one that hangs below the copy, and would go with it.
  };

  bool IsStale() const;
  // Pictures may come later than their control.
  void RenewCopies();

  std::map<std::string, Shown> m_Shown;
  // The second is in front, and must go first: a tip hangs below a copy.
  Overlay<ui::VornLayerDummyButton> m_Copies{"Common/VornLayerDummyButton"};
  Overlay<ui::VornLayerNPCDialog> m_Guide{"NPCDialog/VornLayerNPCDialog"};
};

}  // namespace tutorial
