/*
 * Gives navigation tests the pieces of a mesh: an inactive root object with floors and blocks as
 * its children. A test adds all pieces first and then activates the root, so that the mesh is
 * built from the complete set.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/navigation/NavBlock.h"
#include "engine/navigation/NavFloor.h"
#include "engine/navigation/NavMesh.h"

namespace engine {

// Builds navigation meshes from single pieces. Each mesh is built when its object is activated.
class NavTest : public testing::Test {
 protected:
  static Ref<Object> AddMesh() {
    Ref<Object> mesh = Object::Create("mesh");
    mesh->SetActive(false);
    mesh->AddComponent<NavMesh>();
    return mesh;
  }
  // Turns the floor about its own centre, which lets a test make a ramp.
  static void AddFloor(Ref<Object> mesh, const Vector3& center, const Vector2& size,
                       const Vector3& degrees = {}) {
    Ref<Object> floor = Object::Create("floor", mesh);
    floor->SetLocalPosition(center);
    floor->SetLocalEulerAngles(degrees);
    floor->AddComponent<NavFloor>()->Size = size;
  }
  static void AddBlock(Ref<Object> mesh, const Vector3& center, const Vector3& size,
                       NavArea area = NavArea::NotWalkable, float yaw = 0) {
    Ref<Object> object = Object::Create("block", mesh);
    object->SetLocalPosition(center);
    object->SetLocalEulerAngles({0, yaw, 0});
    Ref<NavBlock> block = object->AddComponent<NavBlock>();
    block->Size = size;
    block->Area = area;
  }

  // The scope refers to the application, so it is declared second and destroyed first.
  Application m_Application;
  Application::Scope m_Scope{m_Application};
};

}  // namespace engine
