// Plays the next league match of the local server at once, in 3D and to its end.
#include "api/Match.h"
#include "match/MatchModeExec.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "shell/scene/Base.h"
#include "tools/Screens.h"

using namespace Palvo;
using namespace HttpRequest::Match;

namespace {

// The scene asks for the league menu as it starts, and builds the match from the reply as soon as
// control begins, so it draws no menu and waits for no choice.
constexpr const char* kId = "MatchAtOnce";

class Scene : public Palvo::Scene::Base {
    void OnInitScene() override {
        Base::OnInitScene();
        AddJob(MatchLeagueMenuRequest::Create(), [this](auto menu) { mMenu = menu; });
    }
    void OnStartControl() override {
        Base::OnStartControl();
        auto match = New<Scenes::MatchTop::MatchRepeatPackage>();
        // Reads mMenu, so the job added in OnInitScene must have delivered its reply by now. The
        // deck below comes from this model, so the model is made first.
        match->mModel = New<MatchTopModel>(mMenu, SceneMode::Normal);
        match->mActiveDeckNo = match->mModel->activeDeckIdx;
        match->mMatchType = Scenes::MatchTop::MatchRepeatPackage::Full;
        Scenes::MatchTop::ToNextMatchExec(*this, match);
    }

    Ref<MatchLeagueMenuResponse> mMenu;
};

SCENE_CLASS(kSceneClass) = {kId, []() -> Ref<RORUR::Scene::Base> { return New<Scene>(); }};

}  // namespace

void openMatch() { enterAt(kId); }
