// What a league match has brought in the ranking of an event; the last screen after it.
#include "api/ColorDef.h"
#include "api/Match.h"
#include "engine/ui/Kit.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "model/open/Season.h"
#include "shell/auto/Flow.h"
#include "shell/match/MatchUtil.h"
#include "shell/match/Route.h"
#include "shell/scene/Screen.h"
#include "ui/CellParts2Steps.h"
#include "widgets/Tag.h"

namespace Palvo::Scenes::MatchPoint {
namespace {

using HttpRequest::Match::SSvEventLeagueRankingResult;

// The points of this match, in large words.
struct Gain : Component, OwnLook {
    ELEMENT(Label, mTitleText);
    ELEMENT(Label, mGetPointTxt);
    ELEMENT(Label, mGetPointLblTxt, text("league_point_get_point"));
    void Dress() override;
};

// The best season so far, which may be this one.
struct Best : Component, OwnLook {
    ELEMENT(Label, mTitleText, text("league_point_best_point"));
    ELEMENT(Tag, mNewRecord, text("league_point_new_record"));
    ELEMENT(Label, mValueText);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mResultInfoTitle, text("league_point_title"));
    ELEMENT(Gain, mGain);
    ELEMENT(Label, mBreakdownTitle, text("league_point_break_down"), heading);
    ELEMENT(CellParts2Steps, mVictoryPoint);
    ELEMENT(CellParts2Steps, mBonus);
    ELEMENT(CellParts2Steps, mGiantKilling);
    ELEMENT(CellParts2Steps, mTotalPoint);
    ELEMENT(CellParts2Steps, mRank);
    ELEMENT(Best, mBestPoint);
    ELEMENT(Button, mButtonNextPi, text("common_next"), filled);

    Callback<> onSeen;  // called when the page has come in
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        onSeen();
    }
};

class Scene : public Screen<Builder, View> {
    // The screens before this one have counted the money, so the header may show it.
    void Load() override { mBuilder->mModel->MatchResourceInfoSet(); }

    void Show() override {
        const SSvEventLeagueRankingResult& result = *mBuilder->mModel->leagueRankingResult;
        auto points = [](CellParts2Steps& cell, const char* what, int value) {
            cell.UpdateView(T(what), T("league_point_point", value));
        };

        mView->mGain->mTitleText->SetText(Shared::MatchUtil::GetMatchName(*mBuilder->mModel));
        mView->mGain->mGetPointTxt->SetText(T("league_point_point", result.gain_score_total));
        points(*mView->mVictoryPoint, "league_point_victory_point", result.gain_score_result);
        points(*mView->mBonus, "league_point_bonus", result.gain_score_diff);
        points(*mView->mGiantKilling, "league_point_giant_killing", result.gain_score_giant_kill);
        points(*mView->mTotalPoint, "league_point_total_point", result.total_score);
        mView->mRank->UpdateView(T("league_point_rank"), T("league_common_rank", result.ranking_rank));
        mView->mBestPoint->mValueText->SetText(T("league_point_point", result.ranking_score));
        mView->mBestPoint->mNewRecord->SetActive(false);

        mView->mButtonNextPi->onClick = bind(this, &Scene::Close);

        // A new record is announced last: after the cheer for a giant killing, if there is one.
        Callback<> announceRecord =
            bind(mView.get(), [this, isBest = result.is_update_best == 1] { mView->mBestPoint->mNewRecord->SetActive(isBest); });
        if (result.gain_score_giant_kill < 1) {
            mView->onSeen = announceRecord;
            return;
        }
        auto cheer = New<GiantKilling::Builder>();
        cheer->mOnCloseClickedCb = announceRecord;
        cheer->AddScene();
    }

    // The button "next" and the back key both call this. The match is over, so they lead on.
    void OnBack2PreviousScene() override { Shared::MatchUtil::ChangeNextScene(*this, mBuilder->mModel); }

    // Of all that goes on by itself, only the season has league matches.
    Routine CoAutoScheduling() override {
        if (AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::KLD_LEAGUE)
            co_await AutoScheduling::Tap(mView->mButtonNextPi);
    }
};

// ---- Looks

void Gain::Dress() {
    using namespace engine::kit;
    column(plate(node()), {.x = kMargin, .y = kMargin}, 4);
    say(mTitleText, 28, kSoft);
    shout(mGetPointTxt, 96);
    say(mGetPointLblTxt, 24, kSoft, kCenter, kRegular);
}

void Best::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.x = kMargin, .y = 12}, kGap);
    say(mTitleText, 28, kSoft, kLeft, kRegular);
    room(*mTitleText.node(), {.width = 0, .minWidth = 100, .growX = 1});
    say(mNewRecord, 24, ColorDef::TextColor_White);
    mNewRecord->SetPlate(ColorDef::TextColor_Pink);
    say(mValueText, 28, kWhite, kRight, kRegular);
}

SCREEN("Prefabs/Match/match_point_settlement", .footer = false, .canTopUp = false, .backButton = false)

}  // namespace
}  // namespace Palvo::Scenes::MatchPoint
