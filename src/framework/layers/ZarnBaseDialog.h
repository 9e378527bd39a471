#pragma once

#include <any>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace framework {

class ZarnDialogSystem;

// The bands in which screens are drawn, from back to front. Font is in front of everything.
ENUM(ZarnDialogSort, int32_t, Low, Medium, High, Font, Max);

// The settings of a screen in its template.
struct ZarnDialogInfo {
  std::string m_DialogType;  // path of the template; filled in if the template omits it
  ZarnDialogSort m_DialogSort = ZarnDialogSort::Medium;
  bool UsingBG = true;              // darkens everything behind it
  bool isReceiveEscapeKey = false;  // the back key closes it

  FIELDS(m_DialogType, m_DialogSort, UsingBG, isReceiveEscapeKey)
};

// Base of every screen, on the top object of its template. ZarnDialogSystem creates it; from then
// on its owner shows, hides and deletes it directly. Overrides call the base as well.
class ZarnBaseDialog : public engine::Component {
 public:
  ZarnDialogInfo m_DialogInfo;
  engine::Callback<> OnHide;  // raised at the end of every DialogHide

  const ZarnDialogInfo& DialogInfo() const { return m_DialogInfo; }
  const std::string& DialogType() const { return m_DialogInfo.m_DialogType; }
  ZarnDialogSort DialogSort() const { return m_DialogInfo.m_DialogSort; }
  uint64_t ID() const { return m_ID; }  // 0 as soon as its deletion was requested
  bool IsVisible() const { return m_IsVisible; }

  // Called once by the service. It calls Restore before the screen is first shown or hidden.
  void Registry(engine::Ref<ZarnDialogSystem> sys, uint64_t guid,
                engine::Callback<std::any> callback);
  virtual engine::Routine Restore();
  // Called by the service before the screen is destroyed.
  virtual engine::Routine Release();

  // Closes the screen permanently, in a later frame.
  virtual void DialogDelete();
  virtual void DialogShow();
  virtual void DialogHide();

  void OnCreate() override;

  FIELDS(m_DialogInfo)

 protected:
  engine::Ref<ZarnDialogSystem> m_System;
  std::string m_DialogName;
  int32_t m_DialogLayerIndex = 0;
  uint64_t m_ID = 0;
  bool m_IsVisible = false;
  engine::Callback<std::any> m_callBack;  // receives the result of the screen, if it has one
};

}  // namespace framework
