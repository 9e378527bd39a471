/*
 * Lets agents stand, move, warp and plan paths on small navigation meshes, and checks where they
 * end up. The fixture builds a yard with a wall; some tests add obstacles or further meshes. An
 * agent is moved either by its own speed during Step or from outside through Move and SetPosition,
 * and both ways must keep it on the mesh and its path up to date. Path requests may wait for later
 * frames, while many answers are expected without a step in between.
 */
#include "engine/navigation/NavAgent.h"

#include "NavTest.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavObstacle.h"

namespace engine {
namespace {

// A floor of 60 x 60 m at a height of 1 m. A wall crosses it and leaves a gap of 5 m at its end.
class NavAgentTest : public NavTest {
 protected:
  NavAgentTest() {
    // The mesh already exists here, because the initializer of m_Yard runs before this body. Its
    // parts are added before it is switched on.
    AddFloor(m_Yard, {0, 1, 0}, {60, 60});
    AddBlock(m_Yard, {10, 2, -5}, {1, 3, 50});
    m_Yard->SetActive(true);
  }
  Ref<NavAgent> AddAgent(const Vector3& position) {
    Ref<Object> object = Object::Create("actor");
    // The position is set before the agent is added, because an agent that is switched on near the
    // mesh moves onto it from where it stands.
    object->SetPosition(position);
    return object->AddComponent<NavAgent>();
  }
  void Step(int frames = 1) {
    for (int i = 0; i < frames; ++i) m_Application.Step(0.02);
  }

