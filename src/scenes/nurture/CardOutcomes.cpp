// What comes of the cards on which nobody plays or learns: rest, time together, and a random event.
#include "chara3d/MotionBundle.h"
#include "chara3d/Sim3DChara.h"
#include "engine/ui/Kit.h"
#include "model/open/Skit.h"
#include "scenes/nurture/Run.h"
#include "scenes/players/Podium.h"
#include "shell/skit/Director.h"
#include "ui/Sound.h"
#include "widgets/LitSign.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::StarChallenge {

constexpr int MAX_PLAYER_NUM = 3;

static void showCard(PlayerDetailShield& card, const Player& player, std::optional<int> playable = {}) {
    card.PopulateData(player, PlayerDetailShield::MixMode, {.mScModeActPt = playable});
    card.SetTouchable(false);
}

namespace Recovery::Dialog {
namespace {

struct Line : Component {
    ELEMENT(PlayerDetailShield, mBefore, span(.33f));
    ELEMENT(Label, mCountTxt, large, span(.34f));
    ELEMENT(PlayerDetailShield, mAfter, span(.33f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_recovery_dialog_title"));
    ELEMENT(Line[MAX_PLAYER_NUM], mLines);
    ELEMENT(Label, mMessageTxt, span(1));
    ELEMENT(Button, mConfirmBtn, text("common_confirm"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        constexpr int kCue = 9;
        int count = std::min(mBuilder->mPlayerDetailList.size(), MAX_PLAYER_NUM);
        String message = "";
        for (int i = 0; i < MAX_PLAYER_NUM; ++i) {
            Line& line = *mView->mLines[i];
            line.SetActive(i < count);
            if (i >= count) continue;
            auto& player = mBuilder->mPlayerDetailList[i];
            auto* playable = mBuilder->mPlayableList.find([&](auto& one) { return one.uid == player->uniq_id; });
            auto* after = mBuilder->mRecoveryDetailList.find([&](auto& one) { return one->uniq_id == player->uniq_id; });
            Playable matches = playable ? *playable : Playable();
            showCard(*line.mBefore, player, matches.cur_num);
            line.mCountTxt->SetText(Format::text("{0} → {1}", matches.cur_num, matches.new_num));
            showCard(*line.mAfter, after ? *after : player, matches.new_num);
            message = message + T(i + 1 < count ? "event_starchallenge_recovery_dialog_nametext"
                                                : "event_starchallenge_recovery_dialog_text",
                                    player->s_name);
        }
        mView->mMessageTxt->SetText(message);
        mView->mConfirmBtn->onClick = bind(this, &Scene::Close);
        Sound::PalvoSound::PlaySe(kCue);
    }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_powerrecovery")

}  // namespace
}  // namespace Recovery::Dialog

namespace Cooperation::Dialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_cooperation_dialog_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(PlayerDetailShield[MAX_PLAYER_NUM], mPlayerShields, span(.33f));
    ELEMENT(Label, mExplainTxt, span(1));
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& players = mBuilder->mplayer_list;
        mView->mSign->Set("link", palette::kBoost);
        FillSlots(
            mView->mPlayerShields, players, [](PlayerDetailShield& card, SSvPlayerDetail& player) { showCard(card, &player); });
        mView->mExplainTxt->SetActive(players.size() >= MAX_PLAYER_NUM);
        if (players.size() >= MAX_PLAYER_NUM)
            mView->mExplainTxt->SetText(
                T("event_starchallenge_cooperation_dialog_text", players[0]->name, players[1]->name, players[2]->name));
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        PlayFanfare();
    }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_cooperationup")

}  // namespace
}  // namespace Cooperation::Dialog

namespace Toneup::Dialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_toneup_dialog_title"));
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, mExplainTxt, text("event_starchallenge_toneup_dialog_text"));
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.look = Look::Dialog; }

    void Load() override {
        if (mBuilder->mIsResumed) LoadSetting(*this);
        AddJob(EventNurtureCellConditionUpExecRequest::Create(), [] {});
    }

    void Show() override {
        mView->mSign->Set("arrow-up", palette::kGood);
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);
        PlayFanfare();
    }

    void OnBack2PreviousScene() override { ToBoard(); }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_toneup", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Toneup::Dialog

