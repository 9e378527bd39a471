/*
 * Reads the lines of an OBJ file into a mesh and registers this as the importer for ".obj".
 * Positions, uvs and normals are first collected in lists of their own, and faces then create mesh
 * vertices from them through ReadCorner. A line can only refer to what stands above it. Errors get
 * the line number in Read and the file name in the importer.
 */
#include "engine/graphics/ObjReader.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

float ReadNumber(std::string_view word) {
  const std::optional<float> number = TryParseFloat(word);
  if (!number) throw std::runtime_error("\"" + std::string(word) + "\" is no number");
  return *number;
}

Color ReadColor(const std::vector<std::string_view>& words) {
  // words[0] is the "v" and the next three are the position. The caller must have checked that
  // there are at least 7 words.
  return {ReadNumber(words[4]), ReadNumber(words[5]), ReadNumber(words[6]),
          words.size() > 7 ? ReadNumber(words[7]) : 1};
}

// Indexes start at 1, or count backwards from -1. Returns -1 if there is none.
int ReadIndex(std::string_view word, std::size_t count) {
  if (word.empty()) return -1;
  // A word that is no number counts as 0, which leads to index -1 and the error below. With 8
  // entries, both "8" and "-1" give index 7.
  const int number = TryParseInt(word).value_or(0);
  const int index = number < 0 ? int(count) + number : number - 1;
  if (index < 0 || index >= int(count)) {
    throw std::runtime_error("\"" + std::string(word) + "\" is not there");
  }
  return index;
}

static const bool isImported =
    AddImporter({.Type = &typeid(Mesh),
                 .Endings = {".obj"},
                 .Import = [](const std::string& file, const std::string& bytes) {
                   try {
                     return std::shared_ptr<Asset>(ObjReader::Read(bytes).Pointer());
                   } catch (const std::exception& error) {
                     throw std::runtime_error(file + ", " + error.what());
                   }
                 }});

}  // namespace

Shared<Mesh> ObjReader::Read(std::string_view text) {
  ObjReader reader;
  int number = 0;
  for (const std::string_view line : Split(text, "\n")) {
    ++number;
    try {
      reader.ReadLine(Trim(line));
    } catch (const std::exception& error) {
      throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
    }
  }
  Mesh& mesh = *reader.m_Mesh;
  // Only for a file without any normals. If just some corners lack one, they keep the upward
  // normal from ReadCorner.
  if (reader.m_Normals.empty()) mesh.CalculateNormals();
  mesh.Changed();
  return reader.m_Mesh;
}

void ObjReader::ReadLine(std::string_view line) {
  std::vector<std::string_view> words = Split(line, " ");
  // Several spaces in a row give empty words, which would shift the numbers to wrong places.
  std::erase(words, "");
  if (words.empty()) return;
  const std::string_view kind = words[0];
  if (kind == "v") {
    // Must come before the position is added, while the size is still its index.
    if (words.size() >= 7) m_Colors[m_Positions.size()] = ReadColor(words);
    m_Positions.push_back(ReadVector(words, 1));
    // The position keeps the weights that apply now, whatever "bone" or "skin" lines follow.
    m_Skins.push_back(m_Skin);
  } else if (kind == "vt") {
    m_Uvs.emplace_back(ReadNumber(words.at(1)), ReadNumber(words.at(2)));
  } else if (kind == "vn") {
    m_Normals.push_back(ReadVector(words, 1));
  } else if (kind == "f") {
    ReadFace(words);
  } else if (kind == "usemtl") {
    m_Mesh->SubMeshes.emplace_back();
  } else if (kind == "skin") {
    m_Skin = ReadSkin(words);
  } else if (kind == "bone") {
    // The number of names before this one is added is the index of the new bone.
    m_Skin = {{uint16_t(m_Mesh->BoneNames.size())}, {1}};
    m_Mesh->BoneNames.emplace_back(words.at(1));
    // Moves the joint to the origin: with a joint at height 1.4, a vertex at height 1.6 is at 0.2
    // as seen from the bone.
    m_Mesh->BindPoses.push_back(
        Matrix4::TRS(-ReadVector(words, 2), Quaternion::Identity, Vector3::One));
  }
}

// In these files, x points to the left.
Vector3 ObjReader::ReadVector(const std::vector<std::string_view>& words, std::size_t first) const {
  // at() throws if a number is missing, which Read reports with the line.
  return {-ReadNumber(words.at(first)), ReadNumber(words.at(first + 1)),
          ReadNumber(words.at(first + 2))};
}

BoneWeight ObjReader::ReadSkin(const std::vector<std::string_view>& words) const {
  const std::vector<std::string>& names = m_Mesh->BoneNames;
  BoneWeight skin;
  for (std::size_t i = 1; i < words.size(); i += 2) {
    const auto bone = std::find(names.begin(), names.end(), words[i]);
    if (bone == names.end()) throw std::runtime_error(std::string(words[i]) + " is no bone");
    // i is 1, 3, 5, 7 for the names, so i / 2 is 0 to 3. A fifth joint makes at() throw.
    skin.Bones.at(i / 2) = uint16_t(bone - names.begin());
    skin.Weights.at(i / 2) = ReadNumber(words.at(i + 1));
  }
  return skin;
}

void ObjReader::ReadFace(const std::vector<std::string_view>& words) {
  if (m_Mesh->SubMeshes.empty()) m_Mesh->SubMeshes.emplace_back();
  std::vector<uint32_t>& indices = m_Mesh->SubMeshes.back();
  const uint32_t first = ReadCorner(words.at(1));
  // A polygon becomes a fan around its first corner: the corners 1 2 3 4 give the triangles 1 3 2
  // and 1 4 3.
  uint32_t last = ReadCorner(words.at(2));
  for (std::size_t i = 3; i < words.size(); ++i) {
    const uint32_t next = ReadCorner(words[i]);
    // The corners are reversed, because the x axis is.
    indices.insert(indices.end(), {first, next, last});
    last = next;
  }
}

uint32_t ObjReader::ReadCorner(std::string_view corner) {
  const std::vector<std::string_view> parts = Split(corner, "/");
  const int position = ReadIndex(parts[0], m_Positions.size());
  // In "5//2" the uv is empty, and ReadIndex returns -1 for it.
  const int uv = parts.size() > 1 ? ReadIndex(parts[1], m_Uvs.size()) : -1;
  const int normal = parts.size() > 2 ? ReadIndex(parts[2], m_Normals.size()) : -1;
  // Equal combinations share a vertex. A position with three different normals, as at the corner
  // of a cube, becomes three vertices.
  const auto [known, isNew] =
      m_Corners.try_emplace({position, uv, normal}, uint32_t(m_Mesh->Vertices.size()));
  if (isNew) {
    m_Mesh->Vertices.push_back(m_Positions[std::size_t(position)]);
    if (const auto color = m_Colors.find(std::size_t(position)); color != m_Colors.end()) {
      // Earlier vertices without a colour become white. The list stays shorter than Vertices if no
      // coloured vertex follows.
      m_Mesh->Colors.resize(m_Mesh->Vertices.size(), Color::White);
      m_Mesh->Colors.back() = color->second;
    }
    m_Mesh->Uvs.push_back(uv >= 0 ? m_Uvs[std::size_t(uv)] : Vector2());
    m_Mesh->Normals.push_back(normal >= 0 ? m_Normals[std::size_t(normal)] : Vector3::Up);
    if (!m_Mesh->BoneNames.empty()) {
      m_Mesh->BoneWeights.push_back(m_Skins[std::size_t(position)]);
    }
  }
  return known->second;
}

}  // namespace engine
