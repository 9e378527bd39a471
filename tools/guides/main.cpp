// Takes the pictures of the screen guide. For this it plays the game with the stand-ins and a real
// battle server: a visit to the hall, the practice room and a match. Run it in the project's folder
// whenever one of the screens has changed:
//   build/royale_guides en && build/royale_guides th
// The pictures go to content/Picture/Guide/<language>/. Each has the name of its page.

#include <SDL_image.h>

#include <cstdio>
#include <filesystem>
#include <memory>

#include "../../tests/battleground/Battle.h"
#include "battle/actors/VornActorMonster.h"
#include "tutorial/offline/OfflineSession.h"
#include "tutorial/offline/VornControllerOfflineBattle.h"
#include "ui/common/guides/VornLayerNPCDialog.h"

namespace {

using hall::Phone;
using net::ItemGroupType;

// The same 16:9 shape as the 1280x720 that main sets in UI_SIZE. SaveSmaller stretches to this
// size without regard to the proportions of its source.
constexpr int Width = 960;
constexpr int Height = 540;
constexpr int JpegQuality = 82;

// Returns false if one of the files cannot be read or written.
bool SaveSmaller(const std::string& from, const std::string& to) {
  using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
  // SDL_SoftStretchLinear needs two 32-bit surfaces of the same format, so the loaded picture is
  // converted to the format of the small one.
  constexpr auto Format = SDL_PIXELFORMAT_RGBA32;
  const Surface read(IMG_Load(from.c_str()), &SDL_FreeSurface);
  if (!read) return false;
  const Surface large(SDL_ConvertSurfaceFormat(read.get(), Format, 0), &SDL_FreeSurface);
  const Surface small(SDL_CreateRGBSurfaceWithFormat(0, Width, Height, 32, Format),
                      &SDL_FreeSurface);
  return SDL_SoftStretchLinear(large.get(), nullptr, small.get(), nullptr) == 0 &&
         IMG_SaveJPG(small.get(), to.c_str(), JpegQuality) == 0;
}

// Plays one continuous session on two phones, and main calls its four public steps in the order of
// their declaration. Each step starts from the screen on which the previous one ended: Practise
// returns to the hall, for example, because FormParty begins there. Most pictures show what
// m_Player sees, while m_Mate is the partner for friends, party and fights. Take throws if a
// picture cannot be saved, which ends the tour.
class Tour : public battleground::Battle {
 public:
  explicit Tour(const std::string& language) : m_Target("content/Picture/Guide/" + language) {
    std::filesystem::create_directories(m_Target);
    for (Phone* phone : {&m_Player, &m_Mate}) {
      phone->SignIn();
      phone->AwaitHall();
    }
  }

  // Opens one page after another, takes its picture and closes it again before tapping the next
  // button in the hall.
  void VisitHall() {
    m_Mate.Drag("ControllerBackground", {90, -20}, 1);
    m_Player.Wait(1);
    Take("HallGuide");
    m_Player.Tap("FittingRoomButton");
    Take("FittingRoom", 1.5);
    m_Player.Tap("VornLayerCharacterCustomize/CloseButton");
    m_Player.Tap("ClassRoomButton");
    Take("Classroom", 1.5);
    m_Player.Tap("VornLayerClassroom/CloseButton");
    for (const char* button : {"ShopButton", "Toggles/Fashion", "FashionPage/Piece"}) {
      m_Player.Tap(button);
      m_Player.Wait(1);
    }
    Take("AcademyShop", 1);
    m_Player.Tap("VornLayerDovelShop/CloseButton");
    m_Player.Tap("SubMenuButton");
    m_Player.Tap("GachaButton");
    Take("Gachapon", 2);
    m_Player.Tap("VornLayerGachapon/CloseButton");
    m_Player.Tap("SubMenuButton");
    m_Player.Tap("AssignmentButton");
    Take("Assignment", 1.5);
    m_Player.Tap("VornLayerQuest/CloseButton");

    // Friendship is entered on both sides, 1 with 2 and 2 with 1, before the list is opened.
    Lobby().ProfileOf(1).Friends = {2};
    Lobby().ProfileOf(2).Friends = {1};
    m_Player.Tap("FriendsButton");
    Take("FriendMailGift");
    m_Player.Tap("VornLayerCommunityHallFriendList/CloseButton");

    m_Player.Tap("ModeButton");
    Take("GameMode");
    m_Player.Tap("RankedToggle");
    Take("RankBattleRating");
    m_Player.Tap("VornLayerGameMode/CloseButton");
  }