namespace RandomEvent {
namespace {

using namespace Palvo::Base::Sim3D;

constexpr const char* kBonusIcons[] = {"star", "heartbeat", "link", "arrow-up"};  // by kind, from 1

struct View : DaskExtensions::ViewBase {
    ELEMENT(Podium, mSim3DScene, tall(520), span(1));
    ELEMENT(Node, mBaseGo);
    ELEMENT(Label, mOutcomeTxt, large, in(mBaseGo));
    ELEMENT(Shared::LitSign, mResultPnl, in(mBaseGo));
    ELEMENT(Label, mInfoTxt, in(mBaseGo));
    ELEMENT(Button, mCloseBtn, text("common_close"), filled);
};

// Without an answer, or when it isn't taken, the run goes on at the board.
void askQuestion(const Ref<Builder>& event) {
    if (!event->mSkit) return ToBoard();
    auto drama = New<Drama::Argument>();
    drama->skit = event->mSkit;
    drama->sendResultCb = unbound([event](Palvo::Base::Drama::Director& director, const Callback<>& finish) {
        if (director.SelectChoiceResultIdx < 1) return finish();
        CurrentScene().AddIndependentJob(EventNurtureCellRandomExecRequest::Create(director.SelectChoiceResultIdx, 0),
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
        LoadSetting(*this);
        if (!mBuilder->mExecResponse) {
            if (!mBuilder->mSkit)
                AddJob(EventNurtureCellRandomSelectRequest::Create(), [this](auto reply) { mBuilder->mSkit = reply->skit; });
            return;
        }
        AddJobLoadSe(kSounds);
        for (int pose = 0; mBuilder->mPlayerDetail && pose < MAX_PLAYER_NUM; ++pose) {
            mFigures.add(MdlSettingPlayer(mBuilder->mPlayerDetail, KitOf(mBuilder->mPlayerDetail)));
            mFigures.last()->Motions = MotionBundleStarChallenge(pose);
            LoadFigure(*this, mFigures.last());
        }
    }

    void Show() override {
        if (mBuilder->mExecResponse) return SetResult(*mBuilder->mExecResponse);
        HideResult();
        LeadOn(*mView, unbound([event = mBuilder] { askQuestion(event); }));
    }

    void HideResult() {
        for (Node* part : {mView->mSim3DScene.node(), mView->mBaseGo.node(), mView->mCloseBtn.node()}) part->SetActive(false);
    }

    void SetResult(const EventNurtureCellRandomExecResponse& outcome) {
        constexpr int kSuccessCue = 4, kFailureCue = 5;
        constexpr Vec3 kPlaces[] = {{-1, 0, -.6f}, {0, 0, 0}, {1, 0, -.6f}};
        bool succeeds = outcome.result == GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_SUCCESS;
        if (succeeds || outcome.result == GameDef::EVENT_NURTURE_RANDOM_SELECT_RESULT_FAILURE)
            Sound::PalvoSound::Play(kSounds, succeeds ? kSuccessCue : kFailureCue);
        mView->mOutcomeTxt->SetText(outcome.title);
        mView->mInfoTxt->SetText(outcome.info);
        mView->mInfoTxt->SetStyle(engine::kit::text(28, palette::kInk, engine::kit::kCenter));
        bool hasBonus = outcome.type >= 1 && outcome.type <= int(std::size(kBonusIcons));
        mView->mResultPnl->SetActive(hasBonus);
        if (hasBonus) mView->mResultPnl->Set(kBonusIcons[outcome.type - 1], succeeds ? palette::kGold : palette::kOff);
        for (int i = 0; i < mFigures.size(); ++i)
            if (auto* figure = Present(*mView->mSim3DScene, mFigures[i])) figure->node().SetLocalPosition(kPlaces[i]);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);
    }

    void OnBack2PreviousScene() override { mView->StartRoutine(EndDrama()); }

    Routine EndDrama() {
        constexpr float kInterval = .5f;
        SetBackKeyType(Disable);
        HideResult();
        co_await seconds(kInterval);
        Tell(mBuilder->mExecResponse->skit, [] { ToBoard(); });
    }

    Array<Figure> mFigures;
};

SCREEN("Prefabs/EventStarChallenge/star_challenge_randam_3D", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace RandomEvent

}  // namespace Palvo::Scenes::StarChallenge