  Ref<Object> m_Yard = AddMesh();
};

TEST_F(NavAgentTest, StandsOnTheMeshWhileSwitchedOnNearIt) {
  Ref<NavAgent> agent = AddAgent({2, 0, 3});
  Object& object = agent->GetObject();
  EXPECT_TRUE(agent->IsOnMesh());
  EXPECT_EQ(object.Position(), Vector3(2, 1, 3));
  agent->SetEnabled(false);
  // An agent that is switched off leaves its object alone, so the object can be put above the
  // floor and stays there.
  object.SetPosition({2, 2, 4});
  Step();
  EXPECT_FALSE(agent->IsOnMesh());
  EXPECT_EQ(object.Position(), Vector3(2, 2, 4));
  agent->SetEnabled(true);
  EXPECT_EQ(object.Position(), Vector3(2, 1, 4));

  object.SetPosition({2, 50, 4});  // moves it off the floor
  Step();
  EXPECT_FALSE(agent->IsOnMesh());
  EXPECT_EQ(object.Position(), Vector3(2, 50, 4));
  // Back near the floor, the agent is on the mesh again at once, without a step.
  object.SetPosition({-20, 2, -20});
  EXPECT_TRUE(agent->IsOnMesh());
  EXPECT_EQ(object.Position(), Vector3(-20, 1, -20));
  m_Yard->SetActive(false);
  EXPECT_FALSE(agent->IsOnMesh());
  // Without a mesh a move has no effect.
  agent->Move({1, 0, 0});
  EXPECT_EQ(object.Position(), Vector3(-20, 1, -20));
  m_Yard->SetActive(true);
  EXPECT_TRUE(agent->IsOnMesh());
}

TEST_F(NavAgentTest, MovesSlideAlongWallsAndNeverThrough) {
  Ref<NavAgent> agent = AddAgent({8, 1, 0});
  // The moves add up to 10 in x and 5 in z. The wall's face at 9.5 stops x about 0.3 before it,
  // while z must still cover its full 5.
  for (int i = 0; i < 100; ++i) agent->Move({0.1f, 0, 0.05f});
  const Vector3 position = agent->GetObject().Position();
  EXPECT_NEAR(position.x, 9.2f, 0.1f);
  EXPECT_NEAR(position.z, 5, 0.3f);
  EXPECT_EQ(position.y, 1);
}

TEST_F(NavAgentTest, PastATreeNobodySlowsDownOrTurnsBack) {
  const Vector3 tree(-10, 1, 0);
  Ref<Object> trunk = Object::Create("trunk");
  trunk->SetPosition(tree);
  trunk->AddComponent<NavObstacle>()->SetBox({}, {0.8f, 3, 0.8f});
  Ref<NavAgent> agent = AddAgent({0, 1, 0});
  for (int degrees = 0; degrees < 360; degrees += 15) {
    const Vector3 way = Quaternion::Euler(0, float(degrees), 0) * Vector3::Forward;
    // The trunk reaches 0.4 to each side of its centre, so these lanes run from a head-on meeting
    // to passing clear of it.
    for (float beside = -0.8f; beside < 0.9f; beside += 0.1f) {
      // Starts 3 m before the tree. The second vector is at right angles to the way and shifts the
      // lane sideways.
      agent->Warp(tree - way * 3 + Vector3(way.z, 0, -way.x) * beside);
      // Sixty moves of 0.1 m are enough to go from 3 m before the tree to 3 m behind it.
      for (int i = 0; i < 60; ++i) {
        const Vector3 from = agent->GetObject().Position();
        agent->Move(way * 0.1f);
        const Vector3 step = agent->GetObject().Position() - from;
        // A step may lose 1 cm at most against the wanted direction, and must cover more than 3 cm
        // of its 10 in some direction.
        ASSERT_GT(Dot(step, way), -0.01f) << degrees << " degrees, " << beside << " m beside it";
        ASSERT_GT(step.Length(), 0.03f) << degrees << " degrees, " << beside << " m beside it";
      }
    }
  }
}

TEST_F(NavAgentTest, AWarpLandsOnTheMeshAtOnce) {
  Ref<NavAgent> agent = AddAgent({0, 1, 0});
  EXPECT_TRUE(agent->SetDestination({5, 1, 5}));
  EXPECT_TRUE(agent->Warp({20, 3, 10}));
  EXPECT_EQ(agent->GetObject().Position(), Vector3(20, 1, 10));
  // A warp drops the path that was planned from the old place.
  EXPECT_FALSE(agent->HasPath());
  EXPECT_TRUE(agent->Warp({10, 1, 0}));  // into the wall
  // Half the wall's thickness and the agent's distance from it make 0.5 + 0.3 = 0.8. Either side
  // will do.
  EXPECT_NEAR(std::fabs(agent->GetObject().Position().x - 10), 0.8f, 0.1f);
  const Vector3 last = agent->GetObject().Position();
  // Too far from the mesh to land, so the warp is refused and the agent stays where it was.
  EXPECT_FALSE(agent->Warp({200, 1, 0}));
  EXPECT_EQ(agent->GetObject().Position(), last);
  EXPECT_TRUE(agent->IsOnMesh());
}

TEST_F(NavAgentTest, ADestinationAwayFromTheMeshIsRefused) {
  Ref<NavAgent> agent = AddAgent({0, 1, 0});
  EXPECT_FALSE(agent->SetDestination({200, 1, 0}));
  EXPECT_FALSE(agent->HasPath() || agent->IsPathPending());
  EXPECT_TRUE(agent->SetDestination({5, 1, 0}));
  // Too high above the floor. A refused destination leaves the earlier one in force.
  EXPECT_FALSE(agent->SetDestination({0, 9, 0}));
  EXPECT_EQ(agent->Destination(), Vector3(5, 1, 0));
  // From here on the destination is fine but the agent itself is off the mesh, and later switched
  // off, which also refuses it.
  agent->GetObject().SetPosition({0, 40, 0});
  EXPECT_FALSE(agent->SetDestination({5, 1, 0}));
  agent->SetEnabled(false);
  EXPECT_FALSE(agent->SetDestination({5, 1, 0}));
}

TEST_F(NavAgentTest, WalksToItsDestinationUnlessItIsStopped) {
  Ref<NavAgent> agent = AddAgent({0, 1, 20});
  agent->Speed = 5;
  ASSERT_TRUE(agent->SetDestination({20, 1, 20}));
  EXPECT_TRUE(agent->HasPath());
  // Fifty frames of 0.02 s are one second, so a speed of 5 covers about 5 m.
  Step(50);
  EXPECT_NEAR(agent->GetObject().Position().x, 5, 0.2f);
  EXPECT_NEAR(agent->GetObject().Forward().x, 1, 0.1f);
  // Stopping halts the agent but keeps its path, so it can go on without a new destination.
  agent->SetStopped(true);
  const Vector3 stopped = agent->GetObject().Position();
  Step(50);
  EXPECT_EQ(agent->GetObject().Position(), stopped);
  EXPECT_TRUE(agent->HasPath());
  agent->SetStopped(false);
  // About 15 m remain and 170 frames allow 17, so the agent arrives with time to spare. It ends
  // exactly on the destination and drops the path.
  Step(170);
  EXPECT_EQ(agent->GetObject().Position(), Vector3(20, 1, 20));
  EXPECT_FALSE(agent->HasPath());
}

TEST_F(NavAgentTest, WithoutSpeedItPlansAndOthersMoveIt) {
  Ref<NavAgent> agent = AddAgent({0, 1, 0});
  Object& object = agent->GetObject();
  // With no speed the agent still plans but does not follow its path, which leaves the movement to
  // the test.
  agent->Speed = 0;
  ASSERT_TRUE(agent->SetDestination({20, 1, 0}));
  Step(10);
  EXPECT_EQ(object.Position(), Vector3(0, 1, 0));
  // The agent must reach the corners in order, however it is moved.
  std::vector<Vector3> corners;
  for (int i = 0; i < 2000 && Distance(object.Position(), agent->Destination()) > 0.1f; ++i) {
    const Vector3 target = agent->SteeringTarget();
    // Small shifts of the target are ignored, and only one more than 0.5 m from the last counts as
    // a new corner.
    if (corners.empty() || Distance(corners.back(), target) > 0.5f) corners.push_back(target);
    const Vector3 step = (target - object.Position()).Normalized() * 0.1f;
    // Alternates between the two ways of moving an agent, since both must advance it along the
    // path.
    if (i % 2 == 0) {
      agent->Move(step);
    } else {
      object.SetPosition(object.Position() + step);
    }
    Step();
  }
  // Two corners lead round the end of the wall, near z = 20, and the third is the destination.
  ASSERT_EQ(corners.size(), 3u);
  EXPECT_NEAR(corners[0].z, 20, 0.6f);
  EXPECT_EQ(corners.back(), Vector3(20, 1, 0));
  EXPECT_TRUE(agent->HasPath());
  // An agent without speed keeps its path even at the destination, until it is cleared. The
  // steering target is then its own position.
  agent->ClearPath();
  EXPECT_FALSE(agent->HasPath());
  EXPECT_EQ(agent->SteeringTarget(), object.Position());
}

TEST_F(NavAgentTest, PushedFarOffItFindsAnotherWay) {
  Ref<NavAgent> agent = AddAgent({8, 1, 0});
  agent->Speed = 0;
  ASSERT_TRUE(agent->SetDestination({20, 1, 0}));
  EXPECT_GT(agent->SteeringTarget().z, 15);
  // The old path led round the wall. From this side the destination is in plain view, so a new
  // path goes straight there.
  agent->GetObject().SetPosition({12, 1, 0});  // to the other side of the wall
  EXPECT_EQ(agent->SteeringTarget(), Vector3(20, 1, 0));
  agent->GetObject().SetPosition({13, 1, 4});
  EXPECT_EQ(agent->SteeringTarget(), Vector3(20, 1, 0));
  // Pushes the agent into the wall in small steps. It must stay on its side.
  for (int i = 0; i < 50; ++i) {
    // Fifty pushes of 0.2 m would carry the agent 10 m, right through the wall. It must stop 0.3 m
    // before the near face at 10.5.
    agent->GetObject().SetPosition(agent->GetObject().Position() - Vector3(0.2f, 0, 0));
    Step();
  }
  EXPECT_NEAR(agent->GetObject().Position().x, 10.8f, 0.1f);
}

TEST_F(NavAgentTest, ObstaclesChangeThePath) {
  Ref<Object> fence = Object::Create("fence");
  fence->SetPosition({0, 1, 0});
  // Switched off before the obstacle is added, so the first path can run straight through this
  // place.
  fence->SetActive(false);
  fence->AddComponent<NavObstacle>()->SetBox({}, {10, 2, 1});
  Ref<NavAgent> agent = AddAgent({0, 1, -10});
  agent->Speed = 0;
  ASSERT_TRUE(agent->SetDestination({0, 1, 10}));
  EXPECT_EQ(agent->SteeringTarget(), Vector3(0, 1, 10));
  fence->SetActive(true);
  // The path is checked after a step that follows the fence's appearance. It then bends round
  // either end, at 5 + 0.3 = 5.3 from the middle.
  Step();
  EXPECT_NEAR(std::fabs(agent->SteeringTarget().x), 5.3f, 0.5f);
  fence->SetActive(false);
  agent->SetDestination({0, 1, 10});
  EXPECT_EQ(agent->SteeringTarget(), Vector3(0, 1, 10));
  // A fence that appears on an agent pushes it aside.
  fence->SetPosition({0, 1, -10});
  fence->SetActive(true);
  Step();
  // The fence is 1 m deep, so its edge and the agent's distance make 0.5 + 0.3 = 0.8, to either
  // side.
  EXPECT_NEAR(std::fabs(agent->GetObject().Position().z + 10), 0.8f, 0.2f);
}

TEST_F(NavAgentTest, KeepsToItsAreas) {
  Ref<Object> field = AddMesh();
  AddFloor(field, {100, 0, 0}, {20, 20});
  // The strip is longer than the floor is wide, so there is no way round it.
  AddBlock(field, {100, 0, 0}, {2, 1, 30}, NavArea::LowObstacle);
  field->SetActive(true);
  for (const uint32_t areas : {AllNavAreas, NavAreaMask(NavArea::Walkable)}) {
    Ref<NavAgent> agent = AddAgent({95, 0, 0});
    agent->AreaMask = areas;
    for (int i = 0; i < 100; ++i) agent->Move({0.1f, 0, 0});
    // With all areas the agent covers the full 10 m, from 95 to 105. Otherwise it stops before the
    // strip's edge, at 99 - 0.3 = 98.7.
    EXPECT_NEAR(agent->GetObject().Position().x, areas == AllNavAreas ? 105 : 98.7f, 0.15f);
  }
}

TEST_F(NavAgentTest, ManyRequestsAreServedOverAFewFrames) {
  std::vector<Ref<NavAgent>> agents;
  for (int i = 0; i < 600; ++i) {
    // The agents stand 6 cm apart from x = -29 to about 7, all on the near side of the wall, so
    // each needs a path round it.
    agents.push_back(AddAgent({-29 + 0.06f * float(i), 1, -20}));
    agents.back()->Speed = 0;
    ASSERT_TRUE(agents.back()->SetDestination({20, 1, -20}));
  }
  const auto waiting = [&] {
    return std::count_if(agents.begin(), agents.end(),
                         [](const Ref<NavAgent>& agent) { return agent->IsPathPending(); });
  };
  // There are too many requests to serve at once, but the first one already has its path.
  EXPECT_GT(waiting(), 0);
  EXPECT_TRUE(agents.front()->HasPath());
  // Waiting agents may be destroyed, lose their request or change it. None of this may disturb the
  // requests of the others, such as number 580 below.
  agents.back()->GetObject().DestroyNow();
  agents.pop_back();
  agents.back()->ClearPath();
  agents[590]->SetDestination({0, 1, -20});  // changes its destination while it waits
  for (int i = 0; i < 100 && waiting() > 0; ++i) Step();
  EXPECT_EQ(waiting(), 0);
  EXPECT_FALSE(agents.back()->HasPath());
  EXPECT_EQ(agents[590]->Destination(), Vector3(0, 1, -20));
  EXPECT_EQ(agents[580]->Destination(), Vector3(20, 1, -20));
}

TEST_F(NavAgentTest, AnObstacleThatComesDownOnThoseWhoWaitTakesNoPathFromThem) {
  std::vector<Ref<NavAgent>> agents;
  for (int i = 0; i < 600; ++i) {
    agents.push_back(AddAgent({-29 + 0.06f * float(i), 1, -20}));
    agents.back()->Speed = 0;
    agents.back()->SetDestination({20, 1, -20});
  }
  ASSERT_TRUE(agents.back()->IsPathPending());
  Ref<Object> crate = Object::Create("crate");
  crate->SetPosition({0, 1, -20});
  // The crate covers x from -15 to 15 and so lands on many of the agents while later ones still
  // wait for a path. Being pushed aside must not cost them their request.
  crate->AddComponent<NavObstacle>()->SetBox({}, {30, 2, 2});
  for (int i = 0; i < 100; ++i) Step();
  for (const Ref<NavAgent>& agent : agents) ASSERT_TRUE(agent->HasPath());
}

TEST_F(NavAgentTest, ArrivesWhereverItIsSent) {
  // The fixed seed repeats the same draws in each run, so a failing journey can be found again by
  // its number.
  Random random(34);
  Ref<Object> town = AddMesh();
  AddFloor(town, {200, 0, 200}, {160, 160});
  const auto somewhere = [&] {
    // Stays 1 m inside the edges of the floor, which runs from 120 to 280.
    return Vector3(random.NextFloat(121, 279), 0, random.NextFloat(121, 279));
  };
  for (int i = 0; i < 150; ++i) {
    AddBlock(town, somewhere(), {random.NextFloat(0.4f, 2), 2, random.NextFloat(0.4f, 12)},
             NavArea::NotWalkable, random.NextFloat(0, 360));
  }
  town->SetActive(true);
  for (int i = 0; i < 60; ++i) {
    Ref<NavAgent> agent = AddAgent(somewhere());
    agent->SetDestination(somewhere());
    // A path disappears on arrival. The limit of 4000 frames is 80 s of game time and catches an
    // agent that is stuck or walks in circles.
    for (int frame = 0; frame < 4000 && agent->HasPath(); ++frame) Step();
    EXPECT_FALSE(agent->HasPath()) << "journey " << i;
    // Removed at once, so that agents of earlier journeys do not pile up in the town.
    agent->GetObject().DestroyNow();
  }
}

}  // namespace
}  // namespace engine
