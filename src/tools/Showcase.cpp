// The local server's match that has everything, from any step on.
#include "engine/Format.h"
#include "engine/Log.h"
#include "model/open/Match.h"
#include "shell/scene/Base.h"
#include "tools/Screens.h"

using namespace Palvo::Scenes;
using MatchTop::MatchRepeatPackage;

namespace {

constexpr const char* kId = "Showcase";
// openShowcase() leaves the wishes here for the scene to read when it starts, because enterAt()
// takes only a screen's id. A wish that isn't given leaves its value as it was.
int gStep = -1, gStadium = 0, gType = MatchRepeatPackage::Full;

class Scene : public Palvo::Scene::Base {
    // Serves both match builders, which must therefore have the same members: mMatch, skip_step
    // and ChangeSceneNoReturn().
    template <class Builder>
    static void open() {
        auto host = New<Builder>();
        host->mMatch->mMatchType = gType;
        host->mMatch->m_log_uid = gStadium;  // the developers' call takes it for that
        host->skip_step = gStep;
        host->ChangeSceneNoReturn();
    }
    void OnStartControl() override {
        Base::OnStartControl();
        if (gType == MatchRepeatPackage::Flat) open<FootballMatch2D::Builder>();
        else open<FootballMatch::Builder>();
    }
};

SCENE_CLASS(kSceneClass) = {kId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }, nullptr};

}  // namespace

void openShowcase(std::string_view wishes) {
    // The words may come in any order: "120,stadium=3" sets the step to 120 and the stadium to 3.
    // digest and 2d both set gType, so the later one counts. A stadium that is no number becomes
    // 0.
    for (const String& wish : String(wishes).split(",")) {
        std::string_view word = wish.view();
        if (word == "digest") gType = MatchRepeatPackage::Digest;
        else if (word == "2d") gType = MatchRepeatPackage::Flat;
        else if (word.starts_with("stadium=")) gStadium = int(Format::toWhole(word.substr(word.find('=') + 1)).value_or(0));
        else if (auto step = Format::toWhole(word)) gStep = int(*step);
        else if (!word.empty()) logError("the showcase knows a step, digest, 2d and stadium=ID, but not ", word);
    }
    enterAt(kId);
}
