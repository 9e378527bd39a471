/*
 * Holds all texts in memory, loads them once from a JSON file and writes the whole map back when
 * something has changed.
 */
#include "engine/device/TextStore.h"

#include <cstdio>
#include <nlohmann/json.hpp>

#include "engine/core/Log.h"

namespace engine {

TextStore::TextStore(std::string file, FileAccess access)
    : m_File(std::move(file)), m_Access(access) {
  Load();
}

void TextStore::Load() {
  const std::optional<std::string> text = ReadWholeFile(m_File);
  if (!text) return;
  try {
    // A value that is no text, as in {"a": 1}, also throws and counts as damage.
    nlohmann::json::parse(*text).get_to(m_Texts);
  } catch (const nlohmann::json::exception&) {
    m_Texts.clear();
    const std::string kept = m_File + ".damaged";
    // Moved away, so that the next Save does not overwrite it.
    std::rename(m_File.c_str(), kept.c_str());
    LogError(m_File + " is damaged: starting without it, it is kept as " + kept);
  }
}

std::string TextStore::Get(const std::string& key) const {
  const auto found = m_Texts.find(key);
  return found == m_Texts.end() ? "" : found->second;
}

void TextStore::Set(const std::string& key, std::string text) {
  m_Texts[key] = std::move(text);
  m_HasChanged = true;
}

void TextStore::Delete(const std::string& key) {
  if (m_Texts.erase(key) > 0) m_HasChanged = true;
}

void TextStore::DeleteAll() {
  m_HasChanged |= !m_Texts.empty();
  m_Texts.clear();
}

bool TextStore::Save() {
  if (!m_HasChanged) return true;
  using nlohmann::json;
  // With replace, a text that is not valid UTF-8 does not make dump throw.
  const std::string text = json(m_Texts).dump(1, ' ', false, json::error_handler_t::replace);
  // After a failure the change stays marked, so a later Save tries again.
  m_HasChanged = !ReplaceFile(m_File, text, m_Access);
  return !m_HasChanged;
}

}  // namespace engine