  void Practise() {
    // Page is also the picture's name. The first row switches to weapon 104, taps
    // SkillButtons/Skill3 and takes Fencer.jpg 0.4 seconds later.
    const struct {
      const char* Page;
      int32_t WeaponId;
      const char* Button;
      double Seconds;  // from the tap to the picture
    } classes[] = {{"Fencer", 104, "Skill3", 0.4},    {"Marksman", 122, "Skill1", 0.3},
                   {"Trickster", 128, "Skill1", 0.3}, {"Trader", 134, "Skill3", 1.5},
                   {"Healer", 116, "Skill1", 0.5},    {"Conjurer", 110, "Skill1", 0.7},
                   {"Freshman", 101, "Skill1", 0.3}};
    m_Player.Tap("PracticeRoomButton");
    m_Player.Tap("PracticeRoomChoice");
    m_Player.Tap("SkillInfoButton");
    Take("Statistics");
    m_Player.Tap("VornLayerCharacterInfo/CloseButton");
    m_Player.Tap("VornLayerWeaponPreview/ToggleButton");
    ShowAiming();
    for (int level = 0; level < 2; ++level) m_Player.Tap("VornLayerZoomOption/ToggleButton");
    // Some skills push the targets away, so their positions are restored before each class.
    std::vector<std::pair<battle::MonsterRef, engine::Vector3>> places;
    for (const auto& monster : engine::FindAll<battle::VornActorMonster>()) {
      if (monster->ActorStatistics().IsSpar) places.emplace_back(monster, monster->Position());
    }
    for (const auto& [page, weaponId, button, seconds] : classes) {
      m_Player.Wait(10);  // until the effects of the previous class have ended
      engine::FindFirst<tutorial::VornControllerOfflineBattle>()->Session()->Commands.ChangeClass(
          weaponId);
      // The class is changed first, then the player and the targets go to their places, and the
      // wait lets the scene settle. Each class thus starts its skill from the same arrangement.
      Self(m_Player).WarpTo({18.4F, 0, 22.7F});
      for (const auto& [monster, place] : places) monster->WarpTo(place);
      m_Player.Wait(3);
      m_Player.Tap(std::string("SkillButtons/") + button);
      Take(page, seconds);
    }
    m_Player.Tap("CommunityHallButton");
    m_Player.AwaitHall();
  }

  // The invitation goes out on one phone and is accepted on the other, so the taps of the two
  // phones have to stay in this order.
  void FormParty() {
    m_Player.Tap("InviteBtn");
    Take("PartyInvite");
    m_Player.Tap("InviteButton");
    m_Player.Tap("VornLayerInviteBoard/CloseButton");
    m_Mate.Tap("VornLayerInviteCard/AcceptButton");
    m_Player.Tap("OpenBtn");
    Take("MatchMaking", 2);
  }

  void PlayMatch() {
    // Both phones form one party. ShowResult depends on this, as it spares the winner's party and
    // defeats the others.
    OpenMatch({.Parties = {{&m_Player, &m_Mate}},
               .Bots = 8,
               .Configure = [](data::GameConfigModel& config, data::WorldMap&) {
                 config.SafeZoneStartCountdown = 1000;
               }});
    m_Player.Reach("SkillButtons/Attack");
    Take("BattleLobby", 0.2);
    m_Player.Tap("DropArea");
    Take("GameplayGuide");
    // Both landings are awaited before Place moves anyone. The two then stand about 2.2 apart, at
    // (122, 113) and (120, 112).
    for (Phone* phone : {&m_Player, &m_Mate}) AwaitLanding(*phone);
    Place(m_Mate, 122, 113);
    Place(m_Player, 120, 112);
    Take("BattleIntroduction");
    ShowItems();
    ShowFights();
    ShowResult();
  }

 private:
  // Shows a finger that aims by dragging a skill button.
  void ShowAiming() {
    // The finger stays down while the picture is taken and is lifted afterwards, because the aim
    // is to be seen during the drag. With the button at (600, 100), the finger moves to (650,
    // 170). The short wait separates the touch from the movement.
    const engine::Vector2 button = m_Player.Reach("SkillButtons/Skill1");
    const engine::Vector2 aim = button + engine::Vector2(50, 70);
    engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, button);
    m_Player.Wait(0.2);
    engine::Input::Current().FeedTouch(0, engine::TouchPhase::Moved, aim);
    Take("NoviceGuide");
    engine::Input::Current().FeedTouch(0, engine::TouchPhase::Ended, aim);
    m_Player.Wait(1);
  }

  void ShowItems() {
    constexpr int32_t Milk = 1001, Plasters = 1003, Jacket = 2002, Foil = 103;
    Give(m_Player, Milk, ItemGroupType::Item, 3);
    Give(m_Player, Plasters, ItemGroupType::Item, 2);
    Give(m_Player, Jacket, ItemGroupType::Equipment);
    Give(m_Player, Foil, ItemGroupType::Weapon);
    // Gives the items time to arrive on the phone before the slot is framed and the backpack
    // opened.
    m_Player.Wait(4);
    TakeWithFrame("ConsumableItems", "QuickSlot1");
    m_Player.Tap("BackpackButton");
    Take("Equipment");
    m_Player.Tap("VornLayerInventory/CloseButton");
  }

