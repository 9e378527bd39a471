#include "online/patches/ServerManifest.h"

#include <limits>
#include <pugixml.hpp>
#include <stdexcept>

#include "online/patches/ZarnPatcherSymbol.h"

namespace online {

ServerManifest ServerManifest::Read(const std::string& xml) {
  pugi::xml_document document;
  const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
  const pugi::xml_node root = document.child(ZarnPatcherSymbol::WORD_NODE_Root);
  if (!result || !root) throw std::runtime_error("the patch host's manifest is no manifest");
  ServerManifest manifest;
  manifest.Project = root.attribute(ZarnPatcherSymbol::WORD_Project).value();
  manifest.Action = PatcherAction(root.attribute(ZarnPatcherSymbol::WORD_Action).as_int());
  manifest.Version = uint32_t(
      ReadPatchNumber(root, ZarnPatcherSymbol::WORD_Version, std::numeric_limits<uint32_t>::max()));
  for (const pugi::xml_node& element : root.children(ZarnPatcherSymbol::WORD_NODE_File)) {
    manifest.Files.push_back(PatchFile::Read(element));
  }
  return manifest;
}

}  // namespace online
