#pragma once

#include <cstdint>
#include <string_view>
#include <unordered_map>

#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace data {
struct QuickChatMessage;
}
namespace presentation {
class ChatUIDialog;
}

namespace social {

// At most one speech bubble over each player. Somebody without a body in sight gets none.
class SpeechBubbles : public engine::Tracked {
 public:
  void ShowDialogMessage(int32_t userId, std::string_view message);
  void ShowDialogMessage(int32_t userId, const data::QuickChatMessage& message);
  // None while the player says nothing.
  engine::Ref<presentation::ChatUIDialog> Of(int32_t userId) const;
  void Close(int32_t userId);
  void Clear();

 private:
  // A fresh bubble in place of the player's last one.
  engine::Ref<presentation::ChatUIDialog> Open(int32_t userId);
  void CloseDialogCallback(presentation::ChatUIDialog& ui);

  std::unordered_map<int32_t, engine::Ref<presentation::ChatUIDialog>> m_PlayerDict;
};

}  // namespace social
