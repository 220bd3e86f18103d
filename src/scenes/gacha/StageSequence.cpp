#include "scenes/gacha/StageSequence.h"

#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "framework/scene/Manager.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "model/open/Skit.h"
#include "scenes/gacha/Draws.h"
#include "scenes/gacha/PremiumScout.h"
#include "scenes/humanresource/CameraClicks.h"
#include "shell/StepFlow.h"
#include "shell/scene/Base.h"
#include "ui/AbName.h"
#include "ui/Afterimage.h"
#include "ui/Waits.h"

namespace Palvo::Scenes::GachaTop {

using RORUR::Scene::Manager;
using Se = RORUR::Sound::SE::Player;
using Bgm = RORUR::Sound::BGM::Player;

static constexpr float kPause = .3f;  // seconds

static bool isCurrent(std::string_view sceneId) {
    auto* scene = Manager::CurrentScene();
    return scene && scene->sceneId->name.view() == sceneId;
}

GachaStageSequence& GachaStageSequence::Create(const char* name) {
    return *Node::Create(name, Node::KeptRoot())->AddComponent<GachaStageSequence>();
}

bool GachaStageSequence::IsRunning() { return Node::KeptRoot()->Find(kName); }

void GachaStageSequence::OnCreate() { Scene::Base::DisableBackKey(); }

void GachaStageSequence::OnDestroy() {
    StopBinderSound();
    Scene::Base::EnableBackKey();
}

// Ends with the reveal, if something else, such as a restart, has closed that.
void GachaStageSequence::OnFrame() {
    if (!mIsRevealOpen || mPremiumScout) return;
    StopAllRoutines();
    node().Destroy();
}

void GachaStageSequence::StartFlow(const Result& rslt, const Skit& skit, const Callback<>& flowEndCb, bool gachaTopDirect,
    const UniformSettingGroup& uniformSettingGroup) {
    StartRoutine(Flow(rslt, skit, flowEndCb, gachaTopDirect, uniformSettingGroup));
}

Routine GachaStageSequence::Flow(Result rslt, Skit skit, Callback<> flowEndCb, bool gachaTopDirect, UniformSettingGroup kits) {
    if (rslt && !rslt->result_list.empty()) {
        StepFlow::Blocker blocker;  // the reveal opens over it, and can be tapped
        mPerformFlow = StartRoutine(ProcessPerform(rslt, skit, kits));
        co_await until([this] { return !mPerformFlow; });
    }

    mIsRevealOpen = false;  // from here on the reveal may close; OnFrame() must not end this routine then
    StepFlow::Blocker blocker;
    if (gachaTopDirect) {
        New<GachaHome::Builder>()->ChangeScene();
        co_await DaskExtensions::WaitSceneOpened<GachaHome::Builder>();
    } else {
        co_await seconds(kPause);
    }

    flowEndCb();
    node().Destroy();
}

void GachaStageSequence::OpenReveal() {
    auto reveal = New<PremiumScout::Builder>();
    reveal->mRorizIrodiPlayerTex = mRorizIrodiPlayerTex;
    reveal->mSkipAct = bind(this, &GachaStageSequence::EndProcessPerform);
    reveal->mOnShown = bind(this, [this](PremiumScout::View& view) {
        mPremiumScout = &view;
        mIsRevealOpen = true;
    });
    // The user can go back to the gacha's own screen. The result of the draw before gives way to the next one.
    if (isCurrent(Gacha::Detail::Builder::kSceneId)) reveal->ChangeScene();
    else reveal->ChangeSceneNoReturn();
}

Routine GachaStageSequence::ProcessPerform(Result rslt, Skit skit, UniformSettingGroup kits) {
    OpenReveal();
    co_await until([this] { return mIsRevealOpen; });

    for (int i = 0; i < rslt->result_list.size(); ++i) {
        auto player = Gacha::PlayerOf(*rslt->result_list[i]);
        if (!player) continue;
        Bgm::Stop();
        String frameText = i == rslt->sp_frame_idx ? rslt->sp_frame_text : String();
        co_await mPremiumScout->SetBinder(player, kits.GetDefaultOrGk(player->pd_id), frameText);
        if (!mPremiumScout) co_return;  // the reveal was skipped meanwhile
        PlayBinderSound(mPremiumScout->GetBinderNum());
        co_await mPremiumScout->Reveal();
        if (!mPremiumScout) co_return;
    }

    StopBinderSound();
    Bgm::Play(AbName::BGM::MainFromClubHouse());
    co_await mPremiumScout->WhiteFlash();
    bool hasNewPlayer = rslt->result_list.find([](auto& entry) { return entry->is_new == 1; });
    bool isSkitDue = skit && hasNewPlayer && !Gacha::isDuringGachaTut();  // the tutorial has a story of its own
    if (mPremiumScout && isSkitDue) co_await PlaySkit(skit);
}

Routine GachaStageSequence::PlaySkit(Skit skit) {
    co_await DaskExtensions::Answered([&](const Callback<>& done) {
        auto story = New<Overlay_::Argument>();
        story->skit = skit;
        Staff::AddCameraClicks(story->startSeCb, story->doneSeCb);
        story->doneCb = done;
        story->AddScene();
    });
    co_await seconds(kPause);
}

// The sound goes on while one binder after the other is of the same kind.
void GachaStageSequence::PlayBinderSound(int binder) {
    using enum se_gacha;
    constexpr se_gacha kCueOfBinder[] = {JIN_GACHA_RARITY5, JIN_GACHA_RARITY4, JIN_GACHA_RARITY3, JIN_GACHA_RARITY3};
    if (mBinder == binder) return;
    mBinder = binder;
    StopBinderSound();
    mBinderSeChannel = Gacha::PlayCue(kCueOfBinder[binder]);
}

void GachaStageSequence::StopBinderSound() {
    if (mBinderSeChannel >= 0 && Se::Ready()) Se::Stop(mBinderSeChannel);
    mBinderSeChannel = -1;
}

void GachaStageSequence::EndProcessPerform() {
    mPerformFlow.Stop();
    StopBinderSound();
    if (!mPremiumScout) return;

    DaskExtensions::DissolveScreen();
    mPremiumScout->EndFlow();
}

// ---- The return stack

void GachaStageSequence::StartRemovingDetailFromStack(const Callback<>& flowEndCb) { StartRoutine(RemoveFlow(flowEndCb)); }

static bool isSkitOnTop() {
    auto entry = Manager::Peek();
    return entry && entry->scene && entry->scene->sceneId->name.view() == Overlay_::Argument::kSceneId;
}

Routine GachaStageSequence::RemoveFlow(Callback<> flowEndCb) {
    StepFlow::Blocker blocker;
    if (isSkitOnTop()) {
        Manager::Pop();

        // There may be another story, which is still closing. If a moment isn't enough for it, its end is awaited.
        constexpr float kMoment = .2f;  // seconds
        co_await seconds(kMoment);
        if (isSkitOnTop()) co_await DaskExtensions::WaitSceneClose<Overlay_::Argument>();
    }
    flowEndCb();
    node().Destroy();
}

}  // namespace Palvo::Scenes::GachaTop
