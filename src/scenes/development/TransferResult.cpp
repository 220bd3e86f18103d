// Presents a player who is back from his training abroad, and what he has learnt.
#include "scenes/development/TransferTraining.h"

#include "chara3d/MdlSetting.h"
#include "engine/ui/Kit.h"
#include "model/ApplyReply.h"
#include "model/ext/Cards.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "scenes/development/ResultStage.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/Marks.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/StudyAbroadResult.h"

namespace Palvo::Scenes::TransferTraining::Result {
namespace {

using namespace HttpRequest;
using Gain = HumanRsrc::SSvLoandealExecResult;

// The player on the stage, and beside him what he can do now.
struct Portrait : Component, OwnLook {
    ELEMENT(ResultStage, m3dModelViewport);
    ELEMENT(Shared::PositionsDiagram, mPositionDiagramPi);
    ELEMENT(Organization::EvalRader, mEvalRaderPi);
    void Dress() override;
};

// His name, and the experience that he has towards his next level.
struct LevelPanel : Component, OwnLook {
    ELEMENT(Shared::Emblem, mImgNationalFlagPi);
    ELEMENT(Label, mPlayerNameText);
    ELEMENT(Shared::AwakeStarList, mAwakeStarList);
    ELEMENT(Label, mNowLvText);
    ELEMENT(Slider, mExpGaugePi, gauge);

    void Dress() override;

    void Show(const SSvPlayerDetail& player, int level, float exp) {
        auto row = GetPlayerExp(player.rarity, level);
        mNowLvText->SetText(T("player_detail_lv", level, player.lv_max));

        // A level begins with the experience total_now, and takes add_next more.
        bool isFull = level >= player.lv_max || !row;
        mExpGaugePi->SetValue(isFull ? 1 : (exp - float(row->total_now)) / float(row->add_next));
    }

    Routine Fill(PlayerRef player, Ref<Gain> gain) {
        constexpr float kFramesALevel = 30;  // in which the gauge fills once
        constexpr int kFramesATick = 5;      // from one sound to the next
        int level = gain->cur_level;
        auto exp = float(gain->cur_exp);

        for (int frame = 0; level < player->lv_max && exp < float(gain->new_exp); ++frame) {
            auto row = GetPlayerExp(player->rarity, level);
            if (!row) break;
            if (frame % kFramesATick == 0) Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_RISE);
            exp = std::min(exp + float(row->add_next) / kFramesALevel, float(gain->new_exp));
            if (exp >= float(row->total_now + row->add_next)) {
                ++level;
                Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
            }
            Show(*player, level, exp);
            co_await nextFrame();
        }
        Show(*player, gain->new_level, float(gain->new_exp));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleText, text("transfer_training_learn"));
    ELEMENT(Portrait, mPortrait);
    ELEMENT(LevelPanel, mLevel);
    ELEMENT(PlayerDetailTop::StudyAbroadResult, mStudyAbroadResult);
    ELEMENT(Button, mNextBtnPi, text("common_next"), filled);
};

class Scene : public Screen<Builder, View> {
    Homecoming& homecoming() const { return *mBuilder->mHomecoming; }
    const PlayerRef& player() const { return homecoming().mPlayerDetail; }

    void Load() override {
        UniformSettingGroup kits(homecoming().mResponse->uniform);
        mFigure = Palvo::Base::Sim3D::MdlSettingPlayer(player(), kits.GetDefaultOrGk(player()->pd_id));
        ResultStage::Load(*this, mFigure);
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
    }

    void Show() override {
        auto shown = homecoming().mResultResponse->player_detail;  // as he came back; player() may have got better since
        auto gain = homecoming().mResultResponse->exec_result;
        mView->mNextBtnPi->onClick = bind(this, [this] { OnClickNext(); });
        ShowPlayer(shown);

        // Before he is awakened, he has no place for what he has learnt.
        mView->mStudyAbroadResult->Show(IsAwaken(shown) ? gain : nullptr);

        // Once the training is settled, only the development hub leads back here. The user is then asked at once how to go on.
        bool isBackFromHub = homecoming().mIsSettled;
        if (isBackFromHub) {
            mView->mLevel->Show(*shown, gain->new_level, float(gain->new_exp));
            OnClickNext();
        } else {
            mView->mLevel->Show(*shown, gain->cur_level, float(gain->cur_exp));
            FillGauge(shown, gain);
        }
    }

    void ShowPlayer(const PlayerRef& shown) {
        auto& portrait = *mView->mPortrait;
        // He stands in the glow that a lesson leaves.
        portrait.m3dModelViewport->Play(mFigure, ResultStage::Effect::Learning, ResultStage::kEffectIsOver);
        portrait.mPositionDiagramPi->Set(shown);
        portrait.mEvalRaderPi->SetupPlayer(shown);
        portrait.mEvalRaderPi->mOnClick = unbound([shown] {
            auto window = New<PlayerDetail::Parameter::Builder>();
            window->mDetail = shown;
            window->AddScene();
        });
        mView->mLevel->mImgNationalFlagPi->SetFlag(shown->country);
        mView->mLevel->mPlayerNameText->SetText(shown->name);
        mView->mLevel->mAwakeStarList->Init(shown->aw_lv, shown->aw_lv_max);
    }

