#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace ui {

// A player's picture with the frame of the rank, the name and the level. It can be a button.
class IconProfile : public engine::Component {
 public:
  struct Data {
    int32_t indexGender = 0;  // 1 or 2
    std::string namePlayer;
    int32_t levelPlayer = 0;
    int32_t indexRank = 0;
    bool isHost = false;
  };
  using EventOnDownBtn = std::function<void(const Data&)>;

  engine::Ref<engine::Image> imgProfile;
  std::vector<engine::Shared<engine::Sprite>> spProfiles;  // one for each gender
  engine::Ref<engine::Image> imgRank;
  std::vector<engine::Shared<engine::Sprite>> spRanks;
  engine::Ref<engine::Object> iconHost;
  engine::Ref<engine::Label> txtName;
  engine::Ref<engine::Label> txtLevel;
  engine::Ref<engine::Button> btnProfile;
  FIELDS(imgProfile, spProfiles, imgRank, spRanks, iconHost, txtName, txtLevel, btnProfile)

  void Init(const Data& data, EventOnDownBtn callbackBtn = nullptr);
  void SetImageOnly(int32_t indexGender, int32_t indexRank);
  // A missing name and level 0 are not shown.
  void SetUIDetail(const std::string& name, int32_t level);
  // Without a callback, it is not a button.
  void SetBtn(EventOnDownBtn callbackBtn);

 private:
  void ShowPictures();

  Data m_Data;
};

}  // namespace ui
