/*
 * Builds the tabs of a club and the tree of one class from pooled elements, and keeps them in step
 * with a draft of planned levels. Init must come first, then SetSkillTree, which makes the tabs
 * and opens the first class. GenerateSkillTree replaces the tree: buttons first, then the lines
 * between them, then the planned levels. The panel only reads the draft; its owner changes it and
 * then calls ShowDraft or ResetAllSkillLevel. The maps by id hold what is on screen and must be
 * emptied through the Return methods, so that the elements get back to their pools.
 */
#include "ui/wardrobe/classroom/SkillTreePanel.h"

#include <algorithm>
#include <set>

#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "ui/wardrobe/classroom/ClassCatalogue.h"
#include "ui/wardrobe/classroom/SkillDraft.h"
#include "ui/wardrobe/classroom/SkillTreeButton.h"
#include "ui/wardrobe/classroom/SkillTreeClassButton.h"
#include "ui/wardrobe/classroom/SkillTreeConnectedLine.h"
#include "ui/wardrobe/classroom/SkillTreeParticles.h"
#include "ui/wardrobe/classroom/SubClassCard.h"

namespace ui {
namespace {

using engine::Object;
using engine::Ref;
using engine::Vector2;
using framework::ObjectType;
using Pools = framework::VornObjectPoolingManager;

// The pool is keyed by the model's name, so models of different kinds need different names. The
// model is registered on first use. Moving the copy to the end keeps siblings in the order of the
// calls, whichever object the pool hands out.
template <class Part>
Ref<Part> Take(const Ref<Object>& model, const Ref<Object>& parent) {
  if (!Pools::Contain(ObjectType::UI, model->Name())) Pools::Add(ObjectType::UI, model);
  const Ref<Object> copy = Pools::Get(ObjectType::UI, model->Name(), nullptr, false);
  copy->SetParent(parent, false);
  copy->SetActive(true);
  copy->SetAsLastSibling();
  return copy->GetComponent<Part>();
}

template <class Part>
void Return(const Ref<Part>& part) {
  if (part) Pools::Return(ObjectType::UI, &part->GetObject(), false);
}

Vector2 PlaceOf(const SkillTreeButton& node) {
  return engine::RectOf(node.GetObject()).AnchoredPosition();
}

// Reading order, with y growing upwards: (50, -100) comes before (90, -100), and both before (0,
// -200).
bool IsBefore(Vector2 a, Vector2 b) {
  return a.y > b.y || (a.y == b.y && a.x < b.x);
}

}  // namespace

REGISTER_RECORD(SkillTreeBg);
REGISTER_CLASS(SkillTreePanel, "Zarn.Vorn.Layer.Classroom.SkillTreePanel");

void SkillTreePanel::Init(const SkillTrees& trees, const SkillDraft& draft,
                          const ClassCatalogue& classes) {
  m_Trees = &trees;
  m_Draft = &draft;
  m_Classes = &classes;
}

void SkillTreePanel::SetSkillTree(data::CharacterClassDepartment department) {
  SetSkillTreeBg(department);
  SetClassButtons(department);
}

void SkillTreePanel::SetSkillTreeBg(data::CharacterClassDepartment department) {
  const auto found =
      std::ranges::find(m_SkillTreeBgList, department, &SkillTreeBg::ClassDepartment);
  // Without a match or a sprite, the previous background stays.
  if (found != m_SkillTreeBgList.end() && found->Bg) m_SkillTreeBgImage->Sprite = found->Bg;
}

void SkillTreePanel::SetClassButtons(data::CharacterClassDepartment department) {
  const std::vector<int32_t> classes = data::GetClassGroup(department);
  for (const int32_t classId : classes) {
    const auto tab = Take<SkillTreeClassButton>(m_ClassButtonObj, m_ClassButtonContainer);
    const auto row = m_Classes->GetCharacterClassData(classId);
    // A class without nodes gets a disabled tab. The selection is set later, by GenerateSkillTree.
    tab->SetClassButton(!m_Trees->TreeOf(classId).empty(), row ? row->Name : "", false);
    tab->OnPress = [this, classId] { GenerateSkillTree(classId, true); };
    m_ClassButtonDict[classId] = tab;
  }
  // The check for the same class is off because m_SelectedClass outlives ReturnAllPool. Reopening
  // the same club would otherwise show tabs without a tree.
  if (!classes.empty()) GenerateSkillTree(classes.front(), false);
}

void SkillTreePanel::GenerateSkillTree(int32_t classId, bool checkSameClassSelected) {
  if (checkSameClassSelected && classId == m_SelectedClass) return;
  // The old tree must go before the new one is added, as both use the same maps.
  ReturnSkillTree();
  SetSelectedClassButton(classId);
  SubClassCard::ShowAll(m_SubClassPanelList, classId, *m_Classes);
  Ref<SkillTreeButton> first;
  for (const auto& node : m_Trees->TreeOf(classId)) {
    const auto added = AddSkill(*node);
    // Skills that AddSkill leaves out can't become the first selection.
    if (added && (!first || IsBefore(PlaceOf(*added), PlaceOf(*first)))) first = added;
  }
  // Lines need the places of both ends, and a parent may come later in the list than its child. So
  // all buttons must exist by now.
  GenerateConnector();
  // AddSkill showed the learned levels; this puts the planned ones over them. No button has the id
  // -1, so no effect starts.
  ShowDraft(-1);
  OnSelectedSkill(classId, first ? first->SkillId() : -1);
}

void SkillTreePanel::SetSelectedClassButton(int32_t classId) {
  m_SelectedClass = classId;
  for (const auto& [id, tab] : m_ClassButtonDict) tab->SetSelected(id == classId);
}

// None if the skill is unknown to the player or has no asset.
Ref<SkillTreeButton> SkillTreePanel::AddSkill(const data::SkillTree& node) {
  const int32_t skillId = node.SkillId;
  const auto skill = battle::VornSkillManager::GetSkillData(skillId);
  const auto asset = battle::VornSkillManager::GetSkillObject(skillId);
  const int32_t level = m_Draft->GetSkillLevel(skillId);
  // A negative level from the draft also leaves the skill out.
  if (!skill || !asset || level < 0) return nullptr;
  const auto button = Take<SkillTreeButton>(m_SkillTreeButtonObj, m_SkillTreeContainer);
  // In the table, y grows downwards.
  engine::RectOf(button->GetObject()).SetAnchoredPosition({node.CoordinateX, -node.CoordinateY});
  button->Init(*skill, asset->SkillIcon);
  // Shown as learned first, so that the button stores the level against which planned ones are
  // compared.
  button->SetLevel(level, true, m_Draft->CheckSkillLvAvailable(skillId, level + 1));
  button->OnPress = [this, skillId] { OnSelectedSkill(m_SelectedClass, skillId); };
  return m_SkillButtonDict[skillId] = button;
}

void SkillTreePanel::GenerateConnector() {
  for (const auto& [skillId, button] : m_SkillButtonDict) {
    // The node exists: buttons are made from the nodes of TreeOf, and SkillTrees enters those in
    // both of its indexes.
    ConnectParents(*m_Trees->NodeOf(skillId));
    ShowAvailable(*button);
  }
}

void SkillTreePanel::ConnectParents(const data::SkillTree& node) {
  // Starting with the skill's own id rules out a line to itself. Conditions 7, 7 and 9 give two
  // lines, as the second 7 is already in the set.
  std::set<int32_t> connected = {node.SkillId};
  for (const auto& condition : node.SkillTreeConditionList) {
    const int32_t parentId = condition->ConditionValue;
    const auto parent = condition->Condition == data::SkillTreeConditionType::SkillId
                            ? GetSkillButton(parentId)
                            : nullptr;
    // Parents without a button in this tree get no line.
    if (!parent || !connected.insert(parentId).second) continue;
    const auto line =
        Take<SkillTreeConnectedLine>(m_SkillConnectedLineObj, m_SkillConnectedLineContainer);
    line->Init(parentId, PlaceOf(*parent), PlaceOf(*GetSkillButton(node.SkillId)),
               node.SkillOperation == data::SkillOperationType::Or);
    m_ConnectedLineDict[node.SkillId].push_back(line);
  }
}

void SkillTreePanel::ShowDraft(int32_t changedSkillId) {
  for (const auto& [skillId, button] : m_SkillButtonDict) {
    // Must be read before the update below, which overwrites it. The effect is meant for the
    // change from locked to available.
    const bool wasAvailable = button->IsAvailable();
    const int32_t level = m_Draft->GetMockSkillLevel(skillId);
    // With an unchanged level only the availability is refreshed, so a learned level keeps the
    // look of a learned one. The availability can change even so, because another skill may have
    // met a condition.
    level == button->CurrentLevel() ? ShowAvailable(*button)
                                    : UpdateSkillLevel(*button, level, false);
    const auto cause = GetSkillButton(changedSkillId);
    if (cause && cause != button && !wasAvailable && button->IsAvailable())
      m_Particles->SetLineParticle(*cause, *button);
  }
}

// The draft must be cleared or begun anew beforehand: the levels come from the learned ones, but
// ShowAvailable still asks for the planned ones.
void SkillTreePanel::ResetAllSkillLevel() {
  for (const auto& [skillId, button] : m_SkillButtonDict) {
    UpdateSkillLevel(*button, m_Draft->GetSkillLevel(skillId), true);
  }
}

void SkillTreePanel::UpdateSkillLevel(SkillTreeButton& node, int32_t level, bool isConfirm) {
  node.SetLevel(level, isConfirm, m_Draft->CheckSkillLvAvailable(node.SkillId(), level + 1));
  ShowAvailable(node);
}

// A line lights up while the skill at its end can be raised.
void SkillTreePanel::ShowAvailable(SkillTreeButton& node) {
  const int32_t next = m_Draft->GetMockSkillLevel(node.SkillId()) + 1;
  const bool isNextAvailable = m_Draft->CheckSkillLvAvailable(node.SkillId(), next);
  node.SetAvailable(isNextAvailable);
  // Uses the next level alone, unlike the button: a skill at its maximum stays bright while its
  // lines are dim. A skill without lines gets an empty entry here, which ReturnSkillTree drops.
  for (const auto& line : m_ConnectedLineDict[node.SkillId()]) line->SetAvailable(isNextAvailable);
}

void SkillTreePanel::SetSelectedParticle(int32_t skillId) {
  if (const auto node = GetSkillButton(skillId)) m_Particles->SetSelectedParticle(*node);
}

void SkillTreePanel::SetConfirmParticle(int32_t skillId) {
  if (const auto node = GetSkillButton(skillId)) m_Particles->SetConfirmParticle(*node);
}

Ref<SkillTreeButton> SkillTreePanel::GetSkillButton(int32_t skillId) const {
  const auto found = m_SkillButtonDict.find(skillId);
  return found == m_SkillButtonDict.end() ? nullptr : found->second;
}

// Effects go first, since some hang on the buttons and a moving one still refers to its target.
// Each map is emptied before its elements are returned, so that no pooled element can be found
// through it.
void SkillTreePanel::ReturnSkillTree() {
  m_Particles->ReturnAll();
  for (const auto& [skillId, lines] : std::exchange(m_ConnectedLineDict, {})) {
    for (const auto& line : lines) Return(line);
  }
  for (const auto& [skillId, button] : std::exchange(m_SkillButtonDict, {})) Return(button);
}

void SkillTreePanel::ReturnAllPool() {
  ReturnSkillTree();
  for (const auto& [classId, tab] : std::exchange(m_ClassButtonDict, {})) Return(tab);
}

}  // namespace ui
