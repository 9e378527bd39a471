#pragma once

#include <map>

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"

namespace ui {

// The classes and their pictures, which stay loaded as long as this object exists.
class ClassCatalogue {
 public:
  ClassCatalogue();
  ~ClassCatalogue();
  ClassCatalogue(const ClassCatalogue&) = delete;
  ClassCatalogue& operator=(const ClassCatalogue&) = delete;

  // None if the tables do not have the class.
  engine::Shared<data::CharacterClass> GetCharacterClassData(int32_t classId) const;
  // None if the class has no asset.
  engine::Shared<data::VornActorCharacterObject> GetClassObject(int32_t classId) const;
  // None if the class's asset has no such icon.
  engine::Shared<engine::Sprite> IconOf(const data::CharacterSubClass& subClass) const;

 private:
  std::map<int32_t, engine::Shared<data::CharacterClass>> m_CharacterClassDict;
  std::map<int32_t, engine::Shared<data::VornActorCharacterObject>> m_ClassObjectDict;
};

}  // namespace ui
