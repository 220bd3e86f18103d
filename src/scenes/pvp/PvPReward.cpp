// What an arena match has brought.
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "scenes/pvp/Panels.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::PvPReward {
namespace {

// Stands where there is no number or outcome to show: for a rate of 0, and for a giantKilling
// value other than 1 or 2.
constexpr const char* kNone = "－";

// Something that may have added to the arena rings that the user gets, and by how much.
struct Bonus : Component {
    ELEMENT(Label, mNameTxt, span(.44f));
    ELEMENT(Label, mNumTxt, span(.32f));
    ELEMENT(Label, mRateTxt, span(.2f));

    // `name` is a text key and is translated here, while `state` is shown as it comes, so the
    // caller has to pass finished text.
    void Set(const char* name, const String& state, int rate) {
        mNameTxt->SetText(T(name));
        mNumTxt->SetText(state);
        // A rate of 15 reads "15%". A rate of 0 gets the dash, so a bonus that added nothing
        // doesn't read "0%".
        mRateTxt->SetText(rate ? Format::text("{0}%", rate) : String(kNone));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("pvp_match_reward_title"));
    ELEMENT(MatchPvP::Standing, mStanding);
    ELEMENT(Node, mGains);
    ELEMENT(Label, mRingLblTxt, text("pvp_match_reward_ring_title"), in(mGains));
    ELEMENT(Label, mRingText, in(mGains));
    ELEMENT(Label, mBonusLblTxt, text("pvp_match_reward_bonus_title"), in(mGains));
    ELEMENT(Label, mBonusText, in(mGains));
    ELEMENT(Node, mBreakdown);
    ELEMENT(Label, mBonusBreakdownTitle, text("pvp_match_reward_breakdown_title"), in(mBreakdown));
    ELEMENT(Bonus, mStreak, in(mBreakdown));
    ELEMENT(Bonus, mGiantKilling, in(mBreakdown));
    ELEMENT(Bonus, mPremiumPass, in(mBreakdown));
    ELEMENT(Button, mPosBtnPi, text("pvp_match_reward_ok"), filled);
};

// Fills the view once from the match model and sends nothing to the server itself. The OK button
// goes through Close(), which ends in OnBack2PreviousScene() below.
class Scene : public Screen<Builder, View> {
    void Show() override {
        SetBackKeyType(Normal);  // the device's back key acts as OK, though the header has no button for that

        const MatchResultModel& match = *mBuilder->mModel;
        MatchPvP::Standing& standing = *mView->mStanding;
        standing.mDivisionIconPi->LoadWithBase(match.ArenaDivisionId);
        standing.mDivisionTxt->SetText(match.ArenaDivisionName);
        standing.SetRateIcon(match.arena_trophy_result != 0);
        // Only the plus sign has to be added, since a negative number brings its own minus: 12
        // gives "+12", 0 gives "+0" and -8 gives "-8".
        String change = Format::text(match.addArenaPoint >= 0 ? "+{0}" : "{0}", match.addArenaPoint);
        standing.mRankTxt->SetText(T("pvp_match_reward_rate_text", match.newArenaPoint, change));
        standing.SetCaption(T("pvp_match_reward_rate_title"));
        standing.mLiftInfoPi->Show(match.arenaStatus);  // whether he goes up or down a division

        mView->mRingText->SetText(Format::text("{0}", match.addRingNum));
        // The server's text is shown as it is; an empty one is replaced by the line for no bonus.
        mView->mBonusText->SetText(match.bouns.empty() ? T("pvp_match_reward_no_bonus") : match.bouns);

        constexpr int kSucceeded = 1, kFailed = 2;
        // Three outcomes: 1 is success, 2 is failure, and any other value falls through to the
        // dash.
        String killing = match.giantKilling == kSucceeded ? T("pvp_match_reward_sucsses")
                         : match.giantKilling == kFailed  ? T("pvp_match_reward_failure")
                                                          : String(kNone);
        bool hasPass = match.premium_pass_state == 1;
        mView->mStreak->Set("pvp_match_reward_streak_title", Format::text("{0}", match.chain), match.chain_win_rate);
        mView->mGiantKilling->Set("pvp_match_reward_giantkilling_title", killing, match.giant_killing_rate);
        mView->mPremiumPass->Set("pvp_match_reward_premiumpass_title",
            T(hasPass ? "pvp_match_reward_premiumpass_acquired" : "pvp_match_reward_premiumpass_not_acquired"),
            match.premium_pass_rate);
        mView->mPosBtnPi->onClick = bind(this, &Scene::Close);
    }

    // Takes the place of the plain way back: the same match model is handed on to
    // ChangeNextScene(), which gets this scene to leave from.
    void OnBack2PreviousScene() override { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }
};

SCREEN("Prefabs/MatchPvP/pvp_earn_reward", .footer = false, .canTopUp = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::PvPReward
