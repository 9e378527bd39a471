#pragma once

#include <functional>
#include <map>
#include <string>

#include "tutorial/tour/Overlay.h"
#include "ui/common/guides/InputOverlays.h"
#include "ui/common/guides/VornLayerNPCDialog.h"

namespace tutorial {

// Whether the player has to close a pop-up about a new level or a present before anything else.
bool IsPopUpOpen();

// A button, item cell or toggle in the game's own screens.
class Control {
 public:
  Control() = default;
  // A button may be at the path below the element; a toggle is its own. None where it is missing or
  // not shown.
  Control(const engine::Ref<engine::Object>& element, const std::string& childPath);

  // Whether it is still visible.
  explicit operator bool() const;
  engine::Object& Element() const { return *m_Element; }
  const std::string& ChildPath() const { return m_ChildPath; }
  bool CanInteract() const;
  // Acts like a tap.
  void Press() const;
  // Calls back once, after the player's next tap.
  void Listen(engine::Tracked& owner, engine::Callback<> onPress) const;

 private:
  engine::Ref<engine::Object> m_Element;
  engine::Ref<engine::Object> m_Holder;
  std::string m_ChildPath;
};

// A hint below an arrow.
struct DataNPCTip {
  float PointX = 0;  // from the middle of the control; without a position, the hint is at the top
  float PointY = 0;
  ui::NPCName NpcName = {};
  std::string HeaderKey;
  std::string DialogKey;
  std::string DialogDefault;
  FIELDS(PointX, PointY, NpcName, HeaderKey, DialogKey, DialogDefault)
};

// Allows the player to press only some controls, and shows an arrow at each. Everything else is
// darkened.
class Spotlight {
 public:
  // The player has tapped a control. The control has not acted yet.
  engine::Callback<const std::string&> OnPress;

  engine::Routine Open() const;
  void Show(const std::string& key, const Control& control, ui::TypeArrowPoint arrowPoint);
  // The tip must stay until this is cleared.
  void ShowTip(const std::string& key, const DataNPCTip& tip);
  // Waits until the condition is true, or until a control has moved or disappeared, so that
  // everything must be shown again. Pop-ups that the player has to close stay in front.
  engine::Routine Hold(std::function<bool()> isOver);
  // The screen stays dark.
  void Clear();

 private:
  struct Shown {
    Control Target;
    engine::Vector3 Place;
    std::ptrdiff_t Pictures = 0;
    const DataNPCTip* Tip = nullptr;  // The one that hangs below the copy, and would go with it.
  };

  bool IsStale() const;
  // Updates the pictures, which may be loaded after their control.
  void RenewCopies();

  std::map<std::string, Shown> m_Shown;
  // The tips are in front of the copies. They must be destroyed first, because a tip is attached to
  // a copy.
  Overlay<ui::VornLayerDummyButton> m_Copies{"Common/VornLayerDummyButton"};
  Overlay<ui::VornLayerNPCDialog> m_Guide{"NPCDialog/VornLayerNPCDialog"};
};

}  // namespace tutorial
