/*
 * Offers two commands for texture coordinates: one prints a mapper for a range of a mesh's
 * vertices as JSON, the other rewrites material files in place. Run chooses the command by the
 * first word and the number of words. Errors, including numbers that cannot be parsed, travel as
 * exceptions to main, which prints them and returns 1.
 */
#include <cstdio>
#include <filesystem>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "engine/content/Json.h"
#include "engine/device/Files.h"
#include "engine/graphics/ObjReader.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "presentation/actors/uv/UVCustomMapper.h"

namespace {

constexpr const char* Usage =
    "Usage: royale_uv range MESH.obj FIRST END\n"
    "         Prints a mapper file for the vertices from FIRST up to, not including, END.\n"
    "       royale_uv tiles GRID_SIZE MATERIAL.xml...\n"
    "         Lets each material show its tile of a texture that covers the whole grid. The\n"
    "         first two numbers in its name are column and row, as in Ground_3_4.xml.\n";

int PrintRange(const std::string& file, int first, int end) {
  const std::optional<std::string> text = engine::ReadWholeFile(file);
  if (!text) throw std::runtime_error("cannot read " + file);
  const auto mapper = presentation::FileMapper::Of(*engine::ObjReader::Read(*text), first, end);
  std::puts(engine::WriteJson(mapper).c_str());
  return 0;
}

// The tile depends only on the file's name and the grid size, so a second run gives the same
// values. For Ground_3_4.xml and a grid size of 8, the scale becomes 0.125,0.125 and the offset
// 0.375,0.5.
void SetTile(const std::string& file, float gridSize) {
  const std::string name = std::filesystem::path(file).stem().string();
  std::vector<float> numbers;
  // Parts that are not integers are skipped, and numbers after the second have no effect.
  for (const std::string_view part : engine::Split(name, "_")) {
    if (const auto number = engine::TryParseInt(part)) numbers.push_back(float(*number));
  }
  if (numbers.size() < 2) throw std::runtime_error(file + " names no column and row");
  pugi::xml_document document;
  // The default parser would drop comments and the XML declaration, which would then be lost on
  // saving.
  if (!document.load_file(file.c_str(), pugi::parse_full)) {
    throw std::runtime_error("cannot read " + file);
  }
  pugi::xml_node material = document.document_element();
  const auto set = [&](const char* member, float x, float y) {
    // Removing the attribute first avoids a duplicate, but moves it behind the others.
    material.remove_attribute(member);
    material.append_attribute(member) =
        engine::Format("{0},{1}", x / gridSize, y / gridSize).c_str();
  };
  set("TextureScale", 1, 1);
  set("TextureOffset", numbers[0], numbers[1]);
  // The flag only keeps pugixml from adding a declaration of its own; one that was read from the
  // file is still written.
  if (!document.save_file(file.c_str(), "  ", pugi::format_indent | pugi::format_no_declaration)) {
    throw std::runtime_error("cannot write " + file);
  }
}

int Run(const std::vector<std::string>& words) {
  if (words.size() == 4 && words[0] == "range") {
    return PrintRange(words[1], std::stoi(words[2]), std::stoi(words[3]));
  }
  // The number of words is checked first because words may be empty. The negated comparison also
  // rejects NaN.
  if (words.size() < 3 || words[0] != "tiles" || !(std::stof(words[1]) > 0)) {
    std::fputs(Usage, stderr);
    return 2;
  }
  for (std::size_t i = 2; i < words.size(); ++i) SetTile(words[i], std::stof(words[1]));
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    return Run({arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "royale_uv: %s\n", error.what());
    return 1;
  }
}
