/*
 * Fills a reusable chat row from a player's line, a system message or a warning. Player and system
 * text is cleaned first and wrapped in a color tag afterwards, so cleaning can't touch the tag
 * added here; a warning goes to the label unchanged.
 */
#include "ui/social/chat/ChatUI.h"

#include <cmath>

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/IconProfile.h"

namespace ui {

using engine::Color;
using net::ZarnChatCategory;

REGISTER_CLASS(ChatUI, "Zarn.Vorn.Chat.ChatUI");

namespace {

constexpr std::size_t LongestSystemLine = 400;

std::string Colored(const Color& color, std::string_view text) {
  // Turns a share of 0 to 1 into 0 to 255: 0.5 gives 127.5, which rounds to 128 and prints as 80.
  // A share above 1 could need a third hex digit, and the tag has room for two.
  const auto byte = [](float share) { return int(std::lround(share * 255)); };
  return engine::Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", byte(color.r), byte(color.g),
                        byte(color.b), text);
}

}  // namespace

void ChatUI::Create(ZarnChatCategory channel, std::string_view message, Color messageColor) {
  Category = channel;
  const std::string group(GetChatGroup(channel));
  // A category without a key clears the label, so the group of an earlier message can't remain on
  // a reused row.
  SetText(m_ChatGroupText, group.empty() ? "" : data::LocalizeSystem::Get(group));
  SetText(m_MessageText, Colored(messageColor, engine::SafeLine(message, LongestSystemLine)));
}

void ChatUI::CreateWarning(const std::string& message) {
  Category = ZarnChatCategory::System;
  SetText(m_ChatGroupText, "");
  SetText(m_MessageText, message);
}

void ChatUI::Create(const net::ChatBroadcast& line,
                    const engine::Shared<engine::Sprite>& groupChatSprite, Color nameColor,
                    Color messageColor) {
  // The line must have its User set, as it is read without a check.
  const net::ChatUserBroadcast& user = *line.User;
  Category = line.Category;
  ShowSprite(m_GroupChatIcon, groupChatSprite);
  const std::string name = Colored(nameColor, "[" + engine::SafeName(user.UserName) + "]");
  const std::string message = Colored(messageColor, engine::SafeLine(line.Message));
  // Merged templates carry the name inside the message label, each part with its own color tag.
  SetText(m_MessageText, m_IsMergeNameAndMessage ? name + " : " + message : message);
  // Rows are reused, so every part is set, even if it stays empty.
  SetText(m_NameText, user.UserName.empty() ? "" : name);
  SetText(m_TimeText, user.DateTime);
  if (m_IconProfile) m_IconProfile->Init({.indexGender = user.Gender});
}

std::string_view ChatUI::GetChatGroup(ZarnChatCategory channel) {
  constexpr std::string_view Keys[] = {"CHAT_GROUP_WORLD", "CHAT_GROUP_HALL", "CHAT_GROUP_CHANNEL",
                                       "CHAT_GROUP_SYSTEM", "CHAT_GROUP_PARTY"};
  // The subtraction is unsigned, so a category below World wraps to a huge index and one
  // comparison rejects both ends. World gives 0 and the first key, World + 4 the last, World + 5
  // an empty text. The keys must stay in the order of the enum.
  const auto index = std::size_t(channel) - std::size_t(ZarnChatCategory::World);
  return index < std::size(Keys) ? Keys[index] : "";
}

}  // namespace ui
