#pragma once

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/User.h"
#include "model/ApplyReply.h"
#include "model/Context.h"
#include "model/open/Match.h"
#include "model/open/Tower.h"
#include "scenes/tower/StageParts.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "ui/BadgeObj.h"
#include "ui/Buttons.h"

// What the page of a stage has in both towers: the ways to play it, once or again and again.
namespace Palvo::Scenes::Stage {

using namespace HttpRequest;
using namespace AutoScheduling;
using PALVO::Server::Define::GameDef;
using Shared::Match::SceneMode;

// How the two towers differ.
struct TowerKind {
    SceneMode mode;
    AutoStatus progress;            // the run that climbs from stage to stage by itself
    AutoStatus repeat;              // the run that plays one stage again and again
    int progressMessage;            // the question before the run that climbs, as a type of the long messages
    int repeatMessage;              // the question before the run that repeats, likewise
    int badge;                      // the type of the badge that the button for the settings has
    Callback<> (*opensSettings)();  // makes the callback that opens the settings
};

struct StageView : DaskExtensions::ViewBase {
    ELEMENT(ButtonTextMulti, mBtnAutoProgress, bottom, span(.34f));
    ELEMENT(ButtonTextMulti, mBtnAutoRepeat, bottom, span(.34f));
    ELEMENT(Button, mBtnAutoSetting, text("event_stage_auto_setting"), bottom, span(.28f));
    ELEMENT(BadgeObj, mBadge, in(mBtnAutoSetting));
    ELEMENT(ButtonTextMulti, mNextGameBtn, bottom, span(1), filled);
};

template <class Builder, class View, const TowerKind& kind>
class StageScene : public Screen<Builder, View> {
protected:
    virtual void ToMatchTopScene(const Ref<MatchTop::Builder>& match, bool isProgress) = 0;

    void ShowButtons(int energy, bool canProgress, bool isCleared) {
        auto& view = *this->mView;
        auto& builder = *this->mBuilder;
        mEnergy = energy;

        String cost = T("event_team_info_btn_auto_text_need_en").replace("[num]", Format::text("{0}", energy));
        String costOfEach = T("event_team_info_btn_auto_text_one_match") + " " + cost;
        view.mNextGameBtn->SetText(T("event_team_info_btn_text"), cost);
        view.mNextGameBtn->onClick = bind(this, [this] {
            if (EnsureEnergy()) Start();
        });

        view.mBtnAutoProgress->SetText(T("event_team_info_btn_auto_text_auto_progress"), costOfEach);
        view.mBtnAutoProgress->SetInteractable(canProgress);
        view.mBtnAutoProgress->SetActive(!builder.mIsBlockAutoProgress);
        view.mBtnAutoProgress->onClick = asks("auto_start_tower_progress_head", kind.progressMessage, kind.progress);

        view.mBtnAutoRepeat->SetText(T("event_team_info_btn_auto_text_auto_repeat"), costOfEach);
        view.mBtnAutoRepeat->SetInteractable(isCleared);
        view.mBtnAutoRepeat->SetActive(!builder.mIsBlockAutoRepeat);
        view.mBtnAutoRepeat->onClick = asks("auto_start_tower_repeat_head", kind.repeatMessage, kind.repeat);

        view.mBtnAutoSetting->SetInteractable(canProgress || isCleared);
        view.mBtnAutoSetting->SetActive(!builder.mIsBlockAutoProgress || !builder.mIsBlockAutoRepeat);
        view.mBtnAutoSetting->onClick = bind(this, &StageScene::OnBtnAutoSettingClick);
        view.mBadge->SetKey(kind.badge);
    }

private:
    bool EnsureEnergy() const { return Stage::EnsureEnergy(mEnergy, this->mBuilder->mRecoveryInfo); }

    Callback<> asks(const char* title, int message, AutoStatus run) {
        return bind(this, [this, title, message, run] {
            if (!EnsureEnergy()) return;
            AskAutoPlay(title, message, bind(this, [this, run] {
                EnableAutoScheduling(run);
                Start();
            }));
        });
    }

    void Start() {
        auto match = New<MatchTop::Builder>();
        match->mGameEvent = GameEvent::League;  // like all matches in towers and arenas
        match->mSceneMode = kind.mode;
        mHasStarted = true;
        ToMatchTopScene(match, GetAutoStatus() == kind.progress);
    }

    void OnBtnAutoSettingClick() {
        auto badge = Context::GetBadgeInfo(kind.badge);
        bool isNew = badge && badge->info && badge->info->is_pickup;
        if (!isNew) return OpenSettings();

        // The badge is there until the settings have been opened once.
        this->AddIndependentJob(User::UserFlagMenuBadgeViewedSetRequest::Create(kind.badge), [this](auto reply) {
            ApplyReply(*reply);
            this->mView->mBadge->SetKey(kind.badge);
            OpenSettings();
        });
    }

    static void OpenSettings() {
        Callback<> open = kind.opensSettings();
        open();
    }

    Routine CoAutoScheduling() override {
        // A run that repeats its stage doesn't come back here: it goes on from the result of its match. One that the user has
        // started on this page has begun its first match already.
        bool climbs = GetAutoStatus() == kind.progress;
        if (climbs && !mHasStarted) co_await Tap(this->mView->mNextGameBtn);
    }

    int mEnergy = 0;
    bool mHasStarted = false;
};

}  // namespace Palvo::Scenes::Stage
