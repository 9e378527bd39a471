#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// None where there is no such file.
std::optional<std::string> ReadWholeFile(const std::string& path);

enum class FileAccess { Everybody, OwnerOnly };

// Writes a file so that a crash at any moment leaves either the old content or the new one. False,
// and the old file untouched, when the disk does not take it.
bool ReplaceFile(const std::string& path, std::string_view bytes,
                 FileAccess access = FileAccess::Everybody);
// The same for a file that has been written aside.
bool MoveIntoPlace(const std::string& written, const std::string& path);

// A folder for this process alone in the user's home, kept from run to run: a second process of the
// same name that runs at the same time gets another one. Empty where there is no home.
std::string TakeDataFolder(const std::string& name);

// The folder of files that come with the program and are read as they are; its path is absolute.
std::string StreamingFolder();

}  // namespace engine
