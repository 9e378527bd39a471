#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {

ENUM(DialogCmd, int32_t, None, CreateShow, CreateHide, Delete, DeletePriority, DeleteAll,
     ChangeSort, Max);

// A change to the screens that waits for its turn.
struct ZarnDialogCommand {
  DialogCmd m_Cmd = DialogCmd::None;
  std::string m_Type;                           // whom to create or move
  ZarnDialogSort m_Sort = ZarnDialogSort::Max;  // the band to move to or to empty
  // Once, when the command is completed: the screen concerned, or none.
  engine::Callback<engine::Ref<ZarnBaseDialog>> m_Callback;
  engine::Callback<std::any> m_DialogCallback;  // for a created screen to report to
  uint64_t m_ID = 0;                            // whom to delete
  bool m_IsBundle = false;
  bool m_IsIdentity = false;  // an existing screen of the same type will do
};

}  // namespace framework
