// The secretary presents the bonus campaigns that are running.
#include "api/Home.h"
#include "chara3d/Sim3DChara.h"
#include "model/open/Shop.h"
#include "scenes/shop/Looks.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "widgets/SpeakingSecretary.h"

namespace Palvo::Scenes::CampaignBonusInfo {
namespace {

using namespace HttpRequest::Home;

constexpr int kPresentingCue = 17;

// One line of a cell, gathered first so that the bonuses can be counted before they are put into
// the slots.
struct Bonus {
    String label, value;
};

struct BonusCell : Component, OwnLook {
    ELEMENT(Label, mNameText);
    ELEMENT(Shared::CountDownTimer, mBonusTimer);
    ELEMENT(Fact[2], mDetailArray);

    void Dress() override;

    // Bonuses of 0 or less are left out before the slots are filled, so no gap stays in front:
    // with val_exp 0 and val_coin 50, the coin bonus is the first entry.
    void PopulateData(const SSvCampaignBonusInfo& campaign) {
        mNameText->SetText(campaign.name);
        // The "[time]" is added here in code, so the translated text must not bring its own.
        mBonusTimer->StartTimer(int64_t(campaign.end_tm), T("bonus_info_limit_list") + "[time]", T("bonus_info_end"));
        Array<Bonus> bonuses(0);
        if (campaign.val_exp > 0) bonuses.add({T("bonus_info_label_exp"), T("bonus_info_value", campaign.val_exp)});
        if (campaign.val_coin > 0) bonuses.add({T("bonus_info_label_coin"), T("bonus_info_value", campaign.val_coin)});
        if (campaign.val_combi > 0) {  // teamwork
            // A hidden value still leaves its label, so the user learns of the bonus but not how
            // big it is.
            String value = campaign.val_combi_hide ? String("") : T("bonus_info_value", campaign.val_combi);
            bonuses.add({T("bonus_info_label_combi"), value});
        }
        // A campaign with all three values above 0 gives three entries for the two slots of
        // mDetailArray, which is noted in the log.
        if (bonuses.size() > mDetailArray.size()) logWarning("ボーナス内容の表示は2種類までです。");
        FillSlots(
            mDetailArray, bonuses, [](Fact& detail, Bonus& bonus) { detail.Set(bonus.label, bonus.value, palette::kBonus); });
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("bonus_info_title"));
    ELEMENT(Shared::SpeakingSecretary, mSecretary, top);
    ELEMENT(List<BonusCell>, mCellArray, text("bonus_info_no_list"), icon("info"));

    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        // With no campaign listed there is nothing to present, and it stays silent. The sound
        // comes from the Personnel set that Load() asks for.
        if (mCellArray->count()) Sound::PalvoSound::Play(AbName::SE::Personnel, kPresentingCue);
    }
};

class Scene : public Screen<Builder, View> {
    // The reply is kept in mResponseCache, which Show() reads without a null check, so the request
    // must be a job of Load() that is done before Show() runs.
    void Load() override {
        AddJob(CampaignBonusInfoListRequest::Create(), [this](auto reply) { mResponseCache = reply; });
        AddJobLoadSe(AbName::SE::Personnel);
    }

    void Show() override {
        auto& campaigns = mResponseCache->bonus_info_list;
        mView->mCellArray.Show(campaigns, [](BonusCell& cell, SSvCampaignBonusInfo& campaign) { cell.PopulateData(campaign); });
        mView->mSecretary
            ->Say(mResponseCache->secretary_model_id, T(campaigns.empty() ? "bonus_info_message_nothing" : "bonus_info_message"))
            .SetMotionWithTalk(Palvo::Base::Sim3D::Motion::Pleasure);
    }

    Ref<CampaignBonusInfoListResponse> mResponseCache;
};

// ---- Looks

void BonusCell::Dress() {
    using namespace engine::kit;
    column(card(node()), {.x = 20, .y = 14});
    say(mNameText, 30, kInk, kLeft);
    say(mBonusTimer, 22, kFaint, kLeft);
    Node& details = row(box(node(), "Details"));
    // Both slots are named one by one, so a larger mDetailArray needs its new slots placed here,
    // too.
    put(details, mDetailArray[0], mDetailArray[1]);
}

SCREEN("Prefabs/Home/campaign_bonus", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::CampaignBonusInfo
