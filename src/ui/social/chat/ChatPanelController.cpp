/*
 * Distributes chat lines over the pages of a panel and switches between those pages. An incoming
 * message is mapped to a list of pages by its category, and AddRows() then takes one pooled row
 * for each page that exists. Choosing a page also changes the category in the chat manager, so the
 * view and the target of the next message stay together. New lines pull the view down only if it
 * was already at the bottom. Expression pages are filled separately, with buttons copied from the
 * template of each asset.
 */
#include "ui/social/chat/ChatPanelController.h"

#include <algorithm>

#include "data/catalogue/ChatObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Toggle.h"
#include "framework/resources/LoadAsset.h"
#include "framework/resources/VornObjectPool.h"
#include "social/chat/VornChatMessageManager.h"
#include "ui/social/chat/ChatCategorySwitcher.h"
#include "ui/social/chat/ChatPanel.h"
#include "ui/social/chat/ChatUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/PanelTweener.h"
#include "ui/widgets/chat/ChatExpressionUI.h"

namespace ui {

using engine::Object;
using engine::Ref;
using Category = net::ZarnChatCategory;
using Chat = social::VornChatMessageManager;

REGISTER_CLASS(ChatPanelController, "Zarn.Vorn.Chat.ChatPanelController");

namespace {

// The index of a tab in CategoryToggles selects the entry here, so both must have the same order.
constexpr Category TabCategories[] = {Category::System, Category::CommunityHall, Category::Party,
                                      Category::World};
constexpr int FramesOfScrolling = 5;
// A view that is less than this far from the end still counts as being at the bottom.
constexpr float HeightOfALine = 40;

// Replaces the buttons of a page by one for each row of this kind. Rows whose asset is missing get
// no button.
template <class Asset, class SetUp>
void CreateButtons(const Ref<ChatPanel>& page, data::ZarnMessageType kind,
                   const engine::Callback<ChatExpressionUI&>& onSelect, SetUp setUp) {
  if (!page) return;
  page->Destroy();
  data::Tables().ForEachRow<data::QuickChatMessage>([&](const Chat::Row& row) {
    if (row->ChatType != kind) return;
    const engine::Shared<Asset> asset = framework::LoadAsset<Asset>(row->AssetPath);
    if (!asset || !asset->Template) return;
    const Ref<Object> copy = Object::Copy(asset->Template);
    copy->SetName(row->Message);
    // Each expression template needs this component on its root object.
    ChatExpressionUI& button = *copy->GetComponent<ChatExpressionUI>();
    button.Callback = onSelect;
    setUp(button, *row, *asset);
    // The page's limit applies to buttons too: beyond m_MaxContent, the first ones are removed
    // again. The limit must therefore cover all rows of this kind.
    page->Create(copy);
  });
}

}  // namespace

void ChatPanelController::Init() {
  for (const Page& page : {m_CommunityHallPanel, m_ChannelPanel, m_PartyPanel, m_SystemPanel,
                           m_ChatPanel, m_AllPanel}) {
    // Rows of messages come from a pool, so a row that drops out is passed to its ChatUI instead
    // of being destroyed by the page. The expression pages are not in this list, because their
    // buttons are plain copies without a pool.
    if (page) page->SetCallback([](Ref<Object> row) { row->GetComponent<ChatUI>()->Destroy(); });
  }
}

void ChatPanelController::ShowPanel() {
  if (m_OpenToggleImage) m_OpenToggleImage->SetLocalScale({-1, 1, 1});
  GetObject().SetActive(true);
  OnRequestChangeDpadInteractable(false);
  TakeCategoryFromTabs();
  PanelTweener->ToStartPoint();
}

void ChatPanelController::TakeCategoryFromTabs() {
  const auto isOn = [](const Ref<engine::Toggle>& tab) { return tab->IsOn(); };
  // The fourth tab, for all messages, is the default. If no tab is on, the list must have at least
  // four, because at() throws otherwise.
  if (std::ranges::none_of(CategoryToggles, isOn)) CategoryToggles.at(3)->SetOn(true);
  const auto tab = std::ranges::find_if(CategoryToggles, isOn) - CategoryToggles.begin();
  // A tab beyond the array leaves the category as it is.
  if (tab < std::ssize(TabCategories)) Chat::I().ChangeCategory(TabCategories[tab]);
}

void ChatPanelController::HidePanel(engine::Callback<> callback) {
  // This comes before the check, so the request is made even if the panel is already inactive.
  OnRequestChangeDpadInteractable(true);
  if (!GetObject().IsActive()) return;
  if (m_OpenToggleImage) m_OpenToggleImage->SetLocalScale({1, 1, 1});
  PanelTweener->ToEndPoint(nullptr, std::move(callback));
}

void ChatPanelController::SwitchPanel(Page panel) {
  if (!panel || panel == m_CurrentPanel) return;
  if (m_CurrentPanel) m_CurrentPanel->Close();
  m_CurrentPanel = panel;
  panel->Open();
  // Scrolling and IsAtBottom() work on the content of the scroll view, so it has to follow the
  // visible page.
  if (ScrollRectContent) ScrollRectContent->Content = &engine::RectOf(panel->GetObject());
}

void ChatPanelController::CommunityHallPanel() {
  ShowLines(Category::CommunityHall, m_CommunityHallPanel, "COMMUNITY_HALL");
}

void ChatPanelController::ChannelPanel() {
  ShowLines(Category::Channel, m_ChannelPanel, "CHANNEL");
}

void ChatPanelController::PartyPanel() {
  ShowLines(Category::Party, m_PartyPanel, "PARTY");
}

void ChatPanelController::SystemPanel() {
  ShowLines(Category::System, m_SystemPanel, "SYSTEM");
}

void ChatPanelController::AllPanel() {
  ShowLines(Category::World, m_AllPanel, "ALL");
}

void ChatPanelController::ShowLines(Category category, Page page, const char* titleKey) {
  // The category changes even if the template lacks the page, for only SwitchPanel() checks that.
  Chat::I().ChangeCategory(category);
  SwitchPanel(page);
  SetText(m_CategoryText, data::LocalizeSystem::Get(titleKey));
  m_IsExpressionPanel = false;
  KeepAtBottom();
}

void ChatPanelController::ShowExpressions(Category category, Page page) {
  Chat::I().ChangeCategory(category);
  m_IsExpressionPanel = true;
  // The switcher collects its pages in the order of the container's children, so the sibling index
  // is the page index. It scrolls by itself, and the steps below are for templates without one.
  if (m_ExpressionPages) return m_ExpressionPages->SetPage(page->GetObject().SiblingIndex());
  SwitchPanel(page);
  ScrollTop();
  ScrollLeft();
}

void ChatPanelController::ScrollTop() {
  if (ScrollRectContent) ScrollRectContent->SetVerticalPosition(1);
}

void ChatPanelController::ScrollBottom() {
  if (ScrollRectContent) ScrollRectContent->SetVerticalPosition(0);
}

void ChatPanelController::ScrollLeft() {
  if (ScrollRectContent) ScrollRectContent->SetHorizontalPosition(0);
}

void ChatPanelController::ScrollRight() {
  if (ScrollRectContent) ScrollRectContent->SetHorizontalPosition(1);
}

void ChatPanelController::OnEnable() {
  // KeepAtBottom() starts nothing while the panel is inactive, so lines that arrived in the
  // meantime are caught up with here.
  if (!m_IsExpressionPanel) return KeepAtBottom();
  ScrollTop();
  ScrollLeft();
}

bool ChatPanelController::IsAtBottom() const {
  // While the routine runs, the position may lag behind the growing content, so the view counts as
  // being at the bottom.
  if (!ScrollRectContent || m_Scrolling.IsRunning()) return true;
  const float hidden = ScrollRectContent->Content->Height() -
                       engine::RectOf(ScrollRectContent->GetObject()).Height();
  // The position runs from 0 at the bottom to 1 at the top. With content of 1000 in a view of 600,
  // 400 is hidden: a position of 0.05 is 20 from the end and counts as the bottom, but 0.2 is 80
  // away and does not. Content shorter than the view gives a negative number and always counts.
  return ScrollRectContent->VerticalPosition() * hidden < HeightOfALine;
}

void ChatPanelController::KeepAtBottom() {
  // A new line restarts the count of frames, and two routines never run at once.
  m_Scrolling.Stop();
  if (IsActiveAndEnabled()) m_Scrolling = StartRoutine(ScrollToBottomWhileLayoutSettles());
}

engine::Routine ChatPanelController::ScrollToBottomWhileLayoutSettles() {
  for (int frame = 0; frame < FramesOfScrolling; ++frame) {
    // The content can still grow after the rows were added, so the bottom is set again in each
    // frame.
    ScrollBottom();
    co_await engine::NextFrame();
  }
}

void ChatPanelController::CreateMessage(const net::ChatBroadcast& response) {
  switch (response.Category) {
    case Category::World:
      return AddPlayerLine(response, {m_AllPanel});
    case Category::CommunityHall:
      return AddPlayerLine(response, {m_CommunityHallPanel, m_AllPanel});
    case Category::Channel:
      return AddPlayerLine(response, {m_ChannelPanel, m_AllPanel});
    case Category::Party:
      return AddPlayerLine(response, {m_PartyPanel, m_AllPanel});
    case Category::System:
      // Only the text is passed on, so a system message needs no user.
      return CreateMessage(response.Message, Category::System);
    default:
      return;
  }
}

void ChatPanelController::CreateMessage(const std::string& message, Category category) {
  // Plain text is shown only for these two categories, and others are ignored.
  if (category == Category::System) {
    AddSystemLine(message, category,
                  {m_SystemPanel, m_CommunityHallPanel, m_PartyPanel, m_AllPanel});
  } else if (category == Category::Channel) {
    AddSystemLine(message, category,
                  {m_CommunityHallPanel, m_ChannelPanel, m_SystemPanel, m_AllPanel});
  }
}

void ChatPanelController::CreateMessageForChatPanel(const net::ChatBroadcast& response) {
  // Differs from CreateMessage() only for channel and system messages, which appear on fewer pages
  // here.
  switch (response.Category) {
    case Category::Channel:
      return AddPlayerLine(response, {m_AllPanel});
    case Category::System:
      return CreateMessageForChatPanel(response.Message, Category::System);
    default:
      return CreateMessage(response);
  }
}

void ChatPanelController::CreateMessageForChatPanel(const std::string& message, Category category) {
  // AddRows() skips the empty entry, so text of another category appears only on the page for all
  // messages.
  AddSystemLine(message, category,
                {category == Category::System ? m_SystemPanel : nullptr, m_AllPanel});
}

void ChatPanelController::CreateWarningMessage(const std::string& message) {
  // Warnings are the only lines that reach m_ChatPanel.
  AddRows(m_ChatSystemTemplatePool,
          {m_SystemPanel, m_CommunityHallPanel, m_PartyPanel, m_ChatPanel, m_AllPanel},
          [&](ChatUI& row) { row.CreateWarning(message); });
}

void ChatPanelController::AddPlayerLine(const net::ChatBroadcast& line, Pages pages) {
  if (!line.User) return;
  const bool isSelf = line.User->IsSelf;
  const auto picture = ElementAt(m_GroupChatSprites, line.Category == Category::Party ? 1 : 0);
  AddRows(isSelf ? m_ChatSelfTemplatePool : m_ChatPlayerTemplatePool, pages, [&](ChatUI& row) {
    row.Create(line, picture, isSelf ? SelfColor : PlayerColor, ColorOf(line.Category));
  });
  // Your own message brings the view down even if you were reading earlier lines.
  if (isSelf) KeepAtBottom();
}

void ChatPanelController::AddSystemLine(const std::string& message, Category category,
                                        Pages pages) {
  AddRows(m_ChatSystemTemplatePool, pages,
          [&](ChatUI& row) { row.Create(category, message, ColorOf(category)); });
}

template <class Fill>
void ChatPanelController::AddRows(const Pool& pool, Pages pages, Fill fill) {
  // This has to be measured before the rows are added, because they make the content longer and
  // the old end would no longer be the bottom.
  const bool isAtBottom = IsAtBottom();  // otherwise somebody is reading earlier lines
  for (const Page& page : pages) {
    if (!page) continue;
    // An object has only one parent, so each page needs a row of its own.
    ChatUI& row = *pool->GetObject<ChatUI>();
    // The row keeps its own reference to the pool it came from, because the three kinds of row
    // have different pools.
    row.PoolItemCallback = [pool](Ref<Object> object) { pool->Pool(object); };
    fill(row);
    page->Create(&row.GetObject());
  }
  if (isAtBottom) KeepAtBottom();
}

engine::Color ChatPanelController::ColorOf(Category category) const {
  return ElementAt(ChatCategoryColors, int(category));
}

void ChatPanelController::CreateExpression(bool isBattleLook) {
  CreateEmotion(isBattleLook);
  CreateEmote(isBattleLook);
  CreatePreset(isBattleLook);
}

void ChatPanelController::CreateEmotion(bool isBattleLook) {
  // OnSelectEmotionCallback is looked up when a button is pressed, so it can be assigned after the
  // buttons are created. The same holds for emotes and presets.
  CreateButtons<data::ChatEmotionObject>(
      m_EmotionPanel, data::ZarnMessageType::Emoticon,
      [self = Ref(this)](ChatExpressionUI& button) { self->OnSelectEmotionCallback(button.ID); },
      [&](ChatExpressionUI& button, const auto& row, const auto& asset) {
        button.SetupEmotion(row.Id, asset.Sprites, false, isBattleLook);
      });
}

void ChatPanelController::CreateEmote(bool isBattleLook) {
  CreateButtons<data::ChatEmoteObject>(
      m_ActionPanel, data::ZarnMessageType::Emote,
      [self = Ref(this)](ChatExpressionUI& button) { self->OnSelectEmoteCallback(button.ID); },
      [&](ChatExpressionUI& button, const auto& row, const auto& asset) {
        button.SetupEmote(row.Id, asset.Sprite, isBattleLook);
      });
}

void ChatPanelController::CreatePreset(bool isBattleLook) {
  CreateButtons<data::ChatPresetObject>(
      m_PresetPanel, data::ZarnMessageType::Text,
      [self = Ref(this)](ChatExpressionUI& button) { self->OnSelectPresetCallback(button.ID); },
      [&](ChatExpressionUI& button, const auto& row, const auto&) {
        // The text comes from the table row. The asset supplies only the template, but without it
        // there is no button.
        button.SetupPreset(row.Id, row.Message, isBattleLook);
      });
}

}  // namespace ui
