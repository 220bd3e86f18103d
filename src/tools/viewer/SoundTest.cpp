// Plays each piece of music, and a chant whose excitement follows a slider.
#include "framework/ab/Manager.h"
#include "framework/sound/BGM.h"
#include "framework/sound/SE.h"
#include "model/open/Home.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::SoundTest {
namespace {

using Bundles = RORUR::Ab::Manager;

// The list fills the menu in this order, and ChangeTrack() uses the chosen index on it directly.
constexpr const char* kTracks[] = {"bgm_main_1", "bgm_main_2", "bgm_main_3", "bgm_pvp_1", "bgm_pvp_2", "bgm_drama_normal",
    "bgm_drama_comical", "bgm_drama_good", "bgm_drama_bad", "bgm_drama_choice", "bgm_drama_rival_1", "bgm_drama_rival_2",
    "bgm_drama_rival_3", "bgm_tarnel02", "bgm_star_challenge"};
constexpr const char* kChant = "chant_eu_1";
constexpr int kChantCue = 1;  // its number among the sounds of that file

struct Builder : Page<"_SoundTest"> {};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, say("Sound Test"));
    ELEMENT(DropDown, dropDown, body, span(.66f));
    ELEMENT(Label, status, span(.33f));
    ELEMENT(Button, btnPlaySeOneshot, say("Chant"), body, span(.33f));
    ELEMENT(Slider, sliderControl, body, span(.66f));
    ELEMENT(Button, btnReturnToTitle, text("common_close"));  // leads home, in spite of its name
};

// The file of the chant is loaded before the screen appears, while the music is fetched track by
// track when it is chosen.
class Scene : public Screen<Builder, View> {
    void Load() override { AddJobLoadSe(kChant); }

    void Show() override {
        mView->btnReturnToTitle->onClick = [] { New<HomeTop::Builder>()->ChangeSceneNoReturn(); };
        mView->btnPlaySeOneshot->onClick = bind(this, [this] { mPlayId = Sound::PalvoSound::Play(kChant, kChantCue); });
        // Acts on the chant that was started last, by the id that Play() gave.
        mView->sliderControl->onValueChanged =
            bind(this, [this](float value) { RORUR::Sound::SE::Player::SetControl(mPlayId, "Excite", value); });
        mView->dropDown->SetOptions({std::begin(kTracks), std::end(kTracks)});
        mView->dropDown->onValueChanged = bind(this, &Scene::ChangeTrack);
        // Starts the first track, without waiting for a choice in the menu.
        ChangeTrack(0);
    }

    // A track needs two files: "bgm_main_1" asks for "bgm_main_1.cue" and "bgm_main_1.wave".
    // Several calls may be waiting at once if the user chooses quickly, and only one whose index
    // is still selected goes on to play.
    Routine ChangeTrack(int index) {
        String track = kTracks[index];
        mView->status->SetText("Loading");
        // The entry of a file that the game doesn't know is none.
        auto files = Bundles::GetData({track + ".cue", track + ".wave"}).where([](auto& file) { return bool(file); });
        Bundles::Download(files);
        co_await until([] { return Bundles::IsDone(); });
        if (mView->dropDown->value() != index) co_return;  // another one was chosen meanwhile
        // all_of() is true for an empty list, so a track without any known file would pass as
        // present but for the first check. If one of the two files is known, that one decides.
        bool isThere = !files.empty() && std::ranges::all_of(files, [](auto& file) { return Bundles::Exists(file); });
        if (isThere) RORUR::Sound::BGM::Player::Play(track);
        mView->status->SetText(isThere ? "Playing" : "Failed");
    }

    // Stays -1 until the chant has been played.
    int mPlayId = -1;
};

SCREEN("Prefabs/UI/_SoundTest/_SoundTest", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::SoundTest
