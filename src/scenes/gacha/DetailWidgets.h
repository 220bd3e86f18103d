#pragma once

#include "engine/ui.h"
#include "engine/ui/Template.h"
#include "model/open/Gacha.h"
#include "widgets/Banner.h"
#include "widgets/MultiIcon.h"
#include "widgets/Tag.h"

// What stands around the stage of a gacha, and on the screen of a box.
namespace Palvo::Scenes::Gacha::Detail {

using PrizeCells = Array<Ref<HttpRequest::SSvPrizeDialogCell>>;

bool IsTicketGacha(const GachaRef& gacha);
bool HasStepBonus(const GachaRef& gacha);
bool HasTotalBonus(const GachaRef& gacha);

// A banner with the name and the term of what it offers.
struct TitledBanner : Component, OwnLook {
    ELEMENT(Shared::Banner, mBannerImg, banner);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mTermTxt);

    void Set(const String& picture, const String& name, const String& term, const Callback<>& onClick);
    Callback<>& onClick() const;
    void Dress() override;
};

// The banner of a gacha, with two buttons beside it. The first opens what can be drawn. The second opens the odds; on the screen
// of a box, it fills the box up again.
struct BannerHeader : Component, OwnLook {
    ELEMENT(TitledBanner, mBanner);
    ELEMENT(Button, mContentBtnPi, text("gacha_label_contents_list"));
    ELEMENT(Button, mSecondBtnPi, text("gacha_label_provision_percentage"));

    void HeadViewMake(const GachaRef& gacha, const Callback<>& onContents, const Callback<>& onSecond);
    void Dress() override;
};

// A button for each way to draw, with its price.
struct GachaBtn : Component, OwnLook {
    ELEMENT(Button[3], mExecBtn, filled, say(""));
    ELEMENT(Tag[3], mPriceTxt);

    void GachaBtnMake(const GachaRef& gacha, const Array<GachaButtonRef>& buttons, const Callback<int>& onClick);
    Button* GachaTutorialBtn() const;  // the first button that is seen, or nullptr
    void Dress() override;
};

// How many of its tickets the user has; hidden for a gacha that takes none.
class TicketHolder : public Tag {
public:
    void TicketViewMake(const GachaRef& gacha, const HeldItems& itemList);
};

// A bonus that comes with draws: its prizes, and a few words about them.
struct BonusPanel : Component, OwnLook {
    struct BonusDetail {
        String mTitle;
        PrizeCells mPrizes;
        String mPrizeName;
        String mInfoTitle, mInfoValue;  // such as how many draws are left until the bonus
    };
    ELEMENT(Shared::MultiIcon2[3], mBonusIcons);
    ELEMENT(Label, mTitleText);
    ELEMENT(Label, mDetailText);
    ELEMENT(Label, mInfoText);

    static BonusDetail TotalOf(const HttpRequest::SSvGacha& gacha);  // the bonus for a total number of draws
    void Show(const BonusDetail& detail);
    void Dress() override;
};

// The bonuses of a gacha. It is hidden when there are none.
struct BonusFooter : Component, OwnLook {
    ELEMENT(BonusPanel[2], mBonusPanels);
    ELEMENT(Button, mBonusInfoBtnPi, text("gacha_bonus_info_btn"));

    void BonusViewMake(const GachaRef& gacha);
    void Dress() override;
};

void OpenBonusInfo(const GachaRef& gacha);

void Darken(Button& button);  // to be called in a Dress(), so that only the buttons that draw are bright

}  // namespace Palvo::Scenes::Gacha::Detail
