#include "online/patches/PatchFile.h"

#include <cmath>
#include <limits>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "online/patches/ZarnPatcherSymbol.h"

namespace online {
namespace {

constexpr int64_t MaxFileBytes = int64_t(1) << 40;

std::string ReadText(const pugi::xml_node& element, const char* attribute) {
  const pugi::xml_attribute found = element.attribute(attribute);
  if (!found) throw std::runtime_error(engine::Format("a file has no {0}", attribute));
  return found.value();
}

// Removes the empty segments that the host's paths may contain.
std::string Clean(std::string_view path) {
  std::string clean;
  for (const std::string_view segment : engine::Split(path, "/")) {
    if (segment.empty()) continue;
    if (!clean.empty()) clean += '/';
    clean += segment;
  }
  return clean;
}

bool IsBelowFolder(std::string_view path) {
  for (const char c : path) {
    if (c == '\\' || c == ':' || static_cast<unsigned char>(c) < 0x20) return false;
  }
  for (const std::string_view segment : engine::Split(path, "/")) {
    if (segment == "." || segment == "..") return false;
  }
  return true;
}

bool IsManifest(const std::string& name) {
  return engine::EqualsIgnoreCase(name, ZarnPatcherSymbol::FILE_PATCHER_SERVER) ||
         engine::EqualsIgnoreCase(name, ZarnPatcherSymbol::FILE_PATCHER_CLIENT);
}

FileStatus ReadState(std::string_view text) {
  for (const FileStatus status : {FileStatus::Basic, FileStatus::Update, FileStatus::Delete}) {
    if (text == engine::EnumText(status)) return status;
  }
  return FileStatus::Max;
}

}  // namespace

int64_t ReadPatchNumber(const pugi::xml_node& element, const char* attribute, int64_t max) {
  const std::string_view text = element.attribute(attribute).value();
  const double number = engine::TryParseDouble(text).value_or(-1);
  if (!(number >= 0 && number <= double(max)) || number != std::floor(number)) {
    throw std::runtime_error(engine::Format("\"{0}\" is no {1}", text, attribute));
  }
  return int64_t(number);
}

PatchFile PatchFile::Read(const pugi::xml_node& element) {
  constexpr int64_t max = std::numeric_limits<uint32_t>::max();
  const std::string path = ReadText(element, ZarnPatcherSymbol::WORD_Path);
  PatchFile file;
  file.Path = Clean(path);
  file.Name = ReadText(element, ZarnPatcherSymbol::WORD_Name);
  const bool isFileName = !file.Name.empty() && file.Name.find('/') == std::string::npos;
  if (!isFileName || !IsBelowFolder(path) || !IsBelowFolder(file.Name) ||
      IsManifest(file.RelativeName())) {
    throw std::runtime_error(engine::Format("no file may lie at \"{0}/{1}\"", path, file.Name));
  }
  file.Version = uint32_t(ReadPatchNumber(element, ZarnPatcherSymbol::WORD_Version, max));
  file.Byte = ReadPatchNumber(element, ZarnPatcherSymbol::WORD_Byte, MaxFileBytes);
  file.Crc = uint32_t(ReadPatchNumber(element, ZarnPatcherSymbol::WORD_Crc, max));
  file.State = ReadState(element.attribute(ZarnPatcherSymbol::WORD_State).value());
  file.Valid =
      element.attribute(ZarnPatcherSymbol::WORD_Valid).value() != std::string_view("false");
  return file;
}

}  // namespace online
