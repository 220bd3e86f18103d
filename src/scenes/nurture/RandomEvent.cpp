// Something happens on a day off: the user answers a question, and hears what comes of it.
#include "chara3d/MotionBundle.h"
#include "chara3d/Sim3DChara.h"
#include "engine/ui/Kit.h"
#include "model/open/Skit.h"
#include "scenes/nurture/Run.h"
#include "scenes/players/Podium.h"
#include "shell/skit/Director.h"
#include "ui/Sound.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::StarChallenge::RandomEvent {
namespace {

using namespace Palvo::Base::Sim3D;

// What an event brings, by its type from 1: points, matches that companions can still play, teamwork, good form.
constexpr const char* kBonusIcons[] = {"star", "heartbeat", "link", "arrow-up"};

// The trainee is seen three times, side by side.
constexpr int kPoses = 3;

struct Outcome : Component, OwnLook {
    ELEMENT(Label, mOutcomeTxt);
    ELEMENT(Shared::LitSign, mResultPnl);
    ELEMENT(Label, mInfoTxt);

    void Show(const EventNurtureCellRandomExecResponse& outcome, bool succeeds) {
        mOutcomeTxt->SetText(outcome.title);
        mInfoTxt->SetText(outcome.info);

        bool hasBonus = outcome.type >= 1 && outcome.type <= int(std::size(kBonusIcons));
        mResultPnl->SetActive(hasBonus);
        if (hasBonus) mResultPnl->Set(kBonusIcons[outcome.type - 1], succeeds ? palette::kGold : palette::kOff);
    }
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Podium, mSim3DScene, tall(520), span(1));
    ELEMENT(Outcome, mBaseGo);
    ELEMENT(Button, mCloseBtn, text("common_close"), filled, wayOut);
};

// Without an answer, or when the server refuses it, the run goes on at the board.
void askQuestion(const Ref<Builder>& event) {
    if (!event->mSkit) return ToBoard();
    auto drama = New<Drama::Argument>();
    drama->skit = event->mSkit;
    drama->sendResultCb = unbound([event](Palvo::Base::Drama::Director& director, const Callback<>& finish) {
        if (director.SelectChoiceResultIdx < 1) return finish();
        CurrentScene().AddIndependentJob(EventNurtureCellRandomExecRequest::Create(director.SelectChoiceResultIdx, kUserChooses),
            [event, finish](auto reply) {
                event->mExecResponse = reply;
                finish();
            },
            {.onError = finish, .stays = true});
    });

    drama->doneTransferSceneCb = unbound([event] {
        if (event->mExecResponse) event->ChangeSceneNoReturn();
        else ToBoard();
    });
    drama->ChangeSceneNoReturn();
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        LoadBackgroundAndMusic(*this);
        bool isAnswered = bool(mBuilder->mExecResponse);
        if (!isAnswered && !mBuilder->mSkit)
            AddJob(EventNurtureCellRandomSelectRequest::Create(), [this](auto reply) { mBuilder->mSkit = reply->skit; });
        if (!isAnswered) return;

        AddJobLoadSe(kSounds);
        if (!mBuilder->mPlayerDetail) return;  // the outcome can be told without him
        for (int pose = 0; pose < kPoses; ++pose) {
            mFigures.add(MdlSettingPlayer(mBuilder->mPlayerDetail, KitOf(mBuilder->mPlayerDetail)));
            mFigures.last()->Motions = MotionBundleStarChallenge(pose);
            LoadFigure(*this, mFigures.last());
        }
    }

    void Show() override {
        if (mBuilder->mExecResponse) return SetResult(*mBuilder->mExecResponse);
        // A skit asks the question. After an answer, this screen opens again.
        HideResult();
        LeadOn(*mView, unbound([event = mBuilder] { askQuestion(event); }));
    }

    void HideResult() {
        for (Node* part : {mView->mSim3DScene.node(), mView->mBaseGo.node(), mView->mCloseBtn.node()}) part->SetActive(false);
    }

    void SetResult(const EventNurtureCellRandomExecResponse& outcome) {
        constexpr int kSuccessCue = 4, kFailureCue = 5;
        // The outer two stand a little farther back.
        constexpr Vec3 kPlaces[] = {{-1, 0, -.6f}, {0, 0, 0}, {1, 0, -.6f}};
        bool succeeds = outcome.result == GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_SUCCESS;
        bool fails = outcome.result == GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_FAILURE;
        if (succeeds || fails) Sound::PalvoSound::Play(kSounds, succeeds ? kSuccessCue : kFailureCue);
        mView->mBaseGo->Show(outcome, succeeds);

        for (int i = 0; i < mFigures.size(); ++i)
            if (auto* figure = Present(*mView->mSim3DScene, mFigures[i])) figure->node().SetLocalPosition(kPlaces[i]);

        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);  // the device's back key closes it, though the header has no button for that
    }

    void OnBack2PreviousScene() override { mView->StartRoutine(EndDrama()); }

    Routine EndDrama() {
        constexpr float kInterval = .5f;  // seconds between the result and the story that follows
        SetBackKeyType(Disable);
        HideResult();
        co_await seconds(kInterval);
        Tell(mBuilder->mExecResponse->skit, [] { ToBoard(); });
    }

    Array<Figure> mFigures;
};

// ---- Looks

void Outcome::Dress() {
    using namespace engine::kit;
    paint(column(node(), {.x = kMargin, .y = 16}), kPlate, {.radius = kRound, .border = 3, .borderColor = kGold});
    shout(mOutcomeTxt, 60);
    mInfoTxt->SetStyle(text(30, kWhite, kCenter, kBold));
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_randam_3D", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::RandomEvent
