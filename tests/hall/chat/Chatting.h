#pragma once

#include <string>
#include <vector>

#include "../Phone.h"
#include "engine/text/RichText.h"
#include "engine/ui/Image.h"
#include "presentation/overhead/ChatUIDialog.h"
#include "social/chat/VornChatMessageManager.h"

// Helpers that use the chat as a player does.
namespace hall::chatting {

using Lines = std::vector<std::string>;

// Returns the text without its markup.
inline std::string Read(const engine::Ref<engine::Object>& element) {
  engine::RichText text;
  text.Read(element->GetComponent<engine::Label>()->Text, true);
  return text.Plain;
}

// Returns the messages on a page, such as "ChatWindow/Lines/AllPanel", even if it is hidden.
inline Lines LinesOn(Phone& phone, const std::string& page) {
  Lines lines;
  for (const engine::Object* row : phone.Find("VornLayerChatLobby")->Find(page)->Children()) {
    if (const auto message = row->Find("MessageText")) lines.push_back(Read(message));
  }
  return lines;
}

// Returns the text of the speech bubble over a player, or "sticker". Empty if there is no bubble.
inline std::string BubbleOver(Phone& phone, int32_t userId) {
  phone.Use();
  const auto bubble = social::VornChatMessageManager::I().Bubbles().Of(userId);
  const auto shown = bubble ? bubble->GetObject().Find("Canvas/Bubble") : nullptr;
  if (!shown || !shown->IsActiveInScene()) return "";
  const auto text = shown->Find("Message/MessageText");
  return text->IsActiveInScene() ? Read(text) : "sticker";
}

// Sends a message on this tab and leaves the window open.
inline void Say(Phone& phone, const std::string& tab, const std::string& text) {
  if (!phone.Shows("BesideWindow")) phone.Tap("OpenChat");
  phone.Tap("ChatWindow/" + tab + "Tab");
  phone.Type("ChatWindow/MessageField", text);
  phone.Tap("ChatWindow/SendButton");
  phone.Wait(0.6);
}

}  // namespace hall::chatting
