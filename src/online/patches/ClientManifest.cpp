#include "online/patches/ClientManifest.h"

#include <algorithm>
#include <limits>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <unordered_map>

namespace online {
namespace {

const char* TextOf(bool value) {
  return value ? "true" : "false";
}

template <class Value>
void Add(pugi::xml_node& element, const char* attribute, const Value& value) {
  element.append_attribute(attribute).set_value(value);
}

}  // namespace

void ClientManifest::Merge(const ServerManifest& server) {
  std::unordered_map<std::string, std::size_t> places;
  for (std::size_t i = 0; i < Files.size(); ++i) places[Files[i].RelativeName()] = i;
  std::vector<bool> isOffered(Files.size());

  for (const PatchFile& offer : server.Files) {
    const std::string name = offer.RelativeName();
    if (offer.State == FileStatus::Max || offer.State == FileStatus::Delete) {
      const auto known = places.find(name);
      if (known != places.end()) isOffered[known->second] = offer.State == FileStatus::Max;
      continue;
    }
    const auto [found, isNew] = places.try_emplace(name, Files.size());
    if (isNew) {
      Files.push_back(offer);
      Files.back().Valid = false;
      isOffered.push_back(false);
    }
    PatchFile& file = Files[found->second];
    isOffered[found->second] = true;
    const bool isSame =
        file.Version == offer.Version && file.Byte == offer.Byte && file.Crc == offer.Crc;
    const bool isValid = file.Valid && isSame;
    file = offer;
    file.Valid = isValid;
  }

  std::size_t kept = 0;
  for (std::size_t i = 0; i < Files.size(); ++i) {
    if (!isOffered[i]) continue;
    if (kept != i) Files[kept] = std::move(Files[i]);
    ++kept;
  }
  Files.resize(kept);
  Version = server.Version;
  Valid = std::all_of(Files.begin(), Files.end(), [](const PatchFile& file) { return file.Valid; });
}

double ClientManifest::MissingBytes() const {
  double bytes = 0;
  for (const PatchFile& file : Files) {
    if (!file.Valid) bytes += double(file.Byte);
  }
  return bytes;
}

ClientManifest ClientManifest::Read(const std::string& xml) {
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
  const pugi::xml_node root = document.child(ZarnPatcherSymbol::WORD_NODE_Root);
  if (!result || !root) throw std::runtime_error("it is no manifest");
  ClientManifest manifest;
  manifest.ToolVersion = root.attribute(ZarnPatcherSymbol::WORD_ToolVersion).value();
  manifest.Project = root.attribute(ZarnPatcherSymbol::WORD_Project).value();
  manifest.Version = uint32_t(
      ReadPatchNumber(root, ZarnPatcherSymbol::WORD_Version, std::numeric_limits<uint32_t>::max()));
  manifest.Valid =
      root.attribute(ZarnPatcherSymbol::WORD_Valid).value() == std::string_view("true");
  for (const pugi::xml_node& element : root.children()) {
    if (element.type() == pugi::node_element) manifest.Files.push_back(PatchFile::Read(element));
  }
  return manifest;
}

std::string ClientManifest::Write() const {
  pugi::xml_document document;
  document.append_child(pugi::node_comment).set_value("Client Version 1 by Framework");
  pugi::xml_node root = document.append_child(ZarnPatcherSymbol::WORD_NODE_Root);
  Add(root, ZarnPatcherSymbol::WORD_ToolVersion, ToolVersion.c_str());
  Add(root, ZarnPatcherSymbol::WORD_Project, Project.c_str());
  Add(root, ZarnPatcherSymbol::WORD_Version, Version);
  Add(root, ZarnPatcherSymbol::WORD_Count, static_cast<unsigned long long>(Files.size()));
  Add(root, ZarnPatcherSymbol::WORD_Valid, TextOf(Valid));
  for (const PatchFile& file : Files) {
    pugi::xml_node element = root.append_child(ZarnPatcherSymbol::WORD_NODE_File);
    Add(element, ZarnPatcherSymbol::WORD_Path, file.Path.c_str());
    Add(element, ZarnPatcherSymbol::WORD_Name, file.Name.c_str());
    Add(element, ZarnPatcherSymbol::WORD_Version, file.Version);
    Add(element, ZarnPatcherSymbol::WORD_Byte, static_cast<long long>(file.Byte));
    Add(element, ZarnPatcherSymbol::WORD_Crc, file.Crc);
    Add(element, ZarnPatcherSymbol::WORD_Valid, TextOf(file.Valid));
  }
  std::ostringstream text;
  text << "<?xml version=\"1.0\" encoding=\"utf-8\"?>";
  document.save(text, "", pugi::format_raw | pugi::format_no_declaration, pugi::encoding_utf8);
  return text.str();
}

}  // namespace online
