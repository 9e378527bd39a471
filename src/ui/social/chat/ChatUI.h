#pragma once

#include <string>
#include <string_view>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/social/ChatRecords.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class IconProfile;

// One chat message. A template may omit any of its parts. Names and messages are shown without
// interpreting tags. Only a warning may contain tags, because it is a text of the game.
class ChatUI : public engine::Component {
 public:
  net::ZarnChatCategory Category = {};
  engine::Callback<engine::Ref<engine::Object>> PoolItemCallback;

  // Shows a message of the system.
  void Create(net::ZarnChatCategory channel, std::string_view message, engine::Color messageColor);
  // Shows a message of a player.
  void Create(const net::ChatBroadcast& line, const engine::Shared<engine::Sprite>& groupChatSprite,
              engine::Color nameColor, engine::Color messageColor);
  void CreateWarning(const std::string& message);
  // Returns the row to its pool.
  void Destroy() { PoolItemCallback(&GetObject()); }
  // The text key for the label of a category; empty if it has none.
  static std::string_view GetChatGroup(net::ZarnChatCategory channel);

  FIELDS(m_IsMergeNameAndMessage, m_ChatGroupText, m_GroupChatIcon, m_MessageText, m_NameText,
         m_TimeText, m_IconProfile)

 private:
  bool m_IsMergeNameAndMessage = false;
  engine::Ref<engine::Label> m_ChatGroupText;
  engine::Ref<engine::Image> m_GroupChatIcon;
  engine::Ref<engine::Label> m_MessageText;
  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Label> m_TimeText;
  engine::Ref<IconProfile> m_IconProfile;
};

}  // namespace ui
