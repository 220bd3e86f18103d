// Tells, as a story, what the line-break checker has found, and then opens its log.
#include "api/Event.h"
#include "api/Skit.h"
#include "engine/Clock.h"
#include "engine/device/Device.h"
#include "model/open/Tools.h"
#include "shell/skit/Director.h"
#include "shell/skit/Drama.h"
#include "tools/checkers/CheckFile.h"
#include "tools/checkers/DummySkit.h"
#include "tools/samples/Sample.h"

namespace Palvo::Scenes::HyphenationChecker::CheckViewer {
namespace {

constexpr float kNever = std::numeric_limits<float>::max();
constexpr float kBlockedFor = .3f;  // seconds until a callback that was blocked is tried again

// A callback that others have registered for while this viewer is open.
struct TutSkip {
    float (*mCb)();         // gives the time at which it is to be called again
    Handle<Node> mBlocker;  // while this node is active, the callback waits
};
std::vector<TutSkip> gTutSkips;  // only the last one is called
float gNextSkip = kNever;        // when it is due

Routine RunTutSkips() {
    for (;; co_await nextFrame()) {
        if (gTutSkips.empty() || Clock::time() <= gNextSkip) continue;
        TutSkip last = gTutSkips.back();
        bool isBlocked = last.mBlocker && last.mBlocker->activeInHierarchy();
        float next = isBlocked ? float(Clock::time()) + kBlockedFor : last.mCb();

        // If the call has registered another callback or removed its own, that has also set the time.
        if (!gTutSkips.empty() && gTutSkips.back().mCb == last.mCb) gNextSkip = next;
    }
}

class Scene : public Drama::Scene {
    void Show() override {
        if (!mBuilder->sendResultCb) mBuilder->sendResultCb = bind(this, &Scene::SaveResult);
        Drama::Scene::Show();
        mView->StartRoutine(RunTutSkips());
    }

    // Sends what the user has chosen in the story, by the call of the tower's stories.
    void SaveResult(Palvo::Base::Drama::Director& director, const Callback<>& finish) {
        constexpr int64_t kNoStoryOfTower = 0;
        auto request = HttpRequest::Event::EventTowerSaveChoiceRequest::Create(kNoStoryOfTower, director.SelectChoiceResultIdx);
        AddIndependentJob(request, [finish] { finish(); });
    }

    void OnStoryEnd() override {
        ShowLog();
        String folder = "file://" + Checkers::hyphenationLogFolder();
        String log = mBuilder.as<Builder>()->outputName;
        engine::Device::get().openAddress(folder);
        if (!log.empty()) engine::Device::get().openAddress(folder + log);
    }
};

SCREEN("Debug/Tools/text_checker_viewer", .top = Header::NoTop, .footer = false, .look = Look::Poster)
SAMPLE(Builder) { builder.skit = DramaManager::DummySkit::CreateForMessageList({"検索が終了しました。"}); }

}  // namespace

void RegTutSkip(float (*callback)(), Node* blocker, float pause) {
    gTutSkips.push_back({callback, blocker});
    gNextSkip = float(Clock::time()) + pause;
}

void UnregTutSkip(float (*callback)(), float pause) {
    auto at = std::ranges::find(gTutSkips, callback, &TutSkip::mCb);
    if (at != gTutSkips.end()) gTutSkips.erase(at);
    gNextSkip = gTutSkips.empty() ? kNever : float(Clock::time()) + pause;
}

}  // namespace Palvo::Scenes::HyphenationChecker::CheckViewer
