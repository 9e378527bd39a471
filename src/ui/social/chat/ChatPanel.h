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

// One page of a chat panel: the last messages of a category, or the buttons for one kind of
// expression.
class ChatPanel : public engine::Component {
 public:
  using Row = engine::Ref<engine::Object>;

  // Sets what to do with a row for which there is no more room.
  void SetCallback(engine::Callback<Row> callback) { m_DestroyItemCallback = std::move(callback); }
  void Open() { SetOpen(true); }
  void Close() { SetOpen(false); }
  void Create(Row chat);
  // Destroys the rows instead of returning them to a pool.
  void Destroy();
  const std::deque<Row>& Chats() const { return m_Chats; }  // the oldest first

  FIELDS(m_MaxContent, m_Parent, m_Toggle, m_Price, NoMessage)

 private:
  void SetOpen(bool isOpen);

  int32_t m_MaxContent = 20;
  std::deque<Row> m_Chats;
  engine::Ref<engine::Object> m_Parent;
  engine::Ref<engine::Toggle> m_Toggle;
  engine::Ref<engine::Object> m_Price;  // what a line here costs; visible with the page
  engine::Ref<engine::Object> NoMessage;
  engine::Callback<Row> m_DestroyItemCallback;
};

}  // namespace ui
