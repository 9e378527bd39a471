#pragma once

#include <any>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace framework {

class ZarnDialogSystem;

// The bands that screens lie in, the hindmost first. Font lies over everything.
ENUM(ZarnDialogSort, int32_t, Low, Medium, High, Font, Max);

// What a screen's template says about it.
struct ZarnDialogInfo {
  std::string m_DialogType;  // the path that the screen is created from, also where it is left out
  ZarnDialogSort m_DialogSort = ZarnDialogSort::Medium;
  bool UsingBG = true;              // darkens what lies behind it
  bool isReceiveEscapeKey = false;  // the back key closes it

  FIELDS(m_DialogType, m_DialogSort, UsingBG, isReceiveEscapeKey)
};

// Base of every screen, on the top object of its template. ZarnDialogSystem creates it; from then
// on its owner shows, hides and deletes it directly. Overrides call the base as well.
class ZarnBaseDialog : public engine::Component {
 public:
  ZarnDialogInfo m_DialogInfo;
  engine::Callback<> OnHide;  // at the end of every DialogHide

  const ZarnDialogInfo& DialogInfo() const { return m_DialogInfo; }
  const std::string& DialogType() const { return m_DialogInfo.m_DialogType; }
  ZarnDialogSort DialogSort() const { return m_DialogInfo.m_DialogSort; }
  uint64_t ID() const { return m_ID; }  // 0 from the moment its deletion is requested
  bool IsVisible() const { return m_IsVisible; }

  // By the service, once, and then Restore before the screen is first shown or hidden.
  void Registry(engine::Ref<ZarnDialogSystem> sys, uint64_t guid,
                engine::Callback<std::any> callback);
  virtual engine::Routine Restore();
  // By the service, before the screen is destroyed.
  virtual engine::Routine Release();

  // Closes the screen for good, in a later frame.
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
  engine::Callback<std::any> m_callBack;  // where the screen reports its result, if it has one
};

}  // namespace framework
