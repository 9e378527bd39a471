/*
 * Keeps records as JSON texts, sorted by kind and number, and stores them all in one file. Loading
 * fills the texts, and saving asks each shelf for what differs from them. A save either reaches
 * the file and is kept by the shelves, or the texts and the shelves are both taken back. With an
 * empty folder name nothing is read or written, and saving succeeds.
 */
#include "Books.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"
#include "framework/core/StartOptions.h"
#include "online/servers/ForceUpdateSystem.h"

namespace peer {
namespace {

using Json = nlohmann::ordered_json;

constexpr const char* WrittenBy = "Version";

std::runtime_error Damaged(const std::string& file) {
  return std::runtime_error(file +
                            " is damaged and was left as it is. Mend it, or move it away to begin "
                            "with new accounts.");
}

// Files of the first versions name none.
bool CanRead(const std::string& version) {
  const online::ForceUpdateServerConfig present{.EndVersion = framework::GameVersion};
  return version.empty() || present.Fits(version);
}

// Parses the file and passes its content to the call. Returns false if there is no such file.
template <class Call>
bool ReadFile(const std::string& file, Call call) {
  if (!std::filesystem::exists(file)) return false;
  const auto text = engine::ReadWholeFile(file);
  if (!text) throw std::runtime_error("cannot read " + file);
  try {
    // Errors thrown inside the call, such as for a record number without digits, are reported as
    // damage too.
    call(Json::parse(*text));
  } catch (const std::exception&) {
    throw Damaged(file);
  }
  return true;
}

}  // namespace

Books::Books(const std::string& folder) {
  if (folder.empty()) return;
  m_File = folder + "/books.json";
  std::string version;
  const bool isKnown = ReadFile(m_File, [&](const Json& kinds) {
    version = kinds.value(WrittenBy, "");
    // An exception thrown here would be caught in ReadFile and reported as damage, so the version
    // is checked again after it returns.
    if (!CanRead(version)) return;
    for (const auto& [kind, records] : kinds.get_ref<const Json::object_t&>()) {
      if (kind == WrittenBy) continue;
      for (const auto& [number, record] : records.get_ref<const Json::object_t&>()) {
        if (!record.is_object()) throw Damaged(m_File);
        m_Texts[kind][std::stoi(number)] = record.dump();
      }
    }
  });
  if (!CanRead(version)) {
    throw std::runtime_error(engine::Format(
        "{0} was written by version {1}, and this is version {2}, which would lose a part of the "
        "accounts. Start the newer version, or move the file away to begin with new accounts.",
        m_File, version, framework::GameVersion));
  }
  // The older files count only while there is no books.json. The first save with a change writes
  // all texts there, and from then on they aren't read.
  if (isKnown) return;
  // Reads the files in which earlier versions stored the records.
  for (const auto& [kind, file] :
       {std::pair("Accounts", "/accounts.json"), std::pair("Profiles", "/profiles.json")}) {
    ReadFile(folder + file, [&, kind = kind](const Json& records) {
      for (const Json& record : records.get_ref<const Json::array_t&>()) {
        m_Texts[kind][record.at("UserId")] = record.dump();
      }
    });
  }
}

bool Books::Save() {
  std::map<std::string, Texts> changes;
  for (const auto& [kind, shelf] : m_Shelves) {
    if (m_File.empty()) break;
    if (Texts changed = shelf->Changes(m_Texts[kind]); !changed.empty()) {
      changes[kind] = std::move(changed);
    }
  }
  if (!changes.empty() && !Write(changes)) {
    engine::LogError("Nothing can be saved in " + m_File + ", so the change is undone");
    Undo();
    return false;
  }
  for (const auto& [kind, shelf] : m_Shelves) shelf->Keep();
  return true;
}

void Books::Undo() {
  for (const auto& [kind, shelf] : m_Shelves) shelf->Undo();
}

// Swaps the changed texts into m_Texts and keeps the former ones in the changes, so that a second
// swap restores them if the file can't be replaced. If record 7 goes from A to B, m_Texts holds B
// during the writing and A again after a failure.
bool Books::Write(std::map<std::string, Texts>& changes) {
  const auto exchange = [&] {
    for (auto& [kind, texts] : changes) {
      for (auto& [number, text] : texts) m_Texts[kind][number].swap(text);
    }
  };
  exchange();
  std::string content = engine::Format("{{\n\"{0}\": \"{1}\"", WrittenBy, framework::GameVersion);
  for (const auto& [kind, texts] : m_Texts) {
    content += ",\n\"" + kind + "\": {";
    const char* separator = "\n";
    for (const auto& [number, text] : texts) {
      // An empty text means that there is no such record. A failed save leaves one behind for a
      // number that was new.
      if (text.empty()) continue;
      content += separator + ("\"" + std::to_string(number) + "\": ") + text;
      separator = ",\n";
    }
    content += "\n}";
  }
  content += "\n}\n";
  if (engine::ReplaceFile(m_File, content, engine::FileAccess::OwnerOnly)) return true;
  exchange();
  return false;
}

}  // namespace peer
