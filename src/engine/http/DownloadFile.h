#pragma once

#include <cstdint>
#include <fstream>
#include <string>
#include <string_view>

namespace engine {

// The file that a download fills. It grows beside its place and moves there when it is complete. A
// mark that the server gives to this very content tells whether it can be continued later.
class DownloadFile {
 public:
  explicit DownloadFile(std::string path);

  const std::string& Path() const { return m_Path; }
  // How much an earlier download has left; 0 where it cannot be continued.
  int64_t Size() const { return m_Size; }
  const std::string& Mark() const { return m_Mark; }

  // Each false when the disk does not take it.
  bool Continue();
  bool StartOver(const std::string& mark);
  bool Write(std::string_view bytes);
  bool Finish();
  // Forgets what there is.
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
