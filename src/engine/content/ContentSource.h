#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Where content files lie: a folder or an archive. Found by path, letter case ignored.
class ContentSource {
 public:
  // The name tells the source from others, and from an earlier version of itself.
  explicit ContentSource(std::string name) : m_Name(std::move(name)) {}
  virtual ~ContentSource() = default;
  const std::string& Name() const { return m_Name; }

  // The files at a path without ending, as the source writes them: "Ui/Panel.xml", "Ui/Panel.png".
  const std::vector<std::string>& Find(std::string_view pathWithoutEnding) const;
  // The file at a path with its ending; empty where there is none.
  std::string FindFile(std::string_view path) const;
  // The path without ending of the first file of this name in any folder; empty where there is
  // none.
  std::string FindNamed(std::string_view name) const;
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
  std::string m_Name;
  std::map<std::string, std::vector<std::string>, std::less<>> m_Files;  // by key
};

class ContentFolder : public ContentSource {
 public:
  explicit ContentFolder(const std::string& folder);
  bool Read(const std::string& file, std::string& bytes) const override;
  std::string PathOnDisk(const std::string& file) const override { return Name() + "/" + file; }

 protected:
  std::vector<std::string> ListFiles() const override;
};

class ZipArchive;
class ContentArchive : public ContentSource {
 public:
  ContentArchive(std::string name, std::unique_ptr<ZipArchive> archive);
  ~ContentArchive() override;
  bool Read(const std::string& file, std::string& bytes) const override;
  std::string PathOnDisk(const std::string&) const override { return {}; }

 protected:
  std::vector<std::string> ListFiles() const override;

 private:
  std::unique_ptr<ZipArchive> m_Archive;
};

// "Ui/Panel" of "Ui/Panel.png".
std::string_view WithoutEnding(std::string_view path);
// What paths are compared by.
std::string PathKey(std::string_view path);

}  // namespace engine
