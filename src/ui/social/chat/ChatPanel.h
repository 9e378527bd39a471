#pragma once

#include <deque>
#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Toggle;
}

namespace ui {

// One page of a chat panel: the latest lines of a category, or the buttons of a kind of expression.
class ChatPanel : public engine::Component {
 public:
  using Row = engine::Ref<engine::Object>;

  // Says what becomes of a row that the page has no more room for.
  void SetCallback(engine::Callback<Row> callback) { m_DestroyItemCallback = std::move(callback); }
  void Open() { SetOpen(true); }
  void Close() { SetOpen(false); }
  void Create(Row chat);
  // Destroys the rows; none goes back to a pool.
  void Destroy();
  const std::deque<Row>& Chats() const { return m_Chats; }  // The oldest comes first.

  FIELDS(m_MaxContent, m_Parent, m_Toggle, NoMessage)

 private:
  void SetOpen(bool isOpen);

  int32_t m_MaxContent = 20;
  std::deque<Row> m_Chats;
  engine::Ref<engine::Object> m_Parent;
  engine::Ref<engine::Toggle> m_Toggle;
  engine::Ref<engine::Object> NoMessage;
  engine::Callback<Row> m_DestroyItemCallback;
};

}  // namespace ui