  void ShowFights() {
    const engine::Vector3 lair = StrongestMonster()->Position();
    // Stands beside the monster and not on it: for a lair at x = 100 and z = 50 this is (97.5,
    // 49), about 2.7 away.
    Place(m_Player, lair.x - 2.5F, lair.z - 1);
    m_Player.Tap("SkillButtons/Attack");
    Take("MapEncounters", 0.3);
    // Returns to the mate, whom PlayMatch placed at (122, 113), to a distance of about 1.
    Place(m_Player, 121, 113.2F);
    Strike(m_Mate);
    Take("KnockedDown", 2);
  }

  void ShowResult() {
    const battle::ActorRef winner = &OnServer(m_Player);
    // The first blow only knocks down, and the second one kills.
    for (int blow = 0; blow < 2; ++blow) {
      for (const auto& [userId, actor] : engine::OrderedMap(data::UserCache()->ActorDict)) {
        const battle::CharacterRef other = battle::FindCharacter(userId);
        // Skips entries without a character, and the winner's own party, which includes the mate.
        if (!other || other->PartyId() == winner->PartyId()) continue;
        // The damage equals the hit points the target has at this moment. They are read anew for
        // the second blow, as the first one has changed them.
        battle::CombatSystem::I().PerformApplyDamage(
            other, {.Caster = winner, .Net = other->Dynamic().HitPoint, .IsIgnoreImmune = true});
      }
    }
    m_Player.Tap("VornLayerResult/StepButton");
    m_Player.Wait(2);
    m_Player.Tap("VornLayerResult/StepButton");
    Take("EvaluationScore", 8);
  }

  // Switches to the battle server, which knows all monsters.
  battle::MonsterRef StrongestMonster() {
    Server();
    battle::MonsterRef strongest;
    for (const auto& [uid, actor] : data::UserCache()->MonsterDict) {
      const battle::MonsterRef monster = battle::FindMonster(uid);
      // Compares the Static() hit points, so a wounded monster does not rank lower. Among equals
      // the first one found stays.
      if (!strongest || monster->Static().HitPoint > strongest->Static().HitPoint)
        strongest = monster;
    }
    return strongest;
  }

  // Takes a picture after this many seconds.
  void Take(const std::string& page, double seconds = 1) {
    // A scale of zero hides these elements. Find may return nothing for them, which is fine here.
    for (const char* figures : {"FrameRate", "VornLayerBuildVersion", "VornLayerSystemStatus"}) {
      if (const auto element = m_Player.Find(figures)) element->SetLocalScale({});
    }
    // This file is overwritten by each picture. Only the smaller JPEG goes to the target folder.
    const std::string frame = m_Folder + "/frame.png";
    m_Player.SavePicture(frame, seconds);
    const std::string file = m_Target + "/" + page + ".jpg";
    const bool isSaved = SaveSmaller(frame, file);
    if (!isSaved) throw std::runtime_error("cannot write " + file);
    std::puts(file.c_str());
  }

  // Takes a picture with the tutorial's frame around an element.
  void TakeWithFrame(const std::string& page, const char* element) {
    m_Player.Reach(element);
    framework::ScreenSet screens;
    engine::Ref<ui::VornLayerNPCDialog> overlay;
    screens.Add("NPCDialog/VornLayerNPCDialog", framework::Shown, overlay);
    // The overlay is used only once the screen set is ready, so Init and the frame have to come
    // after this wait.
    m_Player.WaitFor([&] { return screens.IsReady(); });
    overlay->Init();
    overlay->CallHighlightFocus(engine::RectOf(*m_Player.Find(element)), page);
    Take(page);
    // Removes the overlay again, so that it does not cover the elements the tour taps next.
    screens.DeleteAll();
    m_Player.Wait(0.5);
  }

  std::string m_Target;
  // These initialisers run before the constructor's body, which already signs in both phones.
  Phone& m_Player = AddPhone(true);
  Phone& m_Mate = AddPhone();
};

}  // namespace

int main(int count, char** arguments) {
  // A missing or surplus argument gives an empty language, which fails the test below and leads to
  // the usage text.
  const std::string language = count == 2 ? arguments[1] : "";
  if (language != "en" && language != "th") {
    std::fputs("usage: royale_guides en|th\n", stderr);
    return 2;
  }
  // The last argument decides who wins: 0 keeps a video driver that the caller has set, while 1
  // replaces any UI_SIZE. The environment has to be complete before Tour creates the phones.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("UI_SIZE", "1280x720", 1);
  // Clearing the variable keeps a UI_THAI inherited from the shell from affecting the English
  // pictures.
  language == "th" ? setenv("UI_THAI", "1", 1) : unsetenv("UI_THAI");
  try {
    // The constructor already creates folders and signs in, so it is inside the try block and its
    // exceptions are reported too.
    Tour tour(language);
    tour.VisitHall();
    tour.Practise();
    tour.FormParty();
    tour.PlayMatch();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
