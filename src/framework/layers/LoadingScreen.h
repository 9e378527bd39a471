#pragma once

#include <string>

#include "engine/core/Component.h"

namespace framework {

// The interface of the screen that covers every change of layers.
class LoadingScreen : public engine::Component {
 public:
  bool IsAllowActiveAds = false;  // Whether the next showing may hold an advertisement.

  void Init() { IsAllowActiveAds = true; }

  virtual bool IsActiveLoadingScreen() const = 0;
  virtual void SetIsActiveLoadingScreen(bool isActive) = 0;
  // Fills the bar, from 0 to 1.
  virtual void SetFill(float ratio) = 0;
  virtual void SetText(const std::string& text) = 0;
  // Shows or hides the line of text.
  virtual void SetActiveLog(bool isActive) = 0;
};

}  // namespace framework