    Routine FillGauge(PlayerRef shown, Ref<Gain> gain) {
        co_await until([this] { return !mView->isBlockerActive(); });  // the page has faded in
        co_await mView->mLevel->Fill(shown, gain);
    }

    // ---- On from here

    Routine RequestFin() {
        if (homecoming().mIsSettled) co_return;
        auto reply = co_await Job(HumanRsrc::TeamLimitedTransferFinRequest::Create({.lidx = homecoming().mSlot->slot_idx}));
        ApplyReply(*reply);
        homecoming().mIsSettled = true;
        homecoming().mPlayerDetail = reply->player_detail;
    }

    static Dialog::ArgumentRef RetryQuestion() {
        auto question = Dialog::ArgumentType5(T("transfer_training_result_retry"));
        question->buttons = {{T("transfer_training_result_retry_btn")}, {T("common_back")}};
        return question;
    }

    Routine OnClickNext() {
        // If no slot is free for what he has learnt, the user chooses what it replaces.
        if (!homecoming().mIsSettled && IsAwaken(player()) && IsOverflowAbility(player())) {
            auto choice = New<Overwrite::Builder>();
            choice->mHomecoming = mBuilder->mHomecoming;
            co_return choice->ChangeSceneNoReturn();
        }

        // If the slot still tells his club, the user is asked whether he shall go there again. If he could awaken once more, the
        // user is offered that instead.
        bool offersAwakening = IsAwaken(player()) && CanAwaken(player(), homecoming().mResponse);
        bool goesOn = false;
        if (ExtGetBase(homecoming().mSlot)) {
            auto question = offersAwakening ? Dialog::ArgumentType5(T("transfer_training_unavailable_can_awake_attention_1awake"))
                                            : RetryQuestion();
            goesOn = co_await Confirm(question);
        }

        co_await RequestFin();
        if (!goesOn) GoToTop();
        else if (offersAwakening) Awaken();
        else co_await ShowCheckNextTransferTrainingDialog();
    }

    void Awaken() { GoToAwaken(player(), homecoming().mResponse, mBuilder->mHomecoming); }

    // Before he is awakened, a player gains only experience abroad, and at his highest level he can't go at all.
    Routine ShowCheckNextTransferTrainingDialog() {
        if (IsAwaken(player())) co_return TrainAgain(homecoming());
        if (!IsMaxLevel(player())) {
            if (co_await Confirm(NotAwakeWarning())) co_return TrainAgain(homecoming());
        } else if (!CanAwaken(player(), homecoming().mResponse)) {
            co_await Confirm(Dialog::ArgumentType20(T("transfer_training_unavailable_attention")));
        } else if (co_await Confirm(T("transfer_training_unavailable_can_awake_attention_no_awake"))) {
            co_return Awaken();
        }
        GoToTop();
    }

    ResultStage::Figure mFigure;
};

// ---- Looks

void Portrait::Dress() {
    using namespace engine::kit;
    row(node());
    room(node(), {.width = 1, .growX = 1, .growY = .5f});
    put(node(), m3dModelViewport);
    room(*m3dModelViewport.node(), {.width = 1, .height = 440, .growX = 1, .growY = 1});

    Node& beside = card(box(node()));
    column(beside, {.x = 8, .y = 8}, 4, kCenter);
    put(beside, mEvalRaderPi, mPositionDiagramPi);
    room(beside, {.width = 320, .height = 440, .growY = 1});
    sized(mEvalRaderPi, 300, 250);
    room(*mPositionDiagramPi.node(), {.width = 300, .height = 165, .growY = 1});
}

void LevelPanel::Dress() {
    using namespace engine::kit;
    column(plate(node(), kRaised), {.x = 16, .y = 12});
    room(node(), {.width = 1, .growX = 1, .growY = 0});

    Node& player = row(box(node()));
    put(player, mImgNationalFlagPi, mPlayerNameText, mAwakeStarList);
    room(player, {.width = 1, .growX = 1});

    Node& level = row(box(node()));
    put(level, mNowLvText, mExpGaugePi);
    room(level, {.width = 1, .growX = 1});

    sized(mImgNationalFlagPi, 48, 44);
    say(mPlayerNameText, 30, kWhite, kLeft);
    room(*mPlayerNameText.node(), {.width = 1, .height = 44, .growX = 1});
    say(mNowLvText, 30, kGold, kLeft);
    sized(mNowLvText, 170, 44);
    room(*mExpGaugePi.node(), {.width = 1, .height = 30, .growX = 1});
    mExpGaugePi.node()->GetComponent<Image>()->SetColor(kTroughOnDark);
}

SCREEN(
    "Prefabs/HumanResources/study_abroad/study_abroad_result", .footer = false, .menu = false, .canTopUp = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::TransferTraining::Result
