#pragma once

#include "engine/Component.h"
#include "model/open/Gacha.h"

namespace Palvo::HttpRequest {
struct SSvSkitInfo;
}

namespace Palvo::Scenes::GachaTop {

// What lies between the reply of a draw and its result: the reveal of each player, and perhaps a skit. It outlives the screen
// that starts it, and removes itself at its end.
class GachaStageSequence : public Component {
public:
    using Result = Ref<HttpRequest::HumanRsrc::SSvGachaResult>;
    using Skit = Ref<HttpRequest::SSvSkitInfo>;
    static constexpr const char* kName = "GachaStageFlow";

    static GachaStageSequence& Create(const char* name = kName);
    static bool IsRunning();  // looks only for one that is called kName

    Ref<engine::Texture> mRorizIrodiPlayerTex;  // shown in place of a portrait of the model

    // `flowEndCb` opens the next screen without a way back; with `gachaTopDirect` the list of gachas is opened before.
    void StartFlow(const Result& rslt, const Skit& skit, const Callback<>& flowEndCb, bool gachaTopDirect,
        const UniformSettingGroup& uniformSettingGroup);
    void EndProcessPerform();  // skips the rest of the reveal
    // Takes a skit, and no detail page, off the return stack, where a jump to the list of gachas has left it.
    void StartRemovingDetailFromStack(const Callback<>& flowEndCb);

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Routine Flow(Result rslt, Skit skit, Callback<> flowEndCb, bool gachaTopDirect, UniformSettingGroup kits);
    Routine ProcessPerform(Result rslt, Skit skit, UniformSettingGroup kits);
    Routine RemoveFlow(Callback<> flowEndCb);
    Routine PlaySkit(Skit skit);
    void OpenReveal();

    // The scout shows each player in a binder. There are four kinds: 0 is the finest.
    void PlayBinderSound(int binder);
    void StopBinderSound();

    RunningRoutine mPerformFlow;
    Handle<PremiumScout::View> mPremiumScout;
    bool mIsRevealOpen = false;
    int mBinderSeChannel = -1;  // where the sound of a binder plays; -1 while none does
    int mBinder = -1;           // the kind of binder whose sound was the last to begin
};

}  // namespace Palvo::Scenes::GachaTop
