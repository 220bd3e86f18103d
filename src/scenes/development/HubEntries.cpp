// The hub as a step of the tutorial, of the star challenge, and of making a player from a photo.
#include "scenes/development/Hub.h"

#include "api/EventNurture.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/Context2.h"
#include "model/ext/Lookups.h"
#include "model/open/Nurture.h"
#include "model/open/Players.h"
#include "scenes/photo/Flow.h"
#include "shell/Context.h"
#include "shell/Guide.h"
#include "ui/AbName.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using namespace HttpRequest;

// The star challenge's animation and the photo steps are tested separately, so the first doesn't
// rule out the second. Of the photo steps one runs at most: a waiting guide goes before the save
// window.
void Scene::BeginSpecialEntry() {
    if (auto& last = mBuilder->mStarChallengeFinalInfo; last && last->mIsPlayCompleteAnim) {
        last->mIsPlayCompleteAnim = false;  // the animation is played only once
        auto window = New<StarChallenge::EventPlayerFinalAnim::Builder>();
        // The window about a new play style follows from the end of the animation, so the two
        // don't open together.
        window->mOnFinish = bind(this, &Scene::OpenSkillObtainDialogIfExist);
        window->AddScene();
    }

    // A new photo player comes with a guide to posting him on social networks.
    auto& photo = mBuilder->mRorizIrodiModel;
    if (photo && photo->GuideSNS) {
        // The guide is taken out of the model before it plays. The next call then finds null here
        // and can go on to the save window if its flag is set.
        auto guide = std::exchange(photo->GuideSNS, nullptr);
        mView->StartRoutine(PlayGuide(guide));
    } else if (photo && mBuilder->mStartOpenSaveConferenceDialog) MGFace_OpenRorizIrodiSaveConferenceDialog();
}

// The order of the tests decides: a photo player goes first, then a missing star challenge means
// the tutorial. Only after that may mStarChallengeFinalInfo be read, as it is null in the
// tutorial's case.
void Scene::OnOkBtnClicked() {
    if (mBuilder->mRorizIrodiModel) MGFace_OpenRorizIrodiSaveConferenceDialog();
    else if (!mBuilder->mStarChallengeFinalInfo) OnTutorialQuestionOkBtnClicked();
    else if (mBuilder->mStarChallengeFinalInfo->mIsCapacityOver) ShowCapacityOverDialog();
    else RequestEndStarChanllenge(Trainee::Stays);
}

void Scene::OnTutorialQuestionOkBtnClicked() {
    auto dialog = New<DialogFlexible::Argument>();
    dialog->msg = T("athlete_dev_top_tutorial_question_confirm_dialog");
    dialog->buttons = {{T("athlete_dev_top_tutorial_question_confirm_btn_proceed")},
        {T("athlete_dev_top_tutorial_question_confirm_btn_rewind")}};
    dialog->close_button = {T("dialog_close")};
    // The callbacks are copied into the closure, so the answer doesn't depend on the builder still
    // having them. mTutorialQuestionInfo must be set when this runs. An answer other than 0 or 1
    // calls neither.
    dialog->closed = unbound([steps = *mBuilder->mTutorialQuestionInfo](int answer) {
        constexpr int kProceed = 0, kRewind = 1;  // the buttons, in their order
        if (answer == kProceed) steps.mProceed_cb();
        if (answer == kRewind) steps.mRewind_cb();
    });
    dialog->AddScene();
}

// ---- The end of a star challenge

void Scene::Request_StarChanllengeFinal() {
    AddJobLoadBgmNPlay("bgm_star_challenge");
    AddJobLoadSe(AbName::SE::StarChallenge);  // for the last animation, whose final chord is heard longer than its window is open
    // The reply is written into mStarChallengeFinalInfo, which must therefore exist beforehand.
    // LoadChara waits for the reply, so that it runs with the new player and uniforms in the
    // builder.
    AddJob(EventNurture::EventNurtureOutroNurtureResultViewRequest::Create(), [this](auto reply) {
        mBuilder->mPlayerDetail = reply->player_detail;
        // A reply without uniforms leaves the builder's present group in use.
        if (reply->uniform) mBuilder->mUniformSettingGroup = UniformSettingGroup(reply->uniform);
        mBuilder->mStarChallengeFinalInfo->mIsObtainPlaystyle = reply->is_new_playstyle == 1;
        mBuilder->mStarChallengeFinalInfo->mIsCapacityOver = reply->is_player_full == 1;
        LoadChara();
    });
}

void Scene::OpenSkillObtainDialogIfExist() {
    auto& player = *mBuilder->mPlayerDetail;
    // The server's flag isn't enough: the play style must also be found by its id, or no window
    // opens.
    if (!mBuilder->mStarChallengeFinalInfo->mIsObtainPlaystyle || !ExtGetPlayStyle(player.ps_id)) return;
    auto window = New<StarChallenge::EventSkillObtain::Builder>();
    // A count of 0 gives false, 1 or more gives true.
    bool wasLimitBreak = player.lb_cnt > 0;
    window->mInfoPlaystyle = {player.ps_id, player.ps_m_lv, wasLimitBreak};
    window->AddScene();
}

void Scene::ShowCapacityOverDialog() {
    // Ok stands for selling and Cancel for discarding, as the buttons' texts below say. Neither
    // choice ends the challenge at once: selling opens the player list, discarding asks once more.
    Dialog::Closed answered = bind(this, [this](Dialog::Index answer) {
        if (answer == Dialog::Index::Ok) SellPlayers();
        if (answer == Dialog::Index::Cancel) Discard();
    });
    auto dialog = Dialog::ArgumentType5(T("event_starchallenge_final_result_dialog_capacity_over"), answered);
    dialog->buttons = {{T("event_starchallenge_final_result_btn_capacity_over_sell")},
        {T("event_starchallenge_final_result_btn_capacity_over_discard")}};
    dialog->AddScene();
}

void Scene::SellPlayers() {
    auto list = New<PlayerList::Builder>();
    list->flg_StarChallenge = true;
    list->ChangeScene();
}

// After a no nothing is sent and mIsCapacityOver stays set, so the hub's OK button brings up the
// choice again.
Routine Scene::Discard() {
    auto question = Dialog::ArgumentType5(T("event_starchallenge_final_result_dialog_discard_confirm"));
    if (co_await Confirm(question)) RequestEndStarChanllenge(Trainee::IsDiscarded);
}

// Both outcomes end here, and the steps are in order: the header's data is cleared once the
// request is through, and the way home waits until the notice about a discarded player is closed.
// The answer to that notice is ignored.
Routine Scene::RequestEndStarChanllenge(Trainee trainee) {
    bool discards = trainee == Trainee::IsDiscarded;
    co_await Job(EventNurture::EventNurtureEndRequest::Create(discards));
    Context2::SetStarChallengeHeaderInfoClear();
    if (discards) co_await Confirm(Dialog::ArgumentType4(T("event_starchallenge_final_result_dialog_discard_result")));
    Context::GoHome();
}

// ---- A player made from a photo is kept, or not

void Scene::MGFace_OpenRorizIrodiSaveConferenceDialog() {
    mBuilder->mStartOpenSaveConferenceDialog = true;  // opens the window again on the way back from the press
    RorizIrodi::OpenSaveConferenceDialog(*this, *mView, mBuilder->mRorizIrodiModel);
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
