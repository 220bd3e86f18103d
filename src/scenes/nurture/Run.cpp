/*
 * Holds what the challenge's screens share: reading the run's header, queueing background, music
 * and figures on a scene, and changing to the next screen. The readers give 0 or null while there
 * is no header. The loading functions only add jobs to the scene they are given, and the changes
 * of screen go through ChangeSceneNoReturn, so a screen that has been left can't be returned to.
 */
#include "scenes/nurture/Run.h"

#include "chara3d/Sim3DChara.h"
#include "framework/scene/Manager.h"
#include "model/AutoScheduling.h"
#include "model/Context2.h"
#include "model/UniformSetting.h"
#include "model/ext/Numbers.h"
#include "model/open/Development.h"
#include "model/open/Skit.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::StarChallenge {

int Points() {
    auto& header = Context2::GetStarChallengeHeaderInfo();
    return header ? header->nurture_pt : 0;
}

Player Trainee() {
    auto& header = Context2::GetStarChallengeHeaderInfo();
    return header ? header->player_detail : nullptr;
}

// The player must not be null, so whoever passes Trainee() has to check it first.
Ref<UniformSetting> KitOf(const Player& player) {
    return UniformSettingGroup(Context2::GetStarChallengeUniform()).GetDefaultOrGk(player->pd_id);
}

void LoadBackgroundAndMusic(Palvo::Scene::Base& scene, const String& background) {
    scene.SetSceneBG(AbName::EventStarChallenge::Bg(background));
    scene.AddJobLoadBgmNPlay(AbName::BGM::StarChallenge);
}

void LoadFigure(Palvo::Scene::Base& scene, const Figure& figure) {
    for (auto& name : figure->BundleNames()) scene.AddJob(name);
}

// A cost of 0 is worded like a possession: only points above 0 together with isCost give the text
// for using points.
String GetPtString(int points, bool isCost) {
    return T(isCost && points > 0 ? "event_starchallenge_common_use_pt" : "event_starchallenge_common_pos_pt",
        LocalizedNumberFormat(points));
}

bool IsAuto() { return AutoScheduling::GetAutoStatus() == AutoScheduling::AutoStatus::EVENT_STAR; }

void PlayFanfare() { Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2); }

Routine UntilViewIsIn(DaskExtensions::ViewBase& view) {
    // Without this frame, the blocker might not be active yet and the wait below would end at
    // once.
    co_await nextFrame();  // these routines start in Show(), before the view begins to come in
    co_await until([&] { return !view.isBlockerActive(); });
}

void ToBoard() { New<Main::Builder>()->ChangeSceneNoReturn(); }

void Tell(const Skit& skit, const Callback<>& then) {
    if (!skit) return then();
    auto drama = New<Drama::Argument>();
    drama->skit = skit;
    drama->doneTransferSceneCb = then;
    drama->ChangeSceneNoReturn();
}

// After a single day there is nothing to sum up, and the run just ends.
void ToResult(const Ref<SSvEventNurtureResultInfo>& result) {
    // With day_num 1 the run ends here, with 2 the result page opens. A null result goes to that
    // page too, which shows an empty one instead.
    if (result && result->day_num <= 1) return New<EndStarChallenge::Builder>()->ChangeSceneNoReturn();
    auto page = New<Result::Builder>();
    page->mResultInfo = result;
    page->ChangeSceneNoReturn();
}

void ToFinishedPlayer() {
    auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
    hub->mOwnPlayer = false;
    hub->mStarChallengeFinalInfo = AthleteDevelopmentTop2pt2::StarChallengeFinalInfo();
    hub->ChangeSceneNoReturn();
}

Palvo::Scene::Base& CurrentScene() {
    // A Handle, since that throws when there is no such screen.
    return *Handle<Palvo::Scene::Base>(dynamic_cast<Palvo::Scene::Base*>(RORUR::Scene::Manager::CurrentScene()));
}

void LeadOn(Component& view, const Callback<>& change) { view.StartRoutine(DaskExtensions::After(view, nextFrame(), change)); }

}  // namespace Palvo::Scenes::StarChallenge
