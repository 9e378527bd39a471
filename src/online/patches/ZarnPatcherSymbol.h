#pragma once

namespace online {

// The names used in the manifests of patches.
struct ZarnPatcherSymbol {
  static constexpr const char* FILE_PATCHER_SERVER = "PatcherServer.xml";
  static constexpr const char* FILE_PATCHER_CLIENT = "PatcherClient.xml";
  static constexpr const char* WORD_NODE_Root = "Patch";
  static constexpr const char* WORD_NODE_File = "File";
  static constexpr const char* WORD_ToolVersion = "ToolVersion";
  static constexpr const char* WORD_Version = "Version";
  static constexpr const char* WORD_Action = "Action";
  static constexpr const char* WORD_Project = "Project";
  static constexpr const char* WORD_AppVer = "AppVersion";
  static constexpr const char* WORD_Path = "Path";
  static constexpr const char* WORD_Name = "Name";
  static constexpr const char* WORD_Byte = "Byte";
  static constexpr const char* WORD_Count = "Count";
  static constexpr const char* WORD_Valid = "Valid";
  static constexpr const char* WORD_State = "State";
  static constexpr const char* WORD_Crc = "Crc";
  static constexpr const char* TOOL_VERSION = "1";
  static constexpr const char* PatchDownload = "Download";  // the folder on this device
};

}  // namespace online
