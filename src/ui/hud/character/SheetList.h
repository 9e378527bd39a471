#pragma once

#include <cstddef>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// A scrolling list on a page of the character's sheet. Its rows are copies of one template, and are
// kept for the next filling.
class SheetList : public engine::Component {
 public:
  // Hides all rows and scrolls to the top.
  void Clear();
  // Shows one more row, of which the caller must set everything.
  template <class Row>
  Row& Add() {
    return *AddRow().GetComponent<Row>();
  }

  FIELDS(m_Content, m_RowTemplate, m_EmptyHint)

 private:
  engine::Object& AddRow();

  engine::Ref<engine::Object> m_Content;
  engine::Ref<engine::Object> m_RowTemplate;
  engine::Ref<engine::Object> m_EmptyHint;  // optional
  std::size_t m_ShownCount = 0;
};

}  // namespace ui
