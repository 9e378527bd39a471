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

// One line of the chat. A template may leave out any of its parts. Names and messages are shown as
// they stand, whatever they hold; only a warning, which is the game's own text, may have markup.
class ChatUI : public engine::Component {
 public:
  net::ZarnChatCategory Category = {};
  engine::Callback<engine::Ref<engine::Object>> PoolItemCallback;

  // A system line.
  void Create(net::ZarnChatCategory channel, std::string_view message, engine::Color messageColor);
  // A player's line.
  void Create(const net::ChatBroadcast& line, const engine::Shared<engine::Sprite>& groupChatSprite,
              engine::Color nameColor, engine::Color messageColor);
  void CreateWarning(const std::string& message);
  // Gives the row back to its pool.
  void Destroy() { PoolItemCallback(&GetObject()); }
  // The key of a category's label; empty where it has none.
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
