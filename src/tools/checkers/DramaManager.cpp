// Plays any story of the server by its id, or with "dummy" one from a local file.
#include "api/Dbg.h"
#include "api/Skit.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"
#include "tools/checkers/DummySkit.h"
#include "tools/debug/Manager.h"

#include <random>

namespace Palvo::Scenes::DramaManager {
namespace {

struct Builder : Page<"DramaManager"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, say("Skit ID / dummy"));
    ELEMENT(InputField, inputDramaId);
    ELEMENT(Button, btnCancel, text("common_close"), wayOut);
    ELEMENT(Button, btnPlayDrama, say("Play"), filled);
};

// Both ways to a story end in Play: a number is sent to the server, whose reply brings the skit,
// while "dummy" has it read from the local file.
class Scene : public Screen<Builder, View> {
    void Show() override {
        RORUR::DebugMenu::DebugMenu::SetButtonShown(false);  // its handle would lie over the story
        mView->btnCancel->onClick = bind(this, &Scene::Close);
        mView->btnPlayDrama->onClick = bind(this, [this] { PlayDrama(mView->inputDramaId->text()); });
    }

    void PlayDrama(const String& text) {
        if (text == "dummy") return PlayDummyDrama();
        auto id = Format::toWhole(text);
        // A number beyond the range of int comes back changed from the cast, as 4294967297 becomes
        // 1, and is turned down rather than asking for another story.
        bool fitsInt = id && int(*id) == *id;
        if (!fitsInt) return logWarning("SkitIDは数値で入力してください.");
        // The handler captures nothing and Play is static, so the reply needs nothing of this
        // scene.
        AddIndependentJob(HttpRequest::Dbg::DbgSkitPlayViewRequest::Create(int(*id)),
            [](auto reply) { Play(reply->skit, reply->title, reply->title_type); }, {.stays = true});
    }

    static void PlayDummyDrama() {
        logInfo(Format::text("[DramaViewer]{0}をパースしてドラマ再生します.", DummySkit::Path()));
        // The remainder is taken while the number is still unsigned, so it is 0 or 1. After a cast
        // to int it could be negative.
        int titleType = 1 + int(std::random_device()() % 2);  // as good news (1) or as bad news (2), which differ in colour
        // Without a skit the page just stays open, as Create has already logged a warning.
        if (auto skit = DummySkit::Create()) Play(skit, "Skitテスト", titleType);
    }

    static void Play(const Ref<HttpRequest::SSvSkitInfo>& skit, const String& title, int titleType) {
        auto story = New<Drama::Argument>();
        story->skit = skit;
        story->title = title;
        story->title_type = titleType;
        story->ChangeScene();
    }

    void OnDestroyScene() override {
        RORUR::DebugMenu::DebugMenu::SetButtonShown(true);
        Screen::OnDestroyScene();
    }
};

SCREEN("Prefabs/UI/Title/DramaManager", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::DramaManager
