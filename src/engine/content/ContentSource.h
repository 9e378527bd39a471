#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Where content files lie: a folder or an archive. Found by path, letter case ignored.
class ContentSource {
 public:
  virtual ~ContentSource() = default;

  // The files at a path without ending, as the source writes them: "Ui/Panel.png", "Ui/Panel.xml".
  const std::vector<std::string>& Find(std::string_view pathWithoutEnding) const;
  // The file at a path with its ending; empty where there is none.
  std::string FindFile(std::string_view path) const;
  // Adds the paths without ending of all files below a folder, by their key.
  void List(std::string_view folder, std::map<std::string, std::string>& paths) const;
  // Looks again at what is there.
  void Refresh();

  // The file as the source writes it.
  virtual bool Read(const std::string& file, std::string& bytes) const = 0;
  // Empty in an archive.
  virtual std::string PathOnDisk(const std::string& file) const = 0;

 protected:
  virtual std::vector<std::string> ListFiles() const = 0;

 private:
  std::map<std::string, std::vector<std::string>, std::less<>> m_Files;  // by key
};

class ContentFolder : public ContentSource {
 public:
  explicit ContentFolder(std::string folder);
  bool Read(const std::string& file, std::string& bytes) const override;
  std::string PathOnDisk(const std::string& file) const override { return m_Folder + "/" + file; }

 protected:
  std::vector<std::string> ListFiles() const override;

 private:
  std::string m_Folder;
};

// "Ui/Panel" of "Ui/Panel.png".
std::string_view WithoutEnding(std::string_view path);
// What paths are compared by.
std::string PathKey(std::string_view path);

}  // namespace engine
