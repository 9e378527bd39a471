#pragma once

#include <cstddef>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// A scrolling list on a page of the character sheet. Its rows are copies of a template, and are
// reused.
class SheetList : public engine::Component {
 public:
  // Hides all rows and scrolls to the top.
  void Clear();
  // Shows one more row. The caller must set all of its content.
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
