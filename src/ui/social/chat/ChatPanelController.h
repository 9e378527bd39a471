#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/social/ChatRecords.h"

namespace engine {
class Label;
class ScrollRect;
class Toggle;
}  // namespace engine
namespace framework {
class VornObjectPool;
}

namespace ui {

class ChatCategorySwitcher;
class ChatPanel;
class ChatUI;
class PanelTweener;

// A panel with several pages and tabs. It is used for the chat window, the small chat panel and the
// list of expressions. A template contains only the pages that it needs. The selected tab also
// determines who receives the next message.
class ChatPanelController : public engine::Component {
 public:
  using Category = net::ZarnChatCategory;
  using Page = engine::Ref<ChatPanel>;

  // False when it opens, true when it closes.
  engine::Callback<bool> OnRequestChangeDpadInteractable;
  engine::Callback<int32_t> OnSelectEmoteCallback;
  engine::Callback<int32_t> OnSelectEmotionCallback;
  engine::Callback<int32_t> OnSelectPresetCallback;
  Page m_EmotionPanel;
  Page m_ActionPanel;
  Page m_PresetPanel;

  void Init();
  virtual void ShowPanel();
  // The callback is called when the panel has moved out. It is not called if the panel is inactive.
  void HidePanel(engine::Callback<> callback);
  virtual void LoadUserData() {}

  void SwitchPanel(Page panel);
  void CommunityHallPanel();
  void ChannelPanel();
  void PartyPanel();
  void SystemPanel();
  void AllPanel();
  void EmotionPanel() { ShowExpressions(Category::Emotion, m_EmotionPanel); }
  void ActionPanel() { ShowExpressions(Category::Action, m_ActionPanel); }
  void PresetPanel() { ShowExpressions(Category::Preset, m_PresetPanel); }
  void ScrollTop();
  void ScrollBottom();
  void ScrollLeft();
  void ScrollRight();

  // Shows a message. The window and the small panel show it on different pages.
  void CreateMessage(const net::ChatBroadcast& response);
  void CreateMessage(const std::string& message, Category category);
  void CreateMessageForChatPanel(const net::ChatBroadcast& response);
  void CreateMessageForChatPanel(const std::string& message, Category category);
  void CreateWarningMessage(const std::string& message);

  // Creates all buttons again. All expressions are available.
  void CreateExpression(bool isBattleLook);
  void CreateEmotion(bool isBattleLook);
  void CreateEmote(bool isBattleLook);
  void CreatePreset(bool isBattleLook);

  void OnEnable() override;

  FIELDS(m_ChatSystemTemplatePool, m_ChatPlayerTemplatePool, m_ChatSelfTemplatePool,
         m_CommunityHallPanel, m_ChannelPanel, m_PartyPanel, m_SystemPanel, m_ChatPanel, m_AllPanel,
         m_CategoryText, m_GroupChatSprites, ScrollRectContent, m_OpenToggleImage, m_EmotionPanel,
         m_ActionPanel, m_PresetPanel, m_CurrentPanel, m_IsExpressionPanel, PanelTweener,
         PlayerColor, SelfColor, ChatCategoryColors, CategoryToggles, m_ExpressionPages)
  using Self = ChatPanelController;
  OPERATIONS(&Self::CommunityHallPanel, &Self::ChannelPanel, &Self::PartyPanel, &Self::SystemPanel,
             &Self::AllPanel, &Self::EmotionPanel, &Self::ActionPanel, &Self::PresetPanel,
             &Self::ScrollTop, &Self::ScrollBottom, &Self::ScrollLeft, &Self::ScrollRight)

 private:
  using Pages = std::initializer_list<Page>;
  using Pool = engine::Ref<framework::VornObjectPool>;

  void TakeCategoryFromTabs();
  void ShowLines(Category category, Page page, const char* titleKey);
  void ShowExpressions(Category category, Page page);
  void AddPlayerLine(const net::ChatBroadcast& line, Pages pages);
  void AddSystemLine(const std::string& message, Category category, Pages pages);
  // Adds a row from the pool to each page that exists.
  template <class Fill>
  void AddRows(const Pool& pool, Pages pages, Fill fill);
  engine::Color ColorOf(Category category) const;
  bool IsAtBottom() const;
  void KeepAtBottom();
  engine::Routine ScrollToBottomWhileLayoutSettles();

  Pool m_ChatSystemTemplatePool;
  Pool m_ChatPlayerTemplatePool;
  Pool m_ChatSelfTemplatePool;
  Page m_CommunityHallPanel;
  Page m_ChannelPanel;
  Page m_PartyPanel;
  Page m_SystemPanel;
  Page m_ChatPanel;
  Page m_AllPanel;
  engine::Ref<engine::Label> m_CategoryText;
  std::vector<engine::Shared<engine::Sprite>>
      m_GroupChatSprites;                               // for public and for party messages
  engine::Ref<ChatCategorySwitcher> m_ExpressionPages;  // none if one page replaces the other
  engine::Ref<engine::ScrollRect> ScrollRectContent;
  engine::Ref<engine::Object> m_OpenToggleImage;
  Page m_CurrentPanel;
  bool m_IsExpressionPanel = false;
  engine::Ref<ui::PanelTweener> PanelTweener;  // its start point is the open position
  engine::Color PlayerColor;
  engine::Color SelfColor;
  std::vector<engine::Color> ChatCategoryColors;             // by value of the category
  std::vector<engine::Ref<engine::Toggle>> CategoryToggles;  // System, Hall, Party, All
  engine::RoutineHandle m_Scrolling;
};

}  // namespace ui
