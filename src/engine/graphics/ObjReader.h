#pragma once

#include <map>
#include <string_view>
#include <tuple>

#include "engine/graphics/Mesh.h"

namespace engine {

// Reads a mesh from the text of an OBJ file, the common format of modelling programs. Each "usemtl"
// starts a new sub-mesh. Two kinds of line are additions for bodies. "bone C_Head01_Jnt 0 1.4 0"
// defines a joint with its position, which moves the vertices that follow. "skin Upper 0.5 Lower
// 0.5" divides the vertices that follow among up to four joints, which must be defined before.
class ObjReader {
 public:
  // Throws an error with the line number if the text is invalid.
  static Shared<Mesh> Read(std::string_view text);

 private:
  void ReadLine(std::string_view line);
  Vector3 ReadVector(const std::vector<std::string_view>& words, std::size_t first) const;
  BoneWeight ReadSkin(const std::vector<std::string_view>& words) const;
  void ReadFace(const std::vector<std::string_view>& words);
  uint32_t ReadCorner(std::string_view corner);

  Shared<Mesh> m_Mesh = New<Mesh>();
  std::vector<Vector3> m_Positions;
  BoneWeight m_Skin{{0}, {1}};      // weights for the next positions
  std::vector<BoneWeight> m_Skins;  // one for each position
  std::vector<Vector2> m_Uvs;
  std::vector<Vector3> m_Normals;
  std::map<std::size_t, Color> m_Colors;  // for positions written as "v x y z r g b [a]"
  // The vertices of the mesh, by the indexes of position, uv and normal.
  std::map<std::tuple<int, int, int>, uint32_t> m_Corners;
};

}  // namespace engine
