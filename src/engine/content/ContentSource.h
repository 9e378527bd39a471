#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A place that holds content files: a folder or an archive. Paths ignore letter case.
class ContentSource {
 public:
  // The name identifies the source. It must change when the content does.
  explicit ContentSource(std::string name) : m_Name(std::move(name)) {}
  virtual ~ContentSource() = default;
  const std::string& Name() const { return m_Name; }

  // All files with this path and any extension, spelled as in the source: "Ui/Panel.xml",
  // "Ui/Panel.png".
  const std::vector<std::string>& Find(std::string_view pathWithoutEnding) const;
  // The file with this path and extension, spelled as in the source; empty if there is none.
  std::string FindFile(std::string_view path) const;
  // The path, without extension, of the first file with this name in any folder; empty if there is
  // none.
  std::string FindNamed(std::string_view name) const;
  // Adds the paths of all files below a folder to `paths`, without extensions. The key is that of
  // PathKey.
  void List(std::string_view folder, std::map<std::string, std::string>& paths) const;
  // Reads the list of files again.
  void Refresh();

  // The file must be spelled as in the source.
  virtual bool Read(const std::string& file, std::string& bytes) const = 0;

 protected:
  virtual std::vector<std::string> ListFiles() const = 0;

 private:
  std::string m_Name;
  std::map<std::string, std::vector<std::string>, std::less<>> m_Files;  // by PathKey
};

class ContentFolder : public ContentSource {
 public:
  explicit ContentFolder(const std::string& folder);
  bool Read(const std::string& file, std::string& bytes) const override;

 protected:
  std::vector<std::string> ListFiles() const override;
};

class ZipArchive;
class ContentArchive : public ContentSource {
 public:
  ContentArchive(std::string name, std::unique_ptr<ZipArchive> archive);
  ~ContentArchive() override;
  bool Read(const std::string& file, std::string& bytes) const override;

 protected:
  std::vector<std::string> ListFiles() const override;

 private:
  std::unique_ptr<ZipArchive> m_Archive;
};

// For example "Ui/Panel" for "Ui/Panel.png".
std::string_view WithoutEnding(std::string_view path);
// The form of a path that is used to compare it with others.
std::string PathKey(std::string_view path);

}  // namespace engine
