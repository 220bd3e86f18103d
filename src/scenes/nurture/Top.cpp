// The player whom the event offers, before a run has begun.
#include "api/Menu.h"
#include "model/Context2.h"
#include "model/ext/Lookups.h"
#include "scenes/nurture/Portrait.h"
#include "scenes/players/PlayerStage.h"
#include "shell/Guide.h"
#include "widgets/Banner.h"

namespace Palvo::Scenes::StarChallenge::Top {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Shared::Banner, mBanner, top, banner);
    ELEMENT(BasicInfoSection, mBasicInfo);
    ELEMENT(Node, mPlaystyle);
    ELEMENT(Label, mPlaystyleTxt, text("common_playstyle"), note, in(mPlaystyle));
    ELEMENT(PlayerDetailTop::PanelPlayStyle, mPanelPlayStyle, in(mPlaystyle));
    ELEMENT(Label, mCommentTxt, in(mPlaystyle));
    ELEMENT(Button, mStartBtn, text("event_starchallenge_top_start_btn"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // The reply is kept in mResponseCache, from which Show and both buttons of the flow take
        // their data.
        AddJob(EventNurtureTopRequest::Create(), [this](auto reply) {
            mResponseCache = reply;
            Context2::SetStarChallengeUniform(reply->uniform);
            LoadBackgroundAndMusic(*this, reply->bg_img);
            // The figure needs the reply's player, so it is requested only from within this
            // callback. Without a player mFigure keeps its default, and Show leaves its section
            // off.
            if (reply->player_detail) mFigure = LoadTrainee(*this, reply->player_detail);
        });
    }

    void Show() override {
        constexpr bool kIsStarChallenge = true;
        auto& player = mResponseCache->player_detail;

        // The reply may come without a banner. The element is then switched off, and Set isn't
        // called.
        mView->mBanner->SetActive(bool(mResponseCache->banner));
        if (mResponseCache->banner) mView->mBanner->Set(mResponseCache->banner);
        // Both sections describe the offered player, so they go off together when the reply has
        // none. The start button gets its action either way.
        mView->mBasicInfo->SetActive(bool(player));
        mView->mPlaystyle->SetActive(bool(player));
        if (player) {
            mView->mBasicInfo->PopulateData(PortraitOf(player, mFigure));
            mView->mBasicInfo->ShowExperience(PlayerStage::ExperienceShare(*player));
            mView->mBasicInfo->ShowFigure(mFigure);
            mView->mBasicInfo->TakeSpareHeight();
            mView->mPanelPlayStyle->Set(ExtGetPlayStyle(player), player, kIsStarChallenge);
            mView->mCommentTxt->SetText(player->pl_comment);
        }

        // Nothing is sent here: the tap only moves on to CompanionSelect.
        mView->mStartBtn->onClick = [] { New<CompanionSelect::Builder>()->ChangeSceneNoReturn(); };
        mView->StartRoutine(PlayGuide(mResponseCache->guide, ReportSeen::IfNeeded));
    }

    // Set by the job in Load. Show reads it without a check, so the reply must be there before
    // Show runs.
    Ref<EventNurtureTopResponse> mResponseCache;
    Figure mFigure;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_top", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::Top
