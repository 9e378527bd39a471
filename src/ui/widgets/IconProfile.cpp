/*
 * Shows a player's picture, rank, name and level, and reports presses. Init stores the data and
 * sets everything from it, while SetImageOnly changes just the two pictures later. Both go through
 * m_Data, which ShowPictures reads and the button passes on.
 */
#include "ui/widgets/IconProfile.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace ui {

REGISTER_CLASS(IconProfile, "Zarn.Vorn.Ui.IconProfile");

namespace {

using Sprites = std::vector<engine::Shared<engine::Sprite>>;

// An index outside the list leaves the present sprite in place and logs the complaint.
void Show(engine::Image& image, const Sprites& sprites, int32_t index, const char* complaint) {
  if (index >= 0 && index < int32_t(sprites.size())) {
    image.Sprite = sprites[std::size_t(index)];
  } else {
    engine::LogWarning(complaint);
  }
}

}  // namespace

void IconProfile::Init(const Data& data, EventOnDownBtn callbackBtn) {
  m_Data = data;
  ShowPictures();
  SetUIDetail(data.namePlayer, data.levelPlayer);
  if (iconHost) iconHost->SetActive(data.isHost);
  SetBtn(std::move(callbackBtn));
}

void IconProfile::SetImageOnly(int32_t indexGender, int32_t indexRank) {
  m_Data.indexGender = indexGender;
  m_Data.indexRank = indexRank;
  ShowPictures();
}

void IconProfile::ShowPictures() {
  // Genders count from 1 and sprites from 0: 2 shows sprite 1, while 0 gives -1, which is logged
  // and replaced by 0.
  int32_t avatar = m_Data.indexGender - 1;
  if (avatar < 0) {
    engine::LogWarning("!!IconProfile : indexGender is -1 not match length array");
    avatar = 0;
  }
  Show(*imgProfile, spProfiles, avatar,
       "!!IconProfile : indexGender more than length sprite array");
  if (!imgRank) return;
  Show(*imgRank, spRanks, m_Data.indexRank,
       "!!IconProfile : indexFrameRank more than length sprite array");
}

void IconProfile::SetUIDetail(const std::string& name, int32_t level) {
  if (txtName) txtName->SetPlainText(name);
  if (txtLevel) txtLevel->Text = level != 0 ? engine::Format("Lv.{0:N0}", level) : "";
}

void IconProfile::SetBtn(EventOnDownBtn callbackBtn) {
  if (!btnProfile) return;
  // Drops the handler of an earlier call, or one press would run both.
  btnProfile->OnClick.RemoveAll(this);
  btnProfile->GetObject().SetActive(bool(callbackBtn));
  if (!callbackBtn) return;
  // The data is copied at the press, so it includes what SetImageOnly has changed since.
  btnProfile->OnClick.Add(
      this, [this, callbackBtn = std::move(callbackBtn)] { callbackBtn(Data(m_Data)); });
}

}  // namespace ui
