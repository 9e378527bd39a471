#pragma once

#include <string>
#include <vector>

#include "../Phone.h"
#include "engine/text/RichText.h"
#include "engine/ui/Image.h"
#include "presentation/overhead/ChatUIDialog.h"
#include "social/chat/VornChatMessageManager.h"

// What a player does with the chat, and sees of it.
namespace hall::chatting {

using Lines = std::vector<std::string>;

// As it is read, without its markup.
inline std::string Read(const engine::Ref<engine::Object>& element) {
  engine::RichText text;
  text.Read(element->GetComponent<engine::Label>()->Text, true);
  return text.Plain;
}

// The messages on a page, such as "ChatWindow/Lines/AllPanel", whether it is shown or not.
inline Lines LinesOn(Phone& phone, const std::string& page) {
  Lines lines;
  for (const engine::Object* row : phone.Find("VornLayerChatLobby")->Find(page)->Children()) {
    if (const auto message = row->Find("MessageText")) lines.push_back(Read(message));
  }
  return lines;
}

// The text of the bubble over a player, "sticker", or empty where there is no bubble.
inline std::string BubbleOver(Phone& phone, int32_t userId) {
  phone.Use();
  const auto bubble = social::VornChatMessageManager::I().Bubbles().Of(userId);
  const auto shown = bubble ? bubble->GetObject().Find("Canvas/Bubble") : nullptr;
  if (!shown || !shown->IsActiveInScene()) return "";
  const auto text = shown->Find("Message/MessageText");
  return text->IsActiveInScene() ? Read(text) : "sticker";
}

// Leaves the window open.
inline void Say(Phone& phone, const std::string& tab, const std::string& text) {
  if (!phone.Shows("BesideWindow")) phone.Tap("OpenChat");
  phone.Tap("ChatWindow/" + tab + "Tab");
  phone.Type("ChatWindow/MessageField", text);
  phone.Tap("ChatWindow/SendButton");
  phone.Wait(0.6);
}

}  // namespace hall::chatting
