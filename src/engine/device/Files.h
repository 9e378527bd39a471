#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// None if there is no such file.
std::optional<std::string> ReadWholeFile(const std::string& path);

enum class FileAccess { Everybody, OwnerOnly };

// Writes a file, and its folder if needed, so that it has either the old or the new content after a
// crash. If writing fails, the result is false and the old file is unchanged.
bool ReplaceFile(const std::string& path, std::string_view bytes,
                 FileAccess access = FileAccess::Everybody);
// Replaces a file with one that was already written elsewhere, in the same safe way.
bool MoveIntoPlace(const std::string& written, const std::string& path);

// The folder for a program's files in the user's home. Empty if there is no home.
std::string DataFolder(const std::string& name);
// Keeps the folder for this process until it ends. Returns false if another process has it. A
// folder that cannot be written is also used, because that may change.
bool TakeFolder(const std::string& folder);
// Takes the program's data folder. If another process with the same name is running, this process
// gets its own one. Empty if there is no home.
std::string TakeDataFolder(const std::string& name);

// The folder that contains `content/`: the one of the program, or the one above if the program is
// in a build folder of the project.
std::string InstallationFolder();

// The absolute path of the folder with the program's raw files.
std::string StreamingFolder();

}  // namespace engine
