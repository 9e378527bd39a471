#pragma once

#include <map>
#include <string_view>
#include <tuple>

#include "engine/graphics/Mesh.h"

namespace engine {

// Reads a mesh from the text of an OBJ file, as modelling programs write it; each "usemtl" begins
// another part. Bodies have two kinds of line more: "bone C_Head01_Jnt 0 1.4 0" names a joint and
// its place, and the vertices that follow are moved by it; "skin Upper 0.5 Lower 0.5" shares those
// that follow among up to four joints that were named before.
class ObjReader {
 public:
  // Throws with the number of the line that is wrong.
  static Shared<Mesh> Read(std::string_view text);

 private:
  void ReadLine(std::string_view line);
  Vector3 ReadVector(const std::vector<std::string_view>& words, std::size_t first) const;
  BoneWeight ReadSkin(const std::vector<std::string_view>& words) const;
  void ReadFace(const std::vector<std::string_view>& words);
  uint32_t ReadCorner(std::string_view corner);

  Shared<Mesh> m_Mesh = New<Mesh>();
  std::vector<Vector3> m_Positions;
  BoneWeight m_Skin{{0}, {1}};      // for the positions that follow
  std::vector<BoneWeight> m_Skins;  // One for each position.
  std::vector<Vector2> m_Uvs;
  std::vector<Vector3> m_Normals;
  std::map<std::size_t, Color> m_Colors;       // Of the positions written as "v x y z r g b [a]".
  std::map<std::size_t, Vector2> m_SecondUvs;  // Of those written as "vt u v u2 v2".
  // Position, uv and normal of the vertices that the mesh has.
  std::map<std::tuple<int, int, int>, uint32_t> m_Corners;
};

}  // namespace engine
