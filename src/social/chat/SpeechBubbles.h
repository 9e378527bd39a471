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

// Shows speech bubbles, at most one for each player. A player whose body is not visible gets none.
class SpeechBubbles : public engine::Tracked {
 public:
  void ShowDialogMessage(int32_t userId, std::string_view message);
  void ShowDialogMessage(int32_t userId, const data::QuickChatMessage& message);
  // None if the player has no bubble.
  engine::Ref<presentation::ChatUIDialog> Of(int32_t userId) const;
  void Close(int32_t userId);
  void Clear();

 private:
  // Replaces the player's last bubble by a new one.
  engine::Ref<presentation::ChatUIDialog> Open(int32_t userId);
  void CloseDialogCallback(presentation::ChatUIDialog& ui);

  std::unordered_map<int32_t, engine::Ref<presentation::ChatUIDialog>> m_PlayerDict;
};

}  // namespace social
