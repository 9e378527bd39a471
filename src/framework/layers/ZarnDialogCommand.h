#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {

ENUM(DialogCmd, int32_t, None, CreateShow, CreateHide, Delete, DeletePriority, DeleteAll,
     ChangeSort, Max);

// A queued request to create, move or delete screens.
struct ZarnDialogCommand {
  DialogCmd m_Cmd = DialogCmd::None;
  std::string m_Type;                           // The screen to create or move.
  ZarnDialogSort m_Sort = ZarnDialogSort::Max;  // The band to move to or to empty.
  // Called once when the command is complete, with the screen concerned or none.
  engine::Callback<engine::Ref<ZarnBaseDialog>> m_Callback;
  engine::Callback<std::any> m_DialogCallback;  // The created screen reports to this.
  uint64_t m_ID = 0;                            // The screen to delete.
  bool m_IsBundle = false;
  bool m_IsIdentity = false;  // Whether an existing screen of the same type is reused.
};

}  // namespace framework
