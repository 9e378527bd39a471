#pragma once

#include <cstdint>
#include <fstream>
#include <string>
#include <string_view>

namespace engine {

// The file of a download. It grows in a separate place, and moves to its final path when it is
// complete. The server's identifier for the content is stored with it, so that an interrupted
// download can be continued later.
class DownloadFile {
 public:
  explicit DownloadFile(std::string path);

  const std::string& Path() const { return m_Path; }
  // The size of what an earlier download has left. 0 if it cannot be continued.
  int64_t Size() const { return m_Size; }
  const std::string& Mark() const { return m_Mark; }

  // These return false if writing fails.
  bool Continue();
  bool StartOver(const std::string& mark);
  bool Write(std::string_view bytes);
  bool Finish();
  // Deletes the incomplete file.
  void Discard();

 private:
  std::string PartPath() const { return m_Path + ".part"; }
  std::string MarkPath() const { return m_Path + ".part-mark"; }

  std::string m_Path;
  std::string m_Mark;
  int64_t m_Size = 0;
  std::ofstream m_Part;
};

}  // namespace engine
